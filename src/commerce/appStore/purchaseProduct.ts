import { inBackground } from '../../foundation/logObject';
import { host } from '../../host/host';
import type { SelectedProductRecord } from '../../state/storeKit';
import { handOverAgain } from './completePurchase';
import { beginPurchase, endPurchase, type SetPurchase } from './currentPurchase';
import { PURCHASE_STATE } from './InAppPurchaseContext';
import { addRequest, setPassName, setSelectedProduct } from './PassStoreHelper';

async function startPurchase(product: SelectedProductRecord): Promise<void> {
  const { productId, passName } = product;
  void setSelectedProduct(product);
  // What he has paid for already, and never got, is not paid for again.
  if (await handOverAgain(productId)) return;
  await Promise.all([setPassName(productId, passName), addRequest(productId)]);
  try {
    await host.RNZelStoreKit.purchaseProduct(productId);
  } catch (error) {
    endPurchase({ purchaseState: PURCHASE_STATE.IDLE }, productId);
    throw error;
  }
}

export function purchaseProduct(product: SelectedProductRecord, screen?: SetPurchase): void {
  if (beginPurchase(product.productId, screen)) inBackground(startPurchase(product), 'start the purchase');
}
