import { getDurationStringFromRuntime } from '../../catalogue/adapters/DurationUtil';
import { getResumePosition } from '../../catalogue/adapters/ProgressUtil';
import { pageContext } from '../../catalogue/PageContext';
import {
  cancelDownload,
  deleteDownload,
  pauseDownload,
  resumeDownload,
  retryDownload,
  toggleDeleteMode,
} from '../../downloads/DownloadsActions';
import { DownloadsModule } from '../../downloads/DownloadsModule';
import { AnalyticsConstants } from '../../foundation/analytics/AnalyticsConstants';
import { asyncTimeoutWrapper } from '../../foundation/async';
import { PATIENCE } from '../../foundation/patience';
import { inBackground } from '../../foundation/logObject';
import { isIOS } from '../../host/platform';
import { rememberUser } from '../../identity/currentUser';
import { alert } from '../../ui/AlertUtil';
import { getLabel } from '../../labels/getLabel';
import type { DownloadRecord } from '../../state/downloads';
import type { Thunk } from '../../state/store';
import { openOnce } from '../../ui/openOnce';
import { ViewHelper } from '../../ui/ViewHelper';
import { trackClick } from '../MyTVAnalyticsHelper';
import { trackDownloadStatus } from './DownloadsAnalytics';
import { RouteIdentifier } from '../../mytv/MyTvConstants';

const { ACTION_NAME, FEATURE_NAME, LINK_DETAIL_VALUE, POSITION, TRACK_ACTIONS } = AnalyticsConstants;

/** A place in the list is counted from 0, others are named. A link has the download's title unless it has its own. */
export function onPressAnalytics(
  action: string,
  download?: DownloadRecord | null,
  index?: number | string,
  addTileClicked = false,
  linkName?: string,
  downloadFeature?: string,
): void {
  const position = typeof index === 'number' ? index + 1 : index;
  trackClick(action, RouteIdentifier.DOWNLOADS, download, position, addTileClicked, linkName, downloadFeature);
}

/** The downloads whose last order the host hasn't answered yet: they take no other, so that none is given twice. */
const ordered = new Set<string>();

const order =
  (downloadId: string, give: (downloadId: string) => Thunk<Promise<void>>, tell?: () => void): Thunk =>
  (dispatch) => {
    if (ordered.has(downloadId)) return;
    ordered.add(downloadId);
    tell?.();
    // A host that never answers must not lock a download for good.
    const answered = asyncTimeoutWrapper(() => dispatch(give(downloadId)), PATIENCE.host)();
    inBackground(
      answered.finally(() => ordered.delete(downloadId)),
      'order for a download',
    );
  };

/** Slower taps at one place delete one download after the other. */
const DOUBLE_TAP_MS = 300;
/** A tap so soon after the list has moved is still meant for what stood there before. */
const UNSEEN_MS = 150;
let lastDeletion = -Infinity;
let deletingTapsCountFrom = -Infinity;

/** To be told when a download has left the list: those below it move up, or at the end of the list those above it down. */
export function noteMove(): void {
  deletingTapsCountFrom = Math.max(lastDeletion + DOUBLE_TAP_MS, performance.now() + UNSEEN_MS);
}

/** What the list's cells ask for, each with the download and its place. */
export const cellActions = {
  onPressPlay:
    (download: DownloadRecord, index: number): Thunk =>
    () =>
      openOnce(() => {
        inBackground(DownloadsModule.play(download.downloadId, getResumePosition(download)), 'play a download');
        onPressAnalytics('tileClicked', download, index, true);
      }),

  /** Opens the details. */
  onPress:
    (download: DownloadRecord, index: number): Thunk =>
    () =>
      openOnce(() => {
        if (isIOS()) {
          inBackground(DownloadsModule.didSelectDownload(download.downloadId), 'details of a download');
        } else {
          const duration = getDurationStringFromRuntime(download.duration, pageContext());
          ViewHelper.startScreen('pdp', 'MyTvScreen', { ...download, index, duration });
        }
        onPressAnalytics('textLinkClick', download, index);
      }),

  pauseDownload: (download: DownloadRecord) =>
    order(download.downloadId, pauseDownload, () => trackDownloadStatus(download, 'pause')),
  resumeDownload: (download: DownloadRecord) =>
    order(download.downloadId, resumeDownload, () => trackDownloadStatus(download, 'resume')),
  retryDownload: (downloadId: string) => order(downloadId, retryDownload),

  /** One for a double tap. */
  deleteDownload:
    (download: DownloadRecord, index: number): Thunk =>
    (dispatch) => {
      if (performance.now() < deletingTapsCountFrom) return;
      lastDeletion = performance.now();
      const { downloadId, availabilityInfo } = download;
      const feature = [FEATURE_NAME.DOWNLOADS, ACTION_NAME.DELETE, availabilityInfo].join('|');
      const tell = () =>
        onPressAnalytics(
          TRACK_ACTIONS.DOWNLOADS_DELETE,
          download,
          index,
          false,
          LINK_DETAIL_VALUE.DOWNLOADS_DELETE,
          feature,
        );
      dispatch(order(downloadId, deleteDownload, tell));
    },

  /** Asks first. */
  cancelDownload:
    (download: DownloadRecord, index: number): Thunk =>
    (dispatch) => {
      const isSameUser = rememberUser();
      const feature = [FEATURE_NAME.DOWNLOADS, ACTION_NAME.CANCEL].join('|');
      const tell = () =>
        onPressAnalytics(
          TRACK_ACTIONS.DOWNLOADS_CANCEL,
          download,
          index,
          false,
          LINK_DETAIL_VALUE.DOWNLOADS_CANCEL,
          feature,
        );
      const buttons = [getLabel('action.resume.download'), getLabel('action.cancel.download')];
      const title = getLabel('downloads.alert.generic_title');
      alert(title, getLabel('downloads.alert.cancel_confirmation_message'), buttons, true, (button) => {
        if (button === 1 && isSameUser()) dispatch(order(download.downloadId, cancelDownload, tell));
      });
    },
};

export const startDeleteMode = (): Thunk => (dispatch) => {
  dispatch(toggleDeleteMode());
  const { DOWNLOADS_DELETE_TOGGLE } = LINK_DETAIL_VALUE;
  onPressAnalytics(TRACK_ACTIONS.DOWNLOADS_TOGGLE_DELETE, undefined, POSITION.TOP_NAV, false, DOWNLOADS_DELETE_TOGGLE);
};

export const stopDeleteMode = (): Thunk => (dispatch, getState) => {
  if (getState().downloads.delete) dispatch(toggleDeleteMode());
};
