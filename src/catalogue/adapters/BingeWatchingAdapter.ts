import { listOf } from '../../foundation/arrays';
import type { BingeWatchingRecord, MainTitleInfo, TrailerRecord } from '../../host/records/catalogue';
import {
  constructContentIdEndpoint,
  constructProviderSeriesEndpoint,
  getImages,
  getShortformVideoTypes,
  getStringFromNumber,
  joinNames,
} from './AdapterUtils';
import { adaptNextEpisode } from './EpisodeAdapter';
import { myTvData } from '../myTvData';
import { type CmsNode, getRelated, type MainTitleEntry } from '../nodes';
import { type PageContext, pageContext } from '../PageContext';
import { computeRatingProps } from './RatingHelper';

// The title that a trailer belongs to, read from the first entry of the trailer's list

type Entries = readonly MainTitleEntry[] | null | undefined;

const playableTitle = (
  contentId: string | null | undefined,
  providerVariantId: string | null | undefined,
  uuid: string | null | undefined,
): MainTitleInfo => ({
  contentId: contentId ?? null,
  providerVariantId: providerVariantId || null,
  providerSeriesId: null,
  endpoint: contentId ? constructContentIdEndpoint(contentId) : null,
  uuid: uuid ?? null,
});

export const getProgrammeFromMainTitleInfo = (entries: Entries): MainTitleInfo => {
  const { formats, providerVariantId, programmeUuid } = entries?.[0] ?? {};
  return playableTitle(formats?.HD?.contentId, providerVariantId, programmeUuid);
};

/** The watchlist knows an episode by its series. */
export const getEpisodeFromMainTitleInfo = (entries: Entries): MainTitleInfo => {
  const { linkedEpisodes, seriesUuid } = entries?.[0] ?? {};
  const { contentId, providerVariantId } = listOf(linkedEpisodes)[0] ?? {};
  return playableTitle(contentId, providerVariantId, seriesUuid);
};

export const getSeriesFromMainTitleInfo = (entries: Entries): MainTitleInfo => {
  const { providerSeriesId, seriesUuid } = entries?.[0] ?? {};
  return {
    contentId: null,
    providerVariantId: null,
    providerSeriesId: providerSeriesId ?? null,
    endpoint: providerSeriesId ? constructProviderSeriesEndpoint(providerSeriesId) : null,
    uuid: seriesUuid ?? null,
  };
};

export async function getMainTitleInfoForTrailer({ attributes }: CmsNode): Promise<MainTitleInfo> {
  const entries = listOf(attributes?.mainTitleInfo);
  const title = [getProgrammeFromMainTitleInfo, getEpisodeFromMainTitleInfo, getSeriesFromMainTitleInfo]
    .map((read) => read(entries))
    .find(({ endpoint }) => endpoint);
  return title ? myTvData.addAssetAvailabilityInMyTV(title) : {};
}

export const getContentIdForTrailer = ({ attributes }: CmsNode): string | null =>
  attributes?.formats?.HD?.contentId ?? attributes?.formats?.SD?.contentId ?? null;

async function adaptTrailer(trailer: CmsNode, page: PageContext): Promise<TrailerRecord> {
  const attributes = trailer.attributes ?? {};
  const images = getImages(trailer);
  return {
    videoType: getShortformVideoTypes(trailer, page),
    type: trailer.type,
    ...images,
    images,
    title: attributes.title ?? null,
    genres: joinNames(attributes.genres),
    year: getStringFromNumber(attributes.year),
    ...computeRatingProps(attributes.ratingPercentage, page),
    providerVariantId: attributes.providerVariantId || null,
    programmeUuid: attributes.programmeUuid ?? null,
    contentId: getContentIdForTrailer(trailer),
    mainTitleInfo: await getMainTitleInfoForTrailer(trailer),
  };
}

/** What to offer at the end of a title. */
export async function adaptBingeWatchingCollection(node: CmsNode): Promise<BingeWatchingRecord> {
  const page = pageContext();
  const nextEpisode = adaptNextEpisode(node, page);
  if (nextEpisode) return nextEpisode;
  const trailers = getRelated(node, 't_recs');
  return trailers.length ? { trailers: await Promise.all(trailers.map((trailer) => adaptTrailer(trailer, page))) } : {};
}
