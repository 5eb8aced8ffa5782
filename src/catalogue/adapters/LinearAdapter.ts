import { listOf } from '../../foundation/arrays';
import { HexoConstants } from '../../foundation/constants/CatalogueConstants';
import { convertEpochToNumber, formatEpoch, getDateTimeFormat, TimeConstants } from '../../foundation/time/DateUtil';
import type { LinearEventRecord } from '../../host/records/catalogue';
import {
  constructEndpoint,
  getChannelLogoImages,
  getFloat,
  getImages,
  getStringFromNumber,
  shouldShowPremiumBadgeForContent,
} from './AdapterUtils';
import { uniteRestrictions } from './fields';
import type { CmsNode } from '../nodes';
import { pageContext } from '../PageContext';
import { shouldShowAddToCalendar } from '../StylesheetUtil';
import {
  addTimeInfoString,
  addTimeProgressedString,
  getLinearEventListAvailability,
  getLinearEventSynopsisAvailability,
  getTimeFields,
} from '../live/TimeUtils';
import { getSportsAddToCalendarUrl, isCurrentEvent } from '../live/WatchLiveUtil';

/** A copy of an event's record with what the host needs to play it live. */
export function adaptAssetForPlayout({ attributes }: CmsNode, asset: LinearEventRecord): LinearEventRecord {
  const start = asset.startTimeEpoch ?? 0;
  const duration = getFloat(attributes?.durationSeconds) ?? 0;
  return {
    ...asset,
    ...getTimeFields(start, start + duration),
    durationInSeconds: duration,
    eventId: attributes?.eventId ?? null,
    hasSubtitles: Boolean(attributes?.hasSubtitles),
    hasAudioDescription: attributes?.hasAudioDescription ?? null,
    timeInfoString: addTimeInfoString(start, duration),
    timeProgressedString: addTimeProgressedString(start),
    progress: 0,
    type: HexoConstants.NodeTypes.ASSET.LIVE,
    channelLogoHeightPercentage: 0.12,
    status: 'On Now',
    isPlayable: true,
    shouldShowAddToCalendar: false,
  };
}

/** A live event as an item of a rail. */
export function adaptLinearEvent(
  node: CmsNode,
  orientation?: string | null,
  _childNodeTypes?: readonly string[],
  inheritedPrivacyRestrictions?: readonly string[],
  page = pageContext(),
): LinearEventRecord {
  const attributes = node.attributes ?? {};
  const { startTimeEpoch, contentSegments } = attributes;
  const durationSeconds = getFloat(attributes.durationSeconds);
  const start = startTimeEpoch == null ? null : convertEpochToNumber(startTimeEpoch);
  const classification = listOf(attributes.classification)[0] ?? null;
  const isNow = isCurrentEvent({ startTimeEpoch: start, durationInSeconds: durationSeconds });
  const event: LinearEventRecord = {
    endpoint: constructEndpoint(node),
    channelName: attributes.channel?.name ?? null,
    channelLogoStyle: attributes.channel?.logoStyle ?? null,
    identifier: node.id ?? null,
    type: node.type,
    sectionNavigation: attributes.sectionNavigation ?? null,
    groupSectionNavigation: attributes.groupSectionNavigation ?? null,
    title: attributes.title ?? null,
    synopsis: attributes.synopsis ?? null,
    durationSeconds,
    serviceKey: getStringFromNumber(attributes.serviceKey),
    startTimeEpoch: start,
    dateTime: formatEpoch(start, getDateTimeFormat(TimeConstants.WATCH_LIVE_DATE)),
    hasSubtitles: Boolean(attributes.hasSubtitles),
    synopsisAvailability: getLinearEventSynopsisAvailability(start, durationSeconds),
    listAvailability: getLinearEventListAvailability(start, durationSeconds),
    shouldShowAddToCalendar: shouldShowAddToCalendar(classification),
    sportsAddToCalendarUrl: getSportsAddToCalendarUrl(),
    isNow,
    ottCertificate: attributes.ottCertificate ?? null,
    classification,
    isAvailable: attributes.deviceAvailability?.available ?? null,
    privacyRestrictions: uniteRestrictions(attributes.privacyRestrictions, inheritedPrivacyRestrictions),
    contentSegments: listOf(contentSegments),
    showPremiumBadge: shouldShowPremiumBadgeForContent({ contentSegments }, page),
    ...getImages(node, orientation),
    ...getChannelLogoImages(node),
  };
  return isNow ? adaptAssetForPlayout(node, event) : event;
}
