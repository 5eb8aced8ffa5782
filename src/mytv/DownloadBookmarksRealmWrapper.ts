import { predicate } from '../foundation/storage/database/predicate';
import { RealmDatabaseService } from '../foundation/storage/database/RealmDatabaseService';

/** The resume positions that hold without a network. */
export const DownloadBookmarksRealmWrapper = {
  getBookmark: (contentId: string) =>
    RealmDatabaseService.querySingle('DownloadBookmarks', predicate`contentId == ${contentId}`),
};
