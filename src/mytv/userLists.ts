import { recordsOf } from '../foundation/arrays';
import type { MyTvAssetRecord } from '../host/records/myTv';
import { notePositions } from './BookmarkingHelpers';
import { parseAssets } from './MyTVAdapter';
import * as MyTVAPIService from './MyTVAPIService';

/** The user's lists as records, fresh from the service. */
export const getWatchlist = async (): Promise<MyTvAssetRecord[]> =>
  parseAssets((await MyTVAPIService.getWatchlist(true)).assets);

export async function getContinueWatchingAssets(forceRefresh?: boolean): Promise<MyTvAssetRecord[]> {
  const withLaterPositions = notePositions();
  const { assets } = await MyTVAPIService.getContinueWatching(forceRefresh);
  const nodes = recordsOf(assets).flatMap((item) =>
    item.asset ? { ...item.asset, streamPosition: item.streamPosition } : [],
  );
  return withLaterPositions(parseAssets(nodes));
}
