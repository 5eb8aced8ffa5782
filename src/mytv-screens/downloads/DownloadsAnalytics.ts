import { Analytics } from '../../foundation/analytics/Analytics';
import { AnalyticsConstants } from '../../foundation/analytics/AnalyticsConstants';
import { buildLinkDetails } from '../../foundation/analytics/TrackingUtil';
import { ClassificationConstants } from '../../foundation/constants/ClassificationConstants';
import { getOnlineStatus } from '../../foundation/NetworkUtil';
import { getPropertyFromObject } from '../../foundation/objects';
import type { TrackingSection } from '../../host/contract';
import type { DownloadRecord } from '../../state/downloads';

const { INTERACTION_TYPE, PAGE_TYPE, SECTION_TYPES, TRACK_ACTIONS } = AnalyticsConstants;

export const DownloadsConstants = { DOWNLOAD_ACTION_PAUSE: 'pause', DOWNLOAD_ACTION_RESUME: 'resume' } as const;
export const DownloadsAnalyticsConstants = {
  DOWNLOADS_ANALYTICS_JOURNEY: 'downloads',
  DOWNLOADS_ANALYTICS_PAGE_TYPE: 'details',
  DOWNLOADS_ANALYTICS_PAGE_NAME: 'my downloads',
} as const;
const {
  DOWNLOADS_ANALYTICS_JOURNEY: JOURNEY,
  DOWNLOADS_ANALYTICS_PAGE_TYPE: PAGE,
  DOWNLOADS_ANALYTICS_PAGE_NAME: PAGE_NAME,
} = DownloadsAnalyticsConstants;

const actionNames = {
  [DownloadsConstants.DOWNLOAD_ACTION_PAUSE]: TRACK_ACTIONS.DOWNLOADS_PAUSE,
  [DownloadsConstants.DOWNLOAD_ACTION_RESUME]: TRACK_ACTIONS.DOWNLOADS_RESUME,
};

/** The name that a pause or a resumption has in the reports. */
export const getTrackAction = (action: string): string | null =>
  getPropertyFromObject<string>(actionNames, action) ?? null;

export const getSections = (): TrackingSection[] => [
  { sectionType: SECTION_TYPES.SITE_SECTION, sectionValue: PAGE_TYPE.MY_TV },
  { sectionType: SECTION_TYPES.PNAME, sectionValue: PAGE_NAME },
];

export const getLinkDetails = (action: string): string =>
  buildLinkDetails(JOURNEY, PAGE, '', action, INTERACTION_TYPE.CLICK).toLowerCase();

export const getDownloadFeature = (action: string): string => [JOURNEY, action, ''].join('|');

type Tracked = Partial<DownloadRecord>;
const isFilm = ({ classification }: Tracked) => classification === ClassificationConstants.MOVIES;

export const getContentId = ({ contentId, serviceId, nodeId }: Tracked): string | null =>
  contentId || serviceId || nodeId || null;

export const getShowTitle = (download: Tracked): string | null =>
  ((isFilm(download) ? null : download.seriesName) || download.title)?.toLowerCase() ?? null;

export function getVideoTitle(download: Tracked): string | null {
  const { season, episode } = download;
  const showTitle = getShowTitle(download);
  return showTitle && season && episode && !isFilm(download)
    ? `${showTitle}:season${season}:episode${episode}`
    : showTitle;
}

/** What a download lacks is null: nothing here keeps it from being paused. */
export const getDownloadStatusAnalyticsData = (download: Tracked, action: string) => ({
  pageType: PAGE_TYPE.MY_TV,
  channelName: download.channelName?.toLowerCase() ?? null,
  contentID: getContentId(download),
  linkDetails: getLinkDetails(action),
  showTitle: getShowTitle(download),
  videoTitle: getVideoTitle(download),
  onlineStatus: getOnlineStatus(),
  downloadFeature: getDownloadFeature(action),
});

export function trackDownloadStatus(download: DownloadRecord, action: keyof typeof actionNames): void {
  const name = getTrackAction(action);
  if (name) Analytics.trackAction(name, getSections(), getDownloadStatusAnalyticsData(download, action));
}
