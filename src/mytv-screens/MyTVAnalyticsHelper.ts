import { Analytics } from '../foundation/analytics/Analytics';
import { AnalyticsConstants } from '../foundation/analytics/AnalyticsConstants';
import { buildLinkDetails } from '../foundation/analytics/TrackingUtil';
import { getOnlineStatus } from '../foundation/NetworkUtil';
import type { TrackingSection } from '../host/contract';
import type { MyTvRoute, ShortcutVariables } from '../host/records/myTv';

const { INTERACTION_TYPE, PAGE_TYPE, SCREEN_NAME, SCREEN_VALUE, TRACK_ACTIONS } = AnalyticsConstants;

type TabNames = {
  section: string;
  playOrigin: string;
  railName: string;
  /** The journey among the details of a link. */
  journey: string;
  /** Of the tile that was played. */
  column?: number;
  inAppFeature?: string;
};

const tabs: Record<MyTvRoute, TabNames> = {
  'mytv.continue_watching': {
    section: 'continue watching',
    playOrigin: 'continue_watching',
    railName: 'mytv continue watching',
    journey: 'continue-watching',
    column: 1,
    inAppFeature: 'MyTVContinueWatching',
  },
  'mytv.watch_list': {
    section: 'watchlist',
    playOrigin: 'watchlist',
    railName: 'mytv watchlist',
    journey: 'watchlist',
  },
  'mytv.downloads': {
    section: 'my downloads',
    playOrigin: 'my downloads',
    railName: 'my downloads',
    journey: 'my downloads',
    column: 1,
  },
};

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

/** Takes out only the first run of other characters: the reports have always counted titles so. */
const clean = (text: string) => text.toLowerCase().replace(/[^a-z0-9\s_'-]+/, '');

const withoutMissing = (variables: Record<string, string | boolean | null | undefined>) =>
  Object.fromEntries(
    Object.entries(variables).filter((entry): entry is [string, string] => typeof entry[1] === 'string'),
  );

const inAppFeature = (route: MyTvRoute, event: string) => {
  const { inAppFeature: name } = tabs[route];
  return name && ['notification', name, event].join('|');
};

export const getSections = (route: MyTvRoute): TrackingSection[] => [
  { sectionType: 'siteSection', sectionValue: PAGE_TYPE.MY_TV },
  { sectionType: 'normal', sectionValue: tabs[route].section },
];

/** Row and column, rail, channel and content of every tile. */
export const createTileLoadedString = (assets: readonly TrackedItem[], columns: number, railName: string): string =>
  assets
    .map(({ channelName, contentId }, index) => {
      const place = `${Math.floor(index / columns) + 1}x${(index % columns) + 1}`;
      return [place, railName, channelName?.toLowerCase(), contentId, 'vod'].join(':');
    })
    .join('|');

export const getLocalVariablesForTrackState = (
  route: MyTvRoute,
  arrivingContentBadgeVisible: boolean,
  assets: readonly TrackedItem[],
  numberOfColumns: number,
) =>
  withoutMissing({
    pageType: PAGE_TYPE.MY_TV,
    playOrigin: `${PAGE_TYPE.MY_TV}:${tabs[route].playOrigin}`,
    inAppFeature: arrivingContentBadgeVisible && inAppFeature(route, 'active'),
    tileLoaded: createTileLoadedString(assets, numberOfColumns, tabs[route].railName),
  });

function describeEpisode({ seasonNumber, episodeNumber, season, episode }: TrackedItem): string {
  if (seasonNumber && episodeNumber) return `:season${seasonNumber}:episode${episodeNumber}`;
  return season && episode ? `:season${season}:episode${episode}` : '';
}

export type ClickDetails = {
  /** Counted from 1, or the name of a place outside the list. */
  position?: number | string;
  addTileClicked?: boolean;
  /** In place of the item's title. */
  linkName?: string;
  downloadFeature?: string;
};

export function getLocalVariablesForTrackAction(
  route: MyTvRoute,
  item: TrackedItem = {},
  { position = '', addTileClicked, linkName, downloadFeature }: ClickDetails = {},
) {
  const { playOrigin, journey, railName, column } = tabs[route];
  const title = item.seriesName || item.title;
  const showTitle = title ? clean(title) : null;
  const channelName = item.channelName ? clean(item.channelName) : null;
  const link = linkName || showTitle;
  const isTile = addTileClicked && column && typeof position === 'number' && channelName && item.contentId;
  return withoutMissing({
    pageType: PAGE_TYPE.MY_TV,
    contentID: item.contentId,
    transactionId: item.transactionId,
    showTitle,
    channelName,
    videoTitle: showTitle && showTitle + describeEpisode(item),
    playOrigin: `${PAGE_TYPE.MY_TV}:${playOrigin}`,
    linkDetails: link
      ? buildLinkDetails(journey, PAGE_TYPE.MY_TV, String(position), link, INTERACTION_TYPE.CLICK)
      : null,
    onlineStatus: getOnlineStatus(),
    downloadFeature,
    tileClicked: isTile
      ? [`${position}x${column}`, railName, clean(channelName), item.contentId, 'vod'].join(':')
      : null,
    inAppFeature: item.isNewArrival && inAppFeature(route, INTERACTION_TYPE.CLICK),
  });
}

export const trackClick = (actionName: string, route: MyTvRoute, item?: TrackedItem, details?: ClickDetails): void =>
  Analytics.trackAction(actionName, getSections(route), getLocalVariablesForTrackAction(route, item, details));

/** Reports the first tab that is shown after the shortcut has opened My TV: as a click, not as a page view. */
export function trackShortcut(variables: Record<string, string>, shortcut: ShortcutVariables): void {
  const { playOrigin, featuresTracking, linkDetails } = shortcut;
  const { playOrigin: _, ...others } = variables;
  Analytics.trackAction(
    TRACK_ACTIONS.TOUCH_3D,
    [
      { sectionType: 'siteSection', sectionValue: SCREEN_NAME.HOME },
      { sectionType: 'normal', sectionValue: SCREEN_VALUE.FROM_SHORTCUT },
    ],
    { ...others, ...withoutMissing({ playOrigin, featuresTracking, linkDetails }) },
  );
}
