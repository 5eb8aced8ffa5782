import AsyncStorage from '@react-native-async-storage/async-storage';
import { changeAnswers } from '../../test/changeAnswers';
import { simulateDevice } from '../../test/device';
import { openShop } from '../../test/shop';
import { nativeModules } from '../../simulator/nativeModules';
import { products } from '../../simulator/products';
import type { Settings } from '../../simulator/settings';
import { getPaymentConfiguration, getPaymentManagerService } from '../commerce/ownBilling/paymentManager';
import { PATIENCE } from '../foundation/patience';
import { setInitialNetworkState } from '../foundation/NetworkUtil';
import { OttTokenStorage } from '../foundation/storage/OttTokenStorage';
import { Preferences } from '../foundation/storage/Preferences';
import type { Territory } from '../host/contract';
import type { PriceBasketRecord } from '../host/records/passes';
import { changeUser } from '../identity/currentUser';
import { renewUserToken } from '../identity/renewUserToken';
import { labelState } from '../labels/getLabel';
import { initialise as initialiseLabels } from '../labels/LabelService';
import { fetchPromotionsSuccess } from '../state/promotions';
import { getStore, resetStore } from '../state/store';
import { JSInAppPurchaseModule } from './JSInAppPurchaseModule';

const device = simulateDevice();
const SPORTS = 'pass-sports';
const SPORTS_DAY = 'pass-sports-day';
const MOVIES_TRIAL = 'pass-movies-trial';
const KAVOR = 'pass-kavor';
type Method = keyof typeof JSInAppPurchaseModule;

let shop: Awaited<ReturnType<typeof openShop>>;
const open = async (settings?: Partial<Settings>) => {
  shop = await openShop(device, settings);
};
beforeEach(() => open());
afterEach(async () => {
  jest.restoreAllMocks();
  await device.settle();
});

/** What the host is answered: one of the two, once. */
async function ask(method: Method, ...args: unknown[]) {
  device.calls.length = 0;
  await (JSInAppPurchaseModule[method] as (...args: unknown[]) => Promise<void>)('r1', ...args);
  const answers = device.calls.filter(({ module, args }) => module === 'RNRequestDispatcher' && args[0] === 'r1');
  expect(answers).toHaveLength(1);
  return answers[0]!.args[1] as { result?: unknown; errorCode?: string };
}
const order = (...args: unknown[]) => ask('submitPriceBasketData', ...args);

/** The bodies of the orders that went out. */
const orders = () =>
  [...device.requests]
    .filter(({ url }) => url.endsWith('/order'))
    .map(({ body }) => JSON.parse(body as string) as Record<string, unknown>);

const report = () =>
  device.calls.filter(({ module }) => module === 'RNAnalytics').map(({ method, args }) => [method, args.at(-1)]);

describe('the passes on sale', () => {
  test('come with their texts', async () => {
    expect(await ask('getPassesByClassification', 'SPORTS')).toMatchObject({
      result: [
        {
          productId: SPORTS,
          passName: 'Sports',
          buttonText: '£33.99 per month',
          recurringTypeText: 'Cancel anytime',
          priceData: { recurring: true, durationCode: 'P1M', duration: 0 },
        },
        {
          productId: 'pass-sports-day',
          buttonText: '£11.98',
          recurringTypeText: 'One-off payment',
          priceData: { recurring: false, durationCode: 'P1D', duration: 1 },
        },
      ],
    });
  });

  test('a trial tells of its days, if not of whole months, and shows the price that follows', async () => {
    expect(await ask('getPassesByClassification', 'MOVIES')).toMatchObject({
      result: [{ buttonText: '£11.99 per month', recurringTypeText: 'Start with a 7 day free trial' }],
    });
    jest.replaceProperty(products.find(({ business_id }) => business_id === MOVIES_TRIAL)!, 'duration', 'P1M');
    expect(await ask('getPassesByClassification', 'MOVIES')).toMatchObject({
      result: [{ recurringTypeText: 'Cancel anytime' }],
    });
  });

  test('whoever BT has brought is shown what BT sells', async () => {
    changeAnswers(/availableproducts$/, (text) => text.replaceAll('"partner":"QORTV"', '"partner":"BT"'));
    expect(await ask('getPassesByClassification', 'SPORTS')).toMatchObject({ result: [{ productId: SPORTS }] });
  });

  test('a pass that the user holds is no longer on sale', async () => {
    expect(await ask('getPassesByClassification', 'ENTERTAINMENT')).toEqual({
      title: 'No memberships found',
      message: 'Error when fetching passes',
      errorCode: 'ERROR_FETCHING_PASSES',
    });
  });

  test.each([
    ['500 COM_1', 'COM_1'],
    ['page', '200'],
    ['lost', '0'],
  ])('an answer "%s" is told with its code', async (failure, errorCode) => {
    shop.choose({ scene: ['failing'], failure, only: 'availableproducts' });
    expect(await ask('getPassesByClassification', 'SPORTS')).toEqual({
      title: "We couldn't load the memberships",
      message: `Please try again later. (Error code ${errorCode})`,
      errorCode,
    });
  });
});

describe('until the label service has answered once', () => {
  const SHOWN = /text$|amount$|^title$|^message$/i;
  /** The texts of an answer that people see. */
  const textsOf = (answer: object): string[] =>
    Object.entries(answer).flatMap(([name, value]: [string, unknown]) => {
      if (SHOWN.test(name)) return value as string | string[];
      return typeof value === 'object' && value ? textsOf(value) : [];
    });

  test.each<Territory>(['GB', 'IE', 'DE', 'IT'])('all that is sold has words in %s', async (territory) => {
    Object.assign(labelState, { fallbackLabels: undefined, remoteLabels: undefined });
    shop.choose({ territory, build: 'release', scene: ['failing'], only: '/labels' });
    await initialiseLabels();
    shop.choose({ territory, build: 'release' });
    const answers = [
      await ask('getPassesByClassification', 'SPORTS'),
      await ask('getPassesByClassification', 'MOVIES'),
      await ask('fetchPriceBasketData', MOVIES_TRIAL),
      await ask('fetchPriceBasketData', null, KAVOR),
      await ask('getPassesByClassification', 'ENTERTAINMENT'),
      await order('unknown', null, null),
    ];
    const texts = answers.flatMap(textsOf);
    expect(texts.length).toBeGreaterThan(20);
    expect(texts.filter((text) => !text || text !== text.trim())).toEqual([]);
  });
});

describe('the price', () => {
  beforeEach(() => ask('getPassesByClassification', 'SPORTS'));
  const price = async (...args: unknown[]) => (await ask('fetchPriceBasketData', ...args)).result;

  test('of a pass comes with the offer of the add-on', async () => {
    expect(await price(SPORTS)).toMatchObject({
      isKavorOnlyPurchase: false,
      pointOfSaleAmount: '£33.99 per month',
      nextRenewalAmount: '£33.99 per month',
      passName: 'Sports',
      productId: SPORTS,
      staticId: 'SPORTS_MONTH',
      isPinRequired: false,
      isTrialProduct: false,
      purchaseButtonText: 'Subscribe now',
      kavorData: { productId: KAVOR, purchaseText: 'Add to order', recurringTypeText: '£5 per month' },
    });
  });

  const FAILURE = { title: "We couldn't complete your purchase" };
  test.each([
    ['null', 'a failure', FAILURE],
    ['""', 'a failure', FAILURE],
    ['"33,99"', 'a failure', FAILURE],
    ['"0.00"', 'nothing to pay', { result: { pointOfSaleAmount: 'Free', isTrialProduct: false } }],
  ])('that the service names as %s is %s', async (amount, _, answered) => {
    changeAnswers(/charges$/, (text) => text.replace('"33.99"', amount));
    expect(await ask('fetchPriceBasketData', SPORTS)).toMatchObject(answered);
  });

  test('of a one-off pass has no months in it, beside the add-on only those to come', async () => {
    const oneOff = await price(SPORTS_DAY);
    expect(oneOff).toMatchObject({ pointOfSaleAmount: '£11.98', purchaseButtonText: 'Buy now' });
    const both = await price(SPORTS_DAY, KAVOR);
    expect(both).toMatchObject({
      isKavorOnlyPurchase: false,
      pointOfSaleAmount: '£16.98',
      nextRenewalAmount: '£5.00 per month',
      purchaseButtonText: 'Subscribe now',
    });
    expect(both).not.toHaveProperty('termsText', (oneOff as PriceBasketRecord).termsText);
  });

  test.each<[when: string, change: () => unknown]>([
    ['another category was listed', () => ask('getPassesByClassification', 'MOVIES')],
    ['the app has started anew', () => resetStore({ keepsUser: true })],
  ])('is still that of a one-off pass when %s, and can be paid', async (_, change) => {
    await change();
    expect(await price(SPORTS_DAY)).toMatchObject({ pointOfSaleAmount: '£11.98', staticId: 'SPORTS_PASS_DAY' });
    await change();
    expect(await order(SPORTS_DAY, null, null)).toHaveProperty('result.orderId');
  });

  test.each<[Territory, string]>([
    ['IE', '€33.99 per month'],
    ['DE', '€33.99 pro Monat'],
  ])('is in euros in %s', async (territory, pointOfSaleAmount) => {
    await open({ territory });
    expect(await price(SPORTS)).toMatchObject({ pointOfSaleAmount, priceData: { formattedPrice: '€33.99' } });
  });

  test('of the add-on alone', async () => {
    expect(await price(null, KAVOR)).toMatchObject({
      isKavorOnlyPurchase: true,
      staticId: '',
      priceData: {},
      kavorData: { productId: KAVOR, purchaseText: '£5 per month', cancelText: 'No thanks' },
    });
  });

  test('of the add-on comes with its offer also when no offers were loaded', async () => {
    await open();
    expect(await price(null, KAVOR)).toMatchObject({ passName: 'Kavor', kavorData: { productId: KAVOR } });
    expect(await order(null, KAVOR, null)).toHaveProperty('result.orderId');
  });

  test('of a trial is nothing at first', async () => {
    await ask('getPassesByClassification', 'MOVIES');
    expect(await price(MOVIES_TRIAL)).toMatchObject({
      isTrialProduct: true,
      pointOfSaleAmount: 'Free',
      nextRenewalAmount: '£11.99 per month',
    });
    expect(await price(MOVIES_TRIAL, KAVOR)).toMatchObject({
      isTrialProduct: true,
      pointOfSaleAmount: '£5.00 per month',
      nextRenewalAmount: '£16.99 per month',
    });
  });

  test('stands also where the add-on is described in part only', async () => {
    const { promotions } = getStore().getState().promotions;
    const partial = promotions.map((offer) =>
      'attributes' in offer && offer.attributes?.businessId === KAVOR
        ? { ...offer, attributes: { ...offer.attributes, price: [] } }
        : offer,
    );
    getStore().dispatch(fetchPromotionsSuccess(partial as typeof promotions));
    expect(await price(SPORTS)).toMatchObject({ passName: 'Sports', kavorData: null });
  });

  test('comes without the offer of an add-on that the user has, whatever the service advises', async () => {
    await order(null, KAVOR, null);
    await device.settle();
    const advice = [{ advice_code: 'DROV_ADV_901', reference_ids: [KAVOR] }];
    changeAnswers(/charges$/, (text) => JSON.stringify({ ...(JSON.parse(text) as object), advice }));
    // What he has is not known yet.
    resetStore();
    expect(await price(SPORTS)).toMatchObject({ passName: 'Sports', kavorData: null });
    expect(await price(null, KAVOR)).toMatchObject({ kavorData: { purchaseText: '£5 per month' } });
  });

  test('doesn’t wait for long for a service that keeps silent about the passes held, and offers no add-on', async () => {
    jest.replaceProperty(PATIENCE, 'passesHeld', 300 as never);
    const send = globalThis.fetch;
    let end = () => undefined as unknown;
    globalThis.fetch = ((url: string, options) =>
      url.endsWith('/availableproducts')
        ? new Promise((_, reject) => (end = () => reject(new TypeError('Network request failed'))))
        : send(url, options)) as typeof fetch;
    const pricing = price(SPORTS);
    const isThere = await Promise.race([pricing, new Promise((resolve) => setTimeout(resolve, 3000))]);
    end();
    expect(isThere).toMatchObject({ passName: 'Sports', kavorData: null });
  });

  test('comes also while the service can’t say whether a PIN is needed', async () => {
    shop.choose({ scene: ['failing'], only: 'pinrequired' });
    expect(await price(SPORTS)).toMatchObject({ passName: 'Sports', isPinRequired: false });
  });

  test('an outage is told by its status, and not reported', async () => {
    shop.choose({ scene: ['failing'], failure: '503', only: 'charges' });
    expect(await ask('fetchPriceBasketData', SPORTS)).toEqual({
      title: "We couldn't complete your purchase",
      message: 'Please try again later. (Error code 503)',
      statusCode: 503,
    });
    expect(report()).toEqual([]);
  });

  test.each([
    ['page', '200', '-1'],
    ['cut', '200', '-1'],
    ['500 COM_90003', 'COM_90003', 'COM_90003'],
  ])('an answer "%s" is no price, and is reported', async (failure, errorCode, reportedCode) => {
    shop.choose({ scene: ['failing'], failure, only: 'charges' });
    expect(await ask('fetchPriceBasketData', SPORTS)).toMatchObject({ errorCode });
    expect(report()[0]![1]).toMatch(`QorTVBilling|PassesPriceBasket|${reportedCode}|`);
  });
});

describe('an order', () => {
  beforeEach(() => ask('getPassesByClassification', 'SPORTS'));

  test('brings the pass, and the host is told', async () => {
    expect(await order(SPORTS, KAVOR, null)).toEqual({
      result: { orderId: 'order-3', paymentTransactionId: 'payment-3' },
    });
    expect(device.callsOf('RNInAppPurchase.onPurchaseSuccess')).toEqual([[{ passName: 'Sports with Kavor' }]]);
    expect(orders()).toEqual([
      {
        products: [
          { id: SPORTS, quantity: 1 },
          { id: KAVOR, quantity: 1 },
        ],
        purchaseType: 'EXISTING_CUSTOMER_PURCHASE',
        payment: { amountAuthorised: '38.99', email: null },
      },
    ]);
    await device.settle();
    const { passList, isUserKavorEntitled } = getStore().getState().passList;
    const isHdOpen = await Preferences.getBoolean(Preferences.Keys.HdEntitlement);
    expect([passList?.length, isUserKavorEntitled, isHdOpen]).toEqual([3, true, true]);
  });

  test('takes a PIN and a 3-D Secure challenge', async () => {
    await open({ scene: ['payment-pin', '3d-secure'] });
    await ask('getPassesByClassification', 'SPORTS');
    expect(await ask('fetchPriceBasketData', SPORTS)).toMatchObject({ result: { isPinRequired: true } });
    expect(await order(SPORTS, null, '9999')).toMatchObject({ errorCode: 'COM_00007' });
    const challenge = await order(SPORTS, null, '1234');
    expect(challenge).toMatchObject({
      result: { '3DSecureAuthorisationDetails': { reference: 'simulated-challenge' } },
    });
    // A press in between meets with a challenge of its own.
    void JSInAppPurchaseModule.submitPriceBasketData('r0', SPORTS, null, '1234');
    expect(await order(SPORTS, null, '1234', { paRes: 'x' }, { agent: 'y' })).toMatchObject({
      result: { orderId: 'order-2' },
    });
    expect(orders().at(-1)).toMatchObject({
      payment: { paymentPin: '1234', paymentProtectionResult: { '3DSecureAuthorisationResult': { paRes: 'x' } } },
      browserInfo: { agent: 'y' },
    });
  });

  test('goes out once, also after a double press, however late; each press is answered', async () => {
    device.calls.length = 0;
    const press = (id: string) => JSInAppPurchaseModule.submitPriceBasketData(id, SPORTS, null, null);
    await Promise.all([press('r1'), press('r2')]);
    await press('r3');
    expect(device.callsOf('RNRequestDispatcher.receivedData').map(([id]) => id)).toEqual(['r1', 'r2', 'r3']);
    await device.settle();
    expect(await order(SPORTS, null, null)).toMatchObject({ errorCode: 'ProductNotOnSaleError' });
    expect(orders()).toHaveLength(1);
  });

  test.each<[what: string, passId: string, kavorId: string | null, amount: string]>([
    ['a trial is free', MOVIES_TRIAL, null, '0.00'],
    ['a trial with the add-on costs the add-on', MOVIES_TRIAL, KAVOR, '5.00'],
  ])('for %s', async (_, passId, kavorId, amountAuthorised) => {
    expect(await order(passId, kavorId, null)).toHaveProperty('result.orderId');
    expect(orders()).toMatchObject([{ payment: { amountAuthorised } }]);
  });

  test('for a trial is free as the page says, whatever the service tells of its price', async () => {
    changeAnswers(/charges$/, (text) => text.replace('"0.00"', '"11.99"'));
    expect(await ask('fetchPriceBasketData', MOVIES_TRIAL)).toMatchObject({ result: { pointOfSaleAmount: 'Free' } });
    await order(MOVIES_TRIAL, null, null);
    expect(orders()).toMatchObject([{ payment: { amountAuthorised: '0.00' } }]);
  });

  test('is at the price that the page has said last, also after 3-D Secure and a new start', async () => {
    await open({ scene: ['3d-secure'] });
    await ask('getPassesByClassification', 'SPORTS');
    const { price } = products.find(({ business_id }) => business_id === SPORTS)!;
    jest.replaceProperty(price, 'recurring', 16.99);
    expect(await ask('fetchPriceBasketData', SPORTS)).toMatchObject({
      result: { pointOfSaleAmount: '£16.99 per month' },
    });
    expect(await order(SPORTS, null, null)).toHaveProperty(['result', '3DSecureAuthorisationDetails']);
    resetStore({ keepsUser: true });
    jest.replaceProperty(price, 'recurring', 33.99);
    expect(await order(SPORTS, null, null, { paRes: 'x' })).toMatchObject({ errorCode: 'COM_10002' });
    expect(orders().map(({ payment }) => (payment as { amountAuthorised: string }).amountAuthorised)).toEqual([
      '16.99',
      '16.99',
    ]);
  });

  test('is refused while another one holds a part of it', async () => {
    const first = JSInAppPurchaseModule.submitPriceBasketData('r0', SPORTS, null, null);
    expect(await order(SPORTS, KAVOR, null)).toMatchObject({ errorCode: 'ProductNotOnSaleError' });
    await first;
    expect(await order(SPORTS, KAVOR, null)).toMatchObject({ errorCode: 'ProductNotOnSaleError' });
    expect(orders()).toHaveLength(1);
  });

  test('without an answer can be sent again when the service can no longer be at work on it', async () => {
    shop.choose({ scene: ['failing'], failure: '503', only: '/order' });
    expect(await order(SPORTS, null, null)).toHaveProperty('statusCode', 503);
    shop.choose();
    expect(await order(SPORTS, KAVOR, null)).toMatchObject({ errorCode: 'ProductNotOnSaleError' });
    jest.spyOn(Date, 'now').mockReturnValue(Date.now() + 90_000);
    // Not while nobody can say whether it has brought the pass.
    shop.choose({ scene: ['failing'], only: 'availableproducts' });
    expect(await order(SPORTS, KAVOR, null)).not.toHaveProperty('result');
    shop.choose();
    expect(await order(SPORTS, KAVOR, null)).toHaveProperty('result.orderId');
  });

  test('for what was bought on another device since it was listed is not sent', async () => {
    const client = await getPaymentManagerService();
    const payload = { products: [{ id: SPORTS }], payment: { amountAuthorised: '33.99' } };
    await client.purchaseBasket(getPaymentConfiguration('basket', 'purchaseBasket'), payload);
    expect(await order(SPORTS, null, null)).toMatchObject({ errorCode: 'ProductNotOnSaleError' });
    expect(orders()).toHaveLength(1);
  });

  test('is sent also when the service can’t say what is still on sale', async () => {
    shop.choose({ scene: ['failing'], only: 'availableproducts' });
    expect(await order(SPORTS, null, null)).toHaveProperty('result.orderId');
  });

  test('that the device refused to sign can be sent again at once', async () => {
    const sign = jest.spyOn(nativeModules.RNSignature, 'generateSignature').mockRejectedValue(new Error('Busy'));
    expect(await order(SPORTS, null, null)).toHaveProperty('title');
    sign.mockRestore();
    expect(await order(SPORTS, null, null)).toHaveProperty('result.orderId');
  });

  test.each(['addOttToken', 'getOttToken', 'getOAuthToken'] as const)(
    'has succeeded also on a device that refuses %s once it has the answer, with which another user token comes',
    async (method) => {
      shop.choose({ scene: ['tokens-renewed'] });
      const unlocked = { ...nativeModules.RNUserCredentialStorage } as Record<string, (...args: unknown[]) => unknown>;
      jest
        .spyOn(nativeModules.RNUserCredentialStorage, method)
        .mockImplementation(async (...args) =>
          orders().length ? Promise.reject(new Error('Locked')) : unlocked[method]!(...args),
        );
      expect(await order(SPORTS, null, null)).toHaveProperty('result.orderId');
    },
  );

  test('goes out also on a device whose storage doesn’t answer', async () => {
    const patience = jest.replaceProperty(PATIENCE, 'host', 10 as never);
    jest.spyOn(AsyncStorage, 'getMany').mockReturnValueOnce(new Promise(() => undefined));
    jest.spyOn(AsyncStorage, 'setMany').mockReturnValueOnce(new Promise(() => undefined));
    expect(await order(MOVIES_TRIAL, null, null)).toHaveProperty('result.orderId');
    patience.restore();
  });

  test.each(['503', 'lost'])(
    'that had to wait for a user token in vain (%s) can be sent again at once',
    async (failure) => {
      await OttTokenStorage.deleteValue();
      shop.choose({ scene: ['failing'], failure, only: 'auth/tokens' });
      expect(await order(SPORTS, null, null)).toHaveProperty('title');
      shop.choose();
      expect(await order(SPORTS, null, null)).toHaveProperty('result.orderId');
      expect(orders()).toHaveLength(1);
    },
  );

  test('that was pressed without a connection can be sent as soon as there is one', async () => {
    shop.choose({ network: 'offline' });
    await setInitialNetworkState();
    expect(await order(SPORTS, null, null)).toMatchObject({ errorCode: '0' });
    shop.choose();
    await setInitialNetworkState();
    expect(await order(SPORTS, null, null)).toHaveProperty('result.orderId');
  });

  test('without an answer is remembered also by a full device', async () => {
    jest.spyOn(AsyncStorage, 'setMany').mockRejectedValue(new Error('No room'));
    shop.choose({ scene: ['failing'], failure: '503', only: '/order' });
    expect(await order('pass-kids', null, null)).toHaveProperty('statusCode', 503);
    expect(await order('pass-kids', KAVOR, null)).toMatchObject({ errorCode: 'ProductNotOnSaleError' });
    expect(orders()).toHaveLength(1);
  });

  test('is never sent for whoever has signed in since, nor told to them', async () => {
    const store = AsyncStorage.setMany.bind(AsyncStorage);
    jest.spyOn(AsyncStorage, 'setMany').mockImplementationOnce(async (entries) => {
      changeUser();
      return store(entries);
    });
    expect(await order(SPORTS, null, null)).toHaveProperty('title');
    expect(orders()).toEqual([]);

    const press = (id: string) => JSInAppPurchaseModule.submitPriceBasketData(id, SPORTS_DAY, null, null);
    const first = press('r1');
    while (!orders().length) await new Promise((resolve) => setTimeout(resolve, 1));
    changeUser();
    await Promise.all([first, press('r2')]);
    expect(device.callsOf('RNRequestDispatcher.receivedData').map(([id]) => id)).toEqual(['r1']);
    expect(device.callsOf('RNInAppPurchase.onPurchaseSuccess')).toEqual([]);
    // Who had left before the first one went out is back.
    expect(await order(SPORTS, null, null)).toHaveProperty('result.orderId');
  });

  test.each([
    ['nothing', null, null],
    ['an unknown pass', 'pass-unknown', null],
    ['a pass that the user holds', 'pass-entertainment', null],
    ['a pass with an unknown add-on', SPORTS, 'kavor-unknown'],
  ])('for %s is not sent', async (_, passId, kavorId) => {
    expect(await order(passId, kavorId, null)).toMatchObject({ errorCode: 'ProductNotOnSaleError' });
    expect(orders()).toEqual([]);
  });

  test.each(['lost', 'cut', 'late'])(
    'whose answer is %s has succeeded when the pass is there, with a new user token, and can’t be paid for twice',
    async (failure) => {
      await renewUserToken();
      const token = await OttTokenStorage.getValue();
      shop.choose({ scene: ['failing'], failure, only: '/order' });
      expect(await order(SPORTS, null, null)).toEqual({ result: { orderId: '', paymentTransactionId: '' } });
      expect(device.callsOf('RNInAppPurchase.onPurchaseSuccess')).toEqual([[{ passName: 'Sports' }]]);
      expect(getStore().getState().passList.passList).toHaveLength(2);
      expect([token, null]).not.toContain(await OttTokenStorage.getValue());
      await device.settle();
      shop.choose();
      expect(await order(SPORTS, null, null)).toMatchObject({ errorCode: 'ProductNotOnSaleError' });
      expect(orders()).toHaveLength(1);
    },
  );

  test.each<[failure: string, title: string, errorCode: string, shownCode: string, isReported: boolean]>([
    ['400 COM_10000', 'Your payment was declined', 'COM_10000', 'COM_10000', false],
    ['403 COM_00023', 'You can only buy this in your home country', 'COM_00023', 'COM_00023', false],
    ['400 COM_00033', 'Please check your payment details', 'COM_00033', 'COM_00033', false],
    ['400 COM_00015', "You've already had your free trial", 'COM_00015', 'COM_00015', false],
    ['400 COM_40000', "We couldn't complete your purchase", 'COM_40000', 'COM_40000', false],
    ['400 COM_40000 DROV_WARN_201', "You've already had your free trial", 'DROV_WARN_201', 'DROV_WARN_201', false],
    ['400 COM_40000 DROV_WARN_7', "We couldn't complete your purchase", 'DROV_WARN_7', 'COM_40000', false],
    ['400 COM_77', "We couldn't complete your purchase", 'COM_77', 'COM_77', true],
  ])(
    'refused with "%s" is explained, and can be sent again at once',
    async (failure, title, errorCode, shownCode, isReported) => {
      shop.choose({ scene: ['failing'], failure, only: '/order' });
      const message = `Please try again later. (Error code ${shownCode})`;
      expect(await order(SPORTS, null, null)).toEqual({ title, message, errorCode });
      expect(report().map(([method]) => method)).toEqual(isReported ? ['trackState', 'trackInfoError'] : []);
      shop.choose();
      expect(await order(SPORTS, null, null)).toHaveProperty('result.orderId');
    },
  );
});

test.each([
  [{ scene: ['app-store-customer'] }, true],
  [{}, false],
  [{ scene: ['failing'], only: 'acquired-by' }, true],
] as [Partial<Settings>, boolean][])('the host learns who bills the user: %j', async (settings, isAppStore) => {
  await open(settings);
  expect(await ask('fetchAcquiredByStatus')).toEqual({ result: isAppStore });
});
