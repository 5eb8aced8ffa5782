import { Features, isFeatureEnabled } from '../foundation/documents/featureToggles';
import { inBackground, logObject } from '../foundation/logObject';
import { comesInTime } from '../foundation/patience';
import { forCurrentUser } from '../identity/currentUser';
import {
  getServedBookmarks,
  holdsAgainst,
  type ServedBookmarks,
  sendOfflineBookmarksToServer,
  wasSent,
} from '../mytv/BookmarkingHelpers';
import { createNewBookmarkService } from '../mytv/BookmarkingService';
import { followOtherDevices, reloadContinueWatching } from '../mytv/ContinueWatchingActions';
import { DownloadBookmarksRealmWrapper } from '../mytv/DownloadBookmarksRealmWrapper';
import {
  addBookmarkToDownload,
  downloadBookmarksCleared,
  downloadBookmarksRequestError,
  downloadBookmarksRequestSent,
  downloadBookmarksRequestSuccess,
} from '../state/downloads';
import { type AppDispatch, getStore, type Thunk } from '../state/store';
import { DownloadsModule } from './DownloadsModule';

/**
 * Takes over the service's positions of what was downloaded, but where the device has a later one, or one that is still to
 * be sent; other titles leave the device. Tells whether the service lacks a position that it was sent: of two that are
 * sent at the same time, the last to arrive wins there. To find that out, titles sent in this run of the app stay, too.
 */
async function takeOver(
  downloaded: readonly string[],
  served: ServedBookmarks,
  dispatch: AppDispatch,
): Promise<boolean> {
  const kept = new Map(DownloadBookmarksRealmWrapper.getAllBookmarks().map((own) => [own.contentId, own]));
  const staying = new Map(
    [...kept].filter(([contentId, own]) => own.updatedWhileOffline || holdsAgainst(served.get(contentId) ?? own, own)),
  );
  const sent = [...kept.values()].filter(wasSent).map(({ contentId }) => contentId);
  const followed = new Set([...downloaded, ...sent]);
  const newer = [...served].filter(([contentId, { streamPosition, timestamp }]) => {
    const own = kept.get(contentId);
    const isKnown = own?.streamPosition === streamPosition && own.timestamp === timestamp;
    return timestamp && followed.has(contentId) && !staying.has(contentId) && !isKnown;
  });
  for (const [contentId, { streamPosition }] of newer) dispatch(addBookmarkToDownload(contentId, streamPosition));
  DownloadBookmarksRealmWrapper.insertBookmarks(newer);
  const lacking = [...staying.values()].filter((own) => !own.updatedWhileOffline && wasSent(own));
  DownloadBookmarksRealmWrapper.markAsUnsent(lacking);
  await DownloadBookmarksRealmWrapper.cleanupRedundantDownloadBookmarkRecords([...followed, ...staying.keys()]);
  return lacking.length > 0;
}

/** Brings the positions of the downloads in line with those of the bookmark service, and forgets those of others. */
export const fetchBookmarksForDownloads = (): Thunk<Promise<void>> => async (dispatch) => {
  if (!isFeatureEnabled(Features.DOWNLOADS)) return;
  dispatch(downloadBookmarksRequestSent());
  try {
    await forCurrentUser(
      async () => {
        const contentIds = await DownloadsModule.getAllContentIds();
        const downloaded = contentIds.filter((contentId) => typeof contentId === 'string');
        const isOfUse = downloaded.length > 0 || DownloadBookmarksRealmWrapper.getAllBookmarks().length > 0;
        return [downloaded, isOfUse ? await getServedBookmarks() : new Map()] as const;
      },
      async ([downloaded, served]) => {
        const isLacking = await takeOver(downloaded, served, dispatch);
        if (isLacking) inBackground(sendOfflineBookmarksToServer(), 'unsent positions');
      },
    );
    dispatch(downloadBookmarksRequestSuccess());
  } catch (error) {
    logObject(error, 'positions of downloads');
    dispatch(downloadBookmarksRequestError());
  }
};

/** For each start and each return of the network: what the device has kept goes to the service first. */
export async function exchangeBookmarks(): Promise<void> {
  const store = getStore();
  try {
    // Elsewhere a title may have been watched on meanwhile.
    await (await createNewBookmarkService()).invalidateCache();
    const sent = await sendOfflineBookmarksToServer();
    if (sent.some(Boolean)) inBackground(store.dispatch(reloadContinueWatching()), 'continue watching');
  } catch (error) {
    logObject(error, 'unsent positions');
  }
  // Its list can be a long time coming from the host.
  await comesInTime(store.dispatch(fetchBookmarksForDownloads()));
  inBackground(store.dispatch(followOtherDevices()), 'continue watching');
}

export const clearAllDownloadBookmarkData = (): Thunk<Promise<void>> => async (dispatch) => {
  await DownloadBookmarksRealmWrapper.removeAllBookmarkData();
  dispatch(downloadBookmarksCleared());
};
