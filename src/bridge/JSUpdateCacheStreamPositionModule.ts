import { logObject } from '../foundation/logObject';
import type { AppModule } from '../host/appContract';
import { host } from '../host/host';
import { getStreamPosition, reportStreamPosition } from '../mytv/streamPositions';

const DAY = 86_400;

function report(contentId: string, streamPosition: number | null, isLocal?: boolean) {
  // Milliseconds lie behind the end of every title, which would then count as watched.
  if (streamPosition && streamPosition > DAY) logObject({ name: 'milliseconds' }, 'stream position in seconds');
  return reportStreamPosition(contentId, streamPosition, isLocal);
}

export const JSUpdateCacheStreamPositionModule: AppModule<'JSUpdateCacheStreamPositionModule'> = {
  updateCacheStreamPosition: (contentId, streamPosition) => report(contentId, streamPosition),
  updateLocalCacheStreamPosition: (contentId, streamPosition) => report(contentId, streamPosition, true),

  fetchStreamPosition: async (contentId) =>
    host.RNUpdateCacheStreamPosition.publishStreamPosition(contentId, await getStreamPosition(contentId)),
  fetchStreamPositionForContentIds: async (contentIds) =>
    host.RNUpdateCacheStreamPosition.publishStreamPositionForList(
      await Promise.all(
        contentIds.map(async (contentId) => ({ contentId, streamPosition: await getStreamPosition(contentId) })),
      ),
    ),
};
