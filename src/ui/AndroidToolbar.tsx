/*
 * Lays out a bar 56 high with the back button at its start and the children after it. Free space
 * goes between them, so a single child stands at the far end unless it grows. customStyle comes
 * last and wins over the bar's own style.
 */
import type { PropsWithChildren } from 'react';
import { type StyleProp, View, type ViewStyle } from 'react-native';
import { Colors } from './Colors';
import { BackButton } from './NavigationUIKit';
import { createStyles } from './styles';

type Props = PropsWithChildren<{
  onBackPress?: () => void;
  isWidthWide?: boolean;
  customStyle?: StyleProp<ViewStyle>;
}>;

/**
 * The back area stays 50 wide either way; without isWidthWide, 25 of that is padding.
 */
const getStyles = createStyles((_, isWidthWide: boolean) => ({
  toolbar: {
    height: 56,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    backgroundColor: Colors.TERTIARY_200,
  },
  back: { alignSelf: 'stretch', width: 50, marginRight: 15, paddingLeft: isWidthWide ? 0 : 25 },
}));

export function AndroidToolbar({ onBackPress, isWidthWide = false, customStyle, children }: Props) {
  const styles = getStyles(isWidthWide);
  return (
    <View style={[styles.toolbar, customStyle]}>
      <View style={styles.back}>
        <BackButton onPress={onBackPress} />
      </View>
      {children}
    </View>
  );
}
