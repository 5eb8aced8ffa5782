import { hasOptedOutOfBookmarking } from '../catalogue/adapters/ProgressUtil';
import type { WatchlistItem } from '../catalogue/myTvData';
import type { CmsNode } from '../catalogue/nodes';
import { isValidArray, recordsOf } from '../foundation/arrays';
import { ConfigConstants } from '../foundation/documents/ConfigConstants';
import { getConfigValue } from '../foundation/documents/ConfigService';
import { inBackground } from '../foundation/logObject';
import { getHexoConfigVersion } from '../foundation/documents/HexoConfigService';
import { getLanguageSync } from '../foundation/documents/LanguageService';
import { ottHeaders } from '../foundation/requests/HeadersUtil';
import { ServiceLocator, ServiceTokens } from '../foundation/ServiceLocator';
import { UserCredentialsStorage } from '../foundation/storage/UserCredentialsStorage';
import { describeFailure } from '../identity/failures';
import { getPersonaIdFromUserCredentials } from '../identity/profile/PersonaUtil';
import { InvalidOperationError, type RequestOptions } from '../ott';
import { createOVPTokenService } from '../ovp/OvpService';
import type { Tokenizer } from '../ovp/client';
import { type ListRequest, ottMytvService, SmartListProgrammeAlreadyExistsError } from './client/OTTMyTVService';
import { requestForCurrentUser } from './requestForCurrentUser';

export type ContinueWatchingItem = { asset?: WatchlistItem | null; streamPosition?: number };
export type RecommendationRail = { railId: { attributes: { title: string } }; assets?: CmsNode[] };

export const createMyTVAPIService = (ovpTokenService: Tokenizer, request = requestForCurrentUser()) =>
  ottMytvService.createInstance({
    request,
    ovpTokenService,
    cache: ServiceLocator(ServiceTokens.ASYNC_STORAGE).asFallbackStore(),
    apiVersion: getHexoConfigVersion(),
  });

/** A new client for each call, with the persona that is stored when it begins. */
async function createClient() {
  const request = requestForCurrentUser();
  const personaId = await getPersonaIdFromUserCredentials();
  return createMyTVAPIService(createOVPTokenService(personaId), request);
}

export const initialise = async (): Promise<void> => void (await createClient());

type Timeouts = RequestOptions['timeouts'];

function serviceAt(endpoint: string | null | undefined, timeouts: Timeouts) {
  if (!endpoint) throw new InvalidOperationError('The configuration has no address for this list');
  return { ...ottHeaders({ withPrefix: false, language: getLanguageSync() }), endpoint, timeouts };
}

async function getList<List>(
  endpoint: string | null | undefined,
  timeouts: Timeouts,
  forceRefresh?: boolean,
  userId?: string,
): Promise<List> {
  const list: ListRequest = { ...serviceAt(endpoint, timeouts), userId };
  return (await (await createClient()).getData(list, forceRefresh)) as List;
}

const watchlist = () =>
  [getConfigValue(ConfigConstants.WATCHLIST_URL), getConfigValue(ConfigConstants.WATCHLIST_TIMEOUTS)] as const;

export async function getWatchlist(forceRefresh?: boolean): Promise<{ assets: WatchlistItem[] }> {
  const list = await getList<{ assets: WatchlistItem[] }>(...watchlist(), forceRefresh);
  if (!isValidArray(list.assets)) throw new InvalidOperationError('The service sent no watchlist');
  return { ...list, assets: recordsOf(list.assets) };
}

/** Whoever asks for the list next gets the changed one; the known one holds while the service can't be asked. */
async function changeWatchlist(change: 'addData' | 'deleteData', path: string): Promise<unknown> {
  // At the list's own address it would be about all titles.
  if (!path) {
    throw Object.assign(new InvalidOperationError('A title without a UUID can be in no list'), { name: 'no UUID' });
  }
  const client = await createClient();
  const service = serviceAt(...watchlist());
  const answer = client[change]({ ...service, path });
  const isAnswered = await answer.then(
    () => true,
    (error) => describeFailure(error).status !== 0,
  );
  if (isAnswered) await client.invalidateCachedPages(service);
  // The change may have been made all the same.
  else inBackground(getWatchlist(true), 'watchlist');
  return answer;
}

/** Gives nothing when the title was there already. */
export async function addToWatchlist(uuid: string): Promise<unknown> {
  try {
    return await changeWatchlist('addData', uuid);
  } catch (error) {
    if (error instanceof SmartListProgrammeAlreadyExistsError) return undefined;
    throw error;
  }
}

export const removeFromWatchlist = (uuid: string): Promise<unknown> => changeWatchlist('deleteData', uuid);

/** Empty for a user who wants no positions kept. */
export const getContinueWatching = async (forceRefresh?: boolean): Promise<{ assets?: ContinueWatchingItem[] }> =>
  hasOptedOutOfBookmarking()
    ? { assets: [] }
    : getList(
        getConfigValue(ConfigConstants.GET_CONTINUE_WATCHING_LIST_URL),
        getConfigValue(ConfigConstants.GET_CONTINUE_WATCHING_LIST_TIMEOUTS),
        forceRefresh,
      );

/** A section may hold a "/", which stays. */
function ofSection(url: string | null | undefined, section: string) {
  if (!section) throw new InvalidOperationError('Recommendations need a section');
  return url && [url, ...section.toLowerCase().split('/').map(encodeURIComponent)].join('/');
}

export async function getPersonalisedRecs(
  sectionNavigation?: string | null,
  forceRefresh?: boolean,
): Promise<{ assets?: CmsNode[]; defaultProfile?: boolean }> {
  const url = getConfigValue(ConfigConstants.GET_PRECS_URL);
  const trackingId = await UserCredentialsStorage.getAnalyticsTrackingId();
  return getList(
    sectionNavigation ? ofSection(url, sectionNavigation) : url,
    getConfigValue(ConfigConstants.GET_PRECS_TIMEOUTS),
    forceRefresh,
    trackingId ?? undefined,
  );
}

export async function getBecauseYouWatchedRecs(
  forceRefresh: boolean,
  sectionNavigation: string,
  maxRails?: number,
  maxAssets?: number,
): Promise<{ rails: RecommendationRail[] }> {
  const { becauseYouWatched } = getConfigValue(ConfigConstants.PERSONALIZATION_ENDPOINTS) ?? {};
  const rails = maxRails ?? becauseYouWatched?.maxRails;
  const assets = maxAssets ?? becauseYouWatched?.maxItems;
  const url = ofSection(becauseYouWatched?.becauseYouWatchedUrl, sectionNavigation);
  return getList(
    url && `${url}?maxRails=${rails}&maxAssets=${assets}`,
    becauseYouWatched?.becauseYouWatchedTimeouts,
    forceRefresh,
  );
}

export const getKidsFavourites = () =>
  getList<{ shows?: CmsNode[] }>(
    getConfigValue(ConfigConstants.GET_KIDS_FAVOURITES_URL),
    getConfigValue(ConfigConstants.GET_KIDS_FAVOURITES_TIMEOUTS),
  );
