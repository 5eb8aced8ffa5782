import { isValidArray, listOf } from '../../foundation/arrays';
import { HexoConstants } from '../../foundation/constants/CatalogueConstants';
import { getHexoConfig } from '../../foundation/documents/HexoConfigService';
import type { ChannelLogoGroup, ImageGroup, ShortformVideoType } from '../../host/records/catalogue';
import { FREE_INDICATOR, PREMIUM_INDICATOR } from '../../identity/profile/contentSegments';
import type { LabelKey } from '../../labels/getLabel';
import type { ChannelLogo, CmsNode } from '../nodes';
import { pageContext } from '../PageContext';
import { getCollectionGroupVql, getTrendingNowVql } from '../client/VQLUtil';

const { ChannelLogoTypeKeys, ChannelLogoTemplateKeys, MediaTypes, NodeTypes } = HexoConstants;

// Values

/** The number that a text begins with. */
export function getFloat(value: unknown): number | null {
  const number = typeof value === 'string' ? parseFloat(value) : value;
  return typeof number === 'number' && !isNaN(number) ? number : null;
}

export function getStringFromNumber(value: unknown): string | null {
  if (typeof value === 'string') return value;
  return typeof value === 'number' && !isNaN(value) ? `${value}` : null;
}

/** "3 Seasons" */
export const getCountAsString = (label: LabelKey, count: unknown, page = pageContext()): string | null =>
  typeof count === 'number' ? `${count} ${page.label(label, count)}` : null;

export const joinNames = (names: readonly string[] | null | undefined): string | null =>
  isValidArray(names) ? names.join(', ') || null : null;

// Pictures

/** `orientation`: the type of picture that a poster should be, where there is one. The last of a type counts. */
export function getImages({ attributes }: CmsNode, orientation?: string | null): ImageGroup {
  let wanted, poster, portrait, midsize, landscape;
  for (const image of listOf(attributes?.images)) {
    const type = image?.type;
    const url = image?.url;
    if (orientation && type === orientation) wanted = url;
    if (type === 'poster') poster = url;
    else if (type === 'portrait') portrait = url;
    else if (type === 'landscape') landscape = url;
    else if (type === 'midsize') midsize = url;
  }
  return {
    posterUrl: wanted ?? poster ?? portrait ?? null,
    midsizeUrl: midsize ?? null,
    backgroundUrl: landscape ?? null,
    portraitUrl: portrait ?? null,
    landscapeUrl: landscape ?? null,
  };
}

/** The places for the size stay in the address. */
export function getChannelLogoUrl(type: string, logos: readonly ChannelLogo[] | null | undefined): string | null {
  const logo = listOf(logos).find((logo) => logo?.type === type);
  if (typeof logo?.template !== 'string') return null;
  return logo.template.replace(ChannelLogoTemplateKeys.KEY, () => logo.key ?? '');
}

export function getChannelLogoImages({ attributes }: CmsNode): ChannelLogoGroup {
  const channel = attributes?.channel;
  const logos = channel?.logo?.length ? channel.logo : attributes?.logo;
  return {
    channelLogoHeightPercentage: (channel?.logoHeightPercentage || 12) / 100,
    channelLogoPDPHeightPercentage: (channel?.logoPdpHeightPercentage || 33) / 100,
    channelImageUrl: getChannelLogoUrl(ChannelLogoTypeKeys.LIGHT, logos),
    channelImageUrlAlt: getChannelLogoUrl(ChannelLogoTypeKeys.DARK, logos),
  };
}

// Genres

const firstNames = ({ attributes }: CmsNode, list: 'genre' | 'subgenre'): string =>
  [...new Set(listOf(attributes?.genreList).flatMap((entry) => listOf(entry?.[list])[0] ?? []))].join(', ');

export const getGenreList = (node: CmsNode) => ({ genreList: firstNames(node, 'genre') });
export const getSubGenreList = (node: CmsNode) => ({ subGenreList: firstNames(node, 'subgenre') });

// Addresses

export const constructNodeEndpoint = (nodeId: string): string => `${getHexoConfig().HEXO_NODE_URL}/${nodeId}`;
export const constructEndpoint = ({ id }: CmsNode): string | null =>
  typeof id === 'string' ? constructNodeEndpoint(id) : null;
export const constructContentIdEndpoint = (contentId: string): string =>
  `${getHexoConfig().HEXO_NODE_CONTENTID_URL}/${contentId}`;
export const constructUuidEndpoint = (uuid: string): string => `${getHexoConfig().HEXO_NODE_UUID_URL}/${uuid}`;
/** The slug begins with "/". */
export const constructSlugEndpoint = (slug: string): string => getHexoConfig().HEXO_SLUG_URL + slug;
export const constructProviderSeriesEndpoint = (providerSeriesId: string): string =>
  `${getHexoConfig().HEXO_NODE_PROVIDER_SERIES}/${providerSeriesId}`;

export const constructSeriesEndpoint = ({ type, attributes }: CmsNode): string | null =>
  attributes?.providerSeriesId && type !== NodeTypes.ASSET.PROGRAMME
    ? constructProviderSeriesEndpoint(attributes.providerSeriesId)
    : null;

export const constructCollectionGroupContentEndpoint = (contentUrl: string, contentSegmentId?: string | null): string =>
  contentUrl + getCollectionGroupVql(contentSegmentId);
export const constructTrendingNowContentEndpoint = (contentBaseUrl: string): string =>
  `${contentBaseUrl}/trending-now${getTrendingNowVql()}`;

// Titles

/** A rail shows an episode under its series' name. */
export const getCollectionTitleKey = ({ type }: CmsNode): 'seriesName' | 'title' =>
  type === NodeTypes.ASSET.EPISODE ? 'seriesName' : 'title';

type Text = string | null | undefined;
type Count = number | null | undefined;

/** "Name: S2 Ep5"; a number that is missing or 0 is left out. */
export function getEpisodeTitle(
  seriesName: Text,
  seasonNumber: Count,
  episodeNumber: Count,
  { label } = pageContext(),
): string {
  if (!seriesName || !(seasonNumber || episodeNumber)) return '';
  const season = seasonNumber ? `${label('season.short_form')}${seasonNumber}` : null;
  const episode = episodeNumber ? `${label('episode.short_form')}${episodeNumber}` : null;
  return `${seriesName}: ${[season, episode].filter(Boolean).join(' ')}`;
}

export const getPdpEpisodeTitle = (episodeName: Text, episodeNumber: Count): string =>
  episodeName && episodeNumber ? `${episodeNumber}. ${episodeName}` : '';

/** "Name S2, Title"; what the service didn't send is left out. */
export function getEpisodePlayerTitle({ attributes }: CmsNode, { label } = pageContext()): string {
  const { seriesName, seasonNumber, title } = attributes ?? {};
  const season = seasonNumber == null ? null : `${label('player.entertainment_title_season')}${seasonNumber}`;
  const series = [seriesName, season].filter(Boolean).join(' ');
  return [series, title].filter(Boolean).join(', ');
}

export function constructShortDescription(
  { attributes }: CmsNode,
  { label, describesAllEpisodes } = pageContext(),
  availability = attributes?.deviceAvailability,
): string | null {
  const { shortDescription, seasonNumber, episodeNumber } = attributes ?? {};
  if (shortDescription) return shortDescription;
  if (seasonNumber == null || episodeNumber == null) return null;
  if (!describesAllEpisodes && availability?.mediaType !== MediaTypes.CUTV) return null;
  return `${label('pdp.season.v2')} ${seasonNumber}, ${label('pdp.episode.v2')} ${episodeNumber}`;
}

// Certificates

function usableCertificate(text: unknown): string | null {
  const certificate = getStringFromNumber(text)?.trim();
  return certificate && certificate !== '--' && certificate.toLowerCase() !== 'unrated' ? certificate : null;
}
export const filterCertificate = ({ attributes }: CmsNode): string | null =>
  usableCertificate(attributes?.ottCertificate);
export const filterCertificateForLive = ({ parentalRatingCode }: { parentalRatingCode?: unknown }): string | null =>
  usableCertificate(parentalRatingCode);

// Kinds of content

/** Some nodes have their formats beside their attributes. */
export function getContentId(
  { attributes, formats }: Pick<CmsNode, 'attributes' | 'formats'>,
  contentId = attributes?.contentId,
): string | null {
  const { HD, SD, UNKNOWN } = formats ?? {};
  return contentId ?? (HD ?? SD ?? UNKNOWN)?.contentId ?? null;
}

export function getShortformVideoTypes(
  { type }: CmsNode,
  { shortformVideoTypes } = pageContext(),
): ShortformVideoType | null {
  if (shortformVideoTypes?.preview?.includes(type)) return 'preview';
  return shortformVideoTypes?.clip?.includes(type) ? 'clip' : null;
}

type WithSegments = { contentSegments?: readonly string[] | null };

export const isPremiumContent = ({ contentSegments }: WithSegments): boolean =>
  isValidArray(contentSegments) &&
  contentSegments.includes(PREMIUM_INDICATOR) &&
  !contentSegments.includes(FREE_INDICATOR);

/** For viewers who don't pay yet. */
export const shouldShowPremiumBadgeForContent = (record: WithSegments, { isPremiumUser } = pageContext()): boolean =>
  !isPremiumUser && isPremiumContent(record);

/** Shows an episode under its series' name. Changes the record itself. */
export function adaptAssetBusiness<Item extends { title?: Text; seriesName?: Text }>(data: Item): Item;
export function adaptAssetBusiness<Item extends { title?: Text; seriesName?: Text }>(data: Item | null): Item | null;
export function adaptAssetBusiness<Item extends { title?: Text; seriesName?: Text }>(data: Item | null): Item | null {
  if (data?.seriesName) data.title = data.seriesName;
  return data;
}
