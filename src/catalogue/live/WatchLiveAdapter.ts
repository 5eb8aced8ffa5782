import { isRecord } from '../../foundation/objects';
import { type PageContext, pageContext } from '../PageContext';
import { addresses } from '../../foundation/addresses';
import {
  convertEpochToNumber,
  formatEpoch,
  getCurrentEpoch,
  getDateTimeFormat,
  getDiffInDaysFromEpoch,
  TimeConstants,
} from '../../foundation/time/DateUtil';
import { isAndroid } from '../../host/platform';
import type { LiveEventRecord, LiveRailTile, WatchLiveRecord } from '../../host/records/catalogue';
import { getLabel } from '../../labels/getLabel';
import {
  adaptAssetBusiness,
  filterCertificateForLive,
  shouldShowPremiumBadgeForContent,
} from '../adapters/AdapterUtils';
import { getDurationStringFromRuntime } from '../adapters/DurationUtil';
import { getAspectRatio, shouldShowAddToCalendar } from '../StylesheetUtil';
import {
  addTimeInfoString,
  addTimeProgressedString,
  getLinearEventListAvailability,
  getLinearEventSynopsisAvailability,
  getTimeFields,
} from './TimeUtils';
import { getSportsAddToCalendarUrl, isCurrentEvent, timesOf, WatchLiveConstants } from './WatchLiveUtil';

/** Epochs. */
type Times = NonNullable<ReturnType<typeof timesOf>>;

function describeTimes(event: LiveEventRecord, { start, end }: Times, page: PageContext) {
  const certificate = filterCertificateForLive(event);
  return {
    ...getTimeFields(start, end),
    durationInSeconds: end - start,
    dateTime: formatEpoch(start, getDateTimeFormat(TimeConstants.WATCH_LIVE_DATE)),
    durationString: getDurationStringFromRuntime(Math.round((end - start) / 60), page),
    type: WatchLiveConstants.ASSET.WATCH_LIVE,
    parentalRatingCode: certificate,
    certificate,
  };
}

/** `progress` is below 0 before the event and above 1 after it. */
const describeProgress = ({ start, end }: Times, currentEpoch: number) => ({
  progress: Math.round(((currentEpoch - start) / (end - start)) * 100) / 100,
  timeInfoString: addTimeInfoString(start, end - start),
  timeProgressedString: addTimeProgressedString(start),
});

function getPictures({ programmeImageUrlTemplate }: LiveEventRecord, classification?: string | null) {
  if (typeof programmeImageUrlTemplate !== 'string') return null;
  const pictureOf = (ratioKey: Parameters<typeof getAspectRatio>[1]) =>
    programmeImageUrlTemplate.replace('{type}/{size}', getAspectRatio(classification, ratioKey));
  return {
    posterUrl: pictureOf('watchLivePosterImageAspectRatio'),
    backgroundUrl: pictureOf('watchLiveBackgroundImageAspectRatio'),
  };
}

/** For a channel that comes without logos. Without a service key there are none. */
function getFallbackLogos(serviceKey: string | number | null | undefined) {
  const logo = (shade: string) =>
    serviceKey
      ? `${addresses.channelLogos}/pd-logo/zelchb_${encodeURIComponent(serviceKey)}_${shade}/{width}/{height}`
      : null;
  return { channelImageUrl: logo('lightqor'), channelImageUrlAlt: logo('darkqor') };
}

const getLiveStatus = () => getLabel(isAndroid() ? 'pdp.watch_live.live' : 'pdp.watch_live.status.now');

const getDayLabel = ({ start }: Times) =>
  getLabel(getDiffInDaysFromEpoch(getCurrentEpoch(), start) === 0 ? 'pdp.watch_live.today' : 'pdp.watch_live.tomorrow');

/** Completes a channel's record and its two programmes: the record itself, not a copy. */
export function adaptWatchLiveAsset(
  record: WatchLiveRecord,
  currentEpoch: number,
  page = pageContext(),
): WatchLiveRecord {
  if (!record.channelImageUrl) Object.assign(record, getFallbackLogos(record.serviceKey));
  const { now, next, classification } = record;
  const ofChannel = {
    serviceKey: record.serviceKey,
    classification,
    channelImageUrl: record.channelImageUrl,
    channelImageUrlAlt: record.channelImageUrlAlt,
    channelLogoHeightPercentage: record.channelLogoHeightPercentage,
    channelLogoImageUrlTemplate: record.channelLogoImageUrlTemplate,
    channelLogoStyle: record.channelLogoStyle,
    contentSegments: record.contentSegments,
    showPremiumBadge: shouldShowPremiumBadgeForContent(record, page),
    isPlayable: false,
  };
  if (isRecord(now)) {
    const times = timesOf(now);
    Object.assign(
      now,
      ofChannel,
      { isNow: true, status: getLiveStatus(), shouldShowAddToCalendar: false },
      times && {
        ...describeTimes(now, times, page),
        ...describeProgress(times, currentEpoch),
        isPlayable: times.start <= currentEpoch && currentEpoch < times.end,
      },
      getPictures(now, classification),
    );
    adaptAssetBusiness(now);
  }
  if (isRecord(next)) {
    const times = timesOf(next);
    Object.assign(
      next,
      ofChannel,
      {
        isNow: false,
        status: getLabel('pdp.watch_live.status.next'),
        shouldShowAddToCalendar: shouldShowAddToCalendar(classification),
        sportsAddToCalendarUrl: getSportsAddToCalendarUrl(),
      },
      times && { ...describeTimes(next, times, page), dayLabel: getDayLabel(times) },
      getPictures(next, classification),
    );
    adaptAssetBusiness(next);
  }
  record.expectsChannelTitle = false;
  return record;
}

/** Completes an event of a guide: the event itself, not a copy. */
export function adaptLiveAsset(
  event: LiveEventRecord,
  serviceKey: string | undefined,
  classification: string,
  currentEpoch: number,
  page = pageContext(),
): LiveEventRecord {
  const times = timesOf(event);
  Object.assign(
    event,
    {
      serviceKey,
      classification,
      isPlayable: false,
      shouldShowAddToCalendar: shouldShowAddToCalendar(classification),
      status: getLiveStatus(),
      expectsChannelTitle: true,
    },
    times && {
      ...describeTimes(event, times, page),
      ...describeProgress(times, currentEpoch),
      synopsisAvailability: getLinearEventSynopsisAvailability(times.start, times.end - times.start),
      sportsAddToCalendarUrl: getSportsAddToCalendarUrl(),
    },
    getPictures(event, classification),
    !event.channelImageUrl && getFallbackLogos(serviceKey),
    isCurrentEvent(event) && { isNow: true },
  );
  return event;
}

/** A channel's programme on air as a tile of a sports rail. */
export function adaptLiveAssetForRails({ now, channelName }: WatchLiveRecord & { now: LiveEventRecord }): LiveRailTile {
  const { startTimeEpoch = 0, durationInSeconds = 0 } = now;
  return {
    title: now.title,
    serviceKey: now.serviceKey,
    durationInSeconds: now.durationInSeconds,
    classification: now.classification,
    channelImageUrl: now.channelImageUrl,
    channelImageUrlAlt: now.channelImageUrlAlt,
    channelLogoHeightPercentage: now.channelLogoHeightPercentage,
    channelLogoStyle: now.channelLogoStyle,
    backgroundUrl: now.backgroundUrl,
    type: now.type,
    isNow: now.isNow,
    identifier: now.serviceKey,
    startTime: convertEpochToNumber(startTimeEpoch),
    dateTime: formatEpoch(now.startTimeEpoch, getDateTimeFormat(TimeConstants.WATCH_LIVE_DATE)),
    shouldShowAddToCalendar: shouldShowAddToCalendar(now.classification),
    sportsAddToCalendarUrl: getSportsAddToCalendarUrl(),
    synopsisAvailability: getLinearEventSynopsisAvailability(startTimeEpoch, durationInSeconds),
    listAvailability: getLinearEventListAvailability(startTimeEpoch, durationInSeconds),
    channelName,
    channelLogoPDPHeightPercentage: 0.33,
    sectionNavigation: WatchLiveConstants.ASSET.SPORT,
    isAvailable: true,
    synopsis: null,
    endpoint: null,
    ottCertificate: null,
  };
}
