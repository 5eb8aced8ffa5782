import type { MyTvAssetRecord, MyTvRoute } from '../host/records/myTv';
import type { DownloadRecord } from '../state/downloads';
import type { RootState } from '../state/store';

export type ListRoute = Exclude<MyTvRoute, 'mytv.downloads'>;
type ListState = Readonly<{ assets: readonly MyTvAssetRecord[]; loading: boolean; error: unknown }>;

export const getListState = (route: ListRoute, { continueWatching, myTv }: RootState): ListState =>
  route === 'mytv.watch_list' ? myTv.watchlist : continueWatching;

export const getTabAssets = (
  route: MyTvRoute | undefined,
  state: RootState,
): readonly (MyTvAssetRecord | DownloadRecord)[] => {
  if (!route) return [];
  return route === 'mytv.downloads' ? state.downloads.assets : getListState(route, state).assets;
};
