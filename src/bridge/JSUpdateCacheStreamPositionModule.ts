import { host } from '../host/host';
import { getStreamPosition, reportStreamPosition } from '../mytv/streamPositions';

/** Where the user stopped watching, in seconds. */
export const JSUpdateCacheStreamPositionModule = {
  updateCacheStreamPosition: (contentId: string, streamPosition: number | null) =>
    reportStreamPosition(contentId, streamPosition),
  updateLocalCacheStreamPosition: (contentId: string, streamPosition: number | null) =>
    reportStreamPosition(contentId, streamPosition, true),

  fetchStreamPosition: async (contentId: string) =>
    host.RNUpdateCacheStreamPosition.publishStreamPosition(contentId, await getStreamPosition(contentId)),
  fetchStreamPositionForContentIds: async (contentIds: string[]) =>
    host.RNUpdateCacheStreamPosition.publishStreamPositionForList(
      await Promise.all(
        contentIds.map(async (contentId) => ({ contentId, streamPosition: await getStreamPosition(contentId) })),
      ),
    ),
};
