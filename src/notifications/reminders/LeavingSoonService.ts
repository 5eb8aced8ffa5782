import { getContentByContentId } from '../../catalogue/ContentService';
import { recordsOf } from '../../foundation/arrays';
import { HexoConstants } from '../../foundation/constants/CatalogueConstants';
import { UserCredentialsStorage } from '../../foundation/storage/UserCredentialsStorage';
import { getCurrentInstant, getDiffInDaysFromInstants } from '../../foundation/time/DateUtil';
import type { EpisodeRecord } from '../../host/records/catalogue';
import type { MyTvAssetRecord, LeavingSoonAsset } from '../../host/records/myTv';
import { getLabel } from '../../labels/getLabel';
import {
  getMinutesRemaining,
  getReminderMinutes,
  type LeavingContent,
  LeavingSoonRealmWrapper,
} from './LeavingSoonRealmWrapper';
export {
  isBeforeLastReminder,
  markNotificationAsDissmissed,
  setReminderForNotification,
} from './LeavingSoonRealmWrapper';

export const adaptLeavingSoonContent = (data: readonly MyTvAssetRecord[]): LeavingContent[] =>
  recordsOf(data)
    .filter(({ type }) => type === HexoConstants.NodeTypes.ASSET.EPISODE)
    .map(({ contentId, offerEndTime = null }) => ({ contentId, offerEndTime }));

/** Keeps a reminder for each episode of the continue-watching list. */
export function storeLeavingSoonContent(data: readonly MyTvAssetRecord[]): void {
  LeavingSoonRealmWrapper.cleanOldNotifications();
  LeavingSoonRealmWrapper.insertNotifications(adaptLeavingSoonContent(data));
}

/** Null for what can't be watched, or doesn't end soon. A record that doesn't say so can be watched. */
export function getLeavingSoonText({
  isAvailable = true,
  offerEndTime,
}: Partial<Pick<EpisodeRecord, 'isAvailable' | 'offerEndTime'>>): string | null {
  const now = getCurrentInstant();
  const [first] = getReminderMinutes() ?? [];
  if (!isAvailable || !offerEndTime || offerEndTime <= now || !first) return null;
  if (getMinutesRemaining(offerEndTime) > first) return null;
  const days = getDiffInDaysFromInstants(now, offerEndTime);
  return days > 0
    ? getLabel('in_app_notifications.leaving.leaving_days.v2', days)
    : getLabel('in_app_notifications.leaving.leaving_today');
}

/**
 * The first reminder that is due, of an episode that can still be watched and ends soon. On a device that has lost its
 * sign-in, what the last user watches is nobody's business.
 */
export async function getNotification(): Promise<LeavingSoonAsset | null> {
  const reminders = LeavingSoonRealmWrapper.getNextNotifications();
  if (reminders.length === 0 || !(await UserCredentialsStorage.isSignedIn())) return null;
  for (const reminder of reminders) {
    const content = await getContentByContentId(reminder.contentId, true).catch(() => null);
    const asset = { ...reminder, ...(content as EpisodeRecord | null) } as LeavingSoonAsset;
    const leavingSoonText = content && getLeavingSoonText(asset);
    if (leavingSoonText) return { ...asset, leavingSoonText };
  }
  return null;
}
