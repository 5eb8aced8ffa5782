import { Features, isFeatureEnabled } from '../foundation/documents/featureToggles';
import type { MyTvRoute } from '../host/records/myTv';
import type { Thunk } from '../state/store';
import { fetchContinueWatching } from './ContinueWatchingActions';
import { fetchWatchlist } from './MyTvActions';
import { RouteIdentifier } from './MyTvConstants';

/** The tabs of My TV, in their order. A route is also the label key of its title. */
export const getRoutes = (isOffline = false): MyTvRoute[] => [
  ...(!isOffline && isFeatureEnabled(Features.CONTINUE_WATCHING) ? [RouteIdentifier.CONTINUE_WATCHING] : []),
  ...(isOffline ? [] : [RouteIdentifier.WATCHLIST]),
  ...(isFeatureEnabled(Features.DOWNLOADS_SECTION) ? [RouteIdentifier.DOWNLOADS] : []),
];

/** Loads what a tab shows. The downloads load themselves: theirs changes nothing. */
export function fetchDataForScreen(route: string | null): Thunk<Promise<void>> | { type: '' } {
  if (route === RouteIdentifier.WATCHLIST) return fetchWatchlist();
  return route === RouteIdentifier.CONTINUE_WATCHING ? fetchContinueWatching() : { type: '' };
}

export const refreshMyTv = (): Thunk<Promise<void>> => async (dispatch) => {
  await Promise.all(getRoutes().map(async (route) => void (await dispatch(fetchDataForScreen(route)))));
};
