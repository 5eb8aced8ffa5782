import { StyleSheet } from 'react-native';
import { OrientationWrapper } from '../host/device';
import { isIOS } from '../host/platform';

type Device = Readonly<{ isIOS: boolean; isTablet: boolean }>;
type Value = string | number | boolean | null | undefined;

/**
 * Gives the function that a component asks for its styles at each drawing: `const getStyles = createStyles(({ isTablet },
 * width: number) => ({ ... }))`. A stylesheet is made once for each kind of device and each set of values.
 */
export function createStyles<Sheet extends StyleSheet.NamedStyles<Sheet>, Values extends Value[]>(
  make: (device: Device, ...values: Values) => Sheet,
) {
  const sheets = new Map<string, Sheet>();
  return (...values: Values): Sheet => {
    const device = { isIOS: isIOS(), isTablet: OrientationWrapper.isTablet() };
    const key = [device.isIOS, device.isTablet, ...values].join('|');
    const known = sheets.get(key);
    if (known) return known;
    const sheet = StyleSheet.create(make(device, ...values));
    sheets.set(key, sheet);
    return sheet;
  };
}
