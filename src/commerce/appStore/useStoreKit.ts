import { useCallback, useEffect, useMemo, useState } from 'react';
import { inBackground } from '../../foundation/logObject';
import type { StoreKitProductRecord } from '../../host/contract';
import { host } from '../../host/host';
import { type InAppPurchase, type Purchase, PURCHASE_STATE } from './InAppPurchaseContext';
import { finishEarlierPurchases } from './listenToStore';
import { purchaseProduct } from './purchaseProduct';
import { comeToFront } from './purchaseScreens';

const restorePurchases = () => host.RNZelStoreKit.restorePurchases();

/** The purchases of one screen: that in front hears the store. */
export function useStoreKit(): InAppPurchase {
  const [purchase, setPurchase] = useState<Purchase>({ purchaseState: PURCHASE_STATE.IDLE, purchaseError: null });
  const [products, setProducts] = useState<readonly StoreKitProductRecord[]>([]);

  useEffect(() => {
    const leave = comeToFront(setPurchase);
    inBackground(finishEarlierPurchases(), 'finish earlier purchases');
    return leave;
  }, []);

  const fetchProducts = useCallback((productIds: readonly string[]) => {
    const fetch = async () => setProducts((await host.RNZelStoreKit.fetchProducts(productIds)) ?? []);
    inBackground(fetch(), 'fetch the store products');
  }, []);

  return useMemo(
    () => ({ ...purchase, products, fetchProducts, purchaseProduct, restorePurchases }),
    [purchase, products, fetchProducts],
  );
}
