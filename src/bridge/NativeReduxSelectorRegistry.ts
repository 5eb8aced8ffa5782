import type { SelectedState } from '../host/appContract';
import { becauseYouWatchedRailsSelector } from '../state/becauseYouWatched';
import { continueWatchingAssetsSelector } from '../state/continueWatching';
import { watchlistAssetsSelector } from '../state/myTv';
import type { RootState } from '../state/store';

type Registry = {
  readonly [Name in keyof SelectedState]: (parameters: unknown) => (state: RootState) => SelectedState[Name];
};

/** What the host can follow. Each entry takes the parameters of a subscription and gives its selector. */
export const getRegisteredSelectors = (): Registry => ({
  selectContinueWatchingAssets: () => continueWatchingAssetsSelector,
  becauseYouWatchedAssets: () => becauseYouWatchedRailsSelector,
  selectWatchListAssets: () => watchlistAssetsSelector,
  selectMenuItemList: () => (state) => state.menu.menus,
});
