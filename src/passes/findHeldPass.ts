import { isUserKavorEntitled } from '../commerce/PassHelper';
import { KAVOR_ID } from '../commerce/PassConstants';
import type { PassRecord } from '../state/passList';
import type { PromotionPassRecord } from '../state/promotions';

/** A pass on sale among those that the user holds, whoever bills it. The add-on has several names. */
export const findHeldPass = (
  held: readonly PassRecord[],
  { id, staticId, productId }: PromotionPassRecord,
): PassRecord | undefined =>
  held.find(
    (pass) =>
      pass.productStaticId === staticId ||
      pass.businessId === id ||
      (productId === KAVOR_ID && isUserKavorEntitled([pass])),
  );
