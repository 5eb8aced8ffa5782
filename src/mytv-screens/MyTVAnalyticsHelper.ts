import { Analytics } from '../foundation/analytics/Analytics';
import { AnalyticsConstants } from '../foundation/analytics/AnalyticsConstants';
import { buildLinkDetails } from '../foundation/analytics/TrackingUtil';
import { getOnlineStatus } from '../foundation/NetworkUtil';
import { getPropertyFromObject } from '../foundation/objects';
import type { TrackingSection } from '../host/contract';
import type { MyTvRoute, ShortcutVariables } from '../host/records/myTv';
import { RouteIdentifier } from '../mytv/MyTvConstants';

const { INTERACTION_TYPE, PAGE_TYPE, SCREEN_NAME, SCREEN_VALUE, TRACK_ACTIONS } = AnalyticsConstants;

/** The tabs' names in the reports. What has none isn't reported. */
export const MyTVAnalyticsSections = {
  [RouteIdentifier.CONTINUE_WATCHING]: 'continue watching',
  [RouteIdentifier.WATCHLIST]: 'watchlist',
  [RouteIdentifier.DOWNLOADS]: 'my downloads',
} as const satisfies Record<MyTvRoute, string>;

type TabNames = {
  playOrigin: string;
  railName: string;
  /** The journey among the details of a link. */
  journey: string;
  /** Of the tile that was played. */
  column?: number;
  inAppFeature?: string;
};

const tabs: Record<MyTvRoute, TabNames> = {
  [RouteIdentifier.CONTINUE_WATCHING]: {
    playOrigin: 'continue_watching',
    railName: 'mytv continue watching',
    journey: 'continue-watching',
    column: 1,
    inAppFeature: 'MyTVContinueWatching',
  },
  [RouteIdentifier.WATCHLIST]: { playOrigin: 'watchlist', railName: 'mytv watchlist', journey: 'watchlist' },
  [RouteIdentifier.DOWNLOADS]: {
    playOrigin: 'my downloads',
    railName: 'my downloads',
    journey: 'my downloads',
    column: 1,
  },
};

/** A tab's, or any other text. */
type Route = string | null;
const namesOf = (route: Route) => getPropertyFromObject<TabNames>(tabs, route ?? '');

export const getSectionForRoute = (route: Route): string | null =>
  getPropertyFromObject<string>(MyTVAnalyticsSections, route ?? '') ?? null;
/** @public The rail that a tab's items are reported to stand on. */
export const getRailNameForRoute = (route: Route): string | null => namesOf(route)?.railName ?? null;
/** @public Where a playback that a tab's page view leads to is reported to come from. */
export const getPlayOriginForTrackStateForRoute = (route: Route): string | null => namesOf(route)?.playOrigin ?? null;
/** @public Clicks in a tab have the same origin as its page views. */
export const getPlayOriginForTrackActionForRoute = getPlayOriginForTrackStateForRoute;
/** @public The journey that a tab's links belong to in the reports. */
export const getJourneyForLinkDetailsForRoute = (route: Route): string | null => namesOf(route)?.journey ?? null;

/** What is told of an item: one of the user's lists, or a download. */
export type TrackedItem = Readonly<{
  contentId?: string | null;
  transactionId?: string;
  seriesName?: string | null;
  title?: string | null;
  channelName?: string | null;
  seasonNumber?: number | null;
  episodeNumber?: number | null;
  season?: string | number | null;
  episode?: string | number | null;
  isNewArrival?: boolean;
}>;

/** @public As the reports have always counted titles: only the first run of other characters goes. */
export const cleanValue = (text: string) => text.toLowerCase().replace(/[^a-z0-9\s_'-]+/, '');

const withoutMissing = (variables: Record<string, string | boolean | null | undefined>) =>
  Object.fromEntries(
    Object.entries(variables).filter((entry): entry is [string, string] => typeof entry[1] === 'string'),
  );

const inAppFeature = (name: string | undefined, event: string) => name && ['notification', name, event].join('|');

/** Of a tab, or of the shortcut on the host's home screen that opened My TV. */
export function getSections(route: Route, loadingFrom3dTouchMenu?: object | null): TrackingSection[] | null {
  const [site, section] = loadingFrom3dTouchMenu
    ? [SCREEN_NAME.HOME, SCREEN_VALUE.FROM_SHORTCUT]
    : [PAGE_TYPE.MY_TV, getSectionForRoute(route)];
  return section === null
    ? null
    : [
        { sectionType: 'siteSection', sectionValue: site },
        { sectionType: 'normal', sectionValue: section },
      ];
}

/** Row and column, rail, channel and content of every tile. */
export const createTileLoadedString = (assets: readonly TrackedItem[], columns: number, railName: string): string =>
  assets
    .map(({ channelName, contentId }, index) => {
      const place = `${Math.floor(index / columns) + 1}x${(index % columns) + 1}`;
      return [place, railName, channelName?.toLowerCase(), contentId, 'vod'].join(':');
    })
    .join('|');

export function getLocalVariablesForTrackState(
  route: Route,
  arrivingContentBadgeVisible = false,
  assets: readonly TrackedItem[] = [],
  numberOfColumns = 1,
) {
  const names = namesOf(route);
  if (!names) return null;
  return withoutMissing({
    pageType: PAGE_TYPE.MY_TV,
    playOrigin: `${PAGE_TYPE.MY_TV}:${names.playOrigin}`,
    inAppFeature: arrivingContentBadgeVisible && inAppFeature(names.inAppFeature, 'active'),
    tileLoaded: createTileLoadedString(assets, numberOfColumns, names.railName),
  });
}

function describeEpisode({ seasonNumber, episodeNumber, season, episode }: TrackedItem): string {
  if (seasonNumber && episodeNumber) return `:season${seasonNumber}:episode${episodeNumber}`;
  return season && episode ? `:season${season}:episode${episode}` : '';
}

/** A position is counted from 1, or names a place outside the list. The link has the item's title unless it has its own. */
export function getLocalVariablesForTrackAction(
  route: Route,
  data?: TrackedItem | null,
  assetPosition?: number | string | null,
  addTileClicked = false,
  linkName?: string | null,
  downloadFeature?: string | null,
) {
  const names = namesOf(route);
  if (!names) return null;
  const item = data ?? {};
  const title = item.seriesName || item.title;
  const showTitle = title ? cleanValue(title) : null;
  const channelName = item.channelName ? cleanValue(item.channelName) : null;
  const link = linkName || showTitle;
  const position = assetPosition || '';
  const isTile = addTileClicked && names.column && typeof position === 'number' && channelName && item.contentId;
  return withoutMissing({
    pageType: PAGE_TYPE.MY_TV,
    contentID: item.contentId,
    transactionId: item.transactionId,
    showTitle,
    channelName,
    videoTitle: showTitle && showTitle + describeEpisode(item),
    playOrigin: `${PAGE_TYPE.MY_TV}:${names.playOrigin}`,
    linkDetails: link
      ? buildLinkDetails(names.journey, PAGE_TYPE.MY_TV, String(position), link, INTERACTION_TYPE.CLICK)
      : null,
    onlineStatus: getOnlineStatus(),
    downloadFeature,
    tileClicked: isTile
      ? [`${position}x${names.column}`, names.railName, cleanValue(channelName), item.contentId, 'vod'].join(':')
      : null,
    inAppFeature: item.isNewArrival && inAppFeature(names.inAppFeature, INTERACTION_TYPE.CLICK),
  });
}

type Click = Parameters<typeof getLocalVariablesForTrackAction>;

export function trackClick(actionName: string, ...click: Click): void {
  const sections = getSections(click[0]);
  if (sections) Analytics.trackAction(actionName, sections, getLocalVariablesForTrackAction(...click));
}

/** Reports a tab that is shown. Lists that a shortcut of the host's opened count as clicks on it. */
export function trackView(
  variables: ReturnType<typeof getLocalVariablesForTrackState>,
  route: Route,
  shortcut?: ShortcutVariables,
): void {
  const sections = getSections(route, shortcut);
  if (!sections || !variables) return;
  if (!shortcut) return Analytics.trackState(sections, variables);
  const { playOrigin, featuresTracking, linkDetails } = shortcut;
  const { playOrigin: _, ...others } = variables;
  const given = withoutMissing({ playOrigin, featuresTracking, linkDetails });
  Analytics.trackAction(TRACK_ACTIONS.TOUCH_3D, sections, { ...others, ...given });
}
