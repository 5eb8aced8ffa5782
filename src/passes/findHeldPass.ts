import { isUserKavorEntitled } from '../commerce/PassHelper';
import { KAVOR_ID } from '../commerce/PassConstants';
import { getCurrentInstant, getDiffInMinutesFromInstants } from '../foundation/time/DateUtil';
import type { PassRecord } from '../host/records/passes';
import type { PromotionPassRecord } from '../state/promotions';

const hasEnded = ({ endsAt }: PassRecord) =>
  endsAt !== null && getDiffInMinutesFromInstants(getCurrentInstant(), endsAt) < 0;

/**
 * A pass on sale among those that the user holds, whoever bills it. The add-on has several names. The service goes on
 * naming a pass that has ended.
 */
export const findHeldPass = (
  held: readonly PassRecord[],
  { id, staticId, productId }: PromotionPassRecord,
): PassRecord | undefined =>
  held.find(
    (pass) =>
      !hasEnded(pass) &&
      (pass.productStaticId === staticId ||
        pass.businessId === id ||
        (productId === KAVOR_ID && isUserKavorEntitled([pass]))),
  );
