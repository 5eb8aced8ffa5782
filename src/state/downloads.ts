import type { DownloadStatus, HostDownload } from '../host/contract';
import { hasFields, slice, unlessSame } from './slice';

export const DownloadsActionTypes = {
  FETCH_DOWNLOADS_LOADING: 'downloads/FETCH_DOWNLOADS_LOADING',
  FETCH_DOWNLOADS_SUCCESS: 'downloads/FETCH_DOWNLOADS_SUCCESS',
  FETCH_DOWNLOADS_ERROR: 'downloads/FETCH_DOWNLOADS_ERROR',
  DELETE_ALL_DOWNLOADS_SUCCESS: 'downloads/DELETE_ALL_DOWNLOADS_SUCCESS',
  DELETE_NON_KIDS_DOWNLOADS_LOADING: 'downloads/DELETE_NON_KIDS_DOWNLOADS_LOADING',
  DELETE_NON_KIDS_DOWNLOADS_SUCCESS: 'downloads/DELETE_NON_KIDS_DOWNLOADS_SUCCESS',
  DELETE_NON_KIDS_DOWNLOADS_ERROR: 'downloads/DELETE_NON_KIDS__DOWNLOADS_ERROR',
  DELETE_DOWNLOAD_STARTED: 'downloads/DELETE_DOWNLOAD_STARTED',
  DELETE_DOWNLOAD_SUCCESS: 'downloads/DELETE_DOWNLOAD_SUCCESS',
  DELETE_DOWNLOAD_ERROR: 'downloads/DELETE_DOWNLOAD_ERROR',
  TOGGLE_DELETE_MODE: 'downloads/TOGGLE_DELETE_MODE',
  EXIT_DELETE_MODE: 'downloads/EXIT_DELETE_MODE',
  DOWNLOAD_STATUS_UPDATE: 'downloads/DOWNLOAD_STATUS_UPDATE',
  DOWNLOAD_ID_UPDATE: 'downloads/DOWNLOAD_ID_UPDATE',
  CANCEL_DOWNLOAD_REQUEST: 'downloads/CANCEL_DOWNLOADS_REQUEST',
  CANCEL_DOWNLOADS_ERROR: 'downloads/CANCEL_DOWNLOADS_ERROR',
  UPDATE_BOOKMARK: 'downloads/UPDATE_BOOKMARK',
} as const;

/** These change nothing: they mark how far the refresh of the resume positions is, for whoever watches the actions. */
export const DownloadBookmarksActionTypes = {
  FETCH_DOWNLOAD_BOOKMARKS_REQUEST_SENT: 'downloadBookmarks/FETCH_DOWNLOAD_BOOKMARKS_REQUEST_SENT',
  FETCH_DOWNLOAD_BOOKMARKS_SUCCESS: 'downloadBookmarks/FETCH_DOWNLOAD_BOOKMARKS_SUCCESS',
  FETCH_DOWNLOAD_BOOKMARKS_ERROR: 'downloadBookmarks/FETCH_DOWNLOAD_BOOKMARKS_ERROR',
  CLEAR_DOWNLOAD_BOOKMARKS_DATA: 'downloadBookmarks/CLEAR_DOWNLOAD_BOOKMARKS_DATA',
} as const;

/** A download of the host's, with its resume position in seconds and the marks of this slice. */
export type DownloadRecord = HostDownload &
  Readonly<{ streamPosition?: number; isDeleting?: boolean; isCancelling?: boolean }>;

export type DownloadsState = Readonly<{
  assets: readonly DownloadRecord[];
  loading: boolean;
  /** Whether delete mode is on. */
  delete: boolean;
  kidsAssetsAvailable: boolean;
}>;
const initialState: DownloadsState = { assets: [], loading: false, delete: false, kidsAssetsAvailable: false };

type Id = { downloadId: string };

type Assets = DownloadsState['assets'];

/** Records that have the fields already stay the very same. */
function change(
  { assets }: DownloadsState,
  key: 'downloadId' | 'contentId',
  value: string,
  fields: Partial<DownloadRecord> | ((asset: DownloadRecord) => Partial<DownloadRecord>),
) {
  const changed = assets.map((asset) => {
    if (asset[key] !== value) return asset;
    const own = typeof fields === 'function' ? fields(asset) : fields;
    return hasFields(asset, own) ? asset : { ...asset, ...own };
  });
  return { assets: unlessSame(assets, changed) };
}

/** The host's list, with the known record wherever it says the same: only what has changed is drawn anew. */
function replace(known: Assets, assets: Assets): Assets {
  const byId = new Map(known.map((asset) => [asset.downloadId, asset]));
  const withKnown = assets.map((asset) => {
    const same = byId.get(asset.downloadId);
    return same && Object.keys(same).length === Object.keys(asset).length && hasFields(same, asset) ? same : asset;
  });
  return unlessSame(known, withKnown);
}

/** A download being cancelled shows no more progress; a report without a usable figure keeps the last one. */
function getProgress({ isCancelling, progress }: DownloadRecord, reported: unknown) {
  if (isCancelling) return 0;
  return typeof reported === 'number' && reported >= 0 ? reported : progress;
}

export const downloads = slice(initialState, {
  [DownloadsActionTypes.FETCH_DOWNLOADS_LOADING]: { loading: true },
  [DownloadsActionTypes.FETCH_DOWNLOADS_SUCCESS]: (
    state,
    { assets, kidsAssetsAvailable }: Pick<DownloadsState, 'assets' | 'kidsAssetsAvailable'>,
  ) => ({ assets: replace(state.assets, assets), kidsAssetsAvailable, loading: false }),
  [DownloadsActionTypes.FETCH_DOWNLOADS_ERROR]: { loading: false },
  [DownloadsActionTypes.DELETE_ALL_DOWNLOADS_SUCCESS]: { assets: [] },
  [DownloadsActionTypes.DELETE_NON_KIDS_DOWNLOADS_LOADING]: { loading: true },
  [DownloadsActionTypes.DELETE_NON_KIDS_DOWNLOADS_SUCCESS]: { assets: [], loading: false, delete: false },
  [DownloadsActionTypes.DELETE_NON_KIDS_DOWNLOADS_ERROR]: { loading: false },
  [DownloadsActionTypes.DELETE_DOWNLOAD_STARTED]: (state, { downloadId }: Id) =>
    change(state, 'downloadId', downloadId, { isDeleting: true }),
  [DownloadsActionTypes.DELETE_DOWNLOAD_SUCCESS]: ({ assets }, { downloadId }: Id) => ({
    assets: assets.filter((asset) => asset.downloadId !== downloadId),
  }),
  [DownloadsActionTypes.DELETE_DOWNLOAD_ERROR]: (state, { downloadId }: Id) => ({
    ...change(state, 'downloadId', downloadId, { isDeleting: false }),
    loading: false,
  }),
  [DownloadsActionTypes.TOGGLE_DELETE_MODE]: (state) => ({ delete: !state.delete }),
  [DownloadsActionTypes.EXIT_DELETE_MODE]: { delete: false },
  [DownloadsActionTypes.DOWNLOAD_STATUS_UPDATE]: (
    state,
    { downloadId, status, progress }: Id & { status: DownloadStatus; progress?: unknown },
  ) => change(state, 'downloadId', downloadId, (asset) => ({ status, progress: getProgress(asset, progress) })),
  [DownloadsActionTypes.DOWNLOAD_ID_UPDATE]: (
    state,
    { originalDownloadId, downloadId }: Id & { originalDownloadId: string },
  ) => change(state, 'downloadId', originalDownloadId, { downloadId }),
  [DownloadsActionTypes.CANCEL_DOWNLOAD_REQUEST]: (state, { downloadId }: Id) =>
    change(state, 'downloadId', downloadId, { progress: 0, isCancelling: true }),
  [DownloadsActionTypes.CANCEL_DOWNLOADS_ERROR]: (state, { downloadId }: Id) =>
    change(state, 'downloadId', downloadId, { isCancelling: false }),
  [DownloadsActionTypes.UPDATE_BOOKMARK]: (
    state,
    { contentId, streamPosition }: { contentId: string; streamPosition: number },
  ) => change(state, 'contentId', contentId, { streamPosition }),
  [DownloadBookmarksActionTypes.FETCH_DOWNLOAD_BOOKMARKS_REQUEST_SENT]: {},
  [DownloadBookmarksActionTypes.FETCH_DOWNLOAD_BOOKMARKS_SUCCESS]: {},
  [DownloadBookmarksActionTypes.FETCH_DOWNLOAD_BOOKMARKS_ERROR]: {},
  [DownloadBookmarksActionTypes.CLEAR_DOWNLOAD_BOOKMARKS_DATA]: {},
});

const action =
  <Type extends string>(type: Type) =>
  () => ({ type });
const actionFor =
  <Type extends string>(type: Type) =>
  (downloadId: string) => ({ type, downloadId });

export const fetchDownloadsLoading = action(DownloadsActionTypes.FETCH_DOWNLOADS_LOADING);
export const fetchDownloadsSuccess = (assets: readonly DownloadRecord[], kidsAssetsAvailable: boolean) => ({
  type: DownloadsActionTypes.FETCH_DOWNLOADS_SUCCESS,
  assets,
  kidsAssetsAvailable,
});
export const fetchDownloadsError = action(DownloadsActionTypes.FETCH_DOWNLOADS_ERROR);

export const deleteAllDownloadsSuccess = action(DownloadsActionTypes.DELETE_ALL_DOWNLOADS_SUCCESS);
export const deleteNonKidsDownloadsLoading = action(DownloadsActionTypes.DELETE_NON_KIDS_DOWNLOADS_LOADING);
export const deleteNonKidsDownloadsSuccess = action(DownloadsActionTypes.DELETE_NON_KIDS_DOWNLOADS_SUCCESS);
export const deleteNonKidsDownloadsError = action(DownloadsActionTypes.DELETE_NON_KIDS_DOWNLOADS_ERROR);
export const deleteDownloadStarted = actionFor(DownloadsActionTypes.DELETE_DOWNLOAD_STARTED);
export const deleteDownloadSuccess = actionFor(DownloadsActionTypes.DELETE_DOWNLOAD_SUCCESS);
export const deleteDownloadError = actionFor(DownloadsActionTypes.DELETE_DOWNLOAD_ERROR);
/** These two leave the host out: it is told by `toggleDeleteMode` and `exitDeleteMode`. */
export const deleteModeToggled = action(DownloadsActionTypes.TOGGLE_DELETE_MODE);
export const deleteModeExited = action(DownloadsActionTypes.EXIT_DELETE_MODE);

export const cancelDownloadRequest = actionFor(DownloadsActionTypes.CANCEL_DOWNLOAD_REQUEST);
export const cancelDownloadsError = actionFor(DownloadsActionTypes.CANCEL_DOWNLOADS_ERROR);
/** All fields ride along: an event of the host's becomes an action as it is. */
export const updateDownload = <Fields extends Id & { status: DownloadStatus; progress?: unknown }>(fields: Fields) => ({
  ...fields,
  type: DownloadsActionTypes.DOWNLOAD_STATUS_UPDATE,
});
export const downloadIdUpdate = (originalDownloadId: string, downloadId: string) => ({
  type: DownloadsActionTypes.DOWNLOAD_ID_UPDATE,
  originalDownloadId,
  downloadId,
});
export const addBookmarkToDownload = (contentId: string, streamPosition: number) => ({
  type: DownloadsActionTypes.UPDATE_BOOKMARK,
  contentId,
  streamPosition,
});

export const downloadBookmarksRequestSent = action(DownloadBookmarksActionTypes.FETCH_DOWNLOAD_BOOKMARKS_REQUEST_SENT);
export const downloadBookmarksRequestSuccess = action(DownloadBookmarksActionTypes.FETCH_DOWNLOAD_BOOKMARKS_SUCCESS);
export const downloadBookmarksRequestError = () => ({
  type: DownloadBookmarksActionTypes.FETCH_DOWNLOAD_BOOKMARKS_ERROR,
  error: 'Error retrieving bookmarks for downloaded assets',
});
export const downloadBookmarksCleared = action(DownloadBookmarksActionTypes.CLEAR_DOWNLOAD_BOOKMARKS_DATA);
