import { memo } from 'react';
import { View } from 'react-native';
import { Colors } from './Colors';
import { identified } from './identified';
import { createStyles } from './styles';

type Watched = {
  /** The watched part of the whole: 0 to 1. */
  progress?: number | null;
  durationMinutes?: number | null;
};
type Props = { data?: (Watched & { height?: number }) | null; testID?: string };

/** From the first minute on. */
export const isProgressShown = ({ progress, durationMinutes }: Watched): boolean =>
  (progress ?? 0) * (durationMinutes ?? 0) >= 1;

const getPercent = ({ progress }: Watched) => Math.min(Math.round(progress! * 100), 100);

/** The bar in words, for an element that a screen reader takes as one with it. */
export const getSpokenProgress = (data: Watched) =>
  isProgressShown(data) ? { text: `${getPercent(data)}%` } : undefined;

const getStyles = createStyles(({ isTablet }, height?: number) => ({
  track: {
    height: height ?? (isTablet ? 6 : 4),
    overflow: 'hidden',
    backgroundColor: Colors.TERTIARY_300,
  },
  fill: { height: '100%', backgroundColor: Colors.NEUTRAL },
}));

export const ProgressBar = memo(function ProgressBar({ data, testID }: Props) {
  if (!data || !isProgressShown(data)) return null;
  const styles = getStyles(data.height);
  return (
    <View
      style={styles.track}
      accessibilityRole="progressbar"
      accessibilityValue={{ min: 0, max: 100, now: getPercent(data) }}
      {...identified(testID)}
    >
      <View style={[styles.fill, { width: `${data.progress! * 100}%` }]} />
    </View>
  );
});
