import { DarkTheme } from '@react-navigation/native';
import { Colors } from './Colors';

/** Nothing white shows between two screens of a stack. */
export const navigationTheme = {
  ...DarkTheme,
  colors: { ...DarkTheme.colors, background: Colors.SECONDARY_200 },
};
