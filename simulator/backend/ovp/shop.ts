import { Answer, type BackendRequest } from '../router';
import type { User } from './platform';

type Product = {
  business_id: string;
  static_id: string;
  item_type: 'TRIAL_SUBSCRIPTION' | 'MONTHLY_SUBSCRIPTION' | 'NON_RECURRING_PASS';
  category: string;
  name: string;
  price: { recurring?: number; 'non-recurring'?: number };
  duration?: string;
};

const KAVOR = 'pass-kavor';

/** All passes. The content service describes them under the same business identifiers. */
export const products: Product[] = [
  {
    business_id: 'pass-entertainment',
    static_id: 'ENTERTAINMENT_MONTH',
    item_type: 'MONTHLY_SUBSCRIPTION',
    category: 'ENTERTAINMENT',
    name: 'Entertainment',
    price: { recurring: 9.99 },
    duration: 'P1M',
  },
  {
    business_id: 'pass-movies-trial',
    static_id: 'MOVIES_MONTH_FREE_TRIAL',
    item_type: 'TRIAL_SUBSCRIPTION',
    category: 'MOVIES',
    name: 'Movies',
    price: { recurring: 11.99 },
    duration: 'P7D',
  },
  {
    business_id: 'pass-sports',
    static_id: 'SPORTS_MONTH',
    item_type: 'MONTHLY_SUBSCRIPTION',
    category: 'SPORTS',
    name: 'Sports',
    price: { recurring: 33.99 },
    duration: 'P1M',
  },
  {
    business_id: 'pass-sports-day',
    static_id: 'SPORTS_PASS_DAY',
    item_type: 'NON_RECURRING_PASS',
    category: 'SPORTS',
    name: 'Sports Day',
    price: { 'non-recurring': 11.98 },
  },
  {
    business_id: 'pass-kids',
    static_id: 'KIDS_MONTH',
    item_type: 'MONTHLY_SUBSCRIPTION',
    category: 'KIDS',
    name: 'Kids',
    price: { recurring: 5.99 },
    duration: 'P1M',
  },
  {
    business_id: KAVOR,
    static_id: 'KAVOR_MONTH',
    item_type: 'MONTHLY_SUBSCRIPTION',
    category: 'HD',
    name: 'Kavor',
    price: { recurring: 5 },
    duration: 'P1M',
  },
];

const DAY_MS = 86_400_000;
const isHeld = ({ business_id }: Product, user?: User) => user?.passes.includes(business_id) ?? false;
export const holdsKavor = (user?: User) => user?.passes.includes(KAVOR) ?? false;

export function availableProducts({ body }: BackendRequest, user?: User) {
  const { options } = body as { options?: { filters?: { content_categories?: string[] } } };
  const categories = options?.filters?.content_categories;
  return {
    catalogue: {
      products: products
        .filter(({ category }) => !categories || categories.includes(category))
        .map((product) => ({
          ...product,
          available: !isHeld(product, user),
          partner: 'QORTV',
          price: [product.price],
          duration: product.duration ? [product.duration] : [],
        })),
    },
    currentEntitlements: products
      .filter((product) => isHeld(product, user))
      .map(({ business_id, static_id, name, item_type }) => {
        const isSingle = item_type === 'NON_RECURRING_PASS';
        return {
          productId: business_id,
          productStaticId: static_id,
          name,
          state: 'ACTIVE',
          endDate: new Date(Date.now() + (isSingle ? 1 : 30) * DAY_MS).toISOString(),
          billingType: isSingle ? 'Non_Recurring' : 'Recurring',
          sourcePartner: 'QORTV',
        };
      }),
  };
}

type Basket = {
  products: { id: string }[];
  payment?: { amountAuthorised: string; paymentPin?: string; paymentProtectionResult?: object };
};
const selected = ({ body }: BackendRequest) =>
  (body as Basket).products.flatMap(({ id }) => products.find(({ business_id }) => business_id === id) ?? []);

const sum = (amounts: (number | undefined)[]) => amounts.reduce<number>((total, amount = 0) => total + amount, 0);
const dueNow = (basket: Product[]) =>
  sum(
    basket.map(({ item_type, price }) =>
      item_type === 'MONTHLY_SUBSCRIPTION' ? price.recurring : price['non-recurring'],
    ),
  ).toFixed(2);

export function priceBasket(request: BackendRequest, user?: User) {
  const basket = selected(request);
  const offersKavor = !holdsKavor(user) && !basket.some(({ business_id }) => business_id === KAVOR);
  return {
    currency: request.headers['x-zelott-territory'] === 'GB' ? 'GBP' : 'EUR',
    charge_totals: {
      total: {
        point_of_sale_amount: dueNow(basket),
        next_renewal_amount: sum(basket.map(({ price }) => price.recurring)).toFixed(2),
      },
    },
    advice: offersKavor ? [{ advice_code: 'DROV_ADV_901', reference_ids: [KAVOR] }] : [],
    selection: { products: basket.map(({ item_type }) => ({ trial_product: item_type === 'TRIAL_SUBSCRIPTION' })) },
  };
}

export const PIN = '1234';

export function order(request: BackendRequest, user: User) {
  const { scene, origin } = request;
  const { payment } = request.body as Basket;
  const basket = selected(request);
  if (payment?.amountAuthorised !== dueNow(basket)) {
    return new Answer(400, { errorCode: 'COM_10002', description: 'Another amount is due.' });
  }
  if (scene.has('payment-pin') && payment.paymentPin !== PIN) {
    return new Answer(400, { errorCode: 'COM_00007', description: 'The payment PIN is wrong.' });
  }
  if (scene.has('3d-secure') && !payment.paymentProtectionResult) {
    return { '3DSecureAuthorisationDetails': { url: `${origin}/website/3d-secure`, reference: 'simulated-challenge' } };
  }
  user.passes.push(...basket.map(({ business_id }) => business_id));
  return { orderId: `order-${user.passes.length}`, paymentTransactionId: `payment-${user.passes.length}` };
}
