import { attempt, inBackground, logObject } from '../foundation/logObject';
import { UserCredentialsStorage } from '../foundation/storage/UserCredentialsStorage';
import { currentUser } from '../identity/currentUser';
import { addBookmarkToDownload } from '../state/downloads';
import { getStore } from '../state/store';
import { sendBookmarkToServer, updateCacheStreamPosition } from './BookmarkingHelpers';
import { reloadContinueWatching } from './ContinueWatchingActions';
import { DownloadBookmarksRealmWrapper } from './DownloadBookmarksRealmWrapper';
import { isContinueWatchingEnabled } from './MyTVService';

const WHAT = 'resume position';

/**
 * The player has come to a position, in seconds. It is kept on the device until the bookmark service has it; `isLocal`:
 * the service isn't told. No step stops the next.
 */
export async function reportStreamPosition(contentId: string, streamPosition: number, isLocal = false): Promise<void> {
  const user = currentUser();
  // The player may still report when its user has just left: the position is not the next user's.
  const isSignedIn = await UserCredentialsStorage.isSignedIn().catch(() => true);
  if (!isSignedIn || user !== currentUser()) return;
  const kept = attempt(
    () => DownloadBookmarksRealmWrapper.updateDownloadBookmark(contentId, streamPosition, isLocal),
    WHAT,
  );
  getStore().dispatch(addBookmarkToDownload(contentId, streamPosition));
  if (!isLocal) {
    try {
      const isSent = await sendBookmarkToServer(contentId, streamPosition, kept?.timestamp);
      if (isSent && kept) DownloadBookmarksRealmWrapper.markAsSent(kept);
    } catch (error) {
      logObject(error, WHAT);
    }
    if (user !== currentUser()) return;
  }
  await updateCacheStreamPosition(contentId, streamPosition);
  if (isContinueWatchingEnabled()) inBackground(getStore().dispatch(reloadContinueWatching()), 'continue watching');
}

/** In seconds; 0 for what was never begun. Only what the device itself keeps, so that it holds without a network. */
export const getStreamPosition = (contentId: string): number =>
  attempt(() => DownloadBookmarksRealmWrapper.getBookmark(contentId), WHAT)?.streamPosition ?? 0;
