import { Analytics } from '../../foundation/analytics/Analytics';
import { AnalyticsConstants } from '../../foundation/analytics/AnalyticsConstants';
import { buildLinkDetails } from '../../foundation/analytics/TrackingUtil';
import { ClassificationConstants } from '../../foundation/constants/ClassificationConstants';
import { getOnlineStatus } from '../../foundation/NetworkUtil';
import type { DownloadRecord } from '../../state/downloads';

const { FEATURE_NAME, INTERACTION_TYPE, PAGE_TYPE, SECTION_TYPES, TRACK_ACTIONS } = AnalyticsConstants;

const actionNames = { pause: TRACK_ACTIONS.DOWNLOADS_PAUSE, resume: TRACK_ACTIONS.DOWNLOADS_RESUME } as const;
type Action = keyof typeof actionNames;

const isFilm = ({ classification }: DownloadRecord) => classification === ClassificationConstants.MOVIES;

const getShowTitle = (download: DownloadRecord): string | null =>
  ((isFilm(download) ? null : download.seriesName) || download.title)?.toLowerCase() ?? null;

function getVideoTitle(download: DownloadRecord): string | null {
  const { season, episode } = download;
  const showTitle = getShowTitle(download);
  return showTitle && season && episode && !isFilm(download)
    ? `${showTitle}:season${season}:episode${episode}`
    : showTitle;
}

/** What a download lacks is null: nothing here keeps it from being paused. */
export const getDownloadStatusAnalyticsData = (download: DownloadRecord, action: Action) => ({
  pageType: PAGE_TYPE.MY_TV,
  channelName: download.channelName?.toLowerCase() ?? null,
  contentID: download.contentId || download.serviceId || download.nodeId || null,
  linkDetails: buildLinkDetails('downloads', 'details', '', action, INTERACTION_TYPE.CLICK),
  showTitle: getShowTitle(download),
  videoTitle: getVideoTitle(download),
  onlineStatus: getOnlineStatus(),
  downloadFeature: `downloads|${action}|`,
});

export const trackDownloadStatus = (download: DownloadRecord, action: Action): void =>
  Analytics.trackAction(
    actionNames[action],
    [
      { sectionType: SECTION_TYPES.SITE_SECTION, sectionValue: PAGE_TYPE.MY_TV },
      { sectionType: SECTION_TYPES.PNAME, sectionValue: FEATURE_NAME.DOWNLOADS },
    ],
    getDownloadStatusAnalyticsData(download, action),
  );
