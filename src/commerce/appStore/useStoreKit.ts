import { useCallback, useEffect, useMemo, useState } from 'react';
import { inBackground } from '../../foundation/logObject';
import type { StoreKitProductRecord } from '../../host/contract';
import { host } from '../../host/host';
import { comeToFront } from './currentPurchase';
import { type InAppPurchase, type Purchase, PURCHASE_STATE } from './InAppPurchaseContext';
import { finishEarlierPurchases } from './listenToStore';
import type { SelectedProductRecord } from '../../state/storeKit';
import { purchaseProduct } from './purchaseProduct';

const restorePurchases = () => host.RNZelStoreKit.restorePurchases();

/** The purchases of one screen: that in front hears the store. */
export function useStoreKit(): InAppPurchase {
  const [state, setState] = useState<Purchase>({ purchaseState: PURCHASE_STATE.IDLE, purchaseError: null });
  const [products, setProducts] = useState<readonly StoreKitProductRecord[]>([]);

  useEffect(() => {
    const leave = comeToFront(setState);
    finishEarlierPurchases();
    return leave;
  }, []);

  const fetchProducts = useCallback((productIds: readonly string[]) => {
    const fetch = async () => setProducts((await host.RNZelStoreKit.fetchProducts(productIds)) ?? []);
    inBackground(fetch(), 'fetch the store products');
  }, []);

  const purchase = useCallback((product: SelectedProductRecord) => purchaseProduct(product, setState), []);

  return useMemo(
    () => ({ ...state, products, fetchProducts, purchaseProduct: purchase, restorePurchases }),
    [state, products, fetchProducts, purchase],
  );
}
