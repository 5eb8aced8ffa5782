import { lightstreamerSubscribe, unsubscribeLightstreamer } from '../notifications/InAppNotificationService';

export const JSInAppNotificationModule = {
  subscribe: (context?: unknown) => lightstreamerSubscribe(context),
  unsubscribe: unsubscribeLightstreamer,
};
