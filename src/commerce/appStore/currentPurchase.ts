import { PATIENCE } from '../../foundation/patience';
import { rememberUser } from '../../identity/currentUser';
import { PURCHASE_STATE, type Purchase } from './InAppPurchaseContext';

export type SetPurchase = (change: (purchase: Purchase) => Purchase) => void;

/** The open screens, that in front last. */
const screens: SetPurchase[] = [];

type CurrentPurchase = {
  isSameUser: () => boolean;
  /** Neither is known when the store began by itself. */
  productId?: string;
  screen?: SetPurchase;
  /** Until a slow store shows its sheet, a second press would be a second purchase. */
  patience?: ReturnType<typeof setTimeout>;
};

/** From the press until its end is shown. There is one at a time: the store doesn't say whose end it tells of. */
let current: CurrentPurchase | undefined;

const getCurrent = () => (current?.isSameUser() ? current : undefined);

function forget(): void {
  clearTimeout(current?.patience);
  current = undefined;
}

/** Tells the screen in front, and those that wait for the purchase: a notice may have come over them. */
function show(change: Partial<Purchase>): void {
  const concerned = [screens.at(-1), current?.screen];
  for (const setPurchase of [...screens]) {
    setPurchase((purchase) =>
      concerned.includes(setPurchase) || purchase.purchaseState === PURCHASE_STATE.PURCHASING
        ? { ...purchase, ...change }
        : purchase,
    );
  }
}

/** Tells whether the purchase may begin: none does while another is under way. */
export function beginPurchase(productId: string, screen?: SetPurchase): boolean {
  if (getCurrent()) return false;
  forget();
  current = { isSameUser: rememberUser(), productId, screen, patience: setTimeout(forget, PATIENCE.appStore) };
  return true;
}

/** From now on the purchase takes as long as it takes, and the screens wait for its end. */
export function showPurchasing(): void {
  clearTimeout(current?.patience);
  current = { ...getCurrent(), isSameUser: rememberUser(), patience: undefined };
  show({ purchaseState: PURCHASE_STATE.PURCHASING });
}

/** Shows what became of the purchase. That of an earlier one, with its product, ends no other. */
export function endPurchase(end: Partial<Purchase>, productId?: string): void {
  const awaited = getCurrent()?.productId;
  if (productId && awaited && productId !== awaited) return;
  show(end);
  forget();
}

/** From now on the screen is in front, and shows what becomes of a purchase. Gives the function that ends it. */
export function comeToFront(setPurchase: SetPurchase): () => void {
  screens.push(setPurchase);
  const purchase = getCurrent();
  if (purchase && !purchase.patience) setPurchase((shown) => ({ ...shown, purchaseState: PURCHASE_STATE.PURCHASING }));
  return () => void screens.splice(screens.indexOf(setPurchase), 1);
}
