import { simulateDevice } from '../../test/device';
import { holdAnswers } from '../../test/holdAnswers';
import { openShop } from '../../test/shop';
import type { Settings } from '../../simulator/settings';
import { storagePlace } from '../../simulator/storage';
import type { Territory } from '../host/contract';
import { Preferences } from '../foundation/storage/Preferences';
import { changeUser } from '../identity/currentUser';
import { setCustomer } from '../identity/profile/accountDetails';
import { TIME_LIMITS } from '../ott';
import { setAddress, setFirstName, setLastName } from '../state/signUp';
import { getStore } from '../state/store';
import {
  clearAppleAcquiredFlag,
  getAccountDetailsFromAccountManager,
  getIsAppleAcquiredStatusFromYIB,
  loadPurchaseData,
  setAppleAcquiredFlag,
  verifyUserAccountAddressDetails,
} from './commerceAccount';

const device = simulateDevice();
let shop: Awaited<ReturnType<typeof openShop>>;
beforeEach(async () => {
  shop = await openShop(device);
});
afterEach(() => device.settle());

const FLAG = Preferences.Keys.AppleAcquiredCustomer;
const getFlag = () => storagePlace('preferences').get(FLAG);

test.each<Territory>(['GB', 'DE'])(
  'in %s whoever signs in without an account gets one, at the address of the sign-up',
  async (territory) => {
    await openShop(device, { territory, scene: ['no-commerce-account', 'app-store-customer'] });
    await setCustomer({ customerDetails: { firstName: 'Ann', lastName: 'Lee' } });
    getStore().dispatch(setAddress({ postcode: 'E1 6AN', houseNumber: '7' }));
    expect(await verifyUserAccountAddressDetails('token')).toBe('token');
    const address = {
      addresseeFirstName: 'Ann',
      addresseeLastName: 'Lee',
      postcode: 'E1 6AN',
      addressLine1: '7',
      countryCode: territory,
    };
    const { body } = await getAccountDetailsFromAccountManager();
    expect(body).toEqual({ addresses: { delivery: address, billing: address } });
    expect(getFlag()).toBe(true);
  },
);

test('where the profile can’t be had, a new account has the names that were typed in', async () => {
  shop.choose({ scene: ['no-commerce-account'] });
  getStore().dispatch(setFirstName('Bo'));
  getStore().dispatch(setLastName('Lee'));
  await verifyUserAccountAddressDetails('token');
  const { body } = await getAccountDetailsFromAccountManager();
  const names = { addresseeFirstName: 'Bo', addresseeLastName: 'Lee' };
  expect(body).toMatchObject({ addresses: { delivery: names, billing: names } });
});

test('an account that can’t be read ends the sign-in', async () => {
  shop.choose({ scene: ['failing'], only: 'commerce/account' });
  await expect(verifyUserAccountAddressDetails('token')).rejects.toThrow('Get account from account manager failed');
  expect(getFlag()).toBe(false);
});

test('after a sign-out meanwhile nothing is kept of the check', async () => {
  shop.choose({ scene: ['failing'], only: 'commerce/account' });
  const late = verifyUserAccountAddressDetails('token');
  changeUser();
  await expect(late).rejects.toBeDefined();
  expect(getFlag()).toBeNull();
});

test('whoever turns out to be a customer of the app store is offered its passes', async () => {
  shop.choose({ scene: ['app-store-customer'] });
  await getIsAppleAcquiredStatusFromYIB();
  await device.settle();
  expect(getStore().getState().promotions.promotions).toHaveLength(5);
});

test('who bills the last user doesn’t decide what the next one is offered', async () => {
  const { isHeld, letGo } = holdAnswers('/acquired-by');
  const late = loadPurchaseData();
  await isHeld;
  changeUser();
  letGo();
  await late;
  await device.settle();
  expect(getStore().getState().products.products).toEqual([]);
  expect(getFlag()).toBeNull();
});

test('an account that nobody has brought is the app store’s', () => {
  expect(setAppleAcquiredFlag({ body: { acquiredBy: null } })).toBe(true);
});

test.each<[who: string, last: 'itunes' | 'qortv' | null, settings: Partial<Settings>, isAppStore: boolean]>([
  ['the app store’s', null, { scene: ['app-store-customer'] }, true],
  ['the service’s own', 'itunes', {}, false],
  ['the service’s own, also when the user token has expired', 'itunes', { scene: ['tokens-expire'] }, false],
  ['as it was, when the service fails', 'qortv', { scene: ['failing'] }, false],
  ['as it was, when the network answers for the service', 'qortv', { scene: ['failing'], failure: 'page' }, false],
  ['the app store’s, when nothing is known', null, { scene: ['failing'] }, true],
])('a customer is %s', async (_, last, settings, isAppStore) => {
  setAppleAcquiredFlag({ body: { acquiredBy: 'qortv' } });
  if (last) setAppleAcquiredFlag({ body: { acquiredBy: last } });
  // What was known of somebody else.
  else await clearAppleAcquiredFlag();
  shop.choose({ only: 'acquired-by', ...settings });
  expect(await getIsAppleAcquiredStatusFromYIB()).toBe(isAppStore);
  expect(getFlag()).toBe(isAppStore);
});

test('a service that is silent about who bills the user is given no longer than for any other question', async () => {
  setAppleAcquiredFlag({ body: { acquiredBy: 'QORTV' } });
  const limits = jest.replaceProperty(TIME_LIMITS, 'reading', 300);
  shop.choose({ scene: ['silent'], only: 'acquired-by' });
  expect(await getIsAppleAcquiredStatusFromYIB()).toBe(false);
  limits.restore();
}, 20_000);
