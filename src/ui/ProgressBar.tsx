import { memo } from 'react';
import { View } from 'react-native';
import { Colors, styleVariables } from './Colors';
import { identified } from './identified';
import { createStyles } from './styles';

type Props = {
  data?: {
    /** The watched part of the whole: 0 to 1. */
    progress?: number | null;
    durationMinutes?: number | null;
    height?: number;
  } | null;
  testID?: string;
};

const getStyles = createStyles(({ isTablet }, height?: number) => ({
  track: {
    height: height ?? (isTablet ? 6 : 4),
    overflow: 'hidden',
    backgroundColor: styleVariables.$progressbar_background,
  },
  fill: { height: '100%', backgroundColor: Colors.NEUTRAL },
}));

/** Nothing until a minute has been watched. */
export const ProgressBar = memo(function ProgressBar({ data, testID }: Props) {
  const progress = data?.progress || 0;
  if (progress <= 0 || progress * (data?.durationMinutes ?? 0) < 1) return null;
  const styles = getStyles(data?.height);
  const percent = progress * 100;
  return (
    <View
      style={styles.track}
      accessibilityRole="progressbar"
      accessibilityValue={{ min: 0, max: 100, now: Math.min(Math.round(percent), 100) }}
      {...identified(testID)}
    >
      <View style={[styles.fill, { width: `${percent}%` }]} />
    </View>
  );
});
