import { host } from '../host/host';
import { getStreamPosition, reportStreamPosition } from '../mytv/streamPositions';

/** Where the user stopped watching, in seconds. */
export const JSUpdateCacheStreamPositionModule = {
  updateCacheStreamPosition: (contentId: string, streamPosition: number) =>
    reportStreamPosition(contentId, streamPosition),
  updateLocalCacheStreamPosition: (contentId: string, streamPosition: number) =>
    reportStreamPosition(contentId, streamPosition, true),

  fetchStreamPosition: (contentId: string) =>
    host.RNUpdateCacheStreamPosition.publishStreamPosition(contentId, getStreamPosition(contentId)),
  fetchStreamPositionForContentIds: (contentIds: string[]) =>
    host.RNUpdateCacheStreamPosition.publishStreamPositionForList(
      contentIds.map((contentId) => ({ contentId, streamPosition: getStreamPosition(contentId) })),
    ),
};
