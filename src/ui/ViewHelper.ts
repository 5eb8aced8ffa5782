/*
 * Passes each request straight on to the host's RNViewHelper module, keeps no state and returns
 * whatever the host method returns.
 */
import type { HostScreen } from '../host/contract';
import { host } from '../host/host';

/** Asks the host to open its screens, or to close the one that shows the current view. */
export const ViewHelper = {
  finishView: () => host.RNViewHelper.finishActivity(),
  finishWithFlag: (isSuccess: boolean) => host.RNViewHelper.finishWithFlag(isSuccess),
  finishWithFlaggedObject: (isSucceed: boolean, object: object) =>
    host.RNViewHelper.finishWithFlaggedObject(isSucceed, object),
  // Makes the same host call as finishView.
  finishPdpView: () => host.RNViewHelper.finishActivity(),
  relaunchAppToSignInScreen: () => host.RNViewHelper.relaunchAppToSignInScreen(),
  // A default replaces undefined only, so startScreen('kidsDownloads') reaches the host as
  // ('kidsDownloads', null, null).
  startScreen: (screenName: HostScreen, previousScreenName: string | null = null, data: object | null = null) =>
    host.RNViewHelper.startActivity(screenName, previousScreenName, data),
  startLoading: () => host.RNViewHelper.startLoading(),
  finishLoading: () => host.RNViewHelper.finishLoading(),
  startNativeWebView: (url: string) => host.RNViewHelper.startWebView(url),
};
