import { Features, isFeatureEnabled } from '../foundation/documents/featureToggles';
import { attempt } from '../foundation/logObject';
import { isConnected } from '../foundation/NetworkUtil';
import { predicate } from '../foundation/storage/database/predicate';
import { RealmDatabaseService } from '../foundation/storage/database/RealmDatabaseService';
import type { Row } from '../foundation/storage/database/RealmSchema';
import { getCurrentInstantIso8601 } from '../foundation/time/DateUtil';

/** `updatedWhileOffline`: the bookmark service doesn't have this position yet, for whatever reason. */
export type DownloadBookmark = Row<'DownloadBookmarks'>;
type ServedBookmark = Readonly<{
  streamPosition: number;
  timestamp?: string;
  metadata?: Readonly<{ uuid?: string }>;
}>;

const TABLE = 'DownloadBookmarks';
const SENT = predicate`updatedWhileOffline == ${false}`;
const ofContent = (contentId: string) => predicate`contentId == ${contentId}`;

const getBookmark = (contentId: string): DownloadBookmark | null =>
  RealmDatabaseService.querySingle(TABLE, ofContent(contentId));

/** The resume positions that hold without a network, one for each content. Positions that are still to be sent stay. */
export const DownloadBookmarksRealmWrapper = {
  getBookmark,
  getAllBookmarks: (): DownloadBookmark[] => RealmDatabaseService.query(TABLE),
  getUpdatedBookmarks: (): DownloadBookmark[] =>
    RealmDatabaseService.query(TABLE, predicate`updatedWhileOffline == ${true}`),

  /**
   * Keeps a position that the player has reported, and gives it back. One that the host keeps to the device (`isLocal`)
   * has to be sent only when the service can't have heard of it.
   */
  updateDownloadBookmark(contentId: string, streamPosition: number, isLocal = false): DownloadBookmark | null {
    if (!isFeatureEnabled(Features.DOWNLOADS)) return null;
    const { uuid = '', updatedWhileOffline = false } = getBookmark(contentId) ?? {};
    const bookmark = {
      contentId,
      streamPosition,
      timestamp: getCurrentInstantIso8601(),
      updatedWhileOffline: !isLocal || updatedWhileOffline || !isConnected(),
      uuid,
    };
    RealmDatabaseService.insert(TABLE, bookmark, true);
    return bookmark;
  },

  /** The service has this position now. False when the row holds a later one, which is still to be sent. */
  markAsSent({ contentId, streamPosition, timestamp }: DownloadBookmark): boolean {
    const unchanged = predicate`contentId == ${contentId} && streamPosition == ${streamPosition} && timestamp == ${timestamp}`;
    return RealmDatabaseService.update(TABLE, unchanged, { updatedWhileOffline: false });
  },

  /** Takes over what the service holds, by content. */
  insertBookmarks(served: Iterable<readonly [contentId: string, bookmark: ServedBookmark]>): void {
    const rows = Array.from(served, ([contentId, { streamPosition, timestamp, metadata }]) => {
      return { contentId, streamPosition, timestamp, updatedWhileOffline: false, uuid: metadata?.uuid ?? '' };
    });
    RealmDatabaseService.insertArray(TABLE, rows, true);
  },

  removeDownloadBookmark(contentId: string): void {
    RealmDatabaseService.remove(TABLE, `${ofContent(contentId)} && ${SENT}`);
  },

  cleanupRedundantDownloadBookmarkRecords(contentIdsForExistingDownloads: readonly string[]): void {
    const others = contentIdsForExistingDownloads.map((contentId) => predicate`contentId != ${contentId}`);
    RealmDatabaseService.remove(TABLE, [SENT, ...others].join(' && '));
  },

  /** Those still to be sent go too. Fails only when rows stay, not on a device that had no room for the table. */
  removeAllBookmarkData(): void {
    try {
      RealmDatabaseService.removeAll(TABLE);
    } catch (error) {
      if (attempt(() => RealmDatabaseService.querySingle(TABLE), 'download positions')) throw error;
    }
  },
};
