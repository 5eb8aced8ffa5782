import type { OvpTokenService } from '../../ovp/OVPTokenService';
import {
  type Answer,
  buildOttHeaders,
  type CacheStore,
  defaultStatusCodeCheck,
  InvalidOperationError,
  type RequestFunction,
  type RequestOptions,
  singletonFromFactory,
} from '../../ott';

/** A resume position of the user's, as the bookmark service sends it or as the app has noted it. */
export type BookmarkRecord = Readonly<{
  contentId: string;
  /** Whole seconds. */
  streamPosition: number;
  /** When the position was recorded, in ISO 8601. Missing where only the app knows of it. */
  timestamp?: string;
  metadata?: Readonly<{ uuid?: string }>;
  /** The next more recent and the next older entry of the list. */
  prev?: string | null;
  next?: string | null;
}>;
type BookmarkMap = ReadonlyMap<string, BookmarkRecord>;

type Text = string | null;
type Options = Readonly<Record<'proposition' | 'territory' | 'provider' | 'platform' | 'device', Text>> & {
  endpoint: Text;
  language?: Text;
  recentlyWatchedTimeouts?: RequestOptions['timeouts'];
};
type HeaderRecord = Omit<Options, 'endpoint' | 'recentlyWatchedTimeouts'>;
type Dependencies = {
  request: RequestFunction;
  ovpTokenService: Pick<OvpTokenService, 'tokenize'>;
  cache: CacheStore;
  /** What a page of the ordered list becomes. */
  bookmarkModifier?: (bookmarks: BookmarkRecord[], headers: HeaderRecord) => unknown;
};

/** Milliseconds. */
const CACHE_EXPIRATION = 3_600_000;
const MEDIA_TYPE = 'application/vnd.bookmarking.v1+json';

export async function isCacheValid(cache: CacheStore, lastUpdatedCacheKey: string): Promise<boolean> {
  const lastUpdated = (await cache.getValue(lastUpdatedCacheKey)) as Date | null | undefined;
  return Boolean(lastUpdated) && Date.now() - Number(lastUpdated) < CACHE_EXPIRATION;
}

/** A later entry of the same content replaces the earlier one, in its place. */
export function convertToBookmarksMap(list: readonly BookmarkRecord[]): BookmarkMap {
  const bookmarks = [...new Map(list.map((bookmark) => [bookmark.contentId, bookmark])).values()];
  return new Map(
    bookmarks.map((bookmark, index) => {
      const prev = bookmarks[index - 1]?.contentId ?? null;
      const next = bookmarks[index + 1]?.contentId ?? null;
      return [bookmark.contentId, { ...bookmark, prev, next }];
    }),
  );
}

/** The most recent first. */
export function convertToOrderedBookmarks(map: BookmarkMap, head: string | null | undefined): BookmarkRecord[] {
  const ordered: BookmarkRecord[] = [];
  let bookmark = map.get(head ?? '');
  while (bookmark && ordered.length < map.size) {
    ordered.push(bookmark);
    bookmark = map.get(bookmark.next ?? '');
  }
  return ordered;
}

/** Reads and writes the user's resume positions, and keeps the list for an hour, or until one is written. */
export const OttBookmarkService = singletonFromFactory((options: Options, dependencies: Dependencies) => {
  const { endpoint, recentlyWatchedTimeouts = null, ...ottValues } = options;
  const { request, ovpTokenService, cache, bookmarkModifier = (bookmarks) => bookmarks } = dependencies;
  const market = `${ottValues.proposition}_${ottValues.territory}`;
  const KEYS = {
    bookmarks: `${market}_BOOKMARK_CACHE_KEY`,
    head: `${market}_BOOKMARK_CACHE_HEAD_KEY`,
    lastUpdated: `${market}_LAST_UPDATED_CACHE_KEY`,
  };

  async function send(method: string, path = '', body?: object): Promise<unknown> {
    if (!endpoint) throw new InvalidOperationError('The bookmark service has no address');
    const answer: Answer = await ovpTokenService.tokenize((userToken) =>
      request(endpoint + path, {
        method,
        headers: buildOttHeaders({
          customHeaders: { 'Cache-control': 'no-cache, no-store, must-revalidate', Pragma: 'no-cache' },
          ...ottValues,
          userToken,
          contentType: MEDIA_TYPE,
          acceptContentType: MEDIA_TYPE,
        }),
        timeouts: recentlyWatchedTimeouts,
        statusCodeCheck: false,
        ...(body && { body: JSON.stringify(body) }),
      }),
    )();
    return defaultStatusCodeCheck(answer).body;
  }

  /** Local changes leave the time of the last fetch as it is. */
  async function keep(list: readonly BookmarkRecord[]): Promise<BookmarkMap> {
    const map = convertToBookmarksMap(list);
    await cache.setValue(KEYS.bookmarks, map);
    await cache.setValue(KEYS.head, list[0]?.contentId ?? null);
    return map;
  }

  async function fetchBookmarks(): Promise<BookmarkMap> {
    const { bookmarks } = ((await send('GET')) ?? {}) as { bookmarks?: BookmarkRecord[] };
    if (!Array.isArray(bookmarks)) throw new InvalidOperationError('The bookmark service sent no list');
    const map = await keep(bookmarks);
    await cache.setValue(KEYS.lastUpdated, new Date());
    return map;
  }

  const getKeptBookmarks = () => cache.getValue(KEYS.bookmarks) as Promise<BookmarkMap | undefined>;
  const order = async (map: BookmarkMap) =>
    convertToOrderedBookmarks(map, (await cache.getValue(KEYS.head)) as string | null);

  async function getBookmarks({ forceUpdate = false } = {}): Promise<BookmarkMap> {
    if (forceUpdate) await invalidateCache();
    const kept = (await isCacheValid(cache, KEYS.lastUpdated)) && (await getKeptBookmarks());
    return kept || fetchBookmarks();
  }

  async function invalidateCache(): Promise<void> {
    await keep([]);
    await cache.setValue(KEYS.lastUpdated, null);
  }

  return {
    getBookmarks,
    invalidateCache,
    onSignOut: invalidateCache,
    getBookmarkedAsset: async (contentId: string) => (await getBookmarks()).get(contentId),
    getUncachedBookmarks: async () => order(await fetchBookmarks()),

    /** The page from `start` to before `end`, and how many there are in all. */
    async getOrderedBookmarks({
      forceUpdate,
      applyModifier = true,
      start,
      end,
    }: {
      forceUpdate?: boolean;
      applyModifier?: boolean;
      start?: number;
      end?: number;
    } = {}) {
      const ordered = await order(await getBookmarks({ forceUpdate }));
      const page = ordered.slice(start, end);
      const data = applyModifier ? await bookmarkModifier(page, ottValues) : page;
      return { data: data as BookmarkRecord[], totalBookmarks: ordered.length };
    },

    async setBookmark(
      contentId: string,
      { streamPosition, timestamp, uuid }: { streamPosition: number; timestamp: string; uuid?: string },
    ): Promise<void> {
      const body = { streamPosition, timestamp, ...(uuid && { metadata: { uuid } }) };
      await send('PUT', `/${encodeURIComponent(contentId)}`, body);
      await invalidateCache();
    },

    /** Notes a position as the most recent one, without telling the service. */
    async updateCacheStreamPosition(
      contentId: string,
      streamPosition: number,
      durationMinutes?: number,
    ): Promise<BookmarkRecord | undefined> {
      const map = await getKeptBookmarks();
      if (!map) throw new InvalidOperationError('No bookmarks have been read yet');
      const known = map.get(contentId);
      if (known && !Number.isFinite(streamPosition)) return known;
      const attributes = { contentId, ...(durationMinutes && { durationMinutes }) };
      const entry = { ...(known ?? { attributes, contentId }), streamPosition };
      const others = (await order(map)).filter((bookmark) => bookmark !== known);
      return (await keep([entry, ...others])).get(contentId);
    },
  };
});
export type BookmarkService = ReturnType<typeof OttBookmarkService>;
