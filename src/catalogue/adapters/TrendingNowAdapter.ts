import { HexoConstants } from '../../foundation/constants/CatalogueConstants';
import type { TrendingRailRecord } from '../../host/records/catalogue';
import { adaptCollections } from './CollectionsAdapter';
import { type CmsNode, getItems } from '../nodes';
import { type PageContext, pageContext } from '../PageContext';

const { CATALOGUE, TRENDING } = HexoConstants.NodeTypes;

function adaptTrendingRail(collection: CmsNode, page: PageContext): TrendingRailRecord | null {
  const items = adaptCollections(collection, page);
  if (!items) return null;
  const identifier = collection.id ?? null;
  return {
    identifier,
    contentId: identifier,
    title: collection.attributes?.title ?? null,
    sectionNavigation: collection.attributes?.sectionNavigation ?? null,
    type: TRENDING,
    items,
  };
}

/** One entry for each collection, null for one without items. */
export const adaptTrendingNow = (node: CmsNode, page = pageContext()): (TrendingRailRecord | null)[] =>
  getItems(node)
    .filter(({ type }) => type === CATALOGUE.COLLECTION)
    .map((collection) => adaptTrendingRail(collection, page));
