import { createQueue } from '../../foundation/async';
import { refuseText, type Tokenizer, withUserToken } from '../../ovp/client';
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
  ovpTokenService: Tokenizer;
  cache: CacheStore;
  /** What a page of the ordered list becomes. */
  bookmarkModifier?: (bookmarks: BookmarkRecord[], headers: HeaderRecord) => unknown;
};

/** Milliseconds. */
const CACHE_EXPIRATION = 3_600_000;
const MEDIA_TYPE = 'application/vnd.bookmarking.v1+json';

export async function isCacheValid(cache: CacheStore, lastUpdatedCacheKey: string): Promise<boolean> {
  // A store of JSON values gives the date as its text.
  const lastUpdated = (await cache.getValue(lastUpdatedCacheKey)) as Date | string | null | undefined;
  return Boolean(lastUpdated) && Date.now() - new Date(lastUpdated!).getTime() < CACHE_EXPIRATION;
}

const isBookmark = (entry: BookmarkRecord | null): entry is BookmarkRecord => typeof entry?.contentId === 'string';

/** What the requests give, in their order, without those that fail or give nothing. */
export async function filterRequests<Result>(requests: readonly Promise<Result>[]): Promise<NonNullable<Result>[]> {
  const results = await Promise.all(requests.map((request) => request.catch(() => null)));
  return results.filter((result) => result != null);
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

/**
 * What all clients of a store share. Of two changes that start from the same list one would be lost, so they take turns; and
 * a list that was asked for before a change doesn't know of it, so changes are counted.
 */
const shared = new WeakMap<CacheStore, { inTurn: ReturnType<typeof createQueue>; changes: number }>();

type Kept = Readonly<Record<string, BookmarkRecord>>;

/** Reads and writes the user's resume positions, and keeps the list for an hour, or until one is written. */
export const OttBookmarkService = singletonFromFactory((options: Options, dependencies: Dependencies) => {
  const { endpoint, recentlyWatchedTimeouts = null, ...ottValues } = options;
  const { request, ovpTokenService, cache, bookmarkModifier = (bookmarks) => bookmarks } = dependencies;
  const turns = shared.get(cache) ?? { inTurn: createQueue(), changes: 0 };
  shared.set(cache, turns);
  const { inTurn } = turns;
  const changeInTurn = <Result>(work: () => Promise<Result>): Promise<Result> => {
    turns.changes++;
    return inTurn(work);
  };
  const market = `${ottValues.proposition}_${ottValues.territory}`;
  const KEYS = {
    bookmarks: `${market}_BOOKMARK_CACHE_KEY`,
    head: `${market}_BOOKMARK_CACHE_HEAD_KEY`,
    lastUpdated: `${market}_LAST_UPDATED_CACHE_KEY`,
    lastKnown: `${market}_LAST_KNOWN_BOOKMARKS`,
  };

  async function send(method: string, path = '', body?: object): Promise<unknown> {
    if (!endpoint) throw new InvalidOperationError('The bookmark service has no address');
    const answer: Answer = await withUserToken(ovpTokenService, (userToken) =>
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
    // A position that a hotel's login page has answered to would count as sent.
    refuseText(defaultStatusCodeCheck(answer));
    return answer.body;
  }

  /** The list in its order, if there is one. */
  async function readList(): Promise<BookmarkMap | undefined> {
    const [kept, head] = await Promise.all([cache.getValue(KEYS.bookmarks), cache.getValue(KEYS.head)]);
    if (!kept) return undefined;
    const ordered = convertToOrderedBookmarks(new Map(Object.entries(kept as Kept)), head as string | null);
    return new Map(ordered.map((bookmark) => [bookmark.contentId, bookmark]));
  }

  const readLastKnown = async () => ((await cache.getValue(KEYS.lastKnown)) ?? {}) as Kept;

  /** Local changes leave the time of the last fetch as it is. */
  const write = (list: BookmarkMap, others: { lastKnown?: Kept; lastUpdated?: Date | null }) =>
    Promise.all([
      cache.setValue(KEYS.bookmarks, Object.fromEntries(list)),
      cache.setValue(KEYS.head, [...list.keys()][0] ?? null),
      ...Object.entries(others).map(([name, value]) => cache.setValue(KEYS[name as keyof typeof others], value)),
    ]);

  async function fetchBookmarks(): Promise<BookmarkMap> {
    const changesBefore = turns.changes;
    const { bookmarks } = ((await send('GET')) ?? {}) as { bookmarks?: (BookmarkRecord | null)[] };
    if (!Array.isArray(bookmarks)) throw new InvalidOperationError('The bookmark service sent no list');
    const list = convertToBookmarksMap(bookmarks.filter(isBookmark));
    const keep = () => {
      const lastUpdated = turns.changes === changesBefore ? new Date() : null;
      return write(list, { lastKnown: Object.fromEntries(list), lastUpdated });
    };
    // A list that can't be kept is fetched again.
    await inTurn(keep).catch(() => undefined);
    return list;
  }

  async function getBookmarks({ forceUpdate = false } = {}): Promise<BookmarkMap> {
    const readFresh = async () => ((await isCacheValid(cache, KEYS.lastUpdated)) ? readList() : undefined);
    // A store that fails holds nothing.
    const kept = await (forceUpdate ? invalidateCache() : inTurn(readFresh)).catch(() => undefined);
    return kept ?? fetchBookmarks();
  }

  const invalidateCache = (): Promise<void> =>
    changeInTurn(async () => void (await write(new Map(), { lastUpdated: null })));

  return {
    getBookmarks,
    invalidateCache,
    onSignOut: (): Promise<void> =>
      changeInTurn(async () => void (await write(new Map(), { lastKnown: {}, lastUpdated: null }))),
    getBookmarkedAsset: async (contentId: string) => (await getBookmarks()).get(contentId),
    getUncachedBookmarks: async () => [...(await fetchBookmarks()).values()],
    /** The last list that was fetched, however old, with what was noted since: for when the service can't be asked. */
    getLastKnownBookmarks: async () => Object.values(await inTurn(readLastKnown)),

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
      const ordered = [...(await getBookmarks({ forceUpdate })).values()];
      const page = ordered.slice(start, end);
      const data = applyModifier ? await bookmarkModifier(page, ottValues) : page;
      return { data: data as BookmarkRecord[], totalBookmarks: ordered.length };
    },

    async setBookmark(
      contentId: string,
      { streamPosition, timestamp, uuid }: { streamPosition: number; timestamp: string; uuid?: string },
    ): Promise<void> {
      // At the list's own address it would be about all titles.
      if (!contentId || !Number.isFinite(streamPosition)) {
        throw new InvalidOperationError('A position needs its title and its seconds');
      }
      const body = { streamPosition, timestamp, ...(uuid && { metadata: { uuid } }) };
      await send('PUT', `/${encodeURIComponent(contentId)}`, body);
      await invalidateCache();
    },

    /** Notes a position as the most recent one, without telling the service. */
    updateCacheStreamPosition: (
      contentId: string,
      streamPosition: number,
      durationMinutes?: number,
    ): Promise<BookmarkRecord | undefined> =>
      changeInTurn(async () => {
        const list = await readList();
        if (!list) throw new InvalidOperationError('No bookmarks have been read yet');
        const known = list.get(contentId);
        if (known && !Number.isFinite(streamPosition)) return known;
        const attributes = { contentId, ...(durationMinutes && { durationMinutes }) };
        const entry = { ...(known ?? { attributes, contentId }), streamPosition };
        const others = [...list.values()].filter((bookmark) => bookmark !== known);
        const changed = convertToBookmarksMap([entry, ...others]);
        await write(changed, { lastKnown: { ...(await readLastKnown()), [contentId]: entry } });
        return changed.get(contentId);
      }),
  };
});
export type BookmarkService = ReturnType<typeof OttBookmarkService>;
