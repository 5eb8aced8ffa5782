import { host } from '../../host/host';
import type { LeavingSoonAsset } from '../../host/records/myTv';

/** What the host hears of the leaving-soon banner, which it shows. */
export const LeavingContentModule = {
  notificationAvailableToShow: (): void => host.RNLeavingContent.notificationAvailableToShow(),
  notificationContainerDismissed: (): void => host.RNLeavingContent.notificationDismissed(),
  navigateToPdpFromNotification: (asset: LeavingSoonAsset): void =>
    host.RNLeavingContent.navigateToPdpFromNotification(asset),
  playAssetFromNotification: (asset: LeavingSoonAsset): void => host.RNLeavingContent.playAssetFromNotification(asset),
};
