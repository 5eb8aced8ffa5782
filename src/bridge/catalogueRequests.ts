import {
  constructCollectionGroupContentEndpoint,
  constructTrendingNowContentEndpoint,
} from '../catalogue/adapters/AdapterUtils';
import * as ContentService from '../catalogue/ContentService';
import { noDataError } from '../catalogue/client/errors';
import { resolvePollingIntervalMap } from '../catalogue/pollingIntervals';
import { constructVqlOptions, getContentNodeVql, type VqlOptions } from '../catalogue/client/VQLUtil';
import { getHexoConfig } from '../foundation/documents/HexoConfigService';
import { reply } from './reply';

/** Without an address there is nothing to ask for. */
export function given(endpoint: string | undefined): string {
  if (!endpoint) throw noDataError();
  return endpoint;
}

/** Pages of the catalogue: details, rails, categories and what comes after playback. */
export const catalogueRequests = {
  getContentForPdp: (requestId: string, endpoint?: string, isSignedIn?: boolean, type?: string) =>
    reply(requestId, () =>
      ContentService.getContentByUrlWithMyTVData(given(endpoint) + getContentNodeVql(type), isSignedIn),
    ),

  getContentByContentID: (requestId: string, contentId: string, isSignedIn?: boolean, fetchRecommendations = false) =>
    reply(requestId, () => ContentService.getContentByContentId(contentId, isSignedIn, fetchRecommendations)),

  getContentByID: (requestId: string, id: string) => reply(requestId, () => ContentService.getContentById(id)),

  getNextEpisodeDetail: (requestId: string, endpoint?: string) =>
    reply(requestId, () => ContentService.getNextEpisodeDetail(given(endpoint))),

  getNextEpisodeDetailByNodeID: (requestId: string, nodeId: string) =>
    reply(requestId, () => ContentService.getNextEpisodeDetailByNodeID(nodeId)),

  getCollectionPageRails: (requestId: string, endpoint: string) =>
    reply(requestId, async () => {
      const url = constructCollectionGroupContentEndpoint(endpoint);
      const rails = await ContentService.getCollectionPageRailsWithExtraData(url);
      return { rails, pollingIntervalMap: resolvePollingIntervalMap(rails) };
    }),

  getTrendingNowCollection: (requestId: string) =>
    reply(requestId, () =>
      ContentService.getTrendingNowCollection(constructTrendingNowContentEndpoint(getHexoConfig().HEXO_SLUG_URL)),
    ),

  getItemsFromCategories: (requestId: string, endpoint: string) =>
    reply(requestId, () => ContentService.getItemsFromCategories(`${endpoint}?represent=(items(items))`)),

  getCatalogCategories: (requestId: string, endpoint?: string) =>
    reply(requestId, () => ContentService.getCategories(`${given(endpoint)}?represent=(items)`)),

  getCatalogCollections: (requestId: string, endpoint?: string, options?: VqlOptions) =>
    reply(requestId, () =>
      ContentService.getCollections(
        `${given(endpoint)}?represent=(items[${constructVqlOptions(options)}](recs[take=1]))`,
      ),
    ),

  getBingeWatchingCollection: (requestId: string, endpoint?: string) =>
    reply(requestId, () => ContentService.getBingeWatchingCollection(given(endpoint))),
};
