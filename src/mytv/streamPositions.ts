import { inBackground, logObject } from '../foundation/logObject';
import { UserCredentialsStorage } from '../foundation/storage/UserCredentialsStorage';
import { rememberUser } from '../identity/currentUser';
import { hasSignedOut, isSigningIn } from '../identity/deviceRecord';
import { addBookmarkToDownload } from '../state/downloads';
import { getStore } from '../state/store';
import { sendPositionOf, updateCacheStreamPosition } from './BookmarkingHelpers';
import { reloadContinueWatching, showStreamPosition } from './ContinueWatchingActions';
import { DownloadBookmarksRealmWrapper } from './DownloadBookmarksRealmWrapper';
import { isContinueWatchingEnabled } from './MyTVService';

const WHAT = 'resume position';

/**
 * The player has come to a position, in seconds. It is kept on the device until the bookmark service has it; `isLocal`:
 * the service isn't told. No step stops the next.
 */
export async function reportStreamPosition(contentId: string, reported: number | null, isLocal = false): Promise<void> {
  if (!contentId || typeof contentId !== 'string') return logObject({ name: 'no title' }, WHAT);
  // A player that doesn't know where it is would take the last position away.
  if (reported === null || !(reported >= 0 && reported < Infinity)) return;
  // The player may still report when its user has just left: the position is not the next user's. At other times the device
  // isn't asked who is there: while it is locked it says nobody.
  if (isSigningIn() || (hasSignedOut() && !(await UserCredentialsStorage.isSignedIn()))) return;
  const streamPosition = Math.trunc(reported);
  const isSameUser = rememberUser();
  // First of all, since the app can be closed any time.
  await DownloadBookmarksRealmWrapper.updateDownloadBookmark(contentId, streamPosition, isLocal);
  getStore().dispatch(addBookmarkToDownload(contentId, streamPosition));
  getStore().dispatch(showStreamPosition(contentId, streamPosition));
  if (!isLocal) await sendPositionOf(contentId).catch((error) => logObject(error, WHAT));
  if (!isSameUser()) return;
  // Another device may have gone on with it meanwhile.
  const latest = DownloadBookmarksRealmWrapper.find(contentId)?.streamPosition ?? streamPosition;
  await updateCacheStreamPosition(contentId, latest);
  if (isContinueWatchingEnabled()) inBackground(getStore().dispatch(reloadContinueWatching()), 'continue watching');
}

/**
 * In seconds; 0 for what was never begun. Only what the device itself keeps, so that it holds without a network. Fails when
 * that can't be read: who started from 0 would lose his place on every device.
 */
export async function getStreamPosition(contentId: string): Promise<number> {
  const kept = await DownloadBookmarksRealmWrapper.getBookmark(contentId);
  return kept && kept.streamPosition;
}
