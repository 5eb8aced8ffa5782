import { hasOptedOutOfBookmarking } from '../catalogue/adapters/ProgressUtil';
import { isInWatchlist } from '../catalogue/myTvData';
import { ConfigConstants } from '../foundation/documents/ConfigConstants';
import { getConfigValue } from '../foundation/documents/ConfigService';
import { inBackground, logObject } from '../foundation/logObject';
import type { MyTvData } from '../host/records/catalogue';
import { getLabel } from '../labels/getLabel';
import { getStore } from '../state/store';
import { shouldReject } from './BookmarkingService';
import { reloadWatchlist } from './MyTvActions';
import * as MyTVAPIService from './MyTVAPIService';
import { RouteIdentifier } from './MyTvConstants';
/** @public The user's resume position of one title, for whoever knows it by its content alone. */
export { getBookmarkForAsset as getAssetFromContinueWatching } from './BookmarkingHelpers';
export { getBecauseYouWatchedRails } from './BecauseYouWatchedActions';
export { getContinueWatchingAssets, getWatchlist } from './userLists';

/** The host's page for My TV: one rail, the watchlist. */
export const getCategories = async () => ({
  createHero: false,
  categories: [
    {
      title: getLabel(RouteIdentifier.WATCHLIST),
      endpoint: getConfigValue(ConfigConstants.WATCHLIST_URL),
      identifier: '',
      type: '',
    },
  ],
});

export const isContinueWatchingEnabled = (): boolean => !hasOptedOutOfBookmarking();

export const isAssetInTheWatchlist = async (uuid: string | null | undefined): Promise<boolean> =>
  isInWatchlist((await MyTVAPIService.getWatchlist()).assets, uuid);

type Uuids = { programmeUuid?: string | null; seriesUuid?: string | null; uuid?: string | null };

/** A copy that says whether the title is in the watchlist; null for no title. */
export function addAssetAvailabilityInMyTV<Item extends object>(asset: Item): Promise<Item & MyTvData>;
export function addAssetAvailabilityInMyTV(asset?: null): Promise<null>;
export async function addAssetAvailabilityInMyTV(asset?: object | null): Promise<MyTvData | null> {
  if (!asset) return null;
  const { programmeUuid, seriesUuid, uuid } = asset as Uuids;
  try {
    return { ...asset, isAssetInTheWatchlist: await isAssetInTheWatchlist(programmeUuid || seriesUuid || uuid) };
  } catch (error) {
    if (shouldReject(error)) throw error;
    logObject(error, 'watchlist');
    return { ...asset, isAssetInTheWatchlist: false };
  }
}

/** Changes the list, and loads it anew without keeping the caller waiting. */
const changing =
  (change: (uuid: string) => Promise<unknown>) =>
  async (uuid: string): Promise<unknown> => {
    const answer = await change(uuid);
    inBackground(getStore().dispatch(reloadWatchlist()), 'watchlist');
    return answer;
  };
export const addToWatchlist = changing(MyTVAPIService.addToWatchlist);
export const removeFromWatchlist = changing(MyTVAPIService.removeFromWatchlist);
