import { DownloadStateTypes, type DownloadStatus, type HostDownload, type HostDownloads } from '../host/contract';
import { isAndroid } from '../host/platform';
import { attempt, inBackground, logObject } from '../foundation/logObject';
import { isRecord } from '../foundation/objects';
import { rememberUser } from '../identity/currentUser';
import { changeDeviceRecord, type DownloadName, getKnownDeviceRecord } from '../identity/deviceRecord';
import { DownloadBookmarksRealmWrapper } from '../mytv/DownloadBookmarksRealmWrapper';
import {
  cancelDownloadRequest,
  cancelDownloadsError,
  deleteAllDownloadsSuccess,
  deleteDownloadError,
  deleteDownloadStarted,
  deleteDownloadSuccess,
  deleteModeExited,
  deleteModeToggled,
  deleteNonKidsDownloadsError,
  deleteNonKidsDownloadsLoading,
  deleteNonKidsDownloadsSuccess,
  downloadIdUpdate,
  type DownloadRecord,
  fetchDownloadsError,
  fetchDownloadsLoading,
  fetchDownloadsSuccess,
  updateDownload,
} from '../state/downloads';
import { getStore, type Thunk } from '../state/store';
import { clearAllDownloadBookmarkData } from './DownloadBookmarksActions';
import { DownloadsModule } from './DownloadsModule';

const KIDS_CLASSIFICATION = 'KIDS';

const isNamed = ({ downloadId, startTime }: HostDownload, names: readonly DownloadName[] = []): boolean =>
  names.some((name) => name.downloadId === downloadId && (name.startTime ?? startTime) === startTime);

/**
 * Whether somebody has left it, and the host has yet to delete it. Downloaded once more, a title is the next user's; but one
 * that was still queued only starts now.
 */
export const isLeft = (download: HostDownload): boolean => isNamed(download, getKnownDeviceRecord().leftDownloads);

/**
 * The host's list as the store keeps it: each download of the user's, with its resume position. Their names are noted. What
 * was left when the host was asked can be deleted by now, and still stand in its list.
 */
export function downloadsReceived(
  { downloads, hasKidsDownloads }: HostDownloads,
  leftWhenAsked?: readonly DownloadName[],
) {
  const { getAllBookmarks } = DownloadBookmarksRealmWrapper;
  // Those that can't be read stay as they are shown.
  const known = attempt(getAllBookmarks, 'download positions') ?? getStore().getState().downloads.assets;
  const positions = new Map(known.map(({ contentId, streamPosition }) => [contentId, streamPosition]));
  const told = downloads.filter(isRecord);
  const own = told.filter((download) => !isLeft(download) && !isNamed(download, leftWhenAsked));
  const names = own.map(({ downloadId, startTime }) => ({ downloadId, startTime }));
  void changeDeviceRecord((record) => ({ ...record, downloads: names }));
  const records = own.map(({ streamPosition: _, ...download }: DownloadRecord): DownloadRecord => {
    const streamPosition = positions.get(download.contentId ?? '');
    return streamPosition === undefined ? download : { ...download, streamPosition };
  });
  const isForKids = ({ classification }: HostDownload) => classification === KIDS_CLASSIFICATION;
  return fetchDownloadsSuccess(records, own.length === told.length ? hasKidsDownloads : own.some(isForKids));
}

/** `refresh`: without a spinner. */
export const fetchAllDownloads =
  (refresh = false): Thunk<Promise<void>> =>
  async (dispatch) => {
    const isSameUser = rememberUser();
    const { leftDownloads } = getKnownDeviceRecord();
    if (!refresh) dispatch(fetchDownloadsLoading());
    try {
      const answer = await DownloadsModule.getAllDownloads();
      if (isSameUser()) return void dispatch(downloadsReceived(answer, leftDownloads));
    } catch {
      // The list stays as it was.
    }
    dispatch(fetchDownloadsError());
  };

/** For the sign-out. False when the host refuses. */
export const deleteAllDownloads = (): Thunk<Promise<boolean>> => async (dispatch) => {
  const isSameUser = rememberUser();
  try {
    await DownloadsModule.deleteAllDownloads();
  } catch (error) {
    logObject(error, 'downloads');
    return false;
  }
  // After a long deletion the positions and the list may be the next user's.
  if (isSameUser()) {
    inBackground(dispatch(clearAllDownloadBookmarkData()), 'download positions');
    dispatch(deleteAllDownloadsSuccess());
  }
  return true;
};

function forgetPositions(downloads: readonly DownloadRecord[]): void {
  const contentIds = downloads.flatMap(({ contentId }) => contentId || []);
  // On a device without room the table can't be changed, and the downloads have to go all the same.
  inBackground(DownloadBookmarksRealmWrapper.removeDownloadBookmark(...contentIds), 'download positions');
}

/** The host decides which are kids downloads, and keeps them: they come back with the next fetch. */
export const deleteNonKidsDownloads = (): Thunk<Promise<void>> => async (dispatch, getState) => {
  dispatch(deleteNonKidsDownloadsLoading());
  const { assets } = getState().downloads;
  const isSameUser = rememberUser();
  try {
    await DownloadsModule.deleteNonKidsDownloads(assets.map(({ downloadId }) => downloadId));
    // The positions may be the next user's.
    if (!isSameUser()) return void dispatch(deleteNonKidsDownloadsError());
    forgetPositions(assets.filter(({ classification }) => classification !== KIDS_CLASSIFICATION));
    if (isAndroid()) inBackground(DownloadsModule.exitDeleteMode(), 'delete mode');
    dispatch(deleteNonKidsDownloadsSuccess());
  } catch {
    dispatch(deleteNonKidsDownloadsError());
  }
};

export const deleteDownload =
  (downloadId?: string): Thunk<Promise<void>> =>
  async (dispatch, getState) => {
    const find = () => getState().downloads.assets.find((asset) => asset.downloadId === downloadId);
    if (!downloadId || find()?.isDeleting) return;
    dispatch(deleteDownloadStarted(downloadId));
    try {
      await DownloadsModule.deleteDownload(downloadId);
    } catch {
      dispatch(deleteDownloadError(downloadId));
      return;
    }
    const deleted = find();
    dispatch(deleteDownloadSuccess(downloadId));
    const { assets, delete: isDeleteMode } = getState().downloads;
    // Two downloads of one title share its position.
    if (deleted && !assets.some(({ contentId }) => contentId === deleted.contentId)) forgetPositions([deleted]);
    if (assets.length === 0 && isDeleteMode) dispatch(toggleDeleteMode());
  };

export const cancelDownload =
  (downloadId: string): Thunk<Promise<void>> =>
  async (dispatch) => {
    dispatch(cancelDownloadRequest(downloadId));
    try {
      await DownloadsModule.cancelDownload(downloadId);
      dispatch(deleteDownloadSuccess(downloadId));
    } catch {
      dispatch(cancelDownloadsError(downloadId));
    }
  };

/** The status changes once the host has answered, and no more when the download was completed meanwhile. */
const order =
  (give: (downloadId: string) => Promise<unknown>, ordered: DownloadStatus) =>
  (downloadId: string): Thunk<Promise<void>> =>
  async (dispatch, getState) => {
    const status = await give(downloadId).then(
      () => ordered,
      () => DownloadStateTypes.FAILED,
    );
    const download = getState().downloads.assets.find((asset) => asset.downloadId === downloadId);
    if (download?.status !== DownloadStateTypes.COMPLETED) dispatch(updateDownload({ downloadId, status }));
  };
export const pauseDownload = order(DownloadsModule.pauseDownload, DownloadStateTypes.PAUSED);
export const resumeDownload = order(DownloadsModule.resumeDownload, DownloadStateTypes.QUEUED);

export const retryDownload =
  (downloadId: string): Thunk<Promise<void>> =>
  async (dispatch) => {
    dispatch(updateDownload({ downloadId, progress: 0, status: DownloadStateTypes.QUEUED }));
    try {
      const newId = await DownloadsModule.retryDownload(downloadId);
      if (!newId || typeof newId !== 'string') return;
      dispatch(downloadIdUpdate(downloadId, newId));
    } catch {
      dispatch(updateDownload({ downloadId, progress: 0, status: DownloadStateTypes.FAILED }));
    }
  };

/** Both tell the host as soon as they are made. */
export function toggleDeleteMode() {
  inBackground(DownloadsModule.toggleDownloadUiState(), 'delete mode');
  return deleteModeToggled();
}
export function exitDeleteMode() {
  inBackground(DownloadsModule.exitDeleteMode(), 'delete mode');
  return deleteModeExited();
}
