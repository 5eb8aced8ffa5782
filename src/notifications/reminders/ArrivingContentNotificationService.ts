import { HexoConstants } from '../../foundation/constants/CatalogueConstants';
import type { MyTvAssetRecord } from '../../host/records/myTv';
import { ArrivingContentNotificationRealmWrapper } from './ArrivingContentNotificationRealmWrapper';

const { isNewNotification, addToNotifications, removeNotification } = ArrivingContentNotificationRealmWrapper;

/** Whether an episode that was never begun came since the last time, or belongs to a series of which one did. */
function isNewArrival(episode: MyTvAssetRecord, lastSyncTime: number | null | undefined): boolean {
  const { providerSeriesId, streamPosition, offerStartTime } = episode;
  if (!providerSeriesId || streamPosition !== 0) return false;
  if (isNewNotification(providerSeriesId)) return true;
  // The first time everything would be new.
  const isNew = Number(lastSyncTime) > 0 && Number(offerStartTime) > lastSyncTime!;
  if (isNew) addToNotifications(providerSeriesId);
  return isNew;
}

/** Marks the episodes of the continue-watching list. */
export const arrivingContentAdapter = (
  continueWatchingAssets: readonly MyTvAssetRecord[] = [],
  lastSyncTime?: number | null,
): MyTvAssetRecord[] =>
  continueWatchingAssets.map((asset) =>
    asset.type === HexoConstants.NodeTypes.ASSET.EPISODE
      ? { ...asset, isNewArrival: isNewArrival(asset, lastSyncTime) }
      : asset,
  );

/** The user has opened an episode: its series has nothing new any more. */
export function markAsRead(asset: MyTvAssetRecord): MyTvAssetRecord;
export function markAsRead(asset?: MyTvAssetRecord | null): MyTvAssetRecord | undefined;
export function markAsRead(asset?: MyTvAssetRecord | null): MyTvAssetRecord | undefined {
  if (!asset) return undefined;
  if (asset.providerSeriesId) removeNotification(asset.providerSeriesId);
  return { ...asset, isNewArrival: false };
}
