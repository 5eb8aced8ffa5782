/*
 * Checks the cache behind createStyles, whose key joins the kind of device with the values passed
 * in.
 */
import { configureHost } from '../../simulator/nativeModules';
import { createStyles } from './styles';

test('a stylesheet is made once for each kind of device and each size', () => {
  const make = jest.fn(({ isTablet }: { isTablet: boolean }, width: number) => ({
    column: { width: isTablet ? width / 3 : width },
  }));
  const getStyles = createStyles(make);

  configureHost({ device: 'phone' });
  const onPhone = getStyles(390);
  expect(onPhone.column).toEqual({ width: 390 });
  expect(getStyles(844).column).toEqual({ width: 844 });

  configureHost({ device: 'tablet' });
  // The width is the same as before but the device is not, so a new sheet is made: 390 / 3 = 130.
  expect(getStyles(390).column).toEqual({ width: 130 });

  configureHost({ device: 'phone' });
  // The very same object: the phone's sheet outlived the switch to a tablet.
  expect(getStyles(390)).toBe(onPhone);
  expect(make).toHaveBeenCalledTimes(3);
});
