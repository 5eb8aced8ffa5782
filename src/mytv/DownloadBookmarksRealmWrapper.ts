import { ConfigConstants } from '../foundation/documents/ConfigConstants';
import { getConfigValue } from '../foundation/documents/ConfigService';
import { Features, isFeatureEnabled } from '../foundation/documents/featureToggles';
import { attempt } from '../foundation/logObject';
import { isConnected } from '../foundation/NetworkUtil';
import { predicate } from '../foundation/storage/database/predicate';
import { RealmDatabaseService } from '../foundation/storage/database/RealmDatabaseService';
import { getCurrentInstant, isAheadOfServer } from '../foundation/time/DateUtil';
import { DatabaseConstants, type Row } from '../host/databaseTables';

/** `updatedWhileOffline`: the bookmark service doesn't have this position yet, for whatever reason. */
export type DownloadBookmark = Row<'DownloadBookmarks'>;
export type OwnPosition = Pick<DownloadBookmark, 'contentId' | 'streamPosition' | 'timestamp'>;
type ServedBookmark = Readonly<{
  streamPosition: number;
  timestamp?: string;
  metadata?: Readonly<{ uuid?: string }>;
}>;

const TABLE = DatabaseConstants.DatabaseModelName.DownloadBookmarks;
const WHAT = 'positions on the device';
const SENT = predicate`updatedWhileOffline == ${false}`;
const ofContent = (contentId: string) => predicate`contentId == ${contentId}`;

/** Only positions of downloads have to outlast the app. Until a start has read the switches, there may be some. */
const needsTable = (): boolean =>
  !getConfigValue(ConfigConstants.FEATURE_TOGGLES) || isFeatureEnabled(Features.DOWNLOADS);

/**
 * By content: what the table had no room for, and all where none is needed. It counts over the table's older row for as
 * long as the app runs.
 */
const unwritten = new Map<string, DownloadBookmark>();

/**
 * Writes the rows, and with them those that had no room before. A row that can never be written is refused: it would keep
 * all others out.
 */
function write(rows: readonly DownloadBookmark[], isForTable = needsTable()): void {
  for (const { contentId, streamPosition, timestamp } of rows) {
    if (typeof contentId !== 'string' || !Number.isFinite(streamPosition) || typeof timestamp !== 'string') {
      throw new TypeError('A position needs its title, its seconds and its time');
    }
  }
  for (const row of rows) unwritten.set(row.contentId, row);
  if (!isForTable) return;
  RealmDatabaseService.insertArray(TABLE, [...unwritten.values()], true);
  unwritten.clear();
}

/** None where there was never room for the table. All else that keeps it from being read is a failure. */
function readRows(filter?: string): DownloadBookmark[] {
  try {
    return RealmDatabaseService.query(TABLE, filter);
  } catch (error) {
    if (/no such table/.test(String(error))) return [];
    throw error;
  }
}

const getAllBookmarks = (rows = readRows()): DownloadBookmark[] => [
  ...new Map([...rows, ...unwritten.values()].map((row) => [row.contentId, row])).values(),
];

/** For what has to be shown, or sent, also when the table can't be read. */
const getReadableBookmarks = (): DownloadBookmark[] => getAllBookmarks(attempt(readRows, WHAT) ?? []);

/** What the device knows. Nothing for a row that can't be read. */
const find = (contentId: string): DownloadBookmark | undefined =>
  unwritten.get(contentId) ?? attempt(() => readRows(ofContent(contentId))[0], WHAT);

/** Later than the position that it replaces, also on a clock that was set back; but a clock that was ahead has no say. */
export function dateAfter(replaced: Pick<ServedBookmark, 'timestamp'> | undefined): string {
  const now = getCurrentInstant();
  const last = Date.parse(replaced?.timestamp ?? '');
  return new Date(last >= now && !isAheadOfServer(last) ? last + 1 : now).toISOString();
}

/** Takes over what the service holds, by content. */
function insertBookmarks(
  served: Iterable<readonly [contentId: string, bookmark: ServedBookmark]>,
  isForTable?: boolean,
): void {
  const rows = Array.from(served, ([contentId, { streamPosition, timestamp, metadata }]) => ({
    contentId,
    streamPosition,
    timestamp: timestamp!,
    updatedWhileOffline: false,
    uuid: String(metadata?.uuid ?? ''),
  }));
  write(rows, isForTable);
}

/**
 * The resume positions that hold without a network, one for each content. Positions that are still to be sent stay. All of
 * it is done when a function returns, also where it gives a promise: nothing comes between a reading and a change.
 */
export const DownloadBookmarksRealmWrapper = {
  /** 0 when there is none. Without downloads, positions are for the service only, and not for the host to go on from. */
  getBookmark: async (contentId: string): Promise<DownloadBookmark | 0> =>
    (needsTable() && unwritten.get(contentId)) || (readRows(ofContent(contentId))[0] ?? 0),
  find,
  getAllBookmarks: () => getAllBookmarks(),
  getReadableBookmarks,
  getUpdatedBookmarks: async (): Promise<DownloadBookmark[]> =>
    getReadableBookmarks().filter((row) => row.updatedWhileOffline),

  /**
   * Keeps a position that the player has reported. One that the host keeps to the device (`isLocal`) has to be sent only
   * when the service can't have heard of it.
   */
  async updateDownloadBookmark(contentId: string, streamPosition: number, isLocal = false): Promise<void> {
    const replaced = find(contentId);
    const bookmark = {
      contentId,
      streamPosition,
      timestamp: dateAfter(replaced),
      updatedWhileOffline: !isLocal || replaced?.updatedWhileOffline || !isConnected(),
      uuid: replaced?.uuid ?? '',
    };
    attempt(() => write([bookmark]), WHAT);
  },

  /**
   * The service has answered to this position with what it holds, which takes its place. False when the device has a
   * later one by now, which is still to be sent.
   */
  settle({ contentId, timestamp }: OwnPosition, served: ServedBookmark): boolean {
    if (find(contentId)?.timestamp !== timestamp) return false;
    const bookmark = { ...served, timestamp: served.timestamp || timestamp };
    attempt(() => insertBookmarks([[contentId, bookmark]]), WHAT);
    // A row from a time with downloads, or from a start, would be sent anew by every start.
    if (!needsTable()) attempt(() => RealmDatabaseService.remove(TABLE, ofContent(contentId)), WHAT);
    return true;
  },

  markAsUnsent(bookmarks: readonly DownloadBookmark[]): void {
    write(bookmarks.map((bookmark) => ({ ...bookmark, updatedWhileOffline: true })));
  },

  insertBookmarks,
  /** Also where there are no downloads. */
  insertBookmark: async (contentId: string, bookmark: ServedBookmark): Promise<void> =>
    insertBookmarks([[contentId, bookmark]], true),

  /** All at once, since each deletion waits for the disk. */
  async removeDownloadBookmark(...contentIds: string[]): Promise<void> {
    if (contentIds.length === 0) return;
    const these = contentIds.map((contentId) => `${ofContent(contentId)} && ${SENT}`);
    RealmDatabaseService.remove(TABLE, these.join(' || '));
  },

  async cleanupRedundantDownloadBookmarkRecords(contentIdsForExistingDownloads: readonly string[]): Promise<void> {
    const others = contentIdsForExistingDownloads.map((contentId) => predicate`contentId != ${contentId}`);
    RealmDatabaseService.remove(TABLE, [SENT, ...others].join(' && '));
  },

  /** Those still to be sent go too. On a device that had no room for the table there are none. */
  async removeAllBookmarkData(): Promise<void> {
    unwritten.clear();
    attempt(() => RealmDatabaseService.removeAll(TABLE), WHAT);
  },
};
