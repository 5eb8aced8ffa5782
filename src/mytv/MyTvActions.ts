import { inBackground } from '../foundation/logObject';
import { host } from '../host/host';
import { isAndroid } from '../host/platform';
import type { MyTvAssetRecord, MyTvRoute } from '../host/records/myTv';
import {
  fetchWatchlistFailed,
  fetchWatchlistResolved,
  selectedRouteSet,
  watchlistLoadingSelector,
  watchlistRequestSent,
} from '../state/myTv';
import { getStore, type Thunk } from '../state/store';
import { listLoader, reloader, withKnownRecords } from './listLoader';
import { getWatchlist } from './userLists';
import { RouteIdentifier } from './MyTvConstants';

const loadWatchlist = listLoader(
  watchlistRequestSent,
  (assets: readonly MyTvAssetRecord[]) =>
    fetchWatchlistResolved(withKnownRecords(getStore().getState().myTv.watchlist.assets, assets)),
  fetchWatchlistFailed,
)(getWatchlist);

export const fetchWatchlist = (): Thunk<Promise<void>> => async (dispatch) => void (await dispatch(loadWatchlist));
export const reloadWatchlist = reloader(watchlistLoadingSelector, fetchWatchlist);

/** For start-up and sign-in. The host follows the list in the store. */
export const fetchWatchlistForNative = (): Promise<void> => getStore().dispatch(fetchWatchlist());

/** The tab of My TV that is shown. Android's download manager has to know when it is the downloads'. */
export const setSelectedRoute =
  (route: MyTvRoute): Thunk =>
  (dispatch) => {
    if (isAndroid() && route === RouteIdentifier.DOWNLOADS) {
      inBackground(host.RNDownloads.onDownloadsRendered(), 'downloads tab');
    }
    dispatch(selectedRouteSet(route));
  };
