import type { SelectedState } from '../host/appContract';
import type { RootState } from '../state/store';

/** What the host can follow. Each entry takes the parameters of a subscription and gives its selector. */
export const NativeReduxSelectorRegistry: {
  readonly [Name in keyof SelectedState]: (parameters: unknown) => (state: RootState) => SelectedState[Name];
} = {
  selectContinueWatchingAssets: () => (state) => state.continueWatching.assets,
  becauseYouWatchedAssets: () => (state) => state.becauseYouWatched.rails,
  selectWatchListAssets: () => (state) => state.myTv.watchlist.assets,
  selectMenuItemList: () => (state) => state.menu.menus,
};
