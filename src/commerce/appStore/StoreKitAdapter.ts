import { recordsOf } from '../../foundation/arrays';
import type { StoreKitProductRecord } from '../../host/contract';
import type { PassPriceRecord } from '../../host/records/passes';
import type { CategoryPromotionRecord } from '../../state/promotions';
import { getPriceInformationFromStoreKitData } from '../prices';

type StoreProducts = Readonly<Record<string, StoreKitProductRecord>>;

/** By their identifiers; a product without one can't be bought. */
export const adaptProducts = (products: readonly StoreKitProductRecord[] | null | undefined): StoreProducts =>
  Object.fromEntries(
    recordsOf(products)
      .filter(({ productIdentifier }) => productIdentifier)
      .map((product) => [product.productIdentifier, product]),
  );

/** @public The identifiers of the store's own products. Those that the offers name come from `PromotionsAdapter`. */
export const retrieveProductIds = (productsById: StoreProducts): string[] => Object.keys(productsById);

/** @public Puts the store's prices of today into offers that are shown already: their passes are changed in place. */
export function adaptPriceInformationToPassInfo(
  promotions: readonly CategoryPromotionRecord[],
  productsById: StoreProducts,
): readonly CategoryPromotionRecord[] {
  for (const pass of recordsOf(promotions).flatMap(({ passList }) => recordsOf(passList))) {
    const price = getPriceInformationFromStoreKitData(pass.productId, productsById);
    if (price) (pass as { priceData: PassPriceRecord }).priceData = { ...pass.priceData, ...price };
  }
  return promotions;
}
