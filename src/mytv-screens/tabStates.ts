import type { MyTvAssetRecord, MyTvRoute } from '../host/records/myTv';
import type { DownloadRecord } from '../state/downloads';
import type { RootState } from '../state/store';
import { RouteIdentifier } from '../mytv/MyTvConstants';

export type ListRoute = Exclude<MyTvRoute, 'mytv.downloads'>;
type TabState<Asset> = Readonly<{ assets: readonly Asset[]; loading: boolean; error?: unknown }>;

/** What the store holds of a tab, or nothing where a route is none. */
export function getStateForScreen<Route extends string | null | undefined>(
  route: Route,
  { continueWatching, myTv, downloads }: RootState,
): TabState<Route extends ListRoute ? MyTvAssetRecord : MyTvAssetRecord | DownloadRecord>;
export function getStateForScreen(
  route: string | null | undefined,
  { continueWatching, myTv, downloads }: RootState,
): TabState<unknown> {
  if (route === RouteIdentifier.DOWNLOADS) return downloads;
  if (route === RouteIdentifier.WATCHLIST) return myTv.watchlist;
  if (route === RouteIdentifier.CONTINUE_WATCHING) return continueWatching;
  return { assets: [], loading: false, error: 'Something went wrong.' };
}
