import { DownloadBookmarksRealmWrapper } from '../mytv/DownloadBookmarksRealmWrapper';
import type { Thunk } from '../state/store';

export const clearAllDownloadBookmarkData = (): Thunk<Promise<void>> => async () => {
  DownloadBookmarksRealmWrapper.removeAllBookmarkData();
};
