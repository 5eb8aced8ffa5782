import { onHostCall } from '../../simulator/nativeModules';
import { products } from '../../simulator/products';
import { simulateDevice } from '../../test/device';
import { beginEvening } from '../../test/evening';
import { openShop } from '../../test/shop';
import { changeUser } from '../identity/currentUser';
import { forgetUser, getStore } from '../state/store';
import { JSInAppPurchaseModule } from '../bridge/JSInAppPurchaseModule';
import type { PriceBasketRecord } from './ownBilling/fetchPriceBasketForProducts';
import type { BillingPassRecord } from './PromotionsAdapter';

const device = simulateDevice();

/** The host's request, as the host's pages make it: nothing where it fails. */
let requests = 0;
function ask<Result>(method: keyof typeof JSInAppPurchaseModule, ...args: unknown[]): Promise<Result | undefined> {
  const requestID = `r${++requests}`;
  return new Promise((resolve) => {
    const stop = onHostCall(({ module, args: [id, answer] }) => {
      if (module !== 'RNRequestDispatcher' || id !== requestID) return;
      stop();
      resolve((answer as { result?: Result }).result);
    });
    void (JSInAppPurchaseModule[method] as (...args: unknown[]) => unknown)(requestID, ...args);
  });
}

type Basket = { passId: string | null; kavorId: string | null };
const idsOf = ({ passId, kavorId }: Basket) => [passId, kavorId].filter((id) => id !== null);

/** Somebody in front of the host's own pages for passes, of which several can be open. */
function customerOf({ pick }: ReturnType<typeof beginEvening>) {
  /** What was pressed for, as the service's list of charges writes it. */
  const confirmed: string[] = [];
  let offers: readonly BillingPassRecord[] = [];
  let pages: Basket[] = [];
  let visit = 0;
  /** By the products: what they cost, as the host was told last. */
  const said = new Map<string, PriceBasketRecord>();
  const saidOf = (basket: Basket) => said.get(idsOf(basket).join())!;

  async function show(basket: Basket): Promise<void> {
    const shownIn = visit;
    const answer = await ask<PriceBasketRecord>('fetchPriceBasketData', basket.passId, basket.kavorId);
    if (!answer || shownIn !== visit) return;
    said.set(idsOf(basket).join(), answer);
    pages = [basket, ...pages].slice(0, 3);
  }
  async function order(basket?: Basket, proof: object | null = null): Promise<void> {
    if (!basket) return;
    const orderedIn = visit;
    const names = idsOf(basket).map((id) => products.find(({ business_id }) => business_id === id)!.name);
    const { pointOfSaleAmount } = saidOf(basket);
    const amount = pointOfSaleAmount === 'Free' ? '0.00' : /[\d.]+/.exec(pointOfSaleAmount)![0];
    confirmed.push(`${names.join(' and ')}: ${amount} GBP`);
    const answer = await ask<object>('submitPriceBasketData', basket.passId, basket.kavorId, null, proof);
    if (orderedIn !== visit) return;
    if (answer && '3DSecureAuthorisationDetails' in answer) await order(basket, { confirmed: true });
    // What has failed is often tried again.
    if (!answer && pick([true, true, false])) await order(basket);
  }
  async function buy(passId: string): Promise<void> {
    await show({ passId, kavorId: null });
    await order({ passId, kavorId: null });
  }
  const presses = {
    async list() {
      offers = (await ask('getPassesByClassification', pick(['SPORTS', 'MOVIES', 'KIDS', 'HD']))) ?? offers;
    },
    choose: () => show({ passId: pick(offers)?.productId ?? 'pass-sports', kavorId: null }),
    async addKavor() {
      const basket = pick(pages);
      const kavorId = basket && saidOf(basket).kavorData?.productId;
      if (kavorId) await show({ passId: pick([basket.passId, null])!, kavorId });
    },
    order: () => order(pick(pages)),
    /** A double press, or one on each of several pages. */
    orderAll: () => Promise.all([...pages, pages[0]].map((basket) => order(basket))),
    closePage: () => void (pages = pages.slice(1)),
    /** Signs out and in again, or closes the app: what is under way goes on without them. */
    leave() {
      visit++;
      pages = [];
      changeUser();
      getStore().dispatch(forgetUser());
    },
    changePrice() {
      const { price } = pick(products)!;
      if (price.recurring) price.recurring = Math.ceil(price.recurring) + 0.49;
    },
  };
  return { confirmed, presses, buy };
}

const prices = products.map(({ price }) => ({ ...price }));
afterEach(() => {
  products.forEach((product, index) => (product.price = { ...prices[index] }));
  jest.restoreAllMocks();
});

/** For a longer look: `EVENINGS=100 npm run unit -- evening`. */
const evenings = Array.from({ length: Number(process.env.EVENINGS ?? 6) }, (_, index) => index + 1);

test.each(evenings)('on evening %i nobody pays twice, or what no page has said, and all can be had', async (seed) => {
  await openShop(device, { scene: seed % 2 ? [] : ['3d-secure'] });
  const evening = beginEvening(device, seed);
  const { presses, confirmed, buy } = customerOf(evening);
  const clock = jest.spyOn(Date, 'now');
  const pressed: string[] = [];
  for (const times of [20, 15, 15]) {
    pressed.push(...(await evening.press(presses, times)), 'a little later');
    clock.mockReturnValue(Date.now() + 5 * 60_000);
  }

  evening.calmDown();
  const wanted = ['pass-sports', 'pass-sports-day', 'pass-kids', 'pass-movies-trial', 'pass-kavor'];
  for (const id of wanted) await buy(id);

  const charges = (await (await fetch('https://shop.example/charges')).json()) as string[];
  const bought = charges.flatMap((charge) => charge.replace(/:.*/, '').split(' and ')).sort();
  const unsaid = charges.filter((charge) => !confirmed.includes(charge));
  // With the presses, for whoever looks for the fault.
  expect({ pressed, charges, bought, unsaid }).toEqual({
    pressed,
    charges,
    bought: ['Kavor', 'Kids', 'Movies', 'Sports', 'Sports Day'],
    unsaid: [],
  });
});
