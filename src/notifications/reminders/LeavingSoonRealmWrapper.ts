import { listOf, recordsOf } from '../../foundation/arrays';
import { ConfigConstants } from '../../foundation/documents/ConfigConstants';
import { getConfigValue } from '../../foundation/documents/ConfigService';
import { predicate } from '../../foundation/storage/database/predicate';
import { RealmDatabaseService } from '../../foundation/storage/database/RealmDatabaseService';
import { hasText } from '../../foundation/texts';
import { addMinutes, getCurrentInstant, getDiffInMinutesFromInstants } from '../../foundation/time/DateUtil';
import { DatabaseConstants, type Row } from '../../host/databaseTables';

type Reminder = Row<'LeavingContentNotification'>;
export type LeavingContent = Readonly<{ contentId: string | null; offerEndTime: number | null }>;

type ReminderMinutes = readonly [first: number, second: number, last: number];

const TABLE = DatabaseConstants.DatabaseModelName.LeavingContentNotification;
const ofContent = (contentId: string) => predicate`contentId == ${contentId}`;

/**
 * The minutes before the end of an offer at which reminders are due, from the first to the last. Null when the
 * configuration doesn't name them in their order: then there are no reminders.
 */
export function getReminderMinutes(): ReminderMinutes | null {
  const configured = getConfigValue(ConfigConstants.IN_APP_NOTIFICATIONS);
  const first = configured?.minutesRemainingForFirstReminder ?? 0;
  const second = configured?.minutesRemainingForSecondReminder ?? 0;
  const last = configured?.minutesRemainingForLastReminder ?? 0;
  return first > second && second > last && last > 0 ? [first, second, last] : null;
}

export const getMinutesRemaining = (offerEndTime: number): number =>
  getDiffInMinutesFromInstants(getCurrentInstant(), offerEndTime);

/** Whether there is a later reminder to put it off to. */
export function isBeforeLastReminder({ offerEndTime }: Pick<Reminder, 'offerEndTime'>): boolean {
  const [, , last] = getReminderMinutes() ?? [];
  return last !== undefined && getMinutesRemaining(offerEndTime) > last;
}

/** Gives instants. Where no reminders are configured, none is due before the offer ends. */
const remindingBy =
  (choose: (minutesRemaining: number, ...minutes: ReminderMinutes) => number) =>
  (offerEndTime: number, minutesRemaining: number): number =>
    addMinutes(offerEndTime, -choose(minutesRemaining, ...(getReminderMinutes() ?? ([0, 0, 0] as const))));

/** It may have passed: then the reminder is due at once. */
export const calculateInitialReminderTime = remindingBy((remaining, first, second, last) =>
  remaining > second ? first : remaining > last ? second : last,
);

/** The next reminder that is still ahead, or the last. */
export const calculateReminderTime = remindingBy((remaining, first, second, last) =>
  remaining > first ? first : remaining > second ? second : last,
);

function deleteNotifications(contentIds: readonly string[]): void {
  // Without a filter all of them would go.
  if (listOf(contentIds).length && contentIds.every(hasText))
    RealmDatabaseService.remove(TABLE, contentIds.map(ofContent).join(' || '));
}

/** The user wants to be reminded later: at the next time still ahead. After the last there is none. */
export function setReminderForNotification(contentId: string): void {
  const reminder = hasText(contentId) && RealmDatabaseService.querySingle(TABLE, ofContent(contentId));
  if (!reminder) return;
  const { offerEndTime } = reminder;
  const change = isBeforeLastReminder(reminder)
    ? { reminderTime: calculateReminderTime(offerEndTime, getMinutesRemaining(offerEndTime)) }
    : { dismissed: true };
  RealmDatabaseService.update(TABLE, ofContent(contentId), change);
}

/** The user wants no more reminders of it. */
export function markNotificationAsDissmissed(contentId: string): void {
  if (hasText(contentId)) RealmDatabaseService.update(TABLE, ofContent(contentId), { dismissed: true });
}

/** A reminder for each episode of the continue-watching list whose offer ends. */
export const LeavingSoonRealmWrapper = {
  /** Brings the reminders in line with the list. Those that stay keep their time, and whether they were declined. */
  insertNotifications(assets: readonly LeavingContent[]): void {
    const episodes = recordsOf(assets);
    if (episodes.length === 0 || !getReminderMinutes()) return;
    const known = new Map(RealmDatabaseService.query(TABLE).map((row) => [row.contentId, row.offerEndTime]));
    const reminders = episodes.flatMap(({ contentId, offerEndTime }): Partial<Reminder>[] => {
      if (!contentId || !offerEndTime || !Number.isFinite(offerEndTime)) return [];
      if (known.get(contentId) === offerEndTime) return [];
      if (known.has(contentId)) return [{ contentId, offerEndTime }];
      const reminderTime = calculateInitialReminderTime(offerEndTime, getMinutesRemaining(offerEndTime));
      return [{ contentId, offerEndTime, reminderTime, dismissed: false }];
    });
    RealmDatabaseService.insertArray(TABLE, reminders, true);
    const listed = new Set(episodes.map(({ contentId }) => contentId));
    deleteNotifications([...known.keys()].filter((contentId) => !listed.has(contentId)));
  },

  /** Those that are due. The offer that ends first comes first. */
  getNextNotifications(): Reminder[] {
    const now = getCurrentInstant();
    const due = predicate`reminderTime < ${now} && offerEndTime > ${now} && dismissed == ${false}`;
    return RealmDatabaseService.querySorted(TABLE, ['offerEndTime', 'reminderTime'], due) || [];
  },

  setReminderForNotification,
  markNotificationAsDissmissed,
  deleteNotifications,
  cleanOldNotifications: (): void =>
    RealmDatabaseService.remove(TABLE, predicate`offerEndTime < ${getCurrentInstant()}`),
  deleteAll: (): void => RealmDatabaseService.removeAll(TABLE),
};
