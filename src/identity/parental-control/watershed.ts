import type { Dayjs } from 'dayjs';
import { recordsOf } from '../../foundation/arrays';
import { ConfigConstants } from '../../foundation/documents/ConfigConstants';
import { getConfigValue } from '../../foundation/documents/ConfigService';
import { readTime } from '../../foundation/time/DateUtil';

const PATTERN = 'HHmm';
const DAY_IN_MINUTES = 24 * 60;

const minuteOfDay = (time: Dayjs) => time.hour() * 60 + time.minute();

/** The windows whose times can be read, with these as minutes of the day. */
const readWindows = () =>
  recordsOf(getConfigValue(ConfigConstants.WATERSHED_TIMINGS)).flatMap(({ startTime, endTime, ratings }) => {
    const [start, end] = [startTime, endTime].map((text) => readTime(String(text), PATTERN));
    if (!start!.isValid() || !end!.isValid()) return [];
    return { start: minuteOfDay(start!), end: minuteOfDay(end!), endTime: end!, ratings: ratings ?? [] };
  });
type Window = ReturnType<typeof readWindows>[number];

/** Both ends belong to it, as whole minutes. One that ends before it starts runs past midnight. */
const isInside = ({ start, end }: Window, minute: number): boolean =>
  start <= end ? start <= minute && minute <= end : minute >= start || minute <= end;

/**
 * Whether content with the rating needs the parental PIN at that time, and until when: windows that overlap or follow one
 * another are one. Where they fill the whole day there is no such moment, and the last of them gives the text.
 */
export function checkWatershed(rating: string | number, time: Dayjs): { isBlocked: boolean; endTime: string | null } {
  const now = minuteOfDay(time);
  const windows = readWindows();
  const around = windows.filter((window) => isInside(window, now));
  const naming = windows.filter(({ ratings }) => ratings.includes(rating));
  const isBlocked = around.some((window) => naming.includes(window));
  const minutesLeft = ({ end }: Window) => (end - now + DAY_IN_MINUTES) % DAY_IN_MINUTES;
  const [next = naming.at(-1)] = naming
    .filter(({ end }) => !naming.some((window) => isInside(window, (end + 1) % DAY_IN_MINUTES)))
    .sort((a, b) => minutesLeft(a) - minutesLeft(b));
  return { isBlocked, endTime: (isBlocked ? next : around[0])?.endTime.format('h:mma') ?? null };
}
