/*
 * Builds a table from "Module.method" to the arguments of an example call, made anew for the back
 * end's address. The dispatcher's examples are written without module name and request identifier,
 * which are added at the end, while those of other modules are written out in full. The test of
 * the examples calls the dispatcher's ones, so their ids have to exist in the mock back end.
 */
import { PASSWORD } from './backend/identity/accounts';
import { tvBox } from './tvBox';

/** The film's UUID. */
const QUIET_ORBIT = 'fe81a872-b7d7-8577-0d06-c4701c34e5f4';

/**
 * Arguments that the console offers for a method, by the address of the back end. Each method with a request
 * identifier is answered under it.
 */
export function exampleCalls(origin: string): Record<string, unknown[]> {
  const service = `${origin}/adapter-talvo/v3`;
  // Some methods take a node's full address, others its bare id or a content id; just the
  // addresses depend on the origin.
  const node = (id: string) => `${service}/nodes/${id}`;
  // Keys must be the exact method names of JSDispatcherModule, since the test looks the methods up
  // by them. The values are what follows the request identifier, in the order of the parameters.
  // YYYYMMDD in the guide's address is passed on literally.
  const calls: Record<string, unknown[]> = {
    getContentForPdp: [node('harbour-street'), false, 'CATALOGUE/SERIES'],
    getContentByContentID: ['quiet-orbit-sd', false, true],
    getContentByID: ['third-violin'],
    getNextEpisodeDetail: [node('harbour-street-s1e3')],
    getNextEpisodeDetailByNodeID: ['harbour-street-s1e1'],
    getCollectionPageRails: [node('home')],
    getTrendingNowCollection: [],
    getItemsFromCategories: [node('movies')],
    getCatalogCategories: [node('movies')],
    getCatalogCollections: [node('slow-evenings'), { take: 2 }],
    getBingeWatchingCollection: [node('third-violin')],

    getWatchLiveForSection: ['ENTERTAINMENT'],
    getWatchLiveForClassification: ['KIDS'],
    getWatchLiveForServiceKey: ['4003'],
    getWatchLiveChannel: [`${service}/now-next/4004`, 'SPORTS'],
    getWatchLiveNowListings: ['MOVIES'],
    getChannelsForSection: ['SPORTS'],
    getTVGuideForChannel: [`${service}/schedule/4001/YYYYMMDD`, 'ENTERTAINMENT'],

    getKidsRails: [],
    getContentForKidsDetails: [node('otto-and-the-tide'), 'CATALOGUE/SERIES', false],

    getMyTVCategories: [],
    getMyTVWatchlist: [],
    getContinueWatchingData: [],
    getPersonalisedRecs: ['MOVIES', false],
    addToWatchlist: [QUIET_ORBIT],
    removeFromWatchlist: [QUIET_ORBIT],

    getShortformVideoPlayoutDetails: ['quiet-orbit-teaser-sd'],
    updateSelectedMenuOnDeepLink: [{ sectionNavigation: 'SPORTS', isWatchLive: true }],
  };
  // getKidsRails: [] becomes 'JSDispatcherModule.getKidsRails': ['request-1']. The entries after
  // the spread are complete as they stand, because not all of those methods take a request
  // identifier first.
  return {
    ...Object.fromEntries(
      Object.entries(calls).map(([method, values]) => [`JSDispatcherModule.${method}`, ['request-1', ...values]]),
    ),
    'JSSignInModule.signInWithUser': ['ada@gb.example', PASSWORD, null],
    'JSRokuModule.connectDevice': [tvBox.deviceId],
    'JSRokuModule.playout': ['third-violin', 'movie'],
    'JSUpdateCacheStreamPositionModule.updateCacheStreamPosition': ['quiet-orbit-sd', 600],
    'JSUpdateCacheStreamPositionModule.fetchStreamPosition': ['quiet-orbit-sd'],
    'JSRealmModule.query': ['request-1', '', 'DownloadBookmarks'],
    'JSInAppPurchaseModule.fetchAcquiredByStatus': ['request-1'],
    'JSInAppPurchaseModule.getPassesByClassification': ['request-1', 'SPORTS'],
    'JSInAppPurchaseModule.fetchPriceBasketData': ['request-1', 'pass-sports', null],
    'JSInAppPurchaseModule.submitPriceBasketData': ['request-1', 'pass-sports', 'pass-kavor', '1234'],
    'JSParentalPinModule.isWatershed': ['18'],
    'JSParentalPinModule.pinMatchesCachedPin': ['1234'],
  };
}
