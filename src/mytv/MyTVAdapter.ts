import { listOf } from '../foundation/arrays';
import { adaptEach } from '../catalogue/adapters/adaptEach';
import {
  adaptAssetBusiness,
  constructSeriesEndpoint,
  filterCertificate,
  getChannelLogoImages,
  getCountAsString,
  getEpisodePlayerTitle,
  getEpisodeTitle,
  getImages,
  getPdpEpisodeTitle,
  getStringFromNumber,
  joinNames,
  shouldShowPremiumBadgeForContent,
} from '../catalogue/adapters/AdapterUtils';
import { getMyTVAvailability, getMyTVSeriesAvailability } from '../catalogue/adapters/AvailabilityHelper';
import { commonFields, isTrue, streamFields } from '../catalogue/adapters/fields';
import { evaluateStartOfCredits, getProgress } from '../catalogue/adapters/ProgressUtil';
import { computeRatingProps } from '../catalogue/adapters/RatingHelper';
import type { WatchlistItem } from '../catalogue/myTvData';
import { elevateVideoQualityData, getPreferredFormat } from '../catalogue/nodes';
import { type PageContext, pageContext } from '../catalogue/PageContext';
import { HexoConstants } from '../foundation/constants/CatalogueConstants';
import { getPropertyFromObject } from '../foundation/objects';
import type { MyTvAssetRecord } from '../host/records/myTv';

/** An item of the user's lists; those that were begun carry their position in seconds. */
type MyTvNode = WatchlistItem & { streamPosition?: number };

function adaptCommonData(node: MyTvNode, page: PageContext): Omit<MyTvAssetRecord, 'uuid'> {
  const attributes = node.attributes ?? {};
  const { durationMinutes = null, classification, subtitled, closedCaptioned } = attributes;
  const format = getPreferredFormat(node);
  return {
    identifier: node.id ?? '',
    title: attributes.title ?? null,
    playerTitle: attributes.title ?? null,
    contentId: format?.contentId ?? null,
    providerVariantId: attributes.providerVariantId || null,
    providerSeriesId: attributes.providerSeriesId ?? null,
    groupSectionNavigation: attributes.groupSectionNavigation ?? null,
    channelLogoStyle: attributes.channel?.logoStyle ?? null,
    streamPosition: node.streamPosition ?? null,
    progress: getProgress(durationMinutes, node.streamPosition),
    durationMinutes,
    startOfCredits: evaluateStartOfCredits(format?.startOfCredits, durationMinutes, listOf(classification)[0]),
    offerStartTime: format?.availability?.offerStartTs ?? null,
    deviceAvailability: streamFields(node, page).deviceAvailability,
    certificate: filterCertificate(node),
    ottCertificate: attributes.ottCertificate ?? null,
    year: getStringFromNumber(attributes.year),
    availableSeasonCount: attributes.availableSeasonCount ?? null,
    synopsisBrief: attributes.synopsisBrief ?? null,
    cast: joinNames(attributes.cast),
    hasSubtitles: isTrue(subtitled) || isTrue(closedCaptioned),
    privacyRestrictions: listOf(attributes.privacyRestrictions),
    showPremiumBadge: shouldShowPremiumBadgeForContent(attributes, page),
    ...getImages(node),
    ...getChannelLogoImages(node),
    ...getMyTVAvailability(node, page),
    ...commonFields(node),
    ...computeRatingProps(attributes.ratingPercentage, page),
  };
}

export function adaptEpisodeData(node: MyTvNode, page = pageContext()): MyTvAssetRecord | null {
  const { title, seriesId, seriesName, seasonNumber, episodeName, episodeNumber, freeWheelCreativeId } =
    node.attributes ?? {};
  if (!title || !seriesId) return null;
  const numbered = (label: 'pdp.season.v2' | 'pdp.episode.short', number?: number | null) =>
    number == null ? null : `${page.label(label)} ${number}`;
  return {
    uuid: seriesId,
    seriesEndpoint: constructSeriesEndpoint(node),
    seriesName: seriesName ?? null,
    seasonNumber: seasonNumber ?? null,
    episodeName: episodeName ?? null,
    episodeNumber: episodeNumber ?? null,
    season: numbered('pdp.season.v2', seasonNumber),
    episode: numbered('pdp.episode.short', episodeNumber),
    episodeTitle: getEpisodeTitle(seriesName, seasonNumber, episodeNumber, page),
    pdpEpisodeTitle: getPdpEpisodeTitle(episodeName, episodeNumber),
    freeWheelCreativeId: freeWheelCreativeId ?? null,
    ...adaptCommonData(node, page),
    playerTitle: getEpisodePlayerTitle(node, page),
  };
}

export function adaptProgrammeData(node: MyTvNode, page = pageContext()): MyTvAssetRecord | null {
  const { title, programmeUuid = null } = node.attributes ?? {};
  return title ? { uuid: programmeUuid, programmeUuid, ...adaptCommonData(node, page) } : null;
}

export function adaptSeriesData(node: MyTvNode, page = pageContext()): MyTvAssetRecord | null {
  const { title, seriesId = null, seriesUuid = null, availableSeasonCount } = node.attributes ?? {};
  if (!title) return null;
  return {
    uuid: seriesId,
    seriesUuid,
    seasonsAsString: getCountAsString('pdp.season.v2', availableSeasonCount, page),
    ...adaptCommonData(node, page),
    ...getMyTVSeriesAvailability(node, page),
  };
}

const { ASSET, CATALOGUE } = HexoConstants.NodeTypes;
const adapters: Readonly<Record<string, typeof adaptEpisodeData>> = {
  [ASSET.EPISODE]: adaptEpisodeData,
  [ASSET.PROGRAMME]: adaptProgrammeData,
  [CATALOGUE.SERIES]: adaptSeriesData,
};

/** Null for what the lists don't show. */
export const parseAsset = (node: MyTvNode, page: PageContext = pageContext()): MyTvAssetRecord | null =>
  adaptAssetBusiness(getPropertyFromObject(adapters, node.type)?.(elevateVideoQualityData(node), page) ?? null);

export function parseAssets(nodes: readonly MyTvNode[]): MyTvAssetRecord[] {
  const page = pageContext();
  return adaptEach(nodes, (node) => parseAsset(node, page)).filter((asset) => asset !== null);
}
