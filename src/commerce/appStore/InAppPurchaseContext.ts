import { createContext } from 'react';
import type { StoreKitProductRecord } from '../../host/contract';
import type { SelectedProductRecord } from '../../state/storeKit';

export const PURCHASE_STATE = {
  IDLE: 'IDLE',
  PURCHASING: 'PURCHASING',
  PURCHASED: 'PURCHASED',
  RESTORED: 'RESTORED',
  /** It waits for somebody's approval. */
  DEFERRED: 'DEFERRED',
  PURCHASE_ERROR: 'PURCHASE_ERROR',
  RESTORE_ERROR: 'RESTORE_ERROR',
} as const;
export type PurchaseState = keyof typeof PURCHASE_STATE;

export type Purchase = Readonly<{
  purchaseState: PurchaseState | null;
  /** The last failure. A later success leaves it. */
  purchaseError: unknown;
}>;

export type InAppPurchase = Purchase &
  Readonly<{
    /** Starts a purchase, whose outcome is told by the state. Null where nothing can be bought. */
    purchaseProduct: ((product: SelectedProductRecord) => void) | null;
    products?: readonly StoreKitProductRecord[];
    fetchProducts?: (productIds: readonly string[]) => void;
    restorePurchases?: () => unknown;
  }>;

/** The purchases of the app store around a screen. On Android there are none. */
export const InAppPurchaseContext = createContext<InAppPurchase>({
  purchaseError: null,
  purchaseState: null,
  purchaseProduct: null,
});
