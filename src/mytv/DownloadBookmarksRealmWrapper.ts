import { predicate } from '../foundation/database/predicate';
import { RealmDatabaseService } from '../foundation/database/RealmDatabaseService';

/** The resume positions that hold without a network. */
export const DownloadBookmarksRealmWrapper = {
  getBookmark: (contentId: string) =>
    RealmDatabaseService.querySingle('DownloadBookmarks', predicate`contentId == ${contentId}`),
};
