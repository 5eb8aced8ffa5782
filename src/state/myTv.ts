import type { MyTvAssetRecord, MyTvRoute } from '../host/records/myTv';
import { slice } from './slice';

export const MyTvActionTypes = {
  WATCHLIST_REQUEST_SENT: 'talvo-mobile/myTv/WATCHLIST_REQUEST_SENT',
  FETCH_WATCHLIST_RESOLVED: 'talvo-mobile/myTv/FETCH_WATCHLIST_RESOLVED',
  FETCH_WATCHLIST_FAILED: 'talvo-mobile/myTv/FETCH_WATCHLIST_FAILED',
  SELECTED_ROUTE_SET: 'talvo-mobile/myTv/SELECTED_ROUTE_SET',
  CLEAR_MY_TV_DATA: 'talvo-mobile/myTv/CLEAR_MY_TV_DATA',
  /** Nothing sends it, and it changes nothing. */
  FETCH_CATEGORIES_RESOLVED: 'talvo-mobile/myTv/FETCH_CATEGORIES_RESOLVED',
} as const;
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
/** @public Empties the watchlist and forgets the tab; a sign-out does so with everything else of the user. */
export const clearMyTvData = () => ({ type: MyTvActionTypes.CLEAR_MY_TV_DATA });

type State = { myTv: MyTvState };
export const watchlistAssetsSelector = ({ myTv }: State) => myTv.watchlist.assets;
export const watchlistLoadingSelector = ({ myTv }: State) => myTv.watchlist.loading;
