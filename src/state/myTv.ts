import { slice } from './slice';

export const MyTvActionTypes = {
  WATCHLIST_REQUEST_SENT: 'talvo-mobile/myTv/WATCHLIST_REQUEST_SENT',
  FETCH_WATCHLIST_RESOLVED: 'talvo-mobile/myTv/FETCH_WATCHLIST_RESOLVED',
  FETCH_WATCHLIST_FAILED: 'talvo-mobile/myTv/FETCH_WATCHLIST_FAILED',
  SELECTED_ROUTE_SET: 'talvo-mobile/myTv/SELECTED_ROUTE_SET',
  CLEAR_MY_TV_DATA: 'talvo-mobile/myTv/CLEAR_MY_TV_DATA',
} as const;

/** A programme, series or episode of one of the user's lists. */
export type MyTvAssetRecord = Readonly<{
  identifier: string;
  type: string;
  contentId: string | null;
  uuid: string | null;
  programmeUuid?: string | null;
  seriesUuid?: string | null;
  providerSeriesId: string | null;
  providerVariantId: string | null;
  endpoint: string | null;
  sectionNavigation: string | null;
  groupSectionNavigation: string | null;
  classification: string | null;

  title: string | null;
  playerTitle: string | null;
  synopsisLong: string | null;
  synopsisBrief: string | null;
  cast: string | null;
  genres: string | null;
  year: string | null;
  certificate: string | null;
  ottCertificate: string | null;
  hasSubtitles: boolean;
  filteredRatingPercentage: string | null;
  ratingIconUrl: string | null;
  ratingPercentage: string | null;
  privacyRestrictions: unknown;
  contentSegments: readonly string[] | null;
  showPremiumBadge: boolean;

  posterUrl: string | null;
  midsizeUrl: string | null;
  backgroundUrl: string | null;
  portraitUrl: string | null;
  landscapeUrl: string | null;
  channelName: string | null;
  channelLogoStyle: string | null;
  channelLogoHeightPercentage: number;
  channelLogoPDPHeightPercentage: number;
  channelImageUrl: string | null;
  channelImageUrlAlt: string | null;

  isAvailable: boolean;
  availabilityInfo: string | null;
  /** Instants, in milliseconds. */
  offerStartTime: number | null;
  offerEndTime?: number | null;
  deviceAvailability: unknown;

  durationMinutes: number | null;
  /** Seconds. */
  streamPosition: number | null;
  startOfCredits: number | null;
  /** The watched share, from 0 to 1. */
  progress: number | null;

  seriesEndpoint?: string | null;
  seriesName?: string | null;
  seasonNumber?: number | null;
  season?: string | null;
  episodeNumber?: number | null;
  episode?: string | null;
  episodeName?: string | null;
  episodeTitle?: string;
  pdpEpisodeTitle?: string;
  freeWheelCreativeId?: string | null;
  /** Set on episodes of the continue-watching list. */
  isNewArrival?: boolean;
  availableSeasonCount: number | null;
  seasonsAsString?: string | null;
}>;

export type MyTvRoute = 'mytv.watch_list' | 'mytv.continue_watching' | 'mytv.downloads';
export type MyTvState = Readonly<{
  watchlist: Readonly<{ assets: readonly MyTvAssetRecord[]; loading: boolean; error: unknown }>;
  selectedRoute: MyTvRoute | null;
}>;
const initialState: MyTvState = { watchlist: { assets: [], loading: false, error: null }, selectedRoute: null };

export const myTv = slice(initialState, {
  [MyTvActionTypes.WATCHLIST_REQUEST_SENT]: ({ watchlist }) => ({ watchlist: { ...watchlist, loading: true } }),
  [MyTvActionTypes.FETCH_WATCHLIST_RESOLVED]: (_, { assets }: { assets: readonly MyTvAssetRecord[] }) => ({
    watchlist: { assets, loading: false, error: null },
  }),
  [MyTvActionTypes.FETCH_WATCHLIST_FAILED]: ({ watchlist }, { error }: { error: unknown }) => ({
    watchlist: { ...watchlist, loading: false, error },
  }),
  [MyTvActionTypes.SELECTED_ROUTE_SET]: (_, { selectedRoute }: Pick<MyTvState, 'selectedRoute'>) => ({ selectedRoute }),
  [MyTvActionTypes.CLEAR_MY_TV_DATA]: initialState,
});

export const watchlistRequestSent = () => ({ type: MyTvActionTypes.WATCHLIST_REQUEST_SENT });
export const clearMyTvData = () => ({ type: MyTvActionTypes.CLEAR_MY_TV_DATA });
