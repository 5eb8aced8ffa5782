import { createQueue } from '../foundation/async';
import { getProgress } from '../catalogue/adapters/ProgressUtil';
import { HexoConstants } from '../foundation/constants/CatalogueConstants';
import { logObject } from '../foundation/logObject';
import { comesInTime } from '../foundation/patience';
import { getCurrentInstant, getCurrentInstantIso8601, isAheadOfServer } from '../foundation/time/DateUtil';
import { getTimezone } from '../foundation/time/TimeService';
import type { MyTvData, SeriesRecord } from '../host/records/catalogue';
import { rememberUser } from '../identity/currentUser';
import { isSigningIn } from '../identity/deviceRecord';
import { addBookmarkToDownload } from '../state/downloads';
import { getStore } from '../state/store';
import { createNewBookmarkService, shouldReject } from './BookmarkingService';
import type { BookmarkRecord, BookmarkService } from './client/OttBookmarkService';
import {
  dateAfter,
  type DownloadBookmark,
  DownloadBookmarksRealmWrapper,
  type OwnPosition,
} from './DownloadBookmarksRealmWrapper';

type Position = Pick<BookmarkRecord, 'streamPosition' | 'timestamp' | 'metadata'>;
/** A position with the content that it belongs to, as the lists hold them. */
type Placed = Position & Pick<BookmarkRecord, 'contentId'>;
/** By content. */
export type ServedBookmarks = ReadonlyMap<string, Position>;

/** False where one of them has no time. What a wrong clock has put ahead of now is newer than nothing. */
const isNewer = (position: Position, other: Position): boolean =>
  Date.parse(position.timestamp ?? '') > Date.parse(other.timestamp ?? '') && !isAheadOfServer(position.timestamp!);

/**
 * Whether the device's position counts over the service's: one that is still to be sent, unless the service's is newer; one
 * that was sent, only if it is the newer one itself.
 */
export const holdsAgainst = (
  served: Position,
  own: Position & Pick<DownloadBookmark, 'updatedWhileOffline'>,
): boolean => (own.updatedWhileOffline ? !isNewer(served, own) : isNewer(own, served));

const isPosition = ({ streamPosition, timestamp }: Position) =>
  Number.isFinite(streamPosition) && typeof (timestamp ?? '') === 'string';

/** A bookmark of the service's that says no position is none. */
const byContent = (bookmarks: readonly BookmarkRecord[]) =>
  new Map<string, Placed>(bookmarks.filter(isPosition).map((bookmark) => [bookmark.contentId, bookmark]));

// Reading

/** The most recent first. */
export async function getBookmarks(forceUpdate = false, applyModifier = false): Promise<BookmarkRecord[]> {
  const service = await createNewBookmarkService();
  return (await service.getOrderedBookmarks({ forceUpdate, applyModifier })).data;
}

/** @public The known position of one title. */
export const getBookmarkForAsset = async (contentId: string): Promise<BookmarkRecord | undefined> =>
  (await createNewBookmarkService()).getBookmarkedAsset(contentId);

/** What the service itself holds now, without positions that only this device knows. */
export const getServedBookmarks = async (): Promise<ServedBookmarks> =>
  byContent(await (await createNewBookmarkService()).getUncachedBookmarks());

const getLastKnownBookmarks = async () => (await createNewBookmarkService()).getLastKnownBookmarks();

/**
 * The service's positions, but the device's own where they are later or still to be sent; without an answer, the last ones
 * and all that the device knows. Whoever started from an older position would lose the later one.
 */
async function getPositions(): Promise<Placed[]> {
  let isAnswered = true;
  const bookmarks = await getBookmarks().catch((error) => {
    if (shouldReject(error)) throw error;
    logObject(error, 'resume positions');
    isAnswered = false;
    return getLastKnownBookmarks().catch(() => []);
  });
  const positions = byContent(bookmarks);
  for (const own of DownloadBookmarksRealmWrapper.getReadableBookmarks()) {
    const served = positions.get(own.contentId);
    const counts = served ? holdsAgainst(served, own) : own.updatedWhileOffline || wasSent(own) || !isAnswered;
    if (counts) positions.set(own.contentId, own);
  }
  return [...positions.values()];
}

type Bookmarks = readonly Pick<BookmarkRecord, 'contentId' | 'streamPosition'>[];
type Playable = { contentId?: string | null; durationMinutes?: number | null };
type Season<Episode extends Playable = Playable> = { episodes?: readonly Episode[] | null };

function withPosition<Item extends Playable>(item: Item, bookmarks: Bookmarks): Item & MyTvData {
  const streamPosition = bookmarks.find(({ contentId }) => contentId === item.contentId)?.streamPosition ?? 0;
  return { ...item, streamPosition, progress: getProgress(item.durationMinutes, streamPosition) };
}

/**
 * For before one of the service's lists is asked for: what the service doesn't have yet, or got only since, counts over the
 * positions that come with the list.
 */
export function notePositions() {
  const { getReadableBookmarks } = DownloadBookmarksRealmWrapper;
  const before = new Set(getReadableBookmarks().map((own) => JSON.stringify(own)));
  return <Item extends Playable>(items: readonly Item[]): Item[] => {
    const later = getReadableBookmarks().filter((own) => own.updatedWhileOffline || !before.has(JSON.stringify(own)));
    const isLater = ({ contentId }: Playable) => later.some((own) => own.contentId === contentId);
    return items.map((item) => (isLater(item) ? withPosition(item, later) : item));
  };
}

export const getNewEpisodesWithStreamPositionAndProgress = <Episode extends Playable>(
  season: Season<Episode>,
  cachedBookmarks: Bookmarks,
) => (season.episodes ?? []).map((episode) => withPosition(episode, cachedBookmarks));

export const getNewSeasonsWithUpdatedEpisodes = (seasons: readonly Season[], cachedBookmarks: Bookmarks) =>
  seasons.map((season) => ({
    ...season,
    episodes: getNewEpisodesWithStreamPositionAndProgress(season, cachedBookmarks),
  }));

export async function addStreamPositionAndProgressToEpisodesInSeasons<Series extends object>(
  asset: Series,
): Promise<Series & MyTvData> {
  const { seasons } = asset as { seasons?: readonly Season[] | null };
  return seasons ? { ...asset, seasons: getNewSeasonsWithUpdatedEpisodes(seasons, await getPositions()) } : asset;
}

export const getNewAssetWithStreamPositionAndProgress = async <Item extends Playable>(
  asset: Item,
): Promise<Item & MyTvData> => withPosition(asset, await getPositions());

/** A copy with the resume position and the watched share; of a series, its episodes have them. */
export const addStreamPositionProgressFromBookmarks = <Item extends object>(asset: Item): Promise<Item & MyTvData> =>
  (asset as Partial<SeriesRecord>).type === HexoConstants.NodeTypes.CATALOGUE.SERIES
    ? addStreamPositionAndProgressToEpisodesInSeasons(asset)
    : getNewAssetWithStreamPositionAndProgress(asset);

// Noting

/** Failures only cost a moment's accuracy. */
export const updateCacheStreamPosition = async (
  contentId: string,
  streamPosition: number,
): Promise<BookmarkRecord | undefined> => {
  try {
    return await (await createNewBookmarkService()).updateCacheStreamPosition(contentId, streamPosition);
  } catch {
    return undefined;
  }
};

// Sending

/** By content, the time of the last position that this run has sent. */
const sentTimes = new Map<string, string | undefined>();

/** Whether the service got this very position. Those that the host keeps to the device it never gets. */
export const wasSent = ({ contentId, timestamp }: Pick<DownloadBookmark, 'contentId' | 'timestamp'>): boolean =>
  sentTimes.get(contentId) === timestamp;

const queue = createQueue();

/**
 * One piece of work at a time, so that none sends what another is just sending. Positions compare by the service's time,
 * which a start without a connection doesn't know.
 */
const inTurn = <Result>(work: () => Promise<Result>): Promise<Result> =>
  queue(async () => {
    await comesInTime(getTimezone());
    return work();
  });

/** Gives what the service holds now: this position, or a later one of another device. Nothing when it can't be told. */
async function send(
  service: BookmarkService,
  { contentId, streamPosition, timestamp }: OwnPosition,
  served?: Position,
): Promise<Position | undefined> {
  const own = { streamPosition, timestamp };
  if (served && (served.streamPosition === streamPosition || isNewer(served, own))) return served;
  // A clock that was ahead while nothing could correct it would make this position the newest for days.
  const position = isAheadOfServer(timestamp) ? { streamPosition, timestamp: getCurrentInstantIso8601() } : own;
  try {
    await service.setBookmark(contentId, position);
    sentTimes.set(contentId, position.timestamp);
    return position;
  } catch (error) {
    logObject(error, 'sending a resume position');
    return undefined;
  }
}

/** Brings a position of the device in line with what the service holds. False when it has made way for another since. */
function settle(own: OwnPosition, served: Position): boolean {
  const isSettled = DownloadBookmarksRealmWrapper.settle(own, served);
  if (isSettled) getStore().dispatch(addBookmarkToDownload(own.contentId, served.streamPosition));
  return isSettled;
}

/**
 * @public One position, whatever the device keeps. Gives what the service holds now, as far as it is known; fails when it
 * can't be asked.
 */
export const sendBookmarkToServer = (
  contentId: string,
  streamPosition: number,
  timestamp = getCurrentInstantIso8601(),
): Promise<Position | undefined> => {
  const isSameUser = rememberUser();
  return inTurn(async () => {
    if (!isSameUser()) return undefined;
    const service = await createNewBookmarkService();
    const served = byContent(await service.getUncachedBookmarks());
    return send(service, { contentId, streamPosition, timestamp }, served.get(contentId));
  });
};

/** By content, what the service holds now; nothing where it can't be told. */
type Outcomes = Map<string, Position | undefined>;

/**
 * The player has reported this position just now, so it is later than what another device has left there, also when that
 * one's clock is slightly ahead.
 */
const dateReport = (own: OwnPosition, served?: Position): OwnPosition =>
  Date.parse(served?.timestamp ?? '') > getCurrentInstant() ? { ...own, timestamp: dateAfter(served) } : own;

/** All, or that of the title which the player has just reported. Goes on for as long as something gets through. */
async function sendUnsentBookmarks(reported?: string): Promise<Outcomes> {
  const outcomes: Outcomes = new Map();
  while (true) {
    const updated = await DownloadBookmarksRealmWrapper.getUpdatedBookmarks();
    const unsent = reported ? updated.filter(({ contentId }) => contentId === reported) : updated;
    if (unsent.length === 0 || isSigningIn()) return outcomes;
    const service = await createNewBookmarkService();
    const served = byContent(await service.getUncachedBookmarks());
    const settled = await Promise.all(
      unsent.map(async (own) => {
        const other = served.get(own.contentId);
        const position = await send(service, reported ? dateReport(own, other) : own, other);
        outcomes.set(own.contentId, position);
        return position !== undefined && settle(own, position);
      }),
    );
    if (!settled.includes(true)) return outcomes;
  }
}

/** Sends where the title was left last, unless that was done while this waited. Fails when the service can't be asked. */
export const sendPositionOf = (contentId: string) => inTurn(() => sendUnsentBookmarks(contentId));

let waiting: Promise<(Position | undefined)[]> | undefined;

/**
 * Sends all that the service doesn't have yet, and gives for each position what the service holds now; nothing where it
 * can't be told. Calls share the run that is still waiting for its turn.
 */
export const sendOfflineBookmarksToServer = (): Promise<(Position | undefined)[]> =>
  (waiting ??= inTurn(async () => {
    waiting = undefined;
    // The first try may share a token request that was begun without a network, and fail with it.
    return [...(await sendUnsentBookmarks().catch(() => sendUnsentBookmarks())).values()];
  }));
