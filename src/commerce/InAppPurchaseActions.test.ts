import { changeAnswers } from '../../test/changeAnswers';
import { simulateDevice } from '../../test/device';
import { openShop } from '../../test/shop';
import { PATIENCE } from '../foundation/patience';
import { ServiceLocator } from '../foundation/ServiceLocator';
import { host } from '../host/host';
import { changeUser } from '../identity/currentUser';
import { fetchMenuSuccess } from '../state/menu';
import type { CatalogueProductRecord } from '../state/products';
import type { CategoryPromotionRecord } from '../state/promotions';
import { forgetUser, getStore } from '../state/store';
import {
  fetchInAppPurchaseDataForAppleBilling,
  fetchInAppPurchaseDataForQorTvBilling,
  filterProductsForTrialSubscription,
} from './InAppPurchaseActions';
import { fetchPriceBasketForProducts } from './ownBilling/fetchPriceBasketForProducts';
import { submitPurchaseBasketWithProduct } from './ownBilling/submitPurchaseBasketWithProduct';
import { loadPurchaseData } from './commerceAccount';
import { fetchPasses } from './PassListActions';

const device = simulateDevice();
beforeEach(() => openShop(device));
afterEach(() => {
  jest.restoreAllMocks();
  return device.settle();
});

const state = () => getStore().getState();
const loadAppStore = () => getStore().dispatch(fetchInAppPurchaseDataForAppleBilling());

test('the app store’s passes stand by category, with its prices and the texts of the first', async () => {
  await Promise.all([loadAppStore(), loadAppStore()]);
  const categories = state().promotions.promotions as CategoryPromotionRecord[];
  expect(categories.map(({ category, productIds }) => [category, productIds.length])).toEqual([
    ['ENTERTAINMENT', 1],
    ['MOVIES', 1],
    ['SPORTS', 2],
    ['KIDS', 1],
    ['HD', 1],
  ]);
  expect(categories[2]).toMatchObject({ promotionName: 'Sports', widgetTitle: 'Coastal League: Tamar v Solway' });
  expect(categories[1]!.passList[0]).toMatchObject({
    productId: 'qortv.movies.month.subs.01',
    id: 'pass-movies-trial',
    priceData: {
      formattedPrice: '£11.99',
      duration: 'P1M',
      recurring: true,
      introductoryPriceInfo: { isFreeTrial: true, introductoryDuration: 7 },
    },
  });
  expect([...device.requests].filter(({ url }) => url.includes('promotions'))).toHaveLength(1);
});

test.each([
  ['has nothing to say', Promise.resolve(null)],
  ['never answers', new Promise<never>(() => undefined)],
])('a store that %s leaves an error, and no offers of before', async (_, answer) => {
  await loadAppStore();
  const patience = jest.replaceProperty(PATIENCE, 'appStore', 100 as never);
  jest.spyOn(host.RNZelStoreKit, 'fetchProducts').mockReturnValueOnce(answer);
  await loadAppStore();
  patience.restore();
  expect(state().promotions).toEqual({ promotions: [], loading: false, error: true });
  expect(state().storeKit).toMatchObject({ products: {}, loading: false, error: true });
});

test.each([
  ['is missing', 404, 0, ''],
  ['comes late', 200, 1000, 'late'],
])('a category whose picture %s is on sale all the same', async (_, status, delay, picture) => {
  jest.replaceProperty(PATIENCE, 'standIn', 300 as never);
  const answer = new Response('[{"imageUrl":"late"}]', { status });
  const send = globalThis.fetch;
  globalThis.fetch = ((url: string, options) =>
    url.includes('widgets/pass-sports')
      ? new Promise((resolve) => setTimeout(() => resolve(answer), delay))
      : send(url, options)) as typeof fetch;
  await loadAppStore();
  const getCategories = () => state().promotions.promotions as CategoryPromotionRecord[];
  expect(getCategories()).toHaveLength(5);
  expect(getCategories()[2]).toMatchObject({ productIds: { length: 2 }, promoImageUrl: '', widgetTitle: null });
  // It takes its place when it comes.
  await new Promise((resolve) => setTimeout(resolve, delay));
  expect(getCategories()[2]!.promoImageUrl).toBe(picture);
});

test.each([
  ['answer', false],
  ['failure', true],
])('a late %s of the app store leaves the offers of whoever the service bills', async (_, isFailure) => {
  const fetchProducts = host.RNZelStoreKit.fetchProducts.bind(host.RNZelStoreKit);
  let answer = () => undefined as unknown;
  jest.spyOn(host.RNZelStoreKit, 'fetchProducts').mockImplementationOnce(async (ids) => {
    await new Promise((resolve) => (answer = () => resolve(undefined)));
    return isFailure ? null : fetchProducts(ids);
  });
  const late = loadAppStore();
  await getStore().dispatch(fetchInAppPurchaseDataForQorTvBilling('SPORTS'));
  const { promotions } = state().promotions;
  answer();
  await late;
  expect(state().promotions).toEqual({ promotions, loading: false, error: false });
  await loadAppStore();
  expect(state().promotions.promotions).toHaveLength(5);
});

test.each<[what: string, load: () => Promise<unknown>, isFailure: boolean]>([
  ['offers', () => getStore().dispatch(fetchInAppPurchaseDataForQorTvBilling('KIDS')), false],
  ['missing offers', () => getStore().dispatch(fetchInAppPurchaseDataForQorTvBilling('KIDS')), true],
  ['passes', () => getStore().dispatch(fetchPasses()), false],
  ['missing passes', () => getStore().dispatch(fetchPasses()), true],
  ['prices', () => fetchPriceBasketForProducts('pass-sports'), false],
])('late %s of the last user don’t reach the next', async (_, load, isFailure) => {
  await getStore().dispatch(fetchInAppPurchaseDataForQorTvBilling('SPORTS'));
  const send = globalThis.fetch;
  let answer = () => undefined as unknown;
  const userHasChanged = new Promise((resolve) => (answer = () => resolve(undefined)));
  const asked = new Promise((resolve) => {
    globalThis.fetch = (async (url: string, options) => {
      resolve(undefined);
      await userHasChanged;
      return isFailure ? new Response('{}', { status: 500 }) : send(url, options);
    }) as typeof fetch;
  });
  const late = load().catch(() => undefined);
  await asked;
  changeUser();
  getStore().dispatch(forgetUser());
  const next = state();
  answer();
  await late;
  expect(state()).toEqual(next);
});

test('offers whose user has gone, as after a mistyped password, don’t seem to load for ever', async () => {
  const load = getStore().dispatch(fetchInAppPurchaseDataForQorTvBilling('KIDS'));
  changeUser();
  await load.catch(() => undefined);
  expect(state().products.loading).toBe(false);
});

test('a start doesn’t replace the passes that the host has listed already', async () => {
  await getStore().dispatch(fetchInAppPurchaseDataForQorTvBilling('SPORTS'));
  const { products } = state().products;
  await loadPurchaseData();
  await device.settle();
  expect(state().products.products).toBe(products);
});

test('a slow answer from before an order doesn’t take away the pass that it has brought', async () => {
  await getStore().dispatch(fetchInAppPurchaseDataForQorTvBilling('KIDS'));
  const send = globalThis.fetch;
  let isFirst = true;
  globalThis.fetch = (async (url: string, options) => {
    const isSlow = isFirst && url.includes('availableproducts');
    if (isSlow) isFirst = false;
    const answer = await send(url, options);
    if (isSlow) await new Promise((resolve) => setTimeout(resolve, 300));
    return answer;
  }) as typeof fetch;
  const earlier = getStore().dispatch(fetchPasses());
  while (isFirst) await new Promise((resolve) => setTimeout(resolve, 1));
  await submitPurchaseBasketWithProduct('pass-kids');
  await earlier;
  await device.settle();
  expect(state().passList.passList).toHaveLength(2);
});

test('nobody waits for an earlier load of the passes, which may hang since a tunnel', async () => {
  await getStore().dispatch(fetchPasses());
  const send = globalThis.fetch;
  let answer!: (answer: Response) => void;
  globalThis.fetch = () => new Promise((resolve) => (answer = resolve));
  const late = getStore().dispatch(fetchPasses());
  while (!answer) await new Promise((resolve) => setTimeout(resolve, 1));
  globalThis.fetch = send;
  const isLoaded = getStore().dispatch(fetchPasses());
  expect(await Promise.race([isLoaded, new Promise((end) => setTimeout(end, 1000))])).toBe(true);
  answer(new Response('{}', { status: 500 }));
  expect(await late).toBe(true);
  expect(state().passList).toMatchObject({ loading: false, passList: { length: 1 } });
});

test('a pass has a shortcut to its section on the home screen', async () => {
  const menus = [
    { sectionNavigation: 'HOME', title: 'Home' },
    { sectionNavigation: 'ENTERTAINMENT', title: 'Series' },
  ];
  getStore().dispatch(fetchMenuSuccess({ menus } as never, 0));
  await getStore().dispatch(fetchPasses());
  expect(device.callsOf('RNSettingCommunicator.addDynamicShortcutItem')).toEqual([
    [{ sectionNavigation: 'ENTERTAINMENT', type: 'qortv.appshortcut.dynamic', localizedTitle: 'Series' }],
  ]);
});

test('who asks for a price before the start keeps nobody from seeing his passes after it', async () => {
  ServiceLocator.reset();
  await expect(fetchPriceBasketForProducts('pass-sports')).rejects.toThrow('not registered');
  await openShop(device);
  expect(await getStore().dispatch(fetchPasses())).toBe(true);
  expect(state().passList.passList).toHaveLength(1);
});

test('an empty entry in a list costs only itself', async () => {
  changeAnswers(/availableproducts|query/, (text) =>
    text.replaceAll(/"(products|currentEntitlements|data)":\[/g, '"$1":[null,'),
  );
  expect(await getStore().dispatch(fetchInAppPurchaseDataForQorTvBilling('SPORTS'))).toHaveLength(2);
  await getStore().dispatch(fetchPasses());
  expect(state().passList.passList).toHaveLength(1);
  await loadAppStore();
  expect(state().promotions.promotions).toHaveLength(5);
});

test('a trial of the add-on is none of another pass', () => {
  const offer = (category: string, item_type: string) => ({ category, item_type, available: true });
  const products = [offer('SPORTS', 'MONTHLY_SUBSCRIPTION'), offer('HD', 'TRIAL_SUBSCRIPTION')] as unknown;
  expect(filterProductsForTrialSubscription(products as CatalogueProductRecord[], 'SPORTS')).toMatchObject([
    { category: 'SPORTS' },
  ]);
});

test('of two loads of the service’s passes the one asked for last stays, and then what others don’t replace', async () => {
  const load = (classification: string) => getStore().dispatch(fetchInAppPurchaseDataForQorTvBilling(classification));
  const [sports, movies] = await Promise.all([load('SPORTS'), load('MOVIES')]);
  expect([sports.length, movies.length]).toEqual([2, 1]);
  const getCategories = () => state().products.products.map(({ category }) => category);
  expect(getCategories()).toEqual(['MOVIES', 'HD']);
  await load('KIDS');
  expect(getCategories()).toEqual(['KIDS', 'HD', 'MOVIES']);
});
