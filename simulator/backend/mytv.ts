/*
 * Keeps an account's watchlist and bookmarks in memory and answers with the titles that follow
 * from them. The lists hold only identifiers, which are looked up among the catalogue entries of
 * the request's view, so the same list can show other titles in another view. The rails for what
 * was watched and the kids' favourites both build on continueWatching. At the end, the routes are
 * wrapped by media type, which gives each answer its user.
 */
import { uuidOf } from './catalogue/entries';
import { allEntries } from './catalogue/pages';
import { type Entry, represent } from './catalogue/represent';
import { type Texts, textFor, viewOf } from './catalogue/view';
import { asking, forUsers, signed, type User } from './ovp/platform';
import { Answer, type BackendRequest, type Routes } from './router';

/**
 * The position is in seconds: continueWatching compares it with minutes times 60.
 */
type Bookmark = { contentId: string; streamPosition: number; timestamp: string; metadata?: { uuid: string } };
/** The most recent entry of each list comes first. */
type Lists = { watchlist: string[]; bookmarks: Bookmark[] };

const listsByAccount = new Map<string, Lists>();

/**
 * Stores the empty lists at the first call, so that callers can change what they get and the
 * change is kept.
 */
function listsOf({ account }: User): Lists {
  const lists = listsByAccount.get(account) ?? { watchlist: [], bookmarks: [] };
  listsByAccount.set(account, lists);
  return lists;
}

/**
 * The programme's own identifier goes first, so an entry that has both is known by it and not by
 * its series.
 */
const uuid = ({ attributes }: Entry) => attributes?.programmeUuid ?? attributes?.seriesUuid;
const isTitle = ({ type }: Entry) => type === 'ASSET/PROGRAMME' || type === 'CATALOGUE/SERIES';
/**
 * Episodes can be on a watchlist, but aren't titles for the recommendations.
 */
const canBeKept = (entry: Entry) => isTitle(entry) || entry.type === 'ASSET/EPISODE';

/** As the My TV service sends titles: a series names itself once more. */
const item = (entry: Entry) => {
  const node = represent(entry);
  return { ...node, attributes: { ...node.attributes, seriesId: node.attributes?.seriesUuid } };
};

/** A title that was watched to its credits makes room for the next episode, if there is one. */
function continueWatching(request: BackendRequest, user: User) {
  const entries = allEntries(viewOf(request));
  // Episodes share their series' identifier and a film has only its own, so each show appears
  // once, with its most recent bookmark.
  const seen = new Set<unknown>();
  const assets = listsOf(user).bookmarks.flatMap(({ contentId, streamPosition }) => {
    // An entry can have several formats, and a bookmark may belong to whichever of them was
    // played.
    const watched = entries.find(({ attributes }) =>
      Object.values(attributes?.formats ?? {}).some((format) => format?.contentId === contentId),
    );
    const show = watched?.attributes?.seriesUuid ?? watched?.id;
    if (!watched || seen.has(show)) return [];
    // Noted before it is clear whether the title is over: a series whose last episode was finished
    // disappears, rather than going back to an older bookmark.
    seen.add(show);
    // Over means past 97 per cent: of 100 minutes, 5820 seconds still count as unfinished and 5821
    // don't. Without a known duration the comparison is false and the title stays.
    const isOver = streamPosition > Number(watched.attributes?.durationMinutes) * 60 * 0.97;
    if (!isOver) return { asset: item(watched), streamPosition };
    // Only an episode can have a successor, which then starts from the beginning.
    const [next] = watched.type === 'ASSET/EPISODE' ? (watched.related?.next?.() ?? []) : [];
    return next ? { asset: item(next), streamPosition: 0 } : [];
  });
  return { assets };
}

const BECAUSE: Texts = ['Because you watched', 'Weil du gesehen hast:', 'Perché hai guardato'];

function becauseYouWatched(request: BackendRequest, user: User) {
  const view = viewOf(request);
  const most = (name: string) => Number(request.query.get(name));
  // One rail for each show that can be continued, in the same order, named after the series or
  // else the title.
  const rails = continueWatching(request, user).assets.map(({ asset }) => {
    const { seriesName, title, sectionNavigation } = asset.attributes;
    // Titles from the same section, without the watched one itself.
    const others = allEntries(view).filter(
      (entry) =>
        isTitle(entry) &&
        entry.attributes?.sectionNavigation === sectionNavigation &&
        entry.attributes?.title !== (seriesName ?? title),
    );
    return {
      railId: { attributes: { title: `${textFor(view, BECAUSE)} ${seriesName ?? title}` } },
      assets: others.map(item).slice(0, most('maxAssets')),
    };
  });
  return { rails: rails.slice(0, most('maxRails')) };
}

function recommendations(request: BackendRequest, user: User) {
  // "recommendations/sports" gives "SPORTS"; the path without a section gives titles from all of
  // them.
  const section = /recommendations\/(.+)/.exec(request.path)?.[1]?.toUpperCase();
  const assets = allEntries(viewOf(request)).filter(
    (entry) => isTitle(entry) && (!section || entry.attributes?.sectionNavigation === section),
  );
  return { assets: assets.map(item), defaultProfile: listsOf(user).bookmarks.length === 0 };
}

function watchlist(request: BackendRequest, user: User) {
  const titles = allEntries(viewOf(request)).filter(canBeKept);
  // Follows the order of the list, not that of the catalogue. What this view lacks is left out of
  // the answer but stays on the list.
  const assets = listsOf(user).watchlist.flatMap((wanted) => titles.find((title) => uuid(title) === wanted) ?? []);
  return new Answer(200, { assets: assets.map(item) }, { 'cache-control': 'private, max-age=300' });
}

function addToWatchlist(request: BackendRequest, user: User) {
  const lists = listsOf(user);
  const wanted = request.params.uuid!;
  const refuse = (errorCode: string) => new Answer(409, { errorCode });
  // Both refusals are a 409, so the code is what tells a duplicate from an unknown identifier.
  if (lists.watchlist.includes(wanted)) return refuse('PROGRAMME_ALREADY_EXISTS_IN_SMARTLIST');
  if (!allEntries(viewOf(request)).some((title) => canBeKept(title) && uuid(title) === wanted)) {
    return refuse('UUID_NOT_FOUND_OR_NOT_AVAILABLE');
  }
  // At the front, as Lists demands.
  lists.watchlist.unshift(wanted);
  return {};
}

/** A series takes its episodes along. */
function removeFromWatchlist(request: BackendRequest, user: User) {
  const lists = listsOf(user);
  const removed = request.params.uuid;
  // Finds the entry itself and, if it is a series, its episodes, which may be on the list under
  // their own identifiers.
  const gone = allEntries(viewOf(request)).filter(
    (entry) => uuid(entry) === removed || entry.attributes?.seriesUuid === removed,
  );
  lists.watchlist = lists.watchlist.filter((wanted) => !gone.some((entry) => uuid(entry) === wanted));
  return {};
}

function setBookmark({ params, body }: BackendRequest, user: User) {
  const lists = listsOf(user);
  const contentId = params.contentId!;
  // Taking out the old bookmark first keeps one for each content and moves it to the front, on
  // which continueWatching relies.
  const others = lists.bookmarks.filter((bookmark) => bookmark.contentId !== contentId);
  const metadata = { uuid: uuidOf(contentId) };
  // The order of the parts decides: metadata from the body replaces the one made here, while the
  // identifier in the path wins over that in the body.
  lists.bookmarks = [{ metadata, ...(body as Bookmark), contentId }, ...others];
  return {};
}

/**
 * Wraps every answer of a group alike: forUsers innermost, then the media type, and signed around
 * both.
 */
const forMediaType =
  (mediaType: string) => (operations: Record<string, (request: BackendRequest, user: User) => unknown>) =>
    Object.fromEntries(
      Object.entries(operations).map(([route, answer]) => [route, signed(asking(mediaType, forUsers(answer)))]),
    );

/** The user's lists and resume positions: an account's are the same on all its devices. */
export const myTv: Routes = {
  ...forMediaType('application/vnd.mytv.v3+json')({
    'GET /mytv/watchlist': watchlist,
    'PUT /mytv/watchlist/:uuid': addToWatchlist,
    'DELETE /mytv/watchlist/:uuid': removeFromWatchlist,
    'GET /mytv/continue-watching': continueWatching,
    'GET /mytv/recommendations': recommendations,
    'GET /mytv/recommendations/*': recommendations,
    'GET /mytv/because-you-watched/*': becauseYouWatched,
    'GET /mytv/kids-favourites': (request, user) => ({
      shows: continueWatching(request, user)
        .assets.map(({ asset }) => asset)
        .filter(({ attributes }) => attributes.sectionNavigation === 'KIDS'),
    }),
  }),
  ...forMediaType('application/vnd.bookmarking.v1+json')({
    'GET /bookmarks': (_, user) => ({ bookmarks: listsOf(user).bookmarks }),
    'PUT /bookmarks/:contentId': setBookmark,
  }),
};
