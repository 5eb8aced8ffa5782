import type { RootState } from '../state/store';

export type StateSelector = (state: RootState) => unknown;

/** What the host can follow. Each entry takes the parameters of a subscription and gives its selector. */
export const NativeReduxSelectorRegistry: Readonly<Record<string, (parameters: unknown) => StateSelector>> = {
  selectContinueWatchingAssets: () => (state) => state.continueWatching.assets,
  becauseYouWatchedAssets: () => (state) => state.becauseYouWatched.rails,
  selectWatchListAssets: () => (state) => state.myTv.watchlist.assets,
  selectMenuItemList: () => (state) => state.menu.menus,
};
