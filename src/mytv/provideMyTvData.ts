import { type MyTvSource, myTvData } from '../catalogue/myTvData';
import { addStreamPositionProgressFromBookmarks } from './BookmarkingHelpers';
import * as MyTVAPIService from './MyTVAPIService';
import * as MyTVService from './MyTVService';

/** One rail of the page for all that the service recommends, each title once. */
async function getBecauseYouWatched(sectionNavigation: string) {
  const assets = ((await MyTVService.getBecauseYouWatchedRails(sectionNavigation)) ?? []).flatMap(
    (rail) => rail.assets,
  );
  return [...new Map(assets.map((asset) => [asset.identifier, asset])).values()];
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
    return getBecauseYouWatched(sectionNavigation);
  },
  addAssetAvailabilityInMyTV: (record) => MyTVService.addAssetAvailabilityInMyTV(record),
  addStreamPositionProgressFromBookmarks: (record) => addStreamPositionProgressFromBookmarks(record),
};

/** Gives the catalogue, which stands below, the user's lists and positions. */
export const provideMyTvData = (): void => void Object.assign(myTvData, source);
