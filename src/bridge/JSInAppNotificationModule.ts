import type { AppModule } from '../host/appContract';
import { lightstreamerSubscribe, unsubscribeLightstreamer } from '../notifications/push/InAppNotificationService';

export const JSInAppNotificationModule: AppModule<'JSInAppNotificationModule'> = {
  subscribe: (context) => lightstreamerSubscribe(context),
  unsubscribe: unsubscribeLightstreamer,
};
