import { Dimensions } from 'react-native';
import { host } from './host';

export const DeviceInfoWrapper = {
  getLocale: () => host.RNInitialisation.deviceLocale,
  getPackage: () => host.RNInitialisation.bundleId,
  getAppVersion: () => host.RNInitialisation.appVersion,
  getVersionCode: () => host.RNInitialisation.buildNumber,
  getModel: () => host.RNInitialisation.model,
  getSystemVersion: () => host.RNInitialisation.systemVersion,
};

export const DeviceIdentifier = { getDeviceID: () => host.RNDeviceIdentifier.getDeviceID() };

export const OrientationWrapper = {
  /** There is no size threshold: the host decides. */
  isTablet: () => host.RNDeviceConstants.isTablet,

  /** Of the whole screen, unless a size is given. A square is portrait. */
  isLandscape: (width = Dimensions.get('screen').width, height = Dimensions.get('screen').height) => width > height,

  /** Of the window, which may be smaller than the screen. */
  getMinimumDimension() {
    const { width, height } = Dimensions.get('window');
    return Math.min(width, height);
  },
};
