import { myTvData, type UserRail } from '../catalogue/myTvData';
import { getBecauseYouWatchedRails } from './BecauseYouWatchedActions';
import { addStreamPositionProgressFromBookmarks } from './BookmarkingHelpers';
import * as MyTVAPIService from './MyTVAPIService';
import * as MyTVService from './MyTVService';

const rails: Record<UserRail, (sectionNavigation: string) => Promise<readonly object[]>> = {
  WATCHLIST: MyTVService.getWatchlist,
  CONTINUE_WATCHING: () => MyTVService.getContinueWatchingAssets(true),
  /** One rail of the page for all that the service recommends, each title once. */
  async BYW(sectionNavigation) {
    const assets = ((await getBecauseYouWatchedRails(sectionNavigation)) ?? []).flatMap((rail) => rail.assets);
    return [...new Map(assets.map((asset) => [asset.identifier, asset])).values()];
  },
};

/** Gives the catalogue, which stands below, the user's lists and positions. */
export const provideMyTvData = (): void =>
  void Object.assign(myTvData, {
    getWatchlist: MyTVAPIService.getWatchlist,
    getPersonalisedRecs: MyTVAPIService.getPersonalisedRecs,
    getKidsFavourites: MyTVAPIService.getKidsFavourites,
    getRailItems: (rail, sectionNavigation) => rails[rail](sectionNavigation),
    addAssetAvailabilityInMyTV: MyTVService.addAssetAvailabilityInMyTV,
    addStreamPositionProgressFromBookmarks,
  } satisfies typeof myTvData);
