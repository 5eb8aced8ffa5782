import { listOf } from '../../foundation/arrays';
import { HexoConstants } from '../../foundation/constants/CatalogueConstants';
import type { AssetRecord, PlaylistRecord, RailItem } from '../../host/records/catalogue';
import { adaptEach } from './adaptEach';
import {
  constructSeriesEndpoint,
  constructShortDescription,
  filterCertificate,
  getChannelLogoImages,
  getCollectionTitleKey,
  getContentId,
  getCountAsString,
  getImages,
  getStringFromNumber,
  shouldShowPremiumBadgeForContent,
} from './AdapterUtils';
import { getAvailability } from './AvailabilityHelper';
import { getDurationStringFromRuntime } from './DurationUtil';
import { commonFields, creditFields, uniteRestrictions } from './fields';
import { adaptLinearEvent } from './LinearAdapter';
import { type CmsNode, getItems, getPreferredFormat } from '../nodes';
import { getGridItemsOrientation, isAutoPlay, isChildNodeTypeSupportedForNodeType, isShortform } from './nodeTypes';
import { type PageContext, pageContext } from '../PageContext';
import { adaptRecommendations } from './RecommendationsAdapter';
import { adaptShortform } from './ShortformsAdapter';

const { NodeTypes } = HexoConstants;

/** A title as a tile. What follows the node comes from its rail: nothing for a title that comes by itself. */
export function adaptAsset(
  node: CmsNode,
  orientation?: string | null,
  childNodeTypes?: string[],
  inheritedPrivacyRestrictions?: readonly string[],
  page = pageContext(),
): AssetRecord {
  const attributes = node.attributes ?? {};
  const format = getPreferredFormat(node);
  return {
    identifier: node.id ?? null,
    contentId: getContentId(node, format?.contentId ?? null),
    uuid: attributes.programmeUuid || attributes.seriesUuid || null,
    programmeUuid: attributes.programmeUuid ?? null,
    seriesUuid: attributes.seriesUuid ?? null,
    seriesEndpoint: constructSeriesEndpoint(node),
    providerSeriesId: attributes.providerSeriesId ?? null,
    providerVariantId: attributes.providerVariantId || null,
    groupSectionNavigation: attributes.groupSectionNavigation ?? null,
    title: attributes[getCollectionTitleKey(node)] ?? null,
    shortDescription: constructShortDescription(node, page, format?.availability ?? null),
    synopsisMedium: attributes.synopsisMedium ?? null,
    certificate: filterCertificate(node),
    year: getStringFromNumber(attributes.year),
    duration: getDurationStringFromRuntime(attributes.durationMinutes, page),
    durationMinutes: attributes.durationMinutes ?? null,
    availableSeasonCount: attributes.availableSeasonCount ?? null,
    seasonsAsString: getCountAsString('pdp.season.v2', attributes.availableSeasonCount, page),
    seasonNumber: attributes.seasonNumber ?? null,
    episodeNumber: attributes.episodeNumber ?? null,
    channelLogoStyle: attributes.channel?.logoStyle ?? null,
    freeWheelCreativeId: attributes.freeWheelCreativeId ?? null,
    downloadable: format?.availability?.downloadable ?? null,
    eventStage: format?.eventStage ?? null,
    showPremiumBadge: shouldShowPremiumBadgeForContent(attributes, page),
    recommendations: adaptRecommendations(node, page),
    childNodeTypes,
    privacyRestrictions: uniteRestrictions(attributes.privacyRestrictions, inheritedPrivacyRestrictions),
    ...getImages(node, orientation),
    ...getChannelLogoImages(node),
    ...getAvailability(format?.availability, page),
    ...commonFields(node),
    ...creditFields(node, page),
  };
}

const isPlaylist = (node: CmsNode) => node.type === NodeTypes.CATALOGUE.COLLECTION && isAutoPlay(node);

/** Takes a child of a rail and what the rail gives it, as far as its kind needs that. */
type RailAdapter = (
  child: CmsNode,
  orientation?: string,
  childNodeTypes?: string[],
  inheritedPrivacyRestrictions?: readonly string[],
  page?: PageContext,
) => RailItem;

const adaptPlaylistOfRail: RailAdapter = (child, _orientation, _types, _restrictions, page) =>
  adaptPlaylist(child, page);
const adaptShortformOfRail: RailAdapter = (child, _orientation, _types, _restrictions, page) =>
  adaptShortform(child, page);

export function adapterFunction(child: CmsNode): RailAdapter {
  if (isPlaylist(child)) return adaptPlaylistOfRail;
  const isLinear = child.type === NodeTypes.ASSET.LINEAR || child.type === NodeTypes.ASSET.LINEAR_EPG;
  if (isLinear) return adaptLinearEvent;
  return isShortform(child.type) ? adaptShortformOfRail : adaptAsset;
}

/** A rail's items; null when it has none that the app can show. */
export function adaptCollections(collection: CmsNode, page = pageContext()): RailItem[] | null {
  const orientation = getGridItemsOrientation(collection);
  const childNodeTypes = listOf(collection.attributes?.childNodeTypes);
  const restrictions = listOf(collection.attributes?.privacyRestrictions);
  const children = getItems(collection).filter(
    (child) => isPlaylist(child) || isChildNodeTypeSupportedForNodeType(child.type, collection.type),
  );
  const items = adaptEach(children, (child) =>
    adapterFunction(child)(child, orientation, childNodeTypes, restrictions, page),
  );
  return items.length ? items : null;
}

/** Null for a playlist without items. Its pictures are those of the first item that has a record. */
export function adaptPlaylist(collection: CmsNode, page = pageContext()): PlaylistRecord | null {
  const items = adaptCollections(collection, page);
  if (!items) return null;
  const first = items.find((item) => item !== null);
  return {
    backgroundUrl: first?.backgroundUrl ?? null,
    landscapeUrl: first?.landscapeUrl ?? null,
    portraitUrl: first?.portraitUrl ?? null,
    posterUrl: first?.posterUrl ?? null,
    identifier: collection.id ?? null,
    title: collection.attributes?.title ?? null,
    sectionNavigation: collection.attributes?.sectionNavigation ?? null,
    type: NodeTypes.PLAYLIST,
    items,
  };
}
