import { inBackground } from '../../foundation/logObject';
import { host } from '../../host/host';
import type { SelectedProductRecord } from '../../state/storeKit';
import { setPassName, setSelectedProduct } from './PassStoreHelper';

/** Two presses within this time are one. After it, the store's own sheet covers the screen. */
const DOUBLE_PRESS_MS = 1000;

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
  await host.RNZelStoreKit.purchaseProduct(productId);
}

export function purchaseProduct(product: SelectedProductRecord): void {
  if (press !== undefined) return;
  press = setTimeout(endPress, DOUBLE_PRESS_MS);
  inBackground(startPurchase(product), 'start the purchase');
}
