import { isOnline } from '../libraries/netinfo';
import { nativeModules } from '../nativeModules';
import { call } from './app';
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

let isDeleting = false;

/** While downloads are being deleted, the way back leads out of that first. */
export const deleteMode = {
  toggle: () => {
    isDeleting = !isDeleting;
  },
  end: () => {
    isDeleting = false;
  },
  leave: () => {
    if (!isDeleting) return false;
    isDeleting = false;
    call('JSReduxModule', 'performAction', 'toggleDelete');
    return true;
  },
};
