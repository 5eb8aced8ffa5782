import type { AppModule } from '../host/appContract';
import { host } from '../host/host';
import { getStreamPosition, reportStreamPosition } from '../mytv/streamPositions';

export const JSUpdateCacheStreamPositionModule: AppModule<'JSUpdateCacheStreamPositionModule'> = {
  updateCacheStreamPosition: (contentId, streamPosition) => reportStreamPosition(contentId, streamPosition),
  updateLocalCacheStreamPosition: (contentId, streamPosition) => reportStreamPosition(contentId, streamPosition, true),

  fetchStreamPosition: async (contentId) =>
    host.RNUpdateCacheStreamPosition.publishStreamPosition(contentId, await getStreamPosition(contentId)),
  fetchStreamPositionForContentIds: async (contentIds) =>
    host.RNUpdateCacheStreamPosition.publishStreamPositionForList(
      await Promise.all(
        contentIds.map(async (contentId) => ({ contentId, streamPosition: await getStreamPosition(contentId) })),
      ),
    ),
};
