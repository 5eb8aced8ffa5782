import type { AssetRecord, AvailabilityRecord, DetailGroup, EpisodeRecord, RatingGroup } from '../catalogue/records';
import { slice } from './slice';

export const MyTvActionTypes = {
  WATCHLIST_REQUEST_SENT: 'talvo-mobile/myTv/WATCHLIST_REQUEST_SENT',
  FETCH_WATCHLIST_RESOLVED: 'talvo-mobile/myTv/FETCH_WATCHLIST_RESOLVED',
  FETCH_WATCHLIST_FAILED: 'talvo-mobile/myTv/FETCH_WATCHLIST_FAILED',
  SELECTED_ROUTE_SET: 'talvo-mobile/myTv/SELECTED_ROUTE_SET',
  CLEAR_MY_TV_DATA: 'talvo-mobile/myTv/CLEAR_MY_TV_DATA',
} as const;

/** A programme, series or episode of one of the user's lists. */
export type MyTvAssetRecord = Readonly<
  Omit<DetailGroup, 'accessChannel' | 'genreList' | 'subGenreList' | 'duration' | 'durationSeconds' | 'programmeUuid'> &
    RatingGroup &
    Pick<AvailabilityRecord, 'isAvailable' | 'availabilityInfo'> &
    Pick<EpisodeRecord, 'playerTitle' | 'synopsisBrief' | 'groupSectionNavigation' | 'startOfCredits'> &
    Pick<EpisodeRecord, 'deviceAvailability' | 'privacyRestrictions'> &
    Partial<Pick<EpisodeRecord, 'programmeUuid' | 'offerEndTime' | 'seriesEndpoint' | 'freeWheelCreativeId'>> &
    Partial<Pick<EpisodeRecord, 'seriesName' | 'seasonNumber' | 'episodeNumber' | 'episodeName'>> &
    Partial<Pick<EpisodeRecord, 'episodeTitle' | 'pdpEpisodeTitle'>> &
    Partial<Pick<AssetRecord, 'seriesUuid' | 'seasonsAsString'>> & {
      identifier: string;
      uuid: string | null;
      cast: string | null;
      availableSeasonCount: number | null;
      /** An instant. */
      offerStartTime: number | null;
      /** Seconds. */
      streamPosition: number | null;
      /** The watched share, from 0 to 1. */
      progress: number | null;
      /** "Season 2" and "Ep 5" */
      season?: string | null;
      episode?: string | null;
      /** Set on episodes of the continue-watching list. */
      isNewArrival?: boolean;
    }
>;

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
export const fetchWatchlistResolved = (assets: readonly MyTvAssetRecord[]) => ({
  type: MyTvActionTypes.FETCH_WATCHLIST_RESOLVED,
  assets,
});
export const fetchWatchlistFailed = (error: unknown) => ({ type: MyTvActionTypes.FETCH_WATCHLIST_FAILED, error });
export const selectedRouteSet = (selectedRoute: MyTvRoute | null) => ({
  type: MyTvActionTypes.SELECTED_ROUTE_SET,
  selectedRoute,
});
