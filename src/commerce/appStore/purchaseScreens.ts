import { PURCHASE_STATE, type Purchase } from './InAppPurchaseContext';

type SetPurchase = (change: (purchase: Purchase) => Purchase) => void;

/** The open screens, that in front last. */
const screens: SetPurchase[] = [];

/** From now on the screen is in front, and shows what becomes of a purchase. Gives the function that ends it. */
export function comeToFront(setPurchase: SetPurchase): () => void {
  screens.push(setPurchase);
  return () => void screens.splice(screens.indexOf(setPurchase), 1);
}

/** Tells the screen in front, and any other that waits for the end of a purchase: a notice may have come over it. */
export function showPurchase(change: Partial<Purchase>): void {
  const front = screens.at(-1);
  for (const setPurchase of [...screens]) {
    setPurchase((purchase) =>
      setPurchase === front || purchase.purchaseState === PURCHASE_STATE.PURCHASING
        ? { ...purchase, ...change }
        : purchase,
    );
  }
}
