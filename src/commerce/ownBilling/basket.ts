import { ConfigConstants } from '../../foundation/documents/ConfigConstants';
import { getConfigValue } from '../../foundation/documents/ConfigService';
import { getStore } from '../../state/store';
import { loadOwnOffers } from '../InAppPurchaseActions';
import { PassConstants } from '../PassConstants';
import { adaptPromotionList, type Offers } from '../PromotionsAdapter';

export type Id = string | null | undefined;

/** The identifiers of what the host names: a pass, the add-on, or both. */
export const idsOf = (productId: Id, kavorId: Id): string[] =>
  [...new Set([productId, kavorId])].filter((id): id is string => Boolean(id));

/** As the service takes them. */
export const linesOf = (ids: readonly string[]) => ids.map((id) => ({ id, quantity: PassConstants.DEFAULT_QORTV_QTY }));

/** Nothing is priced or ordered unless all that the host names is on sale. */
export const createNotOnSaleError = () =>
  Object.assign(new Error('Not all that was chosen is on sale'), { name: 'ProductNotOnSaleError' });

/** The offers of every kind of content: the page may show one that was listed before the last start. */
export async function loadAllOffers(): Promise<Offers> {
  const mapping = getConfigValue(ConfigConstants.CLASSIFICATION_MAPPING) ?? {};
  const categories = new Set(Object.values(mapping).map(({ category }) => category));
  const load = loadOwnOffers(PassConstants.PASS_CATEGORY.HD, ...categories);
  const { products, promotions } = await getStore().dispatch(load);
  return { products, promotions: adaptPromotionList(promotions) };
}

/** Tells baskets apart. */
export const keyOf = (ids: readonly string[]) => [...ids].sort().join('|');
