import { type MyTvSource, myTvData, type UserRail } from '../catalogue/myTvData';
import type { BecauseYouWatchedRail } from '../host/records/myTv';
import { continueWatchingAssetsSelector } from '../state/continueWatching';
import { watchlistAssetsSelector } from '../state/myTv';
import { getStore } from '../state/store';
import { getKnownRails } from './BecauseYouWatchedActions';
import { addStreamPositionProgressFromBookmarks } from './BookmarkingHelpers';
import * as MyTVAPIService from './MyTVAPIService';
import * as MyTVService from './MyTVService';

/** One rail of the page for all that the service recommends, each title once. */
function joinRails(rails: readonly BecauseYouWatchedRail[]) {
  const assets = rails.flatMap((rail) => rail.assets);
  return [...new Map(assets.map((asset) => [asset.identifier, asset])).values()];
}

function getKnownRailItems(rail: UserRail, sectionNavigation: string): readonly object[] {
  const state = getStore().getState();
  if (rail === 'WATCHLIST') return watchlistAssetsSelector(state);
  if (rail === 'CONTINUE_WATCHING') return continueWatchingAssetsSelector(state);
  return joinRails(getKnownRails(sectionNavigation));
}

/** Functions, so that nothing of this folder loads before it is asked for. */
const source: MyTvSource = {
  getWatchlist: (forceRefresh) => MyTVAPIService.getWatchlist(forceRefresh),
  getPersonalisedRecs: (sectionNavigation, forceRefresh) =>
    MyTVAPIService.getPersonalisedRecs(sectionNavigation, forceRefresh),
  getKidsFavourites: () => MyTVAPIService.getKidsFavourites(),
  async getRailItems(rail, sectionNavigation) {
    if (rail === 'WATCHLIST') return MyTVService.getWatchlist();
    if (rail === 'CONTINUE_WATCHING') return MyTVService.getContinueWatchingAssets(true);
    return joinRails(
      (await MyTVService.getBecauseYouWatchedRails(sectionNavigation)) ?? getKnownRails(sectionNavigation),
    );
  },
  getKnownRailItems,
  addAssetAvailabilityInMyTV: (record) => MyTVService.addAssetAvailabilityInMyTV(record),
  addStreamPositionProgressFromBookmarks: (record) => addStreamPositionProgressFromBookmarks(record),
};

/** Gives the catalogue, which stands below, the user's lists and positions. */
export const provideMyTvData = (): void => void Object.assign(myTvData, source);
