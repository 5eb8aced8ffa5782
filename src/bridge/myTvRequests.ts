import { getPersonalisedRecsAssets } from '../catalogue/ContentService';
import type { MyTvRequests } from '../host/appContract';
import { fetchContinueWatching } from '../mytv/ContinueWatchingActions';
import * as MyTVService from '../mytv/MyTVService';
import { getStore } from '../state/store';
import type { Answers } from './reply';

/** The user's lists, and changes to the watchlist. */
export const myTvRequests: Answers<MyTvRequests> = {
  /** From the store, which the app's own screens show too. */
  async getContinueWatchingData() {
    await getStore().dispatch(fetchContinueWatching());
    return getStore().getState().continueWatching.assets;
  },
  getMyTVCategories: MyTVService.getCategories,
  getMyTVWatchlist: MyTVService.getWatchlist,
  getPersonalisedRecs: getPersonalisedRecsAssets,
  addToWatchlist: MyTVService.addToWatchlist,
  async removeFromWatchlist(uuid) {
    await MyTVService.removeFromWatchlist(uuid);
    return true;
  },
};
