import { KAVOR_ID } from '../commerce/PassConstants';
import { isConfiguredAs } from '../commerce/PassHelper';
import type { CatalogueProductRecord } from '../state/products';
import type { CategoryPromotionRecord } from '../state/promotions';

/** `isKavor` marks the category that advertises the add-on. */
export type PlacedPromotion = CategoryPromotionRecord & Readonly<{ isKavor?: true }>;

const sells =
  (productId?: string) =>
  ({ passList }: CategoryPromotionRecord): boolean =>
    productId !== undefined && Boolean(passList?.some((pass) => pass.productId === productId));

/** @public The category of the app store that has the add-on. */
export const findKavorPromotion = (promotions: readonly CategoryPromotionRecord[]): CategoryPromotionRecord | null =>
  promotions.find(sells(KAVOR_ID)) ?? null;

/** @public The add-on among the products of the service's own billing: better with a free trial than without. */
export function findAvailableQorTvKavorProduct(
  products: readonly CatalogueProductRecord[],
): CatalogueProductRecord | undefined {
  const find = (name: 'KAVOR_FT' | 'KAVOR') =>
    products.find(({ available, static_id }) => available && isConfiguredAs(static_id, [name]));
  return find('KAVOR_FT') ?? find('KAVOR');
}

type Placement = Readonly<{
  promos: readonly CategoryPromotionRecord[];
  /** The latest purchase stands last. */
  purchasedProducts?: readonly string[] | null;
  kavorId: string;
}>;

/**
 * Shows the add-on only to who has bought a pass but not the add-on, right above the latest purchase. `scrollToIndex` is
 * what to bring into view, -1 for nothing.
 */
export function addKavorAboveLastPurchase({ promos, purchasedProducts, kavorId }: Placement): {
  promotions: readonly PlacedPromotion[];
  scrollToIndex: number;
} {
  const kavor = promos.find(sells(kavorId));
  if (!kavor) return { promotions: promos, scrollToIndex: -1 };
  const others = promos.filter((promotion) => promotion !== kavor);
  if (!others.length || !purchasedProducts?.length) return { promotions: others, scrollToIndex: 0 };

  const isLastPurchase = purchasedProducts.at(-1) === kavorId;
  const scrollToIndex = others.findIndex(sells(purchasedProducts.at(isLastPurchase ? -2 : -1)));
  if (purchasedProducts.includes(kavorId) || scrollToIndex < 0) return { promotions: others, scrollToIndex };
  const promotions = [
    ...others.slice(0, scrollToIndex),
    { ...kavor, isKavor: true as const },
    ...others.slice(scrollToIndex),
  ];
  return { promotions, scrollToIndex };
}
