import { listOf } from '../../foundation/arrays';
import { HexoConstants } from '../../foundation/constants/CatalogueConstants';
import type { SeasonRecord, SeriesRecord } from '../../host/records/catalogue';
import { adaptEach } from './adaptEach';
import {
  constructEndpoint,
  filterCertificate,
  getChannelLogoImages,
  getCountAsString,
  getImages,
  shouldShowPremiumBadgeForContent,
} from './AdapterUtils';
import { getSeriesAvailability } from './AvailabilityHelper';
import { adaptEpisodes, adaptNextAvailableEpisode } from './EpisodeAdapter';
import { commonFields, streamFields } from './fields';
import { type CmsNode, getItems, getRelated } from '../nodes';
import { type PageContext, pageContext } from '../PageContext';
import { adaptRecommendations } from './RecommendationsAdapter';
import { adaptShortforms } from './ShortformsAdapter';

function adaptSeason(season: CmsNode, page: PageContext): SeasonRecord {
  const { seasonNumber = null, classification, contentSegments } = season.attributes ?? {};
  return {
    type: season.type,
    endpoint: constructEndpoint(season),
    episodes: adaptEpisodes(season, page),
    seasonNumber,
    title: seasonNumber === null ? null : `${page.label('pdp.season.v2')} ${seasonNumber}`,
    nextAvailableEpisode: adaptNextAvailableEpisode(season, page),
    classification: listOf(classification)[0] ?? null,
    contentSegments: listOf(contentSegments),
    showPremiumBadge: shouldShowPremiumBadgeForContent({ contentSegments }, page),
  };
}

/** Those on offer and those to come, by their numbers, without those that have nothing to show. */
export function adaptSeasons(series: CmsNode, page = pageContext()): SeasonRecord[] {
  const seasons = [...getItems(series), ...getRelated(series, 'next_items')].filter(
    ({ type }) => type === HexoConstants.NodeTypes.CATALOGUE.SEASON,
  );
  return adaptEach(seasons, (season) => adaptSeason(season, page))
    .filter(({ episodes, nextAvailableEpisode }) => episodes.length > 0 || nextAvailableEpisode)
    .sort((a, b) => (a.seasonNumber ?? 0) - (b.seasonNumber ?? 0));
}

export function adaptSeries(node: CmsNode, page = pageContext()): SeriesRecord {
  const attributes = node.attributes ?? {};
  return {
    seriesUuid: attributes.seriesUuid ?? null,
    providerSeriesId: attributes.providerSeriesId ?? null,
    title: attributes.title ?? null,
    certificate: filterCertificate(node),
    synopsisMedium: attributes.synopsisMedium ?? null,
    isAvailable: getSeriesAvailability(node),
    availableSeasonCount: attributes.availableSeasonCount ?? null,
    numberOfEpisodes: attributes.availableEpisodeCount ?? null,
    seasonsAsString: getCountAsString('pdp.season.v2', attributes.availableSeasonCount, page),
    episodesAsString: getCountAsString('pdp.episode.v2', attributes.availableEpisodeCount, page),
    privacyRestrictions: listOf(attributes.privacyRestrictions),
    showPremiumBadge: shouldShowPremiumBadgeForContent(attributes, page),
    seasons: adaptSeasons(node, page),
    recommendations: adaptRecommendations(node, page),
    shortforms: adaptShortforms(node, page),
    ...getImages(node),
    ...getChannelLogoImages(node),
    ...commonFields(node),
    ...streamFields(node, page),
  };
}
