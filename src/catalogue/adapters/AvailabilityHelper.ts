import { listOf } from '../../foundation/arrays';
import {
  formatInstant,
  getDateTimeFormat,
  getDiffInDaysFromInstants,
  getDiffInHoursFromInstants,
  getDiffInMinutesFromInstants,
  type Instant,
  isBeforeMidnight,
  isTomorrow,
  isWithinSevenDays,
  TimeConstants,
  type TimePatternKey,
} from '../../foundation/time/DateUtil';
import type { AvailabilityRecord, StreamFormatRecord } from '../../host/records/catalogue';
import { getLabel } from '../../labels/getLabel';
import type { CmsNode, DeviceAvailability, StreamFormat } from '../nodes';
import { type PageContext, pageContext } from '../PageContext';
import { evaluateStartOfCredits } from './ProgressUtil';

// Until when

/** Nothing for an offer that ends in more than 120 days, or within a minute. */
function timeLeft(offerEnd: number, page: PageContext): string | null {
  const { now, label, offerEndPattern, leastMinutesLeft } = page;
  if (offerEnd <= now || !offerEndPattern) return null;
  const days = getDiffInDaysFromInstants(now, offerEnd);
  if (days > 120) return null;
  if (days > 30) return `${label('pdp.availability.watchUntil')} ${formatInstant(offerEnd, offerEndPattern)}`;
  if (days >= 1) return label('pdp.availability.day.v2', days);
  const hours = getDiffInHoursFromInstants(now, offerEnd);
  if (hours >= 1) return label('pdp.availability.hour.v2', hours);
  const minutes = getDiffInMinutesFromInstants(now, offerEnd);
  return minutes >= 1 ? label('pdp.availability.minute.v2', Math.max(minutes, leastMinutesLeft)) : null;
}

function timeLeftOnce(offerEnd: number | null, page: PageContext): string | null {
  if (offerEnd === null) return null;
  const known = page.timesLeft.get(offerEnd);
  if (known !== undefined) return known;
  const text = timeLeft(offerEnd, page);
  page.timesLeft.set(offerEnd, text);
  return text;
}

export function getAvailability(offer?: DeviceAvailability | null, page = pageContext()): AvailabilityRecord {
  const isAvailable = offer?.available === true;
  const offerEndTime = offer?.offerEndTs ?? null;
  const availabilityInfo = isAvailable ? timeLeftOnce(offerEndTime, page) : page.label('pdp.availability.notAvailable');
  return { isAvailable, availabilityInfo, offerEndTime };
}

export const getSeriesAvailability = ({ attributes }: CmsNode): boolean =>
  Number(attributes?.availableEpisodeCount) > 0 && Number(attributes?.availableSeasonCount) > 0;

// Of the user's lists, which mark an item whose offer has ended

type ListItem = CmsNode & { expired?: boolean };

export function getMyTVAvailability(item: ListItem, page = pageContext()): AvailabilityRecord {
  const availability = getAvailability(item.attributes?.deviceAvailability, page);
  return { ...availability, isAvailable: availability.isAvailable && !item.expired };
}

export function getMyTVSeriesAvailability(
  item: ListItem,
  page = pageContext(),
): Omit<AvailabilityRecord, 'offerEndTime'> {
  const isAvailable = getSeriesAvailability(item) && !item.expired;
  return { isAvailable, availabilityInfo: isAvailable ? null : page.label('pdp.availability.notAvailable') };
}

/** @public These rules, as other clients of the service name them. */
export {
  getAvailability as computeAvailability,
  getMyTVAvailability as computeMyTVAvailability,
  getMyTVSeriesAvailability as computeMyTVSeriesAvailability,
};

// From when

/** When an episode still to come will be there. */
export function getFutureEpisodeFormattedText(offerStart: Instant): string {
  const available = getLabel('pdp.availability.available');
  const at = (key: TimePatternKey) => formatInstant(offerStart, getDateTimeFormat(key));
  if (isBeforeMidnight(offerStart)) {
    return `${available} ${getLabel('pdp.availability.at')} ${at(TimeConstants.TIME)}`;
  }
  if (isTomorrow(offerStart)) return getLabel('pdp.availability.available.tomorrow');
  return `${available} ${at(isWithinSevenDays(offerStart) ? TimeConstants.WEEKDAY : TimeConstants.ASSET_THUMBNAIL_DATE)}`;
}

/** "2030_01_31", for analytics. */
export const getTrackingAvailabilityInfo = (instant: Instant): string =>
  [TimeConstants.YEAR, TimeConstants.MONTH, TimeConstants.DAY]
    .map((key) => formatInstant(instant, getDateTimeFormat(key)))
    .join('_');

// Stream formats

export const getAvailableDevices = ({ availability }: StreamFormat): string[] | null =>
  availability?.availableDevices ? listOf(availability.availableDevices).map((device) => device?.platform) : null;

export function adaptStreamAttributes(
  { attributes }: CmsNode,
  type: StreamFormatRecord['type'],
  page = pageContext(),
): StreamFormatRecord | null {
  const format = attributes?.formats?.[type];
  if (!format) return null;
  const { availability, startOfCredits } = format;
  return {
    type,
    contentId: format.contentId ?? null,
    isStreamable: availability?.streamable ?? null,
    isDownloadable: availability?.downloadable ?? null,
    availableDevices: getAvailableDevices(format),
    startOfCredits: evaluateStartOfCredits(
      startOfCredits,
      attributes.durationMinutes,
      listOf(attributes.classification)[0],
    ),
    audioTracks: format.audioTracks ?? null,
    ...getAvailability(availability, page),
  };
}
