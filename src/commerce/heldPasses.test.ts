import { changeAnswers } from '../../test/changeAnswers';
import { simulateDevice } from '../../test/device';
import { openShop } from '../../test/shop';
import type { Settings } from '../../simulator/settings';
import { createPassFromPortfolio } from './PassHelper';
import type { PortfolioRecord } from './PortfolioAdapter';
import type { PromotionPassRecord } from '../state/promotions';
import { getStore } from '../state/store';
import { findHeldPass, isStillToBeBought, loadHeldPasses } from './heldPasses';
import { fetchInAppPurchaseDataForAppleBilling } from './InAppPurchaseActions';
import { KAVOR_ID } from './PassConstants';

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

test.each(['KAVOR_MONTH', 'KAVOR_MONTH_APPLE', 'KAVOR_BUNDLED'])(
  'whoever has the add-on as %s isn’t sold it again',
  (productStaticId) => {
    const pass = createPassFromPortfolio({ productStaticId, businessId: 'hd', price: {} } as PortfolioRecord);
    expect(findHeldPass([pass], { productId: KAVOR_ID })).toBe(pass);
  },
);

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

test('whoever holds none can buy one also while the content service is down', async () => {
  shop.choose({ scene: ['failing'], only: 'query/passes' });
  changeAnswers(/availableproducts$/, () => '{"currentEntitlements":[]}');
  expect(await loadHeldPasses()).toEqual([]);
});

/** The app's time runs twenty times as fast, while each answer takes so many seconds. */
function slowNetwork(seconds: (url: string) => number) {
  const [send, wait] = [globalThis.fetch, setTimeout];
  const soon = (run: () => void, milliseconds = 0) => wait(run, milliseconds / 20);
  globalThis.fetch = async (...request) => {
    await new Promise<void>((resolve) => soon(resolve, 1000 * seconds(request[0] as string)));
    return send(...request);
  };
  return jest.spyOn(globalThis, 'setTimeout').mockImplementation(soon);
}

test('what the user holds is known also when each answer takes six seconds', async () => {
  await loadHeldPasses();
  const timers = slowNetwork(() => 6);
  const held = await loadHeldPasses().finally(() => timers.mockRestore());
  expect(held).toHaveLength(1);
});

test('while the service is silent about who bills, no chosen pass is bought on a guess', async () => {
  await getStore().dispatch(fetchInAppPurchaseDataForAppleBilling());
  shop.choose({ scene: ['app-store-customer'] });
  await isStillToBeBought({ productId: 'qortv.kids.month.subs.01', passName: null });
  const timers = slowNetwork((url) => (url.includes('acquired') ? 12 : 0));
  const answer = isStillToBeBought({ productId: 'qortv.kids.month.subs.01', passName: null });
  await expect(answer.finally(() => timers.mockRestore())).rejects.toThrow('No result');
});
