import { lightstreamerSubscribe, unsubscribeLightstreamer } from '../notifications/push/InAppNotificationService';

export const JSInAppNotificationModule = {
  subscribe: (context?: unknown) => lightstreamerSubscribe(context),
  unsubscribe: unsubscribeLightstreamer,
};
