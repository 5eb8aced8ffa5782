import type { Dayjs } from 'dayjs';
import { ConfigConstants } from '../../foundation/documents/ConfigConstants';
import { getConfigValue } from '../../foundation/documents/ConfigService';
import { readTime } from '../../foundation/time/DateUtil';

const PATTERN = 'HHmm';

const minuteOfDay = (time: Dayjs) => time.hour() * 60 + time.minute();

/** Both ends belong to it, as whole minutes. One that ends before it starts runs past midnight. */
function isInside(window: { startTime: string; endTime: string }, time: Dayjs): boolean {
  const [start, end] = [window.startTime, window.endTime].map((text) => minuteOfDay(readTime(text, PATTERN)));
  const now = minuteOfDay(time);
  if (start! <= end!) return start! <= now && now <= end!;
  return start! > end! && (now >= start! || now <= end!);
}

/** Whether content with the rating needs the parental PIN at that time, and until when; null outside of all windows. */
export function checkWatershed(rating: string | number, time: Dayjs): { isBlocked: boolean; endTime: string | null } {
  const windows = getConfigValue(ConfigConstants.WATERSHED_TIMINGS);
  const around = (Array.isArray(windows) ? windows : []).filter((window) => isInside(window, time));
  const blocking = around.find(({ ratings }) => ratings?.includes(rating));
  const endTime = (blocking ?? around[0])?.endTime;
  return { isBlocked: blocking !== undefined, endTime: endTime ? readTime(endTime, PATTERN).format('h:mma') : null };
}
