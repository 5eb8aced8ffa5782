import { type Answer, inMemoryCache, type RequestOptions } from '../../ott';
import { EnrichmentBookmarkService } from './EnrichmentBookmarkService';
import { type BookmarkRecord, OttBookmarkService } from './OttBookmarkService';
import { getCacheKey, getMaxAgeInMilliseconds, ottMytvService } from './OTTMyTVService';

type Body = unknown;
const market = { proposition: 'QORTV', territory: 'GB', provider: 'QOR', platform: 'IOS', device: 'MOBILE' };

/** A service that gives these answers in turn, the last one for good, and remembers what it was asked. */
function serviceWith(...answers: { status?: number; body?: Body; headers?: Record<string, string> }[]) {
  const request = jest.fn(async (requestURL: string, _options?: RequestOptions): Promise<Answer> => {
    const { status = 200, body = null, headers = {} } = answers.length > 1 ? answers.shift()! : answers[0]!;
    return { status, body, headers, requestURL };
  });
  const ovpTokenService = {
    storeToken: jest.fn(),
    tokenize:
      <Args extends unknown[]>(send: (token: string, ...args: Args) => Promise<Answer>) =>
      (...args: Args) =>
        send('user-token', ...args),
  };
  return { request, ovpTokenService, cache: inMemoryCache() };
}

describe('bookmarks', () => {
  const endpoint = 'https://service.example/bookmarks';
  const bookmarks = ['a', 'b', 'c'].map((contentId, index) => ({ contentId, streamPosition: index * 10 }));
  const open = (service = serviceWith({ body: { bookmarks } })) => ({
    ...service,
    client: OttBookmarkService.createInstance({ ...market, endpoint, language: 'en' }, service),
  });
  const idsOf = (list: readonly BookmarkRecord[]) => list.map(({ contentId }) => contentId).join('');

  test('are linked in the order of the service, and pages of them can be had', async () => {
    const { client } = open();
    expect([...(await client.getBookmarks()).values()]).toMatchObject([
      { contentId: 'a', prev: null, next: 'b' },
      { contentId: 'b', prev: 'a', next: 'c' },
      { contentId: 'c', prev: 'b', next: null },
    ]);
    const { data, totalBookmarks } = await client.getOrderedBookmarks({ start: 1, end: 2 });
    expect([idsOf(data), totalBookmarks]).toEqual(['b', 3]);
  });

  test('are asked for once an hour, and after each that was written', async () => {
    const { client, request } = open();
    const isAskedAfter = async (milliseconds: number) => {
      const now = jest.spyOn(Date, 'now').mockReturnValue(Date.now() + milliseconds);
      request.mockClear();
      await client.getBookmarkedAsset('a');
      now.mockRestore();
      return request.mock.calls.length > 0;
    };
    await client.getBookmarks();
    expect(await isAskedAfter(3_590_000)).toBe(false);
    expect(await isAskedAfter(3_600_000)).toBe(true);
    await client.setBookmark('a/b', { streamPosition: 5, timestamp: 'now', uuid: 'u' });
    const [url, { method, body } = {}] = request.mock.calls.at(-1)!;
    expect([method, url]).toEqual(['PUT', `${endpoint}/a%2Fb`]);
    expect(JSON.parse(body!)).toEqual({ streamPosition: 5, timestamp: 'now', metadata: { uuid: 'u' } });
    expect(await isAskedAfter(0)).toBe(true);
  });

  test.each([
    ['one further down', 'b', 'bac'],
    ['the first one', 'a', 'abc'],
    ['a new one', 'd', 'dabc'],
  ])('a noted position makes %s the most recent', async (_, contentId, order) => {
    const { client } = open();
    await client.getBookmarks();
    await client.updateCacheStreamPosition(contentId, 99);
    const { data } = await client.getOrderedBookmarks();
    expect([idsOf(data), data[0]!.streamPosition]).toEqual([order, 99]);
  });

  test('a failure or a nonsensical answer leaves what is kept', async () => {
    const { client } = open(serviceWith({ body: { bookmarks } }, { status: 500 }, { body: {} }, { status: 500 }));
    await client.getBookmarks();
    await expect(client.getUncachedBookmarks()).rejects.toMatchObject({ status: 500 });
    await expect(client.getUncachedBookmarks()).rejects.toThrow('no list');
    await expect(client.setBookmark('a', { streamPosition: 1, timestamp: '' })).rejects.toMatchObject({ status: 500 });
    expect((await client.getBookmarks()).size).toBe(3);
  });

  test('of two positions noted at once none is lost, and whoever reads at the same time finds both', async () => {
    const { client } = open();
    await client.getBookmarks();
    const noted = [client.updateCacheStreamPosition('c', 1), client.updateCacheStreamPosition('d', 2)];
    const { data } = await client.getOrderedBookmarks();
    await Promise.all(noted);
    expect(idsOf(data)).toBe('dcab');
  });

  test.each([
    ['title', '', 5],
    ['seconds', 'film', NaN],
  ])('a position without its %s is refused, and nothing is sent', async (_, contentId, streamPosition) => {
    const { client, request } = open();
    await expect(client.setBookmark(contentId, { streamPosition, timestamp: 'now' })).rejects.toThrow('needs its');
    expect(request).not.toHaveBeenCalled();
  });

  test('a list that was on its way while a position changed does not hide the change', async () => {
    const { client, request } = open();
    const answer = request.getMockImplementation()!;
    let arrive!: () => void;
    const isOnItsWay = new Promise<void>((resolve) => (arrive = resolve));
    request.mockImplementationOnce(async (...sent) => isOnItsWay.then(() => answer(...sent)));
    const late = client.getUncachedBookmarks();
    await client.setBookmark('film', { streamPosition: 99, timestamp: 'now' });
    arrive();
    await late;
    const film = { contentId: 'film', streamPosition: 99 };
    request.mockResolvedValueOnce({ status: 200, body: { bookmarks: [film] }, headers: {}, requestURL: '' });
    expect(await client.getBookmarkedAsset('film')).toMatchObject(film);
  });

  test('are kept by a store of JSON values too, and come from the service while a store fails', async () => {
    const service = serviceWith({ body: { bookmarks: [null, ...bookmarks] } });
    const texts = new Map<string, string>();
    const json = {
      getValue: async (key: string) => JSON.parse(texts.get(key) ?? 'null') as unknown,
      setValue: async (key: string, value: unknown) => texts.set(key, JSON.stringify(value)),
      removeValue: async (key: string) => texts.delete(key),
    };
    const { client } = open({ ...service, cache: json });
    await client.getBookmarks();
    expect(idsOf((await client.getOrderedBookmarks()).data)).toBe('abc');
    expect(service.request).toHaveBeenCalledTimes(1);
    const refuse = () => Promise.reject(new Error('Full'));
    const full = open({ ...service, cache: { getValue: refuse, setValue: refuse, removeValue: refuse } });
    expect(idsOf((await full.client.getOrderedBookmarks({ forceUpdate: true })).data)).toBe('abc');
  });

  test('can be consolidated', async () => {
    const service = serviceWith({ body: { consolidated: 2 } });
    const endpoints = { plon: { hostname: 'https://plon.example' } };
    const options = { endpoints, territory: 'GB', deviceType: 'MOBILE', devicePlatform: 'IOS' };
    const client = EnrichmentBookmarkService.createInstance({ ...options, proposition: 'P', provider: null }, service);
    expect(await client.enrichBookmarks([1])).toEqual({ consolidated: 2 });
    const [url, { headers } = {}] = service.request.mock.calls[0]!;
    expect(url).toBe('https://plon.example/consolidate/v1');
    expect(headers).toMatchObject({ 'x-zelott-feature': 'XVB_BookmarkEnrichment', 'x-zelott-provider': null });
    expect(() => client.enrichBookmarks(null)).toThrow('instead got null');
  });
});

describe('lists', () => {
  const list = { ...market, endpoint: 'https://service.example/watchlist', language: 'en', timeouts: null };

  test('are answered from the cache for as long as the service allows', async () => {
    const endpoint = 'https://service.example/short-lived';
    const service = serviceWith({ body: ['mine'], headers: { 'cache-control': 'private, max-age=60' } });
    const client = ottMytvService.createInstance(service);
    const read = (forceRefresh?: boolean) => client.getData({ ...list, endpoint }, forceRefresh);
    expect([await read(), await read()]).toEqual([['mine'], ['mine']]);
    expect(service.request).toHaveBeenCalledTimes(1);
    await read(true);
    expect(service.request.mock.lastCall![1]!.headers).toMatchObject({ 'Cache-Control': 'max-age=0' });
    const now = jest.spyOn(Date, 'now').mockReturnValue(Date.now() + 61_000);
    await read();
    now.mockRestore();
    expect(service.request).toHaveBeenCalledTimes(3);
    await client.invalidateCachedPages({ ...list, endpoint });
    await read();
    expect(service.request).toHaveBeenCalledTimes(4);
  });

  test('a page of something else is no list, and is not kept', async () => {
    const client = ottMytvService.createInstance(serviceWith({ body: 'Welcome to our hotel' }, { body: ['mine'] }));
    const hotel = { ...list, endpoint: 'https://service.example/hotel' };
    await expect(client.getData(hotel)).rejects.toThrow('no list');
    expect(await client.getData(hotel)).toEqual(['mine']);
  });

  test.each([
    ['UUID_NOT_FOUND_OR_NOT_AVAILABLE', 'SmartListUUIDNotFoundOrNotAvailableError'],
    ['PROGRAMME_ALREADY_EXISTS_IN_SMARTLIST', 'SmartListProgrammeAlreadyExistsError'],
    ['SMARTLIST_FULL', 'SmartListFullError'],
    ['ANYTHING_ELSE', 'UnhandledServiceResponseError'],
  ])('a change refused with %s', async (errorCode, name) => {
    const client = ottMytvService.createInstance(serviceWith({ status: 409, body: { errorCode } }));
    await expect(client.addData({ ...list, path: 'uuid' })).rejects.toMatchObject({ name });
  });

  test("a hotel's login page has neither changed a list nor taken a position", async () => {
    const service = serviceWith({ body: '<html>Welcome</html>' });
    const lists = ottMytvService.createInstance(service);
    await expect(lists.addData({ ...list, path: 'uuid' })).rejects.toMatchObject({ status: 200 });
    const bookmarks = OttBookmarkService.createInstance({ ...market, endpoint: 'https://service.example/b' }, service);
    const position = { streamPosition: 5, timestamp: 'now' };
    await expect(bookmarks.setBookmark('film', position)).rejects.toMatchObject({ status: 200 });
  });

  test('a failure names no title', async () => {
    const client = ottMytvService.createInstance(serviceWith({ status: 500 }));
    const path = '0f8fad5b-d9cb-469f-a165-70867728950e';
    await expect(client.deleteData({ ...list, path })).rejects.toThrow('/watchlist/{uuid}');
  });

  test('the first number of Cache-Control counts, in seconds', () => {
    expect(
      ['private, max-age=300', 's-maxage=10, max-age=300', 'no-store', undefined].map(getMaxAgeInMilliseconds),
    ).toEqual([300_000, 10_000, 0, 0]);
  });

  test('the key of an answer names its parameters in order, and those only that have a value', () => {
    expect(getCacheKey({ ...list, params: { b: 2, c: null, a: 1 } })).toBe(
      'CACHE_KEY_https://service.example/watchlist_QOR_QORTV_GB_en__a=1_b=2',
    );
  });
});
