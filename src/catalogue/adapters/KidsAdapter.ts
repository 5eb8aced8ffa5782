import { HexoConstants } from '../../foundation/constants/CatalogueConstants';
import type { KidsItem, KidsRail, RailItem } from '../../host/records/catalogue';
import { adaptEach } from './adaptEach';
import { adaptAsset, adaptCollections } from './CollectionsAdapter';
import type { CmsNode } from '../nodes';
import { pageContext } from '../PageContext';

const { Kids, NodeTypes } = HexoConstants;

const KIDS_ITEM_FIELDS: readonly string[] = [
  'identifier',
  'posterUrl',
  'landscapeUrl',
  'backgroundUrl',
  'endpoint',
  'seriesEndpoint',
  'type',
  'title',
  'seasonNumber',
  'episodeNumber',
  'channelImageUrl',
  'channelImageUrlAlt',
  'channelLogoHeightPercentage',
  'channelLogoPDPHeightPercentage',
  'channelName',
  'classification',
  'providerSeriesId',
] satisfies (keyof KidsItem)[];

const adaptKidsItem = (item: RailItem): KidsItem | null =>
  item && Object.fromEntries(Object.entries(item).filter(([field]) => KIDS_ITEM_FIELDS.includes(field)));

/** The rails of the kids page. Only one of them is shown without items. */
export function kidsCategoriesAdapter(categories: readonly CmsNode[], favourites: readonly CmsNode[] = []): KidsRail[] {
  const page = pageContext();
  return categories.flatMap((category) => {
    const { attributes } = category;
    const items =
      attributes?.collectionId === Kids.FAVOURITES_ID
        ? adaptEach(favourites, (favourite) => adaptAsset(favourite, null, undefined, undefined, page))
        : (adaptCollections(category, page) ?? []);
    if (items.length === 0 && attributes?.collectionId !== Kids.COLLECTION_ID) return [];
    return {
      identifier: category.id ?? null,
      catalogueType: category.type ?? null,
      attributeType: attributes?.type ?? null,
      title: attributes?.title ?? null,
      categoryImageTitle: attributes?.title ?? null,
      categoryId: attributes?.collectionId ?? null,
      categoryImageUrl: attributes?.imageUrl ?? null,
      sectionNavigation: attributes?.sectionNavigation ?? null,
      collections: items.length ? items.map(adaptKidsItem) : null,
    };
  });
}

type Season = { episodes: { isAvailable: boolean }[]; nextAvailableEpisode?: unknown };

/** Kids see a programme as a series of one episode, and of a series what they can watch now. */
export function adaptKidsContentData<Content extends object>(content: Content): object {
  const { type, seasons } = content as { type?: string; seasons?: Season[] };
  if (type === NodeTypes.ASSET.PROGRAMME) {
    const episode = { ...content, type: NodeTypes.ASSET.EPISODE };
    const season = { seasonNumber: 1, type: NodeTypes.CATALOGUE.SEASON, episodes: [episode] };
    return { ...content, type: NodeTypes.CATALOGUE.SERIES, seasons: [season] };
  }
  if (!seasons) return content;
  const availableSeasons = seasons
    .map(({ nextAvailableEpisode: _, ...season }) => ({
      ...season,
      episodes: season.episodes.filter(({ isAvailable }) => isAvailable),
    }))
    .filter(({ episodes }) => episodes.length > 0);
  return { ...content, seasons: availableSeasons };
}
