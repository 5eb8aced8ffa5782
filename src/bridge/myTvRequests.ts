import { getPersonalisedRecsAssets } from '../catalogue/ContentService';
import { fetchContinueWatching } from '../mytv/ContinueWatchingActions';
import * as MyTVService from '../mytv/MyTVService';
import { getStore } from '../state/store';
import { reply } from './reply';

/** The user's lists, and changes to the watchlist. */
export const myTvRequests = {
  /** From the store, which the app's own screens show too. */
  getContinueWatchingData: (requestId: string) =>
    reply(requestId, async () => {
      await getStore().dispatch(fetchContinueWatching());
      return getStore().getState().continueWatching.assets;
    }),

  getMyTVCategories: (requestId: string) => reply(requestId, MyTVService.getCategories),

  getMyTVWatchlist: (requestId: string) => reply(requestId, MyTVService.getWatchlist),

  getPersonalisedRecs: (requestId: string, sectionNavigation: string, forceRefresh?: boolean) =>
    reply(requestId, () => getPersonalisedRecsAssets(sectionNavigation, forceRefresh)),

  addToWatchlist: (requestId: string, assetId: string) => reply(requestId, () => MyTVService.addToWatchlist(assetId)),

  removeFromWatchlist: (requestId: string, assetId: string) =>
    reply(requestId, async () => {
      await MyTVService.removeFromWatchlist(assetId);
      return true;
    }),
};
