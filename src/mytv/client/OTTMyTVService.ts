import { type Tokenizer, withUserToken } from '../../ovp/client';
import {
  type Answer,
  buildOttHeaders,
  cacheManager,
  type CacheStore,
  defaultStatusCodeCheck,
  findHeaderIgnoreCase,
  type HeaderMap,
  InvalidOperationError,
  OttError,
  type RequestFunction,
  type RequestOptions,
  sanitiseInput,
  singletonFromFactory,
  UnhandledServiceResponseError,
} from '../../ott';

const smartListError = (name: string) =>
  class extends OttError {
    override name = name;
  };
export const SmartListUUIDNotFoundOrNotAvailableError = smartListError('SmartListUUIDNotFoundOrNotAvailableError');
export const SmartListProgrammeAlreadyExistsError = smartListError('SmartListProgrammeAlreadyExistsError');
export const SmartListFullError = smartListError('SmartListFullError');

const REFUSALS: Readonly<Record<string, ReturnType<typeof smartListError>>> = {
  UUID_NOT_FOUND_OR_NOT_AVAILABLE: SmartListUUIDNotFoundOrNotAvailableError,
  PROGRAMME_ALREADY_EXISTS_IN_SMARTLIST: SmartListProgrammeAlreadyExistsError,
  SMARTLIST_FULL: SmartListFullError,
};

type Parameters = Readonly<Record<string, string | number | null | undefined>>;
type Text = string | null;
type Service = Readonly<{
  endpoint: string;
  device: Text;
  territory: Text;
  proposition: Text;
  platform: Text;
  language?: Text;
  provider: Text;
  timeouts?: RequestOptions['timeouts'];
}>;
/** `userId` tells users apart in the cache, and goes nowhere else. */
export type ListRequest = Service & Readonly<{ userId?: string; params?: Parameters }>;
/** `path` is one step below the endpoint. */
type ListChange = Service & Readonly<{ path?: string }>;
type Headed = Omit<Service, 'endpoint' | 'timeouts'> & Readonly<{ customHeader?: HeaderMap }>;

type Dependencies = {
  request: RequestFunction;
  ovpTokenService: Tokenizer;
  cache: CacheStore;
  apiVersion?: string;
};

/** Milliseconds. */
const HOUR = 3_600_000;
/** For how many milliseconds an endpoint's answers are kept, once it has said so. */
const lifetimes = new Map<string, number>();

const withoutUuids = sanitiseInput([
  { match: /[\da-f]{8}-[\da-f]{4}-[\da-f]{4}-[\da-f]{4}-[\da-f]{12}/i, replacement: '{uuid}' },
]);

const given = (params: Parameters = {}) => Object.entries(params).filter(([, value]) => value != null);

export function getEndpoint(url: string, params?: Parameters): string {
  const query = given(params).map(([name, value]) => `${name}=${encodeURIComponent(value!)}`);
  return query.length ? `${url}?${query.join('&')}` : url;
}

/** What tells one answer from another: neither device nor platform. */
type CachedList = Omit<ListRequest, 'device' | 'platform' | 'timeouts'>;

export function getCacheKey(request: CachedList): string {
  const { endpoint, provider, proposition, territory, language, userId = '', params } = request;
  const parameters = given(params)
    .sort(([a], [b]) => (a < b ? -1 : 1))
    .map(([name, value]) => `${name}=${value}`);
  return ['CACHE_KEY', endpoint, provider, proposition, territory, language, userId, ...parameters].join('_');
}

/** Whichever directive names the first number. */
export const getMaxAgeInMilliseconds = (cacheControl = ''): number => Number(/\d+/.exec(cacheControl)?.[0] ?? 0) * 1000;

type Manager = ReturnType<typeof cacheManager>;
/** Which pages of a list are kept: by offset and limit, empty where the request had none. */
type Pages = Readonly<Record<string, Readonly<Record<string, true>>>>;

function getCachedPagesCacheKey({ params, ...list }: CachedList): string {
  const { offset: _, limit: __, ...others } = params ?? {};
  return `${getCacheKey({ ...list, params: others })}_CACHED_PAGES`;
}

/** Notes that the page of the list is kept. */
async function updateCachedPages(manager: Manager, list: CachedList): Promise<void> {
  const key = getCachedPagesCacheKey(list);
  const pages = ((await manager.getData(key)) ?? {}) as Pages;
  const offset = list.params?.offset ?? '';
  const limit = list.params?.limit ?? '';
  if (!pages[offset]?.[limit])
    await manager.updateData(key, { ...pages, [offset]: { ...pages[offset], [limit]: true } });
}

/** The user's lists on the My TV service, read through a cache of answers. Writes leave the cache as it is. */
export const ottMytvService = singletonFromFactory((dependencies: Dependencies) => {
  const { request, ovpTokenService, cache, apiVersion = 'v1' } = dependencies;

  function getOttHeaders(service: Headed, userToken: string): HeaderMap {
    const { device, territory, proposition, platform, language, provider, customHeader } = service;
    return {
      ...buildOttHeaders({ device, territory, proposition, platform, language, provider, userToken }),
      Accept: `application/vnd.mytv.${apiVersion}+json`,
      ...customHeader,
    };
  }

  const send = (method: string, url: string, service: Service & Headed): Promise<Answer> =>
    withUserToken(ovpTokenService, (userToken) =>
      request(url, {
        method,
        headers: getOttHeaders(service, userToken),
        timeouts: service.timeouts,
        statusCodeCheck: false,
      }),
    )();

  const createCacheManager = (durationUntilInvalidatedAsCache?: number) =>
    cacheManager({ cache, durationUntilInvalidatedAsCache });

  async function setData(service: ListChange, method: string): Promise<Answer> {
    const { endpoint, path } = service;
    const answer = await send(method, path ? `${endpoint}/${encodeURIComponent(path)}` : endpoint, service);
    const Refusal = REFUSALS[(answer.body as { errorCode?: string } | null)?.errorCode ?? ''];
    if (Refusal) throw new Refusal();
    defaultStatusCodeCheck(answer, withoutUuids);
    // A hotel's login page has changed nothing.
    if (typeof answer.body === 'string') throw new UnhandledServiceResponseError(answer, withoutUuids);
    return answer;
  }

  return {
    getOttHeaders,
    createCacheManager,
    getCacheKey,
    getCachedPagesCacheKey,
    updateCachedPages,
    getEndpoint,
    getMaxAgeInMilliseconds,

    /** The list as the service sent it, from the cache while that is fresh. */
    async getData(list: ListRequest, forceRefresh = false): Promise<unknown> {
      const { endpoint, params } = list;
      const kept = createCacheManager(lifetimes.get(endpoint) ?? HOUR);
      const fetchList = async () => {
        const customHeader = forceRefresh ? { 'Cache-Control': 'max-age=0' } : undefined;
        const answer = await send('GET', getEndpoint(endpoint, params), { ...list, customHeader });
        defaultStatusCodeCheck(answer, withoutUuids);
        // Anything else, such as the page of a hotel's network, would be kept for an hour.
        if (!answer.body || typeof answer.body !== 'object') throw new InvalidOperationError('There is no list');
        return answer;
      };
      const { response, data, error } = await kept.executeRequest(fetchList, getCacheKey(list), forceRefresh);
      if (error) throw error as Error;
      if (response && !lifetimes.has(endpoint)) {
        const lifetime = getMaxAgeInMilliseconds(findHeaderIgnoreCase(response.headers, 'Cache-Control'));
        if (lifetime > 0) lifetimes.set(endpoint, lifetime);
      }
      await updateCachedPages(kept, list);
      return data;
    },
    setData,
    addData: (service: ListChange) => setData(service, 'PUT'),
    deleteData: (service: ListChange) => setData(service, 'DELETE'),

    /** Has every page of the list fetched anew when it is next asked for. */
    async invalidateCachedPages(list: CachedList): Promise<void> {
      const manager = createCacheManager();
      const key = getCachedPagesCacheKey(list);
      const pages = ((await manager.getData(key)) ?? {}) as Pages;
      const invalidations = Object.entries(pages).flatMap(([offset, limits]) =>
        Object.keys(limits).map((limit) => {
          const params = { ...list.params, offset: offset || null, limit: limit || null };
          return manager.invalidateData(getCacheKey({ ...list, params }));
        }),
      );
      await Promise.all(invalidations);
      await manager.updateData(key, {});
    },
  };
});
