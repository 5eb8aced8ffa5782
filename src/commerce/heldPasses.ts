import { asyncTimeoutWrapper } from '../foundation/async';
import { PATIENCE } from '../foundation/patience';
import { UserCredentialsStorage } from '../foundation/storage/UserCredentialsStorage';
import { getCurrentInstant, getDiffInMinutesFromInstants } from '../foundation/time/DateUtil';
import type { PassRecord } from '../host/records/passes';
import type { CategoryPromotionRecord, PromotionPassRecord } from '../state/promotions';
import { getStore } from '../state/store';
import type { SelectedProductRecord } from '../state/storeKit';
import { getIsAppleAcquiredStatusFromYIB } from './commerceAccount';
import { KAVOR_ID } from './PassConstants';
import { isUserKavorEntitled } from './PassHelper';
import { fetchPasses } from './PassListActions';

const hasEnded = ({ endsAt }: PassRecord) =>
  endsAt !== null && getDiffInMinutesFromInstants(getCurrentInstant(), endsAt) < 0;

/**
 * A pass on sale among those that the user holds, whoever bills it. The add-on has several names. The service goes on
 * naming a pass that has ended.
 */
export const findHeldPass = (
  held: readonly PassRecord[],
  { id, staticId, productId }: Partial<Pick<PromotionPassRecord, 'id' | 'staticId' | 'productId'>>,
): PassRecord | undefined =>
  held.find(
    (pass) =>
      !hasEnded(pass) &&
      (pass.productStaticId === staticId ||
        pass.businessId === id ||
        (productId === KAVOR_ID && isUserKavorEntitled([pass]))),
  );

async function load(): Promise<readonly PassRecord[] | null> {
  if (!(await UserCredentialsStorage.isSignedIn())) return [];
  const isKnown = await getStore().dispatch(fetchPasses());
  return isKnown ? getStore().getState().passList.passList : null;
}

/** Null when they can't be had; fails when they take too long. */
export const loadHeldPasses = () => asyncTimeoutWrapper(load, PATIENCE.passesHeld)();

const findOffer = (productId: string): PromotionPassRecord | undefined =>
  (getStore().getState().promotions.promotions as readonly Partial<CategoryPromotionRecord>[])
    .flatMap(({ passList }) => passList ?? [])
    .find((pass) => pass.productId === productId);

async function isWanted({ productId, staticId }: SelectedProductRecord): Promise<boolean | null> {
  const [isAppStoreCustomer, held] = await Promise.all([getIsAppleAcquiredStatusFromYIB(), loadHeldPasses()]);
  if (!isAppStoreCustomer) return false;
  return held && !findHeldPass(held, findOffer(productId) ?? { productId, staticId: staticId ?? undefined });
}

/**
 * Whether the app store is still to sell a pass that was chosen before its buyer was known: he may hold it, or be billed
 * by the service. Null when that can't be told; fails when it takes too long.
 */
export const isStillToBeBought = asyncTimeoutWrapper(isWanted, PATIENCE.chosenPass);
