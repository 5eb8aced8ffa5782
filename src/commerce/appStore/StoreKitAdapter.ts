import type { StoreKitProductRecord } from '../../host/contract';

/** By their identifiers; a product without one can't be bought. */
export const adaptProducts = (
  products: readonly StoreKitProductRecord[] | null | undefined,
): Record<string, StoreKitProductRecord> =>
  Object.fromEntries(
    (products ?? [])
      .filter(({ productIdentifier }) => productIdentifier)
      .map((product) => [product.productIdentifier, product]),
  );
