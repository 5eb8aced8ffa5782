import {
  constructCollectionGroupContentEndpoint,
  constructTrendingNowContentEndpoint,
} from '../catalogue/adapters/AdapterUtils';
import * as ContentService from '../catalogue/ContentService';
import { noDataError } from '../catalogue/client/errors';
import { constructVqlOptions, getContentNodeVql } from '../catalogue/client/VQLUtil';
import { resolvePollingIntervalMap } from '../catalogue/pollingIntervals';
import { getHexoConfig } from '../foundation/documents/HexoConfigService';
import type { CatalogueRequests } from '../host/appContract';
import type { CollectionGroupRail } from '../host/records/catalogue';
import type { Answers } from './reply';
import { getShortformVideoPlayoutDetails } from './trailers';

/** The name is for the log: the host gets no reason. */
const noAddress = (): unknown => Object.assign(noDataError() as object, { name: 'no address' });

/** Without an address there is nothing to ask for. */
export function given(endpoint: string | null): string {
  if (!endpoint) throw noAddress();
  return endpoint;
}

/** A page of rails, with how soon the host should ask for it again. */
export const adaptCollectionGroupResponse = (rails: CollectionGroupRail[]) => ({
  rails,
  pollingIntervalMap: resolvePollingIntervalMap(rails),
});

/** Pages of the catalogue: details, rails, categories and what comes after playback. */
export const catalogueRequests: Answers<CatalogueRequests> = {
  getContentForPdp: (endpoint, isSignedIn, type) =>
    ContentService.getContentByUrlWithMyTVData(given(endpoint) + getContentNodeVql(type), isSignedIn),

  getContentByContentID: (contentId, isSignedIn, fetchRecommendations = false) =>
    ContentService.getContentByContentId(contentId, isSignedIn, fetchRecommendations),

  getContentByID: (id) => ContentService.getContentById(id),

  getNextEpisodeDetail: (endpoint) => ContentService.getNextEpisodeDetail(given(endpoint)),

  getNextEpisodeDetailByNodeID: (nodeId) => ContentService.getNextEpisodeDetailByNodeID(nodeId),

  async getCollectionPageRails(endpoint) {
    const url = constructCollectionGroupContentEndpoint(endpoint);
    return adaptCollectionGroupResponse(await ContentService.getCollectionPageRailsWithExtraData(url));
  },

  getTrendingNowCollection: () =>
    ContentService.getTrendingNowCollection(constructTrendingNowContentEndpoint(getHexoConfig().HEXO_SLUG_URL)),

  getItemsFromCategories: (endpoint) => ContentService.getItemsFromCategories(`${endpoint}?represent=(items(items))`),

  getCatalogCategories: (endpoint) => ContentService.getCategories(`${given(endpoint)}?represent=(items)`),

  getCatalogCollections: (endpoint, options) =>
    ContentService.getCollections(
      `${given(endpoint)}?represent=(items[${constructVqlOptions(options)}](recs[take=1]))`,
    ),

  getBingeWatchingCollection: (endpoint) => ContentService.getBingeWatchingCollection(given(endpoint)),

  getShortformVideoPlayoutDetails,
};
