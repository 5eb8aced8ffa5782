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
import { isIOS } from '../../host/platform';
import { alert, customAlert } from '../../ui/AlertUtil';
import { getLabel } from '../../labels/getLabel';
import type { DownloadRecord } from '../../state/downloads';
import type { RootState, Thunk } from '../../state/store';
import { openOnce } from '../../ui/openOnce';
import { ViewHelper } from '../../ui/ViewHelper';
import { type ClickDetails, trackClick } from '../MyTVAnalyticsHelper';
import { trackDownloadStatus } from './DownloadsAnalytics';
import { getDownloadState } from './downloadStates';

const { ACTION_NAME, FEATURE_NAME, LINK_DETAIL_VALUE, POSITION, TRACK_ACTIONS } = AnalyticsConstants;

const track = (actionName: string, download?: DownloadRecord, details?: ClickDetails) =>
  trackClick(actionName, 'mytv.downloads', download, details);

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
      track('tileClicked', download, { position: index + 1, addTileClicked: true });
    });

const taps = {
  play,
  pause: order(pauseDownload, (download) => trackDownloadStatus(download, 'pause')),
  resume: order(resumeDownload, (download) => trackDownloadStatus(download, 'resume')),
  retry: order(retryDownload),
};

/** A double tap, as the systems have it. Slower taps at one place delete one download after the other. */
const DOUBLE_TAP_MS = 300;
/** A tap so soon after the list has moved is still meant for what stood there before. */
const UNSEEN_MS = 150;
/** Where a download left the list last, and from when on taps count again: there, and below. All there has moved up. */
let removal = { place: 0, countsThere: 0, countsBelow: 0 };

/** In the list, which begins with the newest. */
const getPlace = ({ downloads }: RootState, { startTime = 0 }: DownloadRecord) =>
  downloads.assets.filter((other) => (other.startTime ?? 0) > startTime).length;

const deleteAndNote =
  (downloadId: string, download: DownloadRecord): Thunk<Promise<void>> =>
  async (dispatch, getState) => {
    const doubleTapEnds = performance.now() + DOUBLE_TAP_MS;
    await dispatch(deleteDownload(downloadId));
    const countsBelow = performance.now() + UNSEEN_MS;
    removal = {
      place: getPlace(getState(), download),
      countsThere: Math.max(doubleTapEnds, countsBelow),
      countsBelow,
    };
  };

function isMeant(place: number): boolean {
  if (place < removal.place) return true;
  return performance.now() >= (place === removal.place ? removal.countsThere : removal.countsBelow);
}

const remove = order(deleteAndNote, (download, index) =>
  track(TRACK_ACTIONS.DOWNLOADS_DELETE, download, {
    position: index + 1,
    linkName: LINK_DETAIL_VALUE.DOWNLOADS_DELETE,
    downloadFeature: [FEATURE_NAME.DOWNLOADS, ACTION_NAME.DELETE, download.availabilityInfo].join('|'),
  }),
);

const cancel = order(cancelDownload, (download, index) =>
  track(TRACK_ACTIONS.DOWNLOADS_CANCEL, download, {
    position: index + 1,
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
    } else if (isMeant(getPlace(getState(), download))) dispatch(remove(download, index));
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
      track('textLinkClick', download, { position: index + 1 });
    });

export const startDeleteMode = (): Thunk => (dispatch) => {
  dispatch(toggleDeleteMode());
  track(TRACK_ACTIONS.DOWNLOADS_TOGGLE_DELETE, undefined, {
    position: POSITION.TOP_NAV,
    linkName: LINK_DETAIL_VALUE.DOWNLOADS_DELETE_TOGGLE,
  });
};

export const stopDeleteMode = (): Thunk => (dispatch, getState) => {
  if (getState().downloads.delete) dispatch(toggleDeleteMode());
};

export const openKidsDownloads = (): Thunk => () => {
  ViewHelper.startScreen('kidsDownloads');
  track(TRACK_ACTIONS.DOWNLOADS_KIDS_DEEPLINK, undefined, {
    linkName: LINK_DETAIL_VALUE.DOWNLOADS_KIDS_DEEPLINK,
    downloadFeature: '',
  });
};

/** What is complete is deleted instead. */
export const canBeCancelled = ({ isCancelling, status }: DownloadRecord): boolean =>
  !isCancelling && status !== 'COMPLETED';

export const confirmCancel =
  (download: DownloadRecord, index: number): Thunk =>
  (dispatch) => {
    const buttons = [getLabel('action.resume.download'), getLabel('action.cancel.download')];
    const title = getLabel('downloads.alert.generic_title');
    alert(title, getLabel('downloads.alert.cancel_confirmation_message'), buttons, true, (button) => {
      if (button === 1) dispatch(cancel(download, index));
    });
  };

/** All but the kids downloads. */
export const confirmDeleteAll = (): Thunk => (dispatch) => {
  // In the order of their types: whichever of the two the host answers with, only 0 deletes.
  const buttons = [
    { title: getLabel('downloads.alert.delete_all_confirm'), type: 0 },
    { title: getLabel('downloads.alert.delete_all_cancel'), type: 1 },
  ];
  const title = getLabel('downloads.alert.delete_all_title');
  customAlert(title, getLabel('downloads.alert.delete_all_confirmation_message'), buttons, true, (button) => {
    if (button !== 0) return;
    inBackground(dispatch(deleteNonKidsDownloads()), 'delete all downloads');
    track(TRACK_ACTIONS.DOWNLOADS_DELETE_ALL, undefined, {
      linkName: LINK_DETAIL_VALUE.DOWNLOADS_DELETE_ALL,
      downloadFeature: [FEATURE_NAME.DOWNLOADS, ACTION_NAME.DELETE_ALL, ''].join('|'),
    });
  });
};
