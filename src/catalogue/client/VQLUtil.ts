import { ConfigConstants } from '../../foundation/documents/ConfigConstants';
import { getConfigValue } from '../../foundation/documents/ConfigService';
import { HexoConstants } from '../../foundation/constants/CatalogueConstants';
import { Features, isFeatureEnabled } from '../../foundation/documents/featureToggles';

/**
 * Expressions in the content-management service's query language. They name the relations that an answer is to embed,
 * each with its own in parentheses and its options in brackets: "(items[take=10](items),recs)".
 */

export type VqlOptions = Record<string, string | number | boolean | null | undefined>;

/** What stands between an expression's brackets. 0 is a value. */
export const constructVqlOptions = (options?: VqlOptions | null): string =>
  Object.entries(options ?? {})
    .filter(([key, value]) => key && (value || value === 0))
    .map(([key, value]) => `${key}=${value}`)
    .join(',');

export const getPromotionsVqlFromBusinessIds = (businessIds: readonly string[]): string =>
  `(items[where=(businessId=${encodeURI(businessIds.join('|'))})])&all=true`;

type PromotionsFilter = { partners?: readonly string[] | null; saleable?: boolean; itemTypes: readonly string[] };

export function getPromotionsVql({ partners, saleable, itemTypes }: PromotionsFilter): string {
  const conditions = [`saleable=${saleable === true}`, `itemType=${itemTypes.join('|')}`];
  if (partners) conditions.unshift(`partner=${partners.join('|')}`);
  const filter = `items[where=(${conditions.join(',')})]`;
  return encodeURI(`/promotions?represent=(${filter}(inapppurchase(images),mypasses,widgets))`);
}

/** The home page's query, for an audience segment if one is named. */
export function getCollectionGroupVql(contentSegmentId?: string | null): string {
  const segment = contentSegmentId && isFeatureEnabled(Features.SEGMENTATION) ? `(segment=${contentSegmentId})` : '';
  return encodeURI(`?represent=${segment}${getConfigValue(ConfigConstants.HOMEPAGE_FILTER) ?? ''}`);
}

/** Follows an address that has a query already. */
export const getTrendingNowVql = (): string =>
  encodeURI(`&represent=${getConfigValue(ConfigConstants.TRENDING_NOW_FILTER) ?? ''}`);

/** What the detail page of a node type shows. */
export function getContentNodeVql(type?: string | null): string {
  const { ASSET, CATALOGUE } = HexoConstants.NodeTypes;
  if (type === ASSET.PROGRAMME) return '?represent=(items,recs,shortforms)';
  if (type !== CATALOGUE.SERIES) return '?represent=(items(items),recs)';
  return isFeatureEnabled('nextEpisode')
    ? '?represent=(items(items,next_items),recs,shortforms,next_items(next_items))'
    : '?represent=(items(items),recs,shortforms)';
}
