import { isOnline } from '../libraries/netinfo';
import { nativeModules } from '../nativeModules';
import { screens } from './screens';

/** Over the whole screen on phones, beside its button on tablets. */
export function openMyTv(): void {
  const popover = { width: 375, height: 360, marginTop: 80, marginBottom: 40 };
  screens.open('MyTvScreen', {
    initialRoute: 0,
    shouldRefresh: true,
    isOffline: !isOnline(),
    ...(nativeModules.RNDeviceConstants.isTablet && { popover }),
  });
}
