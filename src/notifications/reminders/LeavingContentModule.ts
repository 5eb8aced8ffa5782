import { host } from '../../host/host';
import type { LeavingSoonAsset } from '../../host/records/myTv';

/** What the user does with the banner, in the words of the host's analytics. */
export const LeavingContentAnalyticsOption = {
  VISIBILITY: 'contentLeavingBannerVisible',
  DETAILS: 'clickToDetailsFromContentLeavingBanner',
  GESTURE_DISMISS: 'contentLeavingBannerDismiss',
  REMIND: 'contentLeavingBannerRemindMeLater',
  BUTTON_DISMISS: 'contentLeavingBannerNoThanks',
  PLAY: 'clickToPlayFromContentLeavingBanner',
} as const;
type Option = (typeof LeavingContentAnalyticsOption)[keyof typeof LeavingContentAnalyticsOption];

export const trackAction = (data: LeavingSoonAsset | null, option: Option): void =>
  host.RNLeavingContentAnalytics.trackAction(data, option);

/** What the host hears of the leaving-soon banner, which it shows. */
export const LeavingContentModule = {
  notificationAvailableToShow: (): void => host.RNLeavingContent.notificationAvailableToShow(),
  notificationContainerDismissed: (): void => host.RNLeavingContent.notificationDismissed(),
  navigateToPdpFromNotification: (asset: LeavingSoonAsset): void =>
    host.RNLeavingContent.navigateToPdpFromNotification(asset),
  playAssetFromNotification: (asset: LeavingSoonAsset): void => host.RNLeavingContent.playAssetFromNotification(asset),
};
