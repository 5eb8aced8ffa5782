import {
  type Epoch,
  formatEpoch,
  getCurrentEpoch,
  getDateTimeFormat,
  isBeforeMidnight,
  isOnNow,
  isTomorrow,
  isWithinSevenDays,
  TimeConstants,
} from '../../foundation/time/DateUtil';
import { getLabel } from '../../labels/getLabel';

/** The texts that say when a live event is on. Times are epochs, durations are in seconds. */

/** "Started 3 mins ago" for the first five minutes, then how long it still runs. */
export function getTimeInfoString(
  { startTimeEpoch = 0, durationInSeconds = 0 }: { startTimeEpoch?: Epoch; durationInSeconds?: number | string },
  currentEpoch: number,
): string {
  const start = Number(startTimeEpoch);
  const since = Math.ceil((currentEpoch - start) / 60);
  if (since >= 1 && since <= 5) {
    const unit =
      since === 1 ? getLabel('pdp.duration.minute.medium') : getLabel('pdp.duration.minute.medium.v2', since);
    return `${getLabel('pdp.watch_live.started')} ${since} ${unit} ${getLabel('pdp.watch_live.ago')}`;
  }
  const left = Math.ceil((start + Number(durationInSeconds) - currentEpoch) / 60);
  if (left <= 1) return getLabel('pdp.watch_live.one_minute_left');
  if (left < 60) return `${left} ${getLabel('pdp.watch_live.mins_left')}`;
  const hours = `${Math.floor(left / 60)}${getLabel('pdp.duration.hour.short')}`;
  return `${hours} ${left % 60}${getLabel('pdp.watch_live.m_left')}`;
}

export const addTimeInfoString = (startTimeEpoch: number, durationInSeconds: number): string =>
  getTimeInfoString({ startTimeEpoch, durationInSeconds }, getCurrentEpoch());

/** From where an event on air can be watched: "Watch from 12 mins". */
export function addTimeProgressedString(startTimeEpoch: number): string {
  const minutes = Math.floor((getCurrentEpoch() - startTimeEpoch) / 60);
  if (minutes <= 1) return getLabel('pdp.watch_live.watch_from_one_minute');
  const watchFrom = getLabel('pdp.watch_live.watch_from');
  return minutes < 60
    ? `${watchFrom} ${minutes} ${getLabel('pdp.duration.minute.medium.v2', minutes)}`
    : `${watchFrom} ${Math.floor(minutes / 60)}h ${minutes % 60}m`;
}

/** From when to when a programme is on air, as records carry it. */
export function getTimeFields(start: number, end: number) {
  const pattern = getDateTimeFormat(TimeConstants.WATCH_LIVE_TIME_h_mm_a);
  const startTimeString = formatEpoch(start, pattern);
  const endTimeString = formatEpoch(end, pattern);
  return {
    startTimeInSeconds: start,
    endTimeInSeconds: end,
    startTimeString,
    endTimeString,
    date: `${startTimeString} - ${endTimeString}`,
  };
}

/** Empty for an event without a start. */
function describeWindow(
  startTimeEpoch: Epoch | null | undefined,
  duration: number | string | null | undefined,
  isLong: boolean,
) {
  const start = Number(startTimeEpoch ?? 0);
  if (!(start > 0)) return '';
  const end = start + Number(duration ?? 0);
  const time = (epoch: number) => formatEpoch(epoch, getDateTimeFormat(TimeConstants.TIME));
  const until = isLong ? ` - ${time(end)}` : '';

  const instant = start * 1000;
  if (isOnNow(instant, end * 1000)) {
    const now = getLabel('pdp.watch_live.status.now');
    return isLong ? `${now} ${time(start)}${until}` : now;
  }
  if (isBeforeMidnight(instant)) return `${getLabel('pdp.watch_live.today')} ${time(start)}${until}`;
  if (isTomorrow(instant)) return `${getLabel('pdp.watch_live.tomorrow')} ${time(start)}${until}`;
  const pattern = isWithinSevenDays(instant) ? TimeConstants.WEEKDAY_TIME : TimeConstants.LINEAR_LONG_DATE;
  return formatEpoch(start, getDateTimeFormat(pattern)) + until;
}

/** For the event's own page: with its start and end. */
export const getLinearEventSynopsisAvailability = (
  startTimeEpoch: Epoch | null | undefined,
  durationInSeconds: number | string | null | undefined,
): string => describeWindow(startTimeEpoch, durationInSeconds, true);

export const getLinearEventListAvailability = (
  startTimeEpoch: Epoch | null | undefined,
  durationInSeconds: number | string | null | undefined,
): string => describeWindow(startTimeEpoch, durationInSeconds, false);
