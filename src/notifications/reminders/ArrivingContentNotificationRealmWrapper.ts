import { predicate } from '../../foundation/storage/database/predicate';
import { RealmDatabaseService } from '../../foundation/storage/database/RealmDatabaseService';
import { DatabaseConstants } from '../../host/databaseTables';

const TABLE = DatabaseConstants.DatabaseModelName.ArrivingContentNotification;

/** The series with a new episode that the user hasn't opened yet. */
export const ArrivingContentNotificationRealmWrapper = {
  isNewNotification: (seriesId: string): boolean =>
    RealmDatabaseService.querySingle(TABLE, predicate`contentId == ${seriesId}`) !== null,
  addToNotifications: (seriesId: string): void => RealmDatabaseService.insert(TABLE, { contentId: seriesId }, true),
  removeNotification: (seriesId: string): void =>
    RealmDatabaseService.remove(TABLE, predicate`contentId == ${seriesId}`),
  removeAllNotifications: (): void => RealmDatabaseService.removeAll(TABLE),
};
