import { inActiveTime, PATIENCE } from '../../foundation/patience';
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
  /** The store is at work, and the screens wait for it. */
  isShown: boolean;
  /** The store has fallen silent: the user may go on, and something else begin. What it says later still counts. */
  isLate: boolean;
  stopWaiting: () => void;
};

/** From the press until its end is shown. There is one at a time: the store doesn't say whose end it tells of. */
let current: CurrentPurchase | undefined;

const getCurrent = () => (current?.isSameUser() ? current : undefined);

function forget(): void {
  current?.stopWaiting();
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

/** Until the store shows its sheet, a second press would be a second purchase. The sheet itself may take its time. */
function waitForStore(purchase: Pick<CurrentPurchase, 'isShown'> & Partial<CurrentPurchase>): void {
  forget();
  let stopWaiting!: () => void;
  const news = new Promise<void>((resolve) => (stopWaiting = resolve));
  const awaited: CurrentPurchase = { isSameUser: rememberUser(), ...purchase, isLate: false, stopWaiting };
  current = awaited;
  inActiveTime(() => news, PATIENCE.appStore).catch(() => {
    awaited.isLate = true;
    if (awaited.isShown && current === awaited) show({ purchaseState: PURCHASE_STATE.IDLE });
  });
}

/** Tells whether the purchase may begin: none does while another is under way. */
export function beginPurchase(productId: string, screen?: SetPurchase): boolean {
  const purchase = getCurrent();
  if (purchase && !purchase.isLate) return false;
  waitForStore({ productId, screen, isShown: false });
  return true;
}

/** The store's sheet can come when its buyer has left: the purchase stays his. */
export function showPurchasing(): void {
  waitForStore({ ...current, isShown: true });
  show({ purchaseState: PURCHASE_STATE.PURCHASING });
}

/** The store has sold the product. What follows is the app's own work, which ends by itself. */
export function stopWaitingForStore(productId: string): void {
  if (current && (current.productId ?? productId) === productId) current.stopWaiting();
}

/**
 * Shows what became of the purchase, and gives its product, also when it was the last user's. That of an earlier one, with
 * its product, ends no other.
 */
export function endPurchase(end: Partial<Purchase>, productId?: string): string | undefined {
  const awaited = getCurrent()?.productId;
  if (productId && awaited && productId !== awaited) return undefined;
  const ended = current?.productId;
  show(end);
  forget();
  return ended;
}

export const isLastUsersPurchase = (): boolean => current !== undefined && !current.isSameUser();

/** From now on the screen is in front, and shows what becomes of a purchase. Gives the function that ends it. */
export function comeToFront(setPurchase: SetPurchase): () => void {
  screens.push(setPurchase);
  const purchase = getCurrent();
  if (purchase?.isShown && !purchase.isLate) {
    setPurchase((shown) => ({ ...shown, purchaseState: PURCHASE_STATE.PURCHASING }));
  }
  return () => void screens.splice(screens.indexOf(setPurchase), 1);
}
