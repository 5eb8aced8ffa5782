import { getDurationStringFromRuntime } from '../../catalogue/adapters/DurationUtil';
import { getProgressFromDownloadedAsset, getResumePosition } from '../../catalogue/adapters/ProgressUtil';
import { pageContext } from '../../catalogue/PageContext';
import {
  cancelDownload,
  deleteDownload,
  deleteNonKidsDownloads,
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
import { DownloadStateTypes } from '../../host/contract';
import { isIOS } from '../../host/platform';
import { rememberUser } from '../../identity/currentUser';
import { alert, customAlert } from '../../ui/AlertUtil';
import { getLabel } from '../../labels/getLabel';
import type { DownloadRecord } from '../../state/downloads';
import type { Thunk } from '../../state/store';
import { openOnce } from '../../ui/openOnce';
import { ViewHelper } from '../../ui/ViewHelper';
import { trackClick } from '../MyTVAnalyticsHelper';
import { expectRemoval, isMeant } from './deletingTaps';
import { trackDownloadStatus } from './DownloadsAnalytics';
import { getDownloadState } from './downloadStates';
import { DeepLinkRoutes, RouteIdentifier } from '../../mytv/MyTvConstants';

const { ACTION_NAME, FEATURE_NAME, LINK_DETAIL_VALUE, POSITION, TRACK_ACTIONS } = AnalyticsConstants;

type ClickDetails = {
  /** From 0, in the list; or a place outside it. */
  index?: number | string;
  addTileClicked?: boolean;
  /** In place of the download's title. */
  linkName?: string;
  downloadFeature?: string;
};

function track(actionName: string, download?: DownloadRecord, details: ClickDetails = {}): void {
  const { index, addTileClicked, linkName, downloadFeature } = details;
  const position = typeof index === 'number' ? index + 1 : index;
  trackClick(actionName, RouteIdentifier.DOWNLOADS, download, position, addTileClicked, linkName, downloadFeature);
}

/** The downloads whose last order the host hasn't answered yet: they take no other, so that none is given twice. */
const ordered = new Set<string>();

const order =
  (
    give: (downloadId: string, download: DownloadRecord) => Thunk<Promise<void>>,
    tell?: (download: DownloadRecord, index: number) => void,
  ) =>
  (download: DownloadRecord, index: number): Thunk =>
  (dispatch) => {
    const { downloadId } = download;
    if (ordered.has(downloadId)) return;
    ordered.add(downloadId);
    tell?.(download, index);
    // A host that never answers must not lock a download for good.
    const answered = asyncTimeoutWrapper(() => dispatch(give(downloadId, download)), PATIENCE.host)();
    inBackground(
      answered.finally(() => ordered.delete(downloadId)),
      'order for a download',
    );
  };

const play =
  (download: DownloadRecord, index: number): Thunk =>
  () =>
    openOnce(() => {
      inBackground(DownloadsModule.play(download.downloadId, getResumePosition(download)), 'play a download');
      track('tileClicked', download, { index, addTileClicked: true });
    });

const taps = {
  play,
  pause: order(pauseDownload, (download) => trackDownloadStatus(download, 'pause')),
  resume: order(resumeDownload, (download) => trackDownloadStatus(download, 'resume')),
  retry: order(retryDownload),
};

const deleteAndNote =
  (downloadId: string): Thunk<Promise<void>> =>
  async (dispatch, getState) => {
    const getDownloads = () => getState().downloads.assets;
    const note = expectRemoval(downloadId, getDownloads());
    await dispatch(deleteDownload(downloadId));
    note(getDownloads());
  };

const remove = order(deleteAndNote, (download, index) =>
  track(TRACK_ACTIONS.DOWNLOADS_DELETE, download, {
    index,
    linkName: LINK_DETAIL_VALUE.DOWNLOADS_DELETE,
    downloadFeature: [FEATURE_NAME.DOWNLOADS, ACTION_NAME.DELETE, download.availabilityInfo].join('|'),
  }),
);

const cancel = order(cancelDownload, (download, index) =>
  track(TRACK_ACTIONS.DOWNLOADS_CANCEL, download, {
    index,
    linkName: LINK_DETAIL_VALUE.DOWNLOADS_CANCEL,
    downloadFeature: [FEATURE_NAME.DOWNLOADS, ACTION_NAME.CANCEL].join('|'),
  }),
);

/** Deletes in delete mode, one download for a double tap; otherwise the download's state decides. */
export const pressPicture =
  (download: DownloadRecord, index: number): Thunk =>
  (dispatch, getState) => {
    if (download.isCancelling) return;
    const { tap } = getDownloadState(download);
    if (!getState().downloads.delete) {
      if (tap) dispatch(taps[tap](download, index));
    } else if (isMeant(download.downloadId, getState().downloads.assets)) dispatch(remove(download, index));
  };

/** The host gets the watched share in place of the downloaded one. */
export const openDetails =
  (download: DownloadRecord, index: number): Thunk =>
  () =>
    openOnce(() => {
      if (isIOS()) {
        inBackground(DownloadsModule.didSelectDownload(download.downloadId), 'details of a download');
      } else {
        ViewHelper.startScreen('pdp', 'MyTvScreen', {
          ...download,
          index,
          progress: getProgressFromDownloadedAsset(download),
          duration: getDurationStringFromRuntime(download.duration, pageContext()),
        });
      }
      track('textLinkClick', download, { index });
    });

export const startDeleteMode = (): Thunk => (dispatch) => {
  dispatch(toggleDeleteMode());
  track(TRACK_ACTIONS.DOWNLOADS_TOGGLE_DELETE, undefined, {
    index: POSITION.TOP_NAV,
    linkName: LINK_DETAIL_VALUE.DOWNLOADS_DELETE_TOGGLE,
  });
};

export const stopDeleteMode = (): Thunk => (dispatch, getState) => {
  if (getState().downloads.delete) dispatch(toggleDeleteMode());
};

export const openKidsDownloads = (): Thunk => () => {
  ViewHelper.startScreen(DeepLinkRoutes.KIDS_DOWNLOADS);
  track(TRACK_ACTIONS.DOWNLOADS_KIDS_DEEPLINK, undefined, {
    linkName: LINK_DETAIL_VALUE.DOWNLOADS_KIDS_DEEPLINK,
    downloadFeature: '',
  });
};

/** A finished download is deleted instead. */
export const canBeCancelled = ({ isCancelling, status }: DownloadRecord): boolean =>
  !isCancelling && status !== DownloadStateTypes.COMPLETED;

export const confirmCancel =
  (download: DownloadRecord, index: number): Thunk =>
  (dispatch) => {
    const isSameUser = rememberUser();
    const buttons = [getLabel('action.resume.download'), getLabel('action.cancel.download')];
    const title = getLabel('downloads.alert.generic_title');
    alert(title, getLabel('downloads.alert.cancel_confirmation_message'), buttons, true, (button) => {
      if (button === 1 && isSameUser()) dispatch(cancel(download, index));
    });
  };

/** All but the kids downloads. */
export const confirmDeleteAll = (): Thunk => (dispatch) => {
  const isSameUser = rememberUser();
  // The host answers with a button's place or with its type: here both are the same number.
  const buttons = [
    { title: getLabel('downloads.alert.delete_all_confirm'), type: 0 },
    { title: getLabel('downloads.alert.delete_all_cancel'), type: 1 },
  ];
  const title = getLabel('downloads.alert.delete_all_title');
  customAlert(title, getLabel('downloads.alert.delete_all_confirmation_message'), buttons, true, (button) => {
    if (button !== 0 || !isSameUser()) return;
    inBackground(dispatch(deleteNonKidsDownloads()), 'delete all downloads');
    track(TRACK_ACTIONS.DOWNLOADS_DELETE_ALL, undefined, {
      linkName: LINK_DETAIL_VALUE.DOWNLOADS_DELETE_ALL,
      downloadFeature: [FEATURE_NAME.DOWNLOADS, ACTION_NAME.DELETE_ALL, ''].join('|'),
    });
  });
};
