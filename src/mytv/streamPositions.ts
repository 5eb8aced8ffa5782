import { Features, isFeatureEnabled } from '../foundation/documents/featureToggles';
import { inBackground, logObject } from '../foundation/logObject';
import { UserCredentialsStorage } from '../foundation/storage/UserCredentialsStorage';
import { rememberUser } from '../identity/currentUser';
import { addBookmarkToDownload } from '../state/downloads';
import { getStore } from '../state/store';
import { sendBookmarkToServer, settle, updateCacheStreamPosition } from './BookmarkingHelpers';
import { reloadContinueWatching, showStreamPosition } from './ContinueWatchingActions';
import { DownloadBookmarksRealmWrapper } from './DownloadBookmarksRealmWrapper';
import { isContinueWatchingEnabled } from './MyTVService';

const WHAT = 'resume position';

/**
 * The answer to the last report's question whether somebody is signed in. Its position is kept only after that, so whoever
 * reads one waits for the answer, too.
 */
let isSignedIn: Promise<boolean> | undefined;

/**
 * The player has come to a position, in seconds. It is kept on the device until the bookmark service has it; `isLocal`:
 * the service isn't told. No step stops the next.
 */
export async function reportStreamPosition(contentId: string, reported: number | null, isLocal = false): Promise<void> {
  if (!contentId || typeof contentId !== 'string') return logObject({ name: 'no title' }, WHAT);
  // A player that doesn't know where it is would take the last position away.
  if (reported === null || !(reported >= 0 && reported < Infinity)) return;
  const streamPosition = Math.trunc(reported);
  const isSameUser = rememberUser();
  // The player may still report when its user has just left: the position is not the next user's.
  isSignedIn = UserCredentialsStorage.isSignedIn().catch(() => true);
  if (!(await isSignedIn) || !isSameUser()) return;
  const keeping = DownloadBookmarksRealmWrapper.updateDownloadBookmark(contentId, streamPosition, isLocal);
  getStore().dispatch(addBookmarkToDownload(contentId, streamPosition));
  getStore().dispatch(showStreamPosition(contentId, streamPosition));
  const kept = await keeping;
  if (!isSameUser()) return;
  let latest = streamPosition;
  if (!isLocal) {
    try {
      const served = await sendBookmarkToServer(contentId, streamPosition, kept.timestamp);
      latest = served?.streamPosition ?? latest;
      if (served) settle(kept, served);
    } catch (error) {
      logObject(error, WHAT);
    }
    if (!isSameUser()) return;
  }
  await updateCacheStreamPosition(contentId, latest);
  if (isContinueWatchingEnabled()) inBackground(getStore().dispatch(reloadContinueWatching()), 'continue watching');
}

/**
 * In seconds; 0 for what was never begun. Only what the device itself keeps, so that it holds without a network, with
 * what the host has reported just before it asks.
 */
export async function getStreamPosition(contentId: string): Promise<number> {
  await isSignedIn;
  if (!isFeatureEnabled(Features.DOWNLOADS)) return 0;
  const kept = await DownloadBookmarksRealmWrapper.getBookmark(contentId);
  return kept && kept.streamPosition;
}
