import { inBackground } from '../foundation/logObject';
import { lightstreamerSubscribe, unsubscribeLightstreamer } from '../notifications/InAppNotificationService';

export const JSInAppNotificationModule = {
  subscribe: (context?: unknown): void => inBackground(lightstreamerSubscribe(context)),
  unsubscribe: unsubscribeLightstreamer,
};
