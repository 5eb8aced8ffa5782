/*
 * Draws a filled dot, a circle because its radius is half its size; the caller's style comes last
 * and wins.
 */
import { type StyleProp, View, type ViewStyle } from 'react-native';
import { Colors } from './Colors';

type Props = { style: StyleProp<ViewStyle>; size?: number; color?: string };

export const BadgeView = ({ style, size = 12, color = Colors.PRIMARY_300 }: Props) => (
  <View style={[{ width: size, height: size, borderRadius: size / 2, backgroundColor: color }, style]} />
);
