import AsyncStorage from '@react-native-async-storage/async-storage';
import { act, render, screen, waitFor } from '@testing-library/react-native';
import { useContext } from 'react';
import { Text } from 'react-native';
import { approve, buyer, getPurchases } from '../../../simulator/appStore';
import { sendEvent } from '../../../simulator/hostEvents';
import { nativeModules } from '../../../simulator/nativeModules';
import { simulateDevice } from '../../../test/device';
import { holdAnswers } from '../../../test/holdAnswers';
import { openShop } from '../../../test/shop';
import { PATIENCE } from '../../foundation/patience';
import { STORAGE_KEY } from '../../foundation/storage/AsyncStorageWrapper';
import { OttTokenStorage } from '../../foundation/storage/OttTokenStorage';
import { Preferences } from '../../foundation/storage/Preferences';
import { UserCredentialsStorage } from '../../foundation/storage/UserCredentialsStorage';
import { changeUser } from '../../identity/currentUser';
import { beginWork, changeDeviceRecord, endWork } from '../../identity/deviceRecord';
import { renewUserToken } from '../../identity/renewUserToken';
import { getStore } from '../../state/store';
import { fetchStoreKitProductsError } from '../../state/storeKit';
import { fetchInAppPurchaseDataForAppleBilling } from '../InAppPurchaseActions';
import { KAVOR_ID } from '../PassConstants';
import { InAppPurchaseContext } from './InAppPurchaseContext';
import { InAppPurchaseProvider } from './InAppPurchaseProvider';
import { unfinished } from './PassStoreHelper';
import { purchaseProduct } from './purchaseProduct';

const device = simulateDevice();
const KIDS = { productId: 'qortv.kids.month.subs.01', passName: 'Kids' };
const SPORTS_DAY = { productId: 'qortv.sports.day.01', passName: 'Sports Day' };
const HOST_NEWS = ['onPurchaseSuccess', 'showAlert', 'onReceiptValidationError', 'onPurchaseError'];

const State = () => <Text testID="state">{useContext(InAppPurchaseContext).purchaseState}</Text>;
const show = () =>
  render(
    <InAppPurchaseProvider>
      <State />
    </InAppPurchaseProvider>,
  );
const stateOf = ({ getByTestId } = screen) => getByTestId('state').props.children as string;

/** Until nothing has happened for a while. */
const settle = () => act(() => device.settle());
const news = () =>
  device.calls.filter(({ method }) => HOST_NEWS.includes(method)).map(({ method, args }) => [method, ...args]);
const sent = (path: string) => [...device.requests].filter(({ url }) => url.includes(path)).length;

async function signIn(owner: string) {
  changeUser();
  await UserCredentialsStorage.addProfileAlias(owner);
  await UserCredentialsStorage.addAnalyticsTrackingId(owner);
  await changeDeviceRecord((record) => ({ ...record, owner: [owner] }));
  show();
  await settle();
}

let shop: Awaited<ReturnType<typeof openShop>>;
beforeEach(async () => {
  // Whatever the test before has left under way.
  changeUser();
  buyer.confirm = async () => 'buy';
  buyer.sendReceiptAgain = async () => false;
  buyer.hearOfSubscription = async () => undefined;
  shop = await openShop(device);
  await getStore().dispatch(fetchInAppPurchaseDataForAppleBilling());
});

test('a pass is bought: granted, finished, renewed, recorded, and the host is told once', async () => {
  show();
  purchaseProduct(KIDS);
  purchaseProduct(KIDS);
  await settle();
  expect(stateOf()).toBe('PURCHASED');
  expect(news()).toEqual([['onPurchaseSuccess', { passName: 'Kids' }]]);
  expect(getPurchases()).toEqual([expect.objectContaining({ state: 'finished' })]);
  expect(sent('processTransactions')).toBe(1);
  const { storeKit, passList } = getStore().getState();
  expect(storeKit.purchasedProducts).toEqual([KIDS.productId]);
  expect(passList.passList?.map(({ businessId, isApple }) => [businessId, isApple])).toEqual([
    ['pass-entertainment', false],
    ['pass-kids', true],
  ]);
});

test('the add-on ends with an alert of its own', async () => {
  show();
  purchaseProduct({ productId: KAVOR_ID, passName: 'Kavor' });
  await settle();
  expect(news()).toEqual([['showAlert', expect.objectContaining({ title: "You've got Kavor" })]]);
  expect(getStore().getState().passList.isUserKavorEntitled).toBe(true);
  // The host's player goes by it.
  expect(await Preferences.getBoolean(Preferences.Keys.HdEntitlement)).toBe(true);
});

test.each([
  ['cancel', 'IDLE', [], []],
  ['fail', 'PURCHASE_ERROR', [['onPurchaseError']], ['AppleBilling|StoreKitError|-1|The store can’t be reached.']],
  ['ask', 'DEFERRED', [], []],
] as const)('a buyer who answers "%s" leaves the state %s', async (answer, state, told, tracked) => {
  buyer.confirm = async () => answer;
  show();
  purchaseProduct(KIDS);
  await settle();
  expect(stateOf()).toBe(state);
  expect(news()).toEqual(told);
  expect(device.callsOf('RNAnalytics.trackInfoError').map(([, text]) => text)).toEqual(tracked);
  expect(sent('processTransactions')).toBe(0);
});

test.each<[string, Parameters<typeof device.choose>[0], string]>([
  ['refuses', { failure: '409 BFW_0001' }, 'BFW_0001'],
  ['is down', { failure: '503' }, 'SIMULATED'],
  ['can’t be reached', { failure: 'lost' }, 'NET_0'],
  ['answers with a page of the network', { failure: 'page' }, 'NET_200'],
])('a receipt that the service %s stays with the store until it is sent again', async (_, settings, code) => {
  const answers = [true, false];
  buyer.sendReceiptAgain = async () => answers.shift()!;
  shop.choose({ ...settings, scene: ['failing'], only: 'processTransactions' });
  show();
  purchaseProduct(KIDS);
  await settle();
  expect(stateOf()).toBe('PURCHASE_ERROR');
  expect(news()).toEqual([
    ['onReceiptValidationError', 'Kids', code],
    ['onReceiptValidationError', 'Kids', code],
  ]);
  expect(getPurchases()).toEqual([expect.objectContaining({ state: 'paid' })]);
  screen.unmount();

  // The app is opened again.
  shop.choose();
  show();
  await settle();
  expect(stateOf()).toBe('PURCHASED');
  expect(news().at(-1)).toEqual(['onPurchaseSuccess', { passName: 'Kids' }]);
  expect(getPurchases()).toEqual([expect.objectContaining({ state: 'finished' })]);
});

test('a receipt that was refused is accepted at the next try, and a second delivery asks no second question', async () => {
  let answer = (_: boolean) => {};
  buyer.sendReceiptAgain = () => new Promise((resolve) => (answer = resolve));
  shop.choose({ scene: ['failing'], only: 'processTransactions' });
  show();
  purchaseProduct(KIDS);
  await settle();
  const { transactionIdentifier, productIdentifier } = getPurchases()[0]!;
  const receipt = btoa(JSON.stringify({ transactionIdentifier, productIdentifier, isNewer: true }));
  sendEvent('RNZelStoreKit', 'purchased', { transactionIdentifier, productIdentifier, receipt });
  await settle();
  expect(news()).toHaveLength(1);
  shop.choose();
  answer(true);
  await settle();
  const attempts = [...device.requests].filter(({ url }) => url.includes('processTransactions'));
  expect(attempts.at(-1)!.body).toContain(receipt);
  expect(news().slice(1)).toEqual([['onPurchaseSuccess', { passName: 'Kids' }]]);
  expect(getPurchases()).toEqual([expect.objectContaining({ state: 'finished' })]);
});

test('a bought pass is recorded also when the user token can’t be renewed; analytics gets no secrets', async () => {
  await renewUserToken();
  shop.choose({ scene: ['failing'], only: 'auth/tokens', failure: '500 OVP_00100' });
  show();
  purchaseProduct(SPORTS_DAY);
  await settle();
  expect(stateOf()).toBe('PURCHASE_ERROR');
  expect(news()).toEqual([['onPurchaseError']]);
  expect(getStore().getState().storeKit.purchasedProducts).toEqual([SPORTS_DAY.productId]);
  const [[, text]] = device.callsOf('RNAnalytics.trackInfoError') as [[number, string]];
  expect(text).toMatch(/^AppleBilling\|TokenRefreshError\|OVP_00100\|{"name":"UserTokenRefusedError"/);
  expect(text).not.toMatch(/authToken|signature/);
  // Once it has run out, it is sold anew.
  shop.choose();
  purchaseProduct(SPORTS_DAY);
  await settle();
  expect(getPurchases()).toHaveLength(2);
});

test('a user token that is made to send a receipt is for the persona, also before the state knows him', async () => {
  await UserCredentialsStorage.addPersonaId('persona-child');
  show();
  await settle();
  await OttTokenStorage.deleteValue();
  device.requests.clear();
  purchaseProduct(KIDS);
  await settle();
  const request = [...device.requests].find(({ url }) => url.endsWith('auth/tokens'));
  expect(JSON.parse(request!.body as string)).toMatchObject({ auth: { personaId: 'persona-child' } });
});

test('the screen in front hears the store: that which came last, and after it the one below', async () => {
  const below = show();
  const notice = show();
  purchaseProduct(KIDS);
  await settle();
  expect([stateOf(below), stateOf(notice)]).toEqual(['IDLE', 'PURCHASED']);
  notice.unmount();
  purchaseProduct(SPORTS_DAY);
  await settle();
  expect(stateOf(below)).toBe('PURCHASED');
  below.unmount();
  // No screen is left.
  purchaseProduct({ productId: 'qortv.sports.month.subs.01', passName: 'Sports' });
  await settle();
  expect(news().map(([method]) => method)).toEqual(Array(3).fill('onPurchaseSuccess'));
  expect(getPurchases().map(({ state }) => state)).toEqual(Array(3).fill('finished'));
});

test.each<[string, Parameters<typeof device.choose>[0], string]>([
  ['granted', {}, 'finished'],
  ['refused', { scene: ['failing'], only: 'processTransactions' }, 'paid'],
])('a purchase that is %s after a sign-out leaves nothing to the next user', async (_, settings, state) => {
  shop.choose(settings);
  const { isHeld, letGo } = holdAnswers('/processTransactions');
  show();
  purchaseProduct(KIDS);
  await act(() => isHeld);
  changeUser();
  letGo();
  await settle();
  expect(getPurchases()).toEqual([expect.objectContaining({ state })]);
  expect(getStore().getState().storeKit.purchasedProducts).toEqual([]);
  expect([stateOf(), news()]).toEqual(['IDLE', []]);
});

test('a screen that closes below another one takes no events away from it', async () => {
  const below = [show(), show()];
  const top = show();
  below.forEach((screen) => screen.unmount());
  purchaseProduct(KIDS);
  await settle();
  expect(stateOf(top)).toBe('PURCHASED');
});

test('a screen that a notice covers while its buyer decides hears the end too', async () => {
  let decide = (_: 'buy') => {};
  buyer.confirm = () => new Promise((resolve) => (decide = resolve));
  const below = show();
  purchaseProduct(KIDS);
  await settle();
  expect(stateOf(below)).toBe('PURCHASING');
  const notice = show();
  decide('buy');
  await settle();
  expect([stateOf(below), stateOf(notice)]).toEqual(['PURCHASED', 'PURCHASED']);
});

test('what is paid for and not yet handed over is not paid for again', async () => {
  shop.choose({ scene: ['failing'], only: 'processTransactions' });
  show();
  purchaseProduct(SPORTS_DAY);
  await settle();
  // The next press tells of a failure again; the one after it finds the service mended.
  purchaseProduct(SPORTS_DAY);
  await settle();
  expect(news().map(([method]) => method)).toEqual(Array(2).fill('onReceiptValidationError'));
  shop.choose();
  purchaseProduct(SPORTS_DAY);
  await settle();
  expect(stateOf()).toBe('PURCHASED');
  expect(news().at(-1)).toEqual(['onPurchaseSuccess', { passName: 'Sports Day' }]);
  expect(getPurchases()).toEqual([expect.objectContaining({ state: 'finished' })]);
  // A day later it is sold anew.
  purchaseProduct(SPORTS_DAY);
  await settle();
  expect(getPurchases()).toHaveLength(2);
});

test('a purchase without an identifier is granted; only finishing it is left out', async () => {
  show();
  await settle();
  const receipt = btoa(JSON.stringify({ productIdentifier: KIDS.productId }));
  sendEvent('RNZelStoreKit', 'purchased', { productIdentifier: KIDS.productId, receipt, transactionIdentifier: null });
  await settle();
  expect(stateOf()).toBe('PURCHASED');
  expect(device.callsOf('RNZelStoreKit.finishTransaction')).toEqual([]);
  expect(
    getStore()
      .getState()
      .passList.passList?.map(({ businessId }) => businessId),
  ).toContain('pass-kids');
});

test('whoever the store turns away before it shows its sheet can press again at once', async () => {
  const store = jest.spyOn(nativeModules.RNZelStoreKit, 'purchaseProduct').mockRejectedValueOnce(new Error('Busy'));
  show();
  purchaseProduct(KIDS);
  await settle();
  store.mockRestore();
  purchaseProduct(KIDS);
  await settle();
  expect(stateOf()).toBe('PURCHASED');
});

test('a store that never answers at the end keeps nobody waiting for what is paid', async () => {
  const patience = jest.replaceProperty(PATIENCE, 'host', 100 as never);
  const finish = jest
    .spyOn(nativeModules.RNZelStoreKit, 'finishTransaction')
    .mockReturnValue(new Promise(() => undefined));
  show();
  purchaseProduct(KIDS);
  await waitFor(() => expect(stateOf()).toBe('PURCHASED'), { timeout: 4000 });
  finish.mockRestore();
  patience.restore();
});

test('what one person has paid for waits for him, and doesn’t go to the next', async () => {
  await signIn('ada');
  shop.choose({ scene: ['failing'], only: 'processTransactions' });
  purchaseProduct(KIDS);
  await settle();
  shop.choose();
  await signIn('ben');
  expect(getPurchases()).toEqual([expect.objectContaining({ state: 'paid' })]);
  expect(stateOf()).toBe('IDLE');
  await signIn('ada');
  expect(getPurchases()).toEqual([expect.objectContaining({ state: 'finished' })]);
  expect(news().at(-1)).toEqual(['onPurchaseSuccess', { passName: 'Kids' }]);
});

async function press(product: typeof KIDS, answer: 'buy' | 'ask' | 'cancel' | 'fail') {
  buyer.confirm = async () => answer;
  purchaseProduct(product);
  await settle();
}

let lastSold: string;
/** The store tells of a purchase: that with the identifier once more, or a new one. */
async function sell({ productId }: typeof KIDS, transactionIdentifier = `sold ${Math.random()}`) {
  lastSold = transactionIdentifier;
  const transaction = { productIdentifier: productId, transactionIdentifier };
  sendEvent('RNZelStoreKit', 'purchased', { ...transaction, receipt: btoa(JSON.stringify(transaction)) });
  await settle();
}

async function later(hours: number, act: () => Promise<void>) {
  const clock = jest.spyOn(Date, 'now').mockReturnValue(Date.now() + hours * 3_600_000);
  await act();
  clock.mockRestore();
}

test.each([
  ['cancel', 0.5],
  ['fail', 2],
] as const)(
  'whoever waits for an approval gets the pass also when the purchase of the next one ends with "%s", %s hours before it',
  async (answer, hours) => {
    await signIn('ada');
    await press(KIDS, 'ask');
    await signIn('ben');
    await press(KIDS, answer);
    const told = news();
    await later(hours, async () => {
      approve(getPurchases()[0]!);
      await settle();
    });
    expect(news()).toEqual(told);
    await signIn('ada');
    expect(stateOf()).toBe('PURCHASED');
    expect(news().at(-1)).toEqual(['onPurchaseSuccess', { passName: 'Kids' }]);
  },
);

test.each([
  ['cancel', 'ends'],
  ['fail', 'ends'],
  ['cancel', 'begins and ends'],
  ['fail', 'begins and ends'],
] as const)(
  'a purchase whose answer is "%s", and that %s when the next one is signed in, is no news to him, and leaves no claim on his',
  async (answer, part) => {
    await signIn('ada');
    let decide = (_: typeof answer) => {};
    buyer.confirm = () => new Promise((resolve) => (decide = resolve));
    const { RNZelStoreKit } = nativeModules;
    const purchase = RNZelStoreKit.purchaseProduct.bind(RNZelStoreKit);
    let open = () => {};
    const opening = jest.spyOn(RNZelStoreKit, 'purchaseProduct').mockImplementationOnce(async (productId) => {
      // The store's sheet can take its time.
      if (part !== 'ends') await new Promise<void>((resolve) => (open = resolve));
      return purchase(productId);
    });
    purchaseProduct(SPORTS_DAY);
    await settle();
    await signIn('ben');
    open();
    await settle();
    decide(answer);
    await settle();
    opening.mockRestore();
    expect([stateOf(), news()]).toEqual(['IDLE', []]);
    await press(SPORTS_DAY, 'ask');
    await signIn('ada');
    approve(getPurchases()[0]!);
    await settle();
    expect(news()).toEqual([]);
    await signIn('ben');
    expect(news()).toEqual([['onPurchaseSuccess', { passName: 'Sports Day' }]]);
  },
);

test('a refusal that the store tells twice leaves the earlier request of somebody else alone', async () => {
  await signIn('ada');
  await press(SPORTS_DAY, 'ask');
  await signIn('ben');
  const purchase = nativeModules.RNZelStoreKit.purchaseProduct.bind(nativeModules.RNZelStoreKit);
  const twice = jest.spyOn(nativeModules.RNZelStoreKit, 'purchaseProduct').mockImplementation(async (productId) => {
    await purchase(productId);
    await new Promise((resolve) => setTimeout(resolve));
    throw new Error('Cancelled');
  });
  await press(SPORTS_DAY, 'cancel');
  twice.mockRestore();
  await later(2, () => sell(SPORTS_DAY, 'approved'));
  expect(news()).toEqual([]);
  await signIn('ada');
  await sell(SPORTS_DAY, 'approved');
  expect(news()).toEqual([['onPurchaseSuccess', { passName: 'Sports Day' }]]);
});

test('two requests that are allowed together are for one person each, however often the store tells of them', async () => {
  await signIn('ada');
  await press(SPORTS_DAY, 'ask');
  await signIn('ben');
  await press(SPORTS_DAY, 'ask');
  await later(24, async () => {
    for (const transaction of ['one', 'one', 'other']) await sell(SPORTS_DAY, transaction);
  });
  expect(news()).toHaveLength(1);
  await signIn('ada');
  await sell(SPORTS_DAY, 'other');
  expect(news()).toHaveLength(2);
});

/** A month later the store sells the subscription anew. */
const renew = (product: typeof KIDS) => later(30 * 24, () => sell(product));

test('a subscription is renewed for whoever has bought it, and not for who was never allowed to', async () => {
  await signIn('ben');
  await press(KIDS, 'ask');
  await signIn('ada');
  await press(KIDS, 'buy');
  await renew(KIDS);
  expect(news()).toEqual(Array(2).fill(['onPurchaseSuccess', { passName: 'Kids' }]));
});

test('a free trial that somebody else had asked for ends as its buyer’s subscription', async () => {
  await signIn('ben');
  await press(KIDS, 'ask');
  await signIn('ada');
  await press(KIDS, 'buy');
  await later(3 * 24, () => sell(KIDS));
  expect(news()).toHaveLength(2);
});

test('a subscription that is renewed before the store’s offers are loaded stays its holder’s', async () => {
  await signIn('ada');
  await press(KIDS, 'buy');
  getStore().dispatch(fetchStoreKitProductsError());
  await renew(KIDS);
  expect(news()).toHaveLength(2);
  await signIn('ben');
  await renew(KIDS);
  expect(news()).toHaveLength(2);
  await signIn('ada');
  await sell(KIDS, lastSold);
  expect(news()).toHaveLength(3);
});

test.each(['refused', 'left without an answer'] as const)(
  'a subscription is renewed for its holder after somebody else was %s by the store',
  async (answer) => {
    await signIn('ada');
    await press(KIDS, 'buy');
    await signIn('ben');
    buyer.hearOfSubscription = () => new Promise(() => undefined);
    purchaseProduct(KIDS);
    await settle();
    if (answer === 'refused') sendEvent('RNZelStoreKit', 'purchaseFailed', { error: { code: 0 } });
    await settle();
    await signIn('ada');
    await renew(KIDS);
    expect(news().filter(([name]) => name === 'onPurchaseSuccess')).toHaveLength(2);
  },
);

test('what one person has paid for and not got stays his when the next one asks for the same and is sold that', async () => {
  await signIn('ada');
  shop.choose({ scene: ['failing'], only: 'processTransactions' });
  await press(SPORTS_DAY, 'buy');
  shop.choose();
  await signIn('ben');
  buyer.confirm = () => new Promise(() => undefined);
  purchaseProduct(SPORTS_DAY);
  await settle();
  await sell(SPORTS_DAY, getPurchases()[0]!.transactionIdentifier);
  expect(getPurchases()).toEqual([expect.objectContaining({ state: 'paid' })]);
  await signIn('ada');
  expect(getPurchases()).toEqual([expect.objectContaining({ state: 'finished' })]);
});

test.each([
  ['', false],
  [', also on a full device', true],
])('whoever pays once the bank has asked back gets the pass, and not who had it before%s', async (_, isFull) => {
  await signIn('ada');
  purchaseProduct(SPORTS_DAY);
  await settle();
  await signIn('ben');
  const store = jest.spyOn(AsyncStorage, 'setItem');
  if (isFull) store.mockRejectedValue(new Error('The device is full'));
  await press(SPORTS_DAY, 'fail');
  await sell(SPORTS_DAY);
  store.mockRestore();
  expect(stateOf()).toBe('PURCHASED');
  expect(news().map(([method]) => method)).toEqual(['onPurchaseSuccess', 'onPurchaseError', 'onPurchaseSuccess']);
});

test('whoever is sent away to enter a new card gets the pass then, and not who held it before', async () => {
  await signIn('ada');
  await press(KIDS, 'buy');
  await signIn('ben');
  await press(KIDS, 'cancel');
  await sell(KIDS);
  expect(stateOf()).toBe('PURCHASED');
});

test('what the bank allows only after its buyer has left waits for him, and isn’t for who had the pass before', async () => {
  await signIn('ada');
  await press(SPORTS_DAY, 'buy');
  await signIn('ben');
  await press(SPORTS_DAY, 'fail');
  await signIn('ada');
  const told = news().length;
  const late = `late ${Math.random()}`;
  await sell(SPORTS_DAY, late);
  expect(news()).toHaveLength(told);
  await signIn('ben');
  await sell(SPORTS_DAY, late);
  expect(news().slice(told)).toEqual([['onPurchaseSuccess', { passName: 'Sports Day' }]]);
});

test('what one person has paid for and not got isn’t given to the next who wants it', async () => {
  await signIn('ada');
  shop.choose({ scene: ['failing'], only: 'processTransactions' });
  purchaseProduct(KIDS);
  await settle();
  shop.choose();
  await signIn('ben');
  // The store has sold the subscription already, and says so.
  purchaseProduct(KIDS);
  await settle();
  expect(getPurchases()).toEqual([expect.objectContaining({ state: 'paid' })]);
  await signIn('ada');
  expect(getPurchases()).toEqual([expect.objectContaining({ state: 'finished' })]);
  expect(device.callsOf('RNZelStoreKit.purchaseProduct')).toHaveLength(2);
});

test('while somebody signs in, nothing that was paid for is handed over', async () => {
  await signIn('ada');
  shop.choose({ scene: ['failing'], only: 'processTransactions' });
  purchaseProduct(KIDS);
  await settle();
  shop.choose();
  await beginWork('sign-in');
  show();
  // The store can tell of it by itself, too.
  await sell(KIDS, getPurchases()[0]!.transactionIdentifier);
  expect(getPurchases()).toEqual([expect.objectContaining({ state: 'paid' })]);
  await endWork('sign-in');
  await settle();
  expect(getPurchases()).toEqual([expect.objectContaining({ state: 'finished' })]);
});

test('what is sold while nobody is signed in, as after a mistyped password, waits until its buyer is', async () => {
  await signIn('ada');
  await press(KIDS, 'ask');
  const nobody = jest.spyOn(nativeModules.RNUserCredentialStorage, 'isSignedIn').mockResolvedValue(false);
  approve(getPurchases()[0]!);
  await settle();
  nobody.mockRestore();
  expect([sent('processTransactions'), news()]).toEqual([0, []]);
  await signIn('ada');
  expect(news()).toEqual([['onPurchaseSuccess', { passName: 'Kids' }]]);
});

test('a store that falls silent keeps nobody waiting, and its late answer still counts', async () => {
  const patience = jest.replaceProperty(PATIENCE, 'appStore', 1000 as never);
  let decide = (_: 'buy') => {};
  buyer.confirm = () => new Promise((resolve) => (decide = resolve));
  const below = show();
  purchaseProduct(KIDS);
  await settle();
  expect(stateOf()).toBe('PURCHASING');
  await act(() => new Promise((resolve) => setTimeout(resolve, 1100)));
  patience.restore();
  // Nor does a screen that is opened now wait for it, and something else can be bought.
  expect([stateOf(below), stateOf(show())]).toEqual(['IDLE', 'IDLE']);
  await press(SPORTS_DAY, 'buy');
  expect(stateOf()).toBe('PURCHASED');
  decide('buy');
  await settle();
  expect(news().map(([, news]) => news)).toEqual([{ passName: 'Sports Day' }, { passName: 'Kids' }]);
});

test('what one person has paid for stays his when the store then refuses something else', async () => {
  await signIn('ada');
  shop.choose({ scene: ['failing'], only: 'processTransactions' });
  purchaseProduct(KIDS);
  await settle();
  sendEvent('RNZelStoreKit', 'purchaseFailed', { error: { code: 0 } });
  await settle();
  shop.choose();
  await signIn('ben');
  expect(getPurchases()).toEqual([expect.objectContaining({ state: 'paid' })]);
  await signIn('ada');
  expect(getPurchases()).toEqual([expect.objectContaining({ state: 'finished' })]);
});

test('a store that doesn’t hear of the end, and tells of the purchase again, closes no further screen', async () => {
  const finish = jest.spyOn(nativeModules.RNZelStoreKit, 'finishTransaction').mockRejectedValueOnce(new Error('Busy'));
  show();
  purchaseProduct(KIDS);
  await settle();
  screen.unmount();
  show();
  await settle();
  finish.mockRestore();
  expect(stateOf()).toBe('IDLE');
  expect(news()).toEqual([['onPurchaseSuccess', { passName: 'Kids' }]]);
  expect(getPurchases()).toEqual([expect.objectContaining({ state: 'finished' })]);
});

test('what is being granted slowly isn’t offered meanwhile, and is one purchase however often the store tells of it', async () => {
  const patience = jest.replaceProperty(PATIENCE, 'appStore', 100 as never);
  const { isHeld, letGo } = holdAnswers('/processTransactions');
  show();
  purchaseProduct(SPORTS_DAY);
  await act(() => isHeld);
  const { transactionIdentifier } = getPurchases()[0]!;
  await sell(SPORTS_DAY, transactionIdentifier);
  await act(() => new Promise((resolve) => setTimeout(resolve, 200)));
  patience.restore();
  expect(stateOf()).toBe('PURCHASING');
  letGo();
  await settle();
  await sell(SPORTS_DAY, transactionIdentifier);
  expect(news()).toEqual([['onPurchaseSuccess', { passName: 'Sports Day' }]]);
  expect(sent('processTransactions')).toBe(1);
});

test('what one person has paid for isn’t granted to the next, who signs in while the device notes whose it is', async () => {
  await signIn('ada');
  const write = AsyncStorage.setItem.bind(AsyncStorage);
  let goOn = () => {};
  const isFree = new Promise<void>((resolve) => (goOn = resolve));
  const writing = jest.spyOn(AsyncStorage, 'setItem').mockImplementation(async (key, text) => {
    if (key.includes(STORAGE_KEY.PASS_UNFINISHED_PREFIX)) await isFree;
    return write(key, text);
  });
  purchaseProduct(SPORTS_DAY);
  await settle();
  await signIn('ben');
  goOn();
  await settle();
  writing.mockRestore();
  expect(getPurchases()).toEqual([expect.objectContaining({ state: 'paid' })]);
  await signIn('ada');
  expect(getPurchases()).toEqual([expect.objectContaining({ state: 'finished' })]);
});

test.each<[string, Parameters<typeof unfinished.keep>[1], finished: string[][]]>([
  ['the store could not finish in an earlier run is finished now, and nobody is told of it again', true, [['earlier']]],
  ['somebody else has paid for in an earlier run waits for him', ['somebody else'], []],
])('what %s', async (_, buyer, finished) => {
  await unfinished.keep('earlier', buyer);
  await signIn('ada');
  sendEvent('RNZelStoreKit', 'purchasing', undefined);
  await sell(SPORTS_DAY, 'earlier');
  expect([stateOf(), news()]).toEqual(['IDLE', []]);
  expect(sent('processTransactions')).toBe(0);
  expect(device.callsOf('RNZelStoreKit.finishTransaction')).toEqual(finished);
  expect(await unfinished.read('earlier')).toEqual(buyer === true ? null : buyer);
});

test('storage that never answers costs nobody a purchase', async () => {
  const patience = jest.replaceProperty(PATIENCE, 'host', 10 as never);
  const never = new Promise<never>(() => undefined);
  const silent = [jest.spyOn(AsyncStorage, 'getItem'), jest.spyOn(AsyncStorage, 'setItem')];
  for (const method of silent) method.mockReturnValue(never);
  show();
  purchaseProduct(KIDS);
  await act(() => new Promise((resolve) => setTimeout(resolve, 200)));
  await settle();
  for (const method of silent) method.mockRestore();
  patience.restore();
  expect(stateOf()).toBe('PURCHASED');
  expect(getPurchases()).toEqual([expect.objectContaining({ state: 'finished' })]);
});
