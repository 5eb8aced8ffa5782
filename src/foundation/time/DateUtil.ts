import dayjs, { type Dayjs } from 'dayjs';
import customParseFormat from 'dayjs/plugin/customParseFormat';
import utc from 'dayjs/plugin/utc';
import { ConfigConstants } from '../documents/ConfigConstants';
import { getConfigValue } from '../documents/ConfigService';
import { getNestedPropOrNull } from '../objects';
import { ServiceLocator, ServiceTokens } from '../ServiceLocator';

dayjs.extend(utc);
dayjs.extend(customParseFormat);

/** Keys of the display patterns, which are data of the configuration document. */
export const TimeConstants = {
  WATCH_LIVE_DATE: 'watchLive.date',
  WATCH_LIVE_TIME_h_mm_a: 'watchLive.time.h_mm_a',
  WATCH_LIVE_TIME_HH_mm_s: 'watchLive.time.HH_mm_ss',
  ASSET_THUMBNAIL_DATE: 'assetThumbnail.date',
  YEAR: 'year',
  TIME: 'time',
  MONTH: 'month',
  WEEKDAY: 'weekday',
  DAY: 'day',
  WEEKDAY_TIME: 'weekday_name_time',
  LINEAR_LONG_DATE: 'linear.date_long',
  PASS_TIME: 'pass.time',
  PASS_DATE: 'pass.date',
  DEVICES_DATE: 'devices.date',
  DEVICES_TIME: 'devices.time',
  MONTH_DAY: 'month_day',
} as const;
export type TimePatternKey = (typeof TimeConstants)[keyof typeof TimeConstants];

/** Milliseconds since 1970, or an ISO-8601 text. */
export type Instant = number | string;
/** Whole seconds since 1970; the services send them as numbers and as texts. */
export type Epoch = number | string;

const MINUTE = 60_000;
const HOUR = 60 * MINUTE;
const DAY = 24 * HOUR;

const toMilliseconds = (instant: Instant): number => (typeof instant === 'number' ? instant : dayjs(instant).valueOf());

// Now, by the service's clock; by the device's until start-up has made the time service.

export const getCurrentEpoch = (): number =>
  ServiceLocator.has(ServiceTokens.TIME)
    ? ServiceLocator(ServiceTokens.TIME).getEpochTime()
    : Math.round(Date.now() / 1000);

/** Milliseconds, in steps of a whole second. */
export const getCurrentInstant = (): number => getCurrentEpoch() * 1000;

export const getCurrentInstantIso8601 = (): string => new Date(getCurrentInstant()).toISOString();

/**
 * By more than clocks differ anyway: a clock that was ahead has written it. False while the service's time isn't known,
 * since the device's own may be behind.
 */
export const isAheadOfServer = (instant: Instant): boolean =>
  ServiceLocator.has(ServiceTokens.TIME) &&
  ServiceLocator(ServiceTokens.TIME).isTold() &&
  toMilliseconds(instant) > getCurrentInstant() + MINUTE;

/** Now in the device's time zone, as a value whose hour and minute can be read and set. */
export async function getTimeWithTimezoneOffset(forceRefresh = false): Promise<Dayjs> {
  if (forceRefresh) await ServiceLocator(ServiceTokens.TIME).initialise();
  return dayjs(getCurrentInstant());
}

// Texts, in the device's time zone and the territory's language. Empty without a time, or without a pattern.

/** Null when the configuration has no such pattern. */
export function getDateTimeFormat(key: TimePatternKey): string | null {
  const patterns = getConfigValue(ConfigConstants.DATE_TIME_FORMAT);
  return getNestedPropOrNull<string>(patterns, [key]) ?? getNestedPropOrNull<string>(patterns, key);
}

/** `inSeconds`: the time is an epoch. One that lies within the first day of 1970 is a duration. */
export function formatInstant(
  time: Instant | null | undefined,
  pattern: string | null | undefined,
  inSeconds = false,
): string {
  if (time === null || time === undefined || !pattern) return '';
  const milliseconds = inSeconds ? Number(time) * 1000 : toMilliseconds(time);
  // A duration has no time zone.
  const date = inSeconds && milliseconds < DAY ? dayjs.utc(milliseconds) : dayjs(milliseconds);
  return date.isValid() ? date.format(pattern) : '';
}

export const formatEpoch = (epoch: Epoch | null | undefined, pattern: string | null | undefined): string =>
  formatInstant(epoch, pattern, true);

export const getFormattedStringFromISOString = (
  isoText: string | null | undefined,
  pattern: string | null | undefined,
): string => formatInstant(isoText, pattern);

/** For a time less than a day ahead, which its weekday names well enough. */
export const getWeekdayAndTimeFormat = (
  isoText: string | null | undefined,
  pattern: string | null | undefined,
): string => formatInstant(isoText, pattern && `dddd ${pattern}`);

/** Today at the time that a text such as "2130" names by its pattern; not valid when it names none. */
export const readTime = (text: string, pattern: string): Dayjs => dayjs(text, pattern, true);

// Arithmetic

export const convertEpochToNumber = (epoch: Epoch): number => Number(epoch);

/** The same time of day that many days later, also across a change of the clocks. */
export const addDays = (instant: Instant, days: number): number => dayjs(instant).add(days, 'day').valueOf();

/** Minutes below 0 give an earlier instant. */
export const addMinutes = (instant: Instant, minutes: number): number => toMilliseconds(instant) + minutes * MINUTE;

/** Whole units from the first instant to the second: 0 or more when the second is later, below 0 when it is earlier. */
const wholeUnits = (unit: number) => (from: Instant, to: Instant) =>
  Math.floor((toMilliseconds(to) - toMilliseconds(from)) / unit);
export const getDiffInMinutesFromInstants = wholeUnits(MINUTE);
export const getDiffInHoursFromInstants = wholeUnits(HOUR);
/** Whole days, of 24 hours each: what is left of something. For dates see `getDiffInDaysFromEpoch`. */
export const getDiffInDaysFromInstants = wholeUnits(DAY);

/** Midnights between two epochs: 0 is the same date, 1 the next one, be it an hour later. */
export const getDiffInDaysFromEpoch = (from: Epoch, to: Epoch): number =>
  dayjs(Number(to) * 1000)
    .startOf('day')
    .diff(dayjs(Number(from) * 1000).startOf('day'), 'day');

// Where a time lies, seen from now

const daysFromToday = (instant: Instant) => getDiffInDaysFromEpoch(getCurrentEpoch(), toMilliseconds(instant) / 1000);

/** Some time today, also when it has passed. */
export const isBeforeMidnight = (instant: Instant): boolean => daysFromToday(instant) === 0;

export const isTomorrow = (instant: Instant): boolean => daysFromToday(instant) === 1;

/** Ahead of now, by less than seven times 24 hours. */
export function isWithinSevenDays(instant: Instant): boolean {
  const ahead = toMilliseconds(instant) - getCurrentInstant();
  return ahead >= 0 && ahead < 7 * DAY;
}

/** Less than 24 hours before or after now. */
export const isWithinOneDay = (instant: Instant): boolean =>
  Math.abs(toMilliseconds(instant) - getCurrentInstant()) < DAY;

/** The start belongs to it, the end doesn't. */
export function isOnNow(start: Instant, end: Instant): boolean {
  const now = getCurrentInstant();
  return toMilliseconds(start) <= now && now < toMilliseconds(end);
}

/** Passed, less than that many minutes ago. Never true without a number of minutes. */
export function isWithinNumberOfMinutes(instant: Instant, minutes: number | null | undefined): boolean {
  const age = getCurrentInstant() - toMilliseconds(instant);
  return age >= 0 && age < (minutes ?? 0) * MINUTE;
}
