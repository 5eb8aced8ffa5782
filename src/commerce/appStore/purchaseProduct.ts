import { inBackground } from '../../foundation/logObject';
import { host } from '../../host/host';
import type { SelectedProductRecord } from '../../state/storeKit';
import { handOverAgain } from './completePurchase';
import { setPassName, setSelectedProduct } from './PassStoreHelper';

/** How long a slow store may take to show its sheet. Until then a second press would be a second purchase. */
const STORE_PATIENCE_MS = 20_000;

let press: ReturnType<typeof setTimeout> | undefined;

/** The store has answered: from now on a press is a new one. */
export function endPress(): void {
  clearTimeout(press);
  press = undefined;
}

async function startPurchase(product: SelectedProductRecord): Promise<void> {
  const { productId, passName } = product;
  void setSelectedProduct(product);
  await setPassName(productId, passName);
  try {
    await host.RNZelStoreKit.purchaseProduct(productId);
  } catch (error) {
    endPress();
    throw error;
  }
}

/** Starts a purchase. What was paid for already, and never handed over, is not paid for again. */
export function purchaseProduct(product: SelectedProductRecord): void {
  if (press !== undefined || handOverAgain(product.productId)) return;
  press = setTimeout(endPress, STORE_PATIENCE_MS);
  inBackground(startPurchase(product), 'start the purchase');
}
