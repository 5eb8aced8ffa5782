import { ConfigConstants } from '../../foundation/documents/ConfigConstants';
import { getConfigValue } from '../../foundation/documents/ConfigService';
import {
  addDays,
  type Epoch,
  formatInstant,
  getCurrentEpoch,
  getCurrentInstant,
  isWithinOneDay,
} from '../../foundation/time/DateUtil';
import { isAndroid } from '../../host/platform';

/** How live programmes name their type, their section and their classification. */
export const WatchLiveConstants = {
  ASSET: {
    MOVIE: 'MOVIES',
    ENTERTAINMENT: 'ENTERTAINMENT',
    SPORT: 'SPORTS',
    WATCH_LIVE: 'WATCH_LIVE',
    KIDS: 'KIDS',
  },
} as const;

/** Times are epochs, durations are in seconds. */
type LiveEvent = { startTimeEpoch?: Epoch | null; durationInSeconds?: string | number | null };

/** Null without a start or a duration. */
export function timesOf({ startTimeEpoch, durationInSeconds }: LiveEvent) {
  const start = Number(startTimeEpoch);
  const duration = Number(durationInSeconds);
  return start && duration ? { start, end: start + duration } : null;
}

/** Between its first and its last second, neither counting. */
export function isCurrentEvent(event: LiveEvent): boolean {
  const times = timesOf(event);
  const now = getCurrentEpoch();
  return times !== null && times.start < now && now < times.end;
}

/** Whether it belongs in the guide of the coming day. */
export function isEventInTheFollowing24Hours(event: LiveEvent): boolean {
  const times = timesOf(event);
  return times !== null && getCurrentEpoch() < times.end && isWithinOneDay(times.start * 1000);
}

const replacePlaceholder = (url: string, instant: number) =>
  url.replace('YYYYMMDD', formatInstant(instant, 'YYYYMMDD'));
/** Fills the date into the address of a schedule. */
export const replacePlaceholderWithCurrentDate = (url: string): string => replacePlaceholder(url, getCurrentInstant());
export const replacePlaceholderWithDateForTomorrow = (url: string): string =>
  replacePlaceholder(url, addDays(getCurrentInstant(), 1));

/** Only Android adds events to a calendar by a web page. */
export const getSportsAddToCalendarUrl = (): string | null =>
  isAndroid() ? getConfigValue(ConfigConstants.SPORTS_ADD_TO_CALENDAR_URL) : '';
