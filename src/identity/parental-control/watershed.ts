import type { Dayjs } from 'dayjs';
import { ConfigConstants } from '../../foundation/documents/ConfigConstants';
import { getConfigValue } from '../../foundation/documents/ConfigService';
import { readTime } from '../../foundation/time/DateUtil';

type WatershedTimeRange = Readonly<{ startTime: string; endTime: string; ratings?: readonly (string | number)[] }>;

const PATTERN = 'HHmm';
const isTime = (text: unknown) => readTime(String(text), PATTERN).isValid();

const minuteOfDay = (time: Dayjs) => time.hour() * 60 + time.minute();

/** Both ends belong to it, as whole minutes. One that ends before it starts runs past midnight. */
function isInside(window: WatershedTimeRange, time: Dayjs): boolean {
  const [start, end] = [window.startTime, window.endTime].map((text) => minuteOfDay(readTime(text, PATTERN)));
  const now = minuteOfDay(time);
  return start! <= end! ? start! <= now && now <= end! : now >= start! || now <= end!;
}

/**
 * Whether content with the rating needs the parental PIN at that time, and until when; null outside of all windows. Where
 * windows follow one another, the last that names the rating tells the end.
 */
export function checkWatershed(rating: string | number, time: Dayjs): { isBlocked: boolean; endTime: string | null } {
  const timings: unknown = getConfigValue(ConfigConstants.WATERSHED_TIMINGS);
  const windows = (Array.isArray(timings) ? (timings as (WatershedTimeRange | null)[]) : []).filter(
    (window): window is WatershedTimeRange => isTime(window?.startTime) && isTime(window?.endTime),
  );
  const naming = windows.filter(({ ratings }) => ratings?.includes(rating));
  const around = windows.filter((window) => isInside(window, time));
  const isBlocked = around.some((window) => naming.includes(window));
  const endTime = (isBlocked ? naming.at(-1) : around[0])?.endTime;
  return { isBlocked, endTime: endTime ? readTime(endTime, PATTERN).format('h:mma') : null };
}
