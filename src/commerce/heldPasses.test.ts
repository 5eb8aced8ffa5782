import { simulateDevice } from '../../test/device';
import { openShop } from '../../test/shop';
import type { Settings } from '../../simulator/settings';
import { createPassFromPortfolio } from './PassHelper';
import type { PortfolioRecord } from './PortfolioAdapter';
import type { PromotionPassRecord } from '../state/promotions';
import { getStore } from '../state/store';
import { findHeldPass, isStillToBeBought } from './heldPasses';
import { fetchInAppPurchaseDataForAppleBilling } from './InAppPurchaseActions';

const device = simulateDevice();
let shop: Awaited<ReturnType<typeof openShop>>;
beforeEach(async () => {
  shop = await openShop(device);
});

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

test.each<[answer: boolean | null, who: string, chosen: string, settings: Partial<Settings>]>([
  [true, 'a customer of the app store', 'kids', { scene: ['app-store-customer'] }],
  [false, 'a customer of the app store who holds it', 'entertainment', { scene: ['app-store-customer'] }],
  [false, 'a customer whom the service bills', 'kids', {}],
  [
    null,
    'somebody of whom it isn’t known',
    'kids',
    { scene: ['app-store-customer', 'failing'], only: 'availableproducts' },
  ],
])('still to be bought: %p, by %s', async (answer, _, chosen, settings) => {
  await getStore().dispatch(fetchInAppPurchaseDataForAppleBilling());
  shop.choose(settings);
  expect(await isStillToBeBought({ productId: `qortv.${chosen}.month.subs.01`, passName: null })).toBe(answer);
});
