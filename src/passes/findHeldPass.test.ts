import { prepareAdapters } from '../../test/catalogue';
import { createPassFromPortfolio } from '../commerce/PassHelper';
import type { PortfolioRecord } from '../commerce/PortfolioAdapter';
import type { PromotionPassRecord } from '../state/promotions';
import { findHeldPass } from './findHeldPass';

beforeAll(() => prepareAdapters());

const onSale = { id: 'pass-sports-day', staticId: 'SPORTS_PASS_DAY' } as PromotionPassRecord;
const HOUR = 3_600_000;

test.each<[isHeld: boolean, state: string, billingType: string, hoursLeft: number | null]>([
  [true, 'ACTIVE', 'Non_Recurring', 1],
  [true, 'ACTIVE', 'Non_Recurring', null],
  [false, 'ACTIVE', 'Non_Recurring', -1],
  [false, 'EXPIRED', 'Recurring', -1],
  // It is being renewed.
  [true, 'ACTIVE', 'Recurring', -1],
  [true, 'USER_CANCELLED', 'Recurring', 1],
  [false, 'USER_CANCELLED', 'Recurring', -1],
])('held: %p, for a pass that is %s, %s, with %p hours left', (isHeld, state, billingType, hoursLeft) => {
  const pass = createPassFromPortfolio({
    productStaticId: 'SPORTS_PASS_DAY',
    entitlementState: state,
    subscriptionState: state,
    billingType,
    endDate: hoursLeft === null ? undefined : new Date(Date.now() + hoursLeft * HOUR).toISOString(),
    price: {},
  } as PortfolioRecord);
  expect(findHeldPass([pass], onSale) !== undefined).toBe(isHeld);
});
