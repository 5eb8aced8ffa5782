import { ConfigConstants } from '../../foundation/documents/ConfigConstants';
import { getConfigValue } from '../../foundation/documents/ConfigService';
import { logObject } from '../../foundation/logObject';
import { ServiceLocator, ServiceTokens } from '../../foundation/ServiceLocator';
import { AsyncStorageWrapper, STORAGE_KEY } from '../../foundation/storage/AsyncStorageWrapper';
import { isWithinNumberOfMinutes } from '../../foundation/time/DateUtil';
import type { LeavingSoonAsset } from '../../host/records/myTv';
import { forCurrentUser } from '../../identity/currentUser';
import { updateNotification } from '../../state/leavingSoon';
import type { Thunk } from '../../state/store';
import { LeavingContentModule } from './LeavingContentModule';
import { getNotification } from './LeavingSoonService';

/**
 * A start offers one banner at most, also when it goes on at a later return to the app. Each start makes services of its
 * own: these are of the one that has offered the last banner.
 */
let lastServices: unknown;

/** Has the host offer the next leaving-soon banner, if it is time for one. */
export const sendLeavingSoonNotification = (): Thunk<Promise<void>> => async (dispatch) => {
  const services = ServiceLocator(ServiceTokens.CONFIG);
  if (lastServices === services) return;
  const offer = (asset: LeavingSoonAsset | null) => {
    dispatch(updateNotification(asset));
    if (!asset) return;
    lastServices = services;
    LeavingContentModule.notificationAvailableToShow();
  };
  try {
    const lastTime = await AsyncStorageWrapper.getItem<number>(STORAGE_KEY.LAST_LEAVING_CONTENT_NOTIFICATION_UNIX_TIME);
    const pause = getConfigValue(ConfigConstants.IN_APP_NOTIFICATIONS)?.minutesBetweenNotifications;
    if (lastTime && isWithinNumberOfMinutes(lastTime, pause)) return;
    await forCurrentUser(getNotification, offer);
  } catch (error) {
    logObject(error, 'leaving-soon reminder');
    dispatch(updateNotification(null));
  }
};
