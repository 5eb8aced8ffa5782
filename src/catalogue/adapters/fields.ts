import { listOf } from '../../foundation/arrays';
import {
  constructEndpoint,
  filterCertificate,
  getFloat,
  getGenreList,
  getStringFromNumber,
  getSubGenreList,
  joinNames,
  shouldShowPremiumBadgeForContent,
} from './AdapterUtils';
import { adaptStreamAttributes, getAvailability } from './AvailabilityHelper';
import { getDurationSecondsFromMilliseconds, getDurationStringFromRuntime } from './DurationUtil';
import { type CmsNode, getPreferredFormat } from '../nodes';
import type { PageContext } from '../PageContext';
import { evaluateStartOfCredits } from './ProgressUtil';
import { computeRatingProps } from './RatingHelper';
import { pdpPosterImageOrientation } from '../StylesheetUtil';

/**
 * Groups of fields that several kinds of records share. An adapter writes its own fields first and spreads the groups
 * after them: in that order engines build a record many times faster.
 */

/** Of all that a page or a rail can show. */
export function commonFields(node: CmsNode) {
  const { sectionNavigation, classification, genres, synopsisLong, channel, contentSegments } = node.attributes ?? {};
  return {
    type: node.type,
    endpoint: constructEndpoint(node),
    sectionNavigation: sectionNavigation ?? null,
    classification: listOf(classification)[0] ?? null,
    genres: joinNames(genres),
    synopsisLong: synopsisLong ?? null,
    channelName: channel?.name ?? null,
    contentSegments: listOf(contentSegments),
  };
}

/** Of what can be played, short videos too. */
export function contentFields(node: CmsNode) {
  const { title, programmeUuid, providerVariantId, year } = node.attributes ?? {};
  return {
    title: title ?? null,
    contentId: getPreferredFormat(node)?.contentId ?? null,
    programmeUuid: programmeUuid ?? null,
    providerVariantId: providerVariantId || null,
    year: getStringFromNumber(year),
  };
}

export function creditFields(node: CmsNode, page: PageContext) {
  const { cast, director, rating, ratingPercentage } = node.attributes ?? {};
  return {
    cast: joinNames(cast),
    director: joinNames(director),
    rating: getFloat(rating),
    ...computeRatingProps(ratingPercentage, page),
  };
}

export const isTrue = (flag: boolean | string | null | undefined) => flag === true || flag === 'true';

/** Of programmes and episodes with all that is known of them. */
export function detailFields(node: CmsNode, page: PageContext) {
  const attributes = node.attributes ?? {};
  return {
    providerSeriesId: attributes.providerSeriesId ?? null,
    channelLogoStyle: attributes.channel?.logoStyle ?? null,
    accessChannel: attributes.channel?.accessChannel ?? null,
    certificate: filterCertificate(node),
    ottCertificate: attributes.ottCertificate ?? null,
    duration: getDurationStringFromRuntime(attributes.durationMinutes, page),
    durationMinutes: attributes.durationMinutes ?? null,
    durationSeconds: getDurationSecondsFromMilliseconds(attributes.durationMilliseconds),
    hasSubtitles: isTrue(attributes.closedCaptioned) || isTrue(attributes.subtitled),
    showPremiumBadge: shouldShowPremiumBadgeForContent(attributes, page),
    ...getGenreList(node),
    ...getSubGenreList(node),
  };
}

/** The streams, and beside them what the SD one can do. */
export function streamFields(node: CmsNode, page: PageContext) {
  const sd = adaptStreamAttributes(node, 'SD', page);
  const hd = adaptStreamAttributes(node, 'HD', page);
  const deviceAvailability = [sd, hd].filter((stream) => stream !== null);
  if (!sd) return { deviceAvailability };
  const { isAvailable, availabilityInfo, offerEndTime, isStreamable, isDownloadable, availableDevices } = sd;
  const offer = { isAvailable, availabilityInfo, offerEndTime, isStreamable, isDownloadable, availableDevices };
  return { deviceAvailability, ...offer };
}

/** Of what the player is started from. */
export function playbackFields(node: CmsNode, page: PageContext) {
  const attributes = node.attributes ?? {};
  const format = getPreferredFormat(node);
  const classification = listOf(attributes.classification)[0];
  return {
    groupSectionNavigation: attributes.groupSectionNavigation ?? null,
    synopsisMedium: attributes.synopsisMedium ?? null,
    startOfCredits: evaluateStartOfCredits(format?.startOfCredits, attributes.durationMinutes, classification),
    downloadable: format?.availability?.downloadable ?? null,
    privacyRestrictions: listOf(attributes.privacyRestrictions),
    pdpPosterImageOrientation: pdpPosterImageOrientation(classification),
    ...getAvailability(format?.availability, page),
    ...streamFields(node, page),
  };
}

/** A title's own restrictions, then those of the rail that it doesn't have yet. */
export const uniteRestrictions = (
  own: readonly string[] | null | undefined,
  inherited: readonly string[] | null | undefined,
): string[] => [...listOf(own), ...listOf(inherited)].filter((item, index, all) => all.indexOf(item) === index);
