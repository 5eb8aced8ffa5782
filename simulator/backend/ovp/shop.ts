/*
 * Sells the products of the simulator and keeps track of what was bought. A client lists the
 * products, prices a basket, and then either orders it with that exact amount or hands in app
 * store receipts. Both ways of buying add business identifiers to the user object that platform.ts
 * keeps, so later requests of the same user see the new passes. Charges and refused receipts live
 * in this module's memory, marked by device.
 */
import { currencyOf, KAVOR, type Product, products } from '../../products';
import { addressOf } from '../identity/accounts';
import { Answer, type BackendRequest } from '../router';
import type { User } from './platform';

const DAY_MS = 86_400_000;
/**
 * Nobody signed in means nothing held. Only the business identifier is asked for, so that a
 * product already stripped of its productId fits too.
 */
const isHeld = ({ business_id }: Pick<Product, 'business_id'>, user?: User) =>
  user?.passes.includes(business_id) ?? false;
export const holdsKavor = (user?: User) => user?.passes.includes(KAVOR) ?? false;

/**
 * Without a user every product is available and the list of entitlements is empty.
 */
export function availableProducts({ body }: BackendRequest, user?: User) {
  const { options } = body as { options?: { filters?: { content_categories?: string[] } } };
  // No list of categories means no filter, whereas an empty list matches no product at all.
  const categories = options?.filters?.content_categories;
  return {
    catalogue: {
      products: products
        .filter(({ category }) => !categories || categories.includes(category))
        .map(({ productId: _, ...product }) => ({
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
        // The end is counted from the moment of the request, one day ahead for a single pass and
        // 30 days for the others. It moves on with each request, so a pass held here doesn't run
        // out.
        const isSingle = item_type === 'NON_RECURRING_PASS';
        return {
          productId: business_id,
          productStaticId: static_id,
          name,
          state: 'ACTIVE',
          endDate: new Date(Date.now() + (isSingle ? 1 : 30) * DAY_MS).toISOString(),
          billingType: isSingle ? 'Non_Recurring' : 'Recurring',
          sourcePartner: user?.boughtInAppStore.includes(business_id) ? 'ITUNES' : 'QORTV',
        };
      }),
  };
}

/**
 * Pricing reads only the products; the payment matters once the basket is ordered.
 */
type Basket = {
  products: { id: string }[];
  payment?: { amountAuthorised: string; paymentPin?: string; paymentProtectionResult?: object };
};
/**
 * An unknown identifier drops out silently, while a repeated one stays: A, unknown, A gives two
 * products, and A is priced twice.
 */
const selected = ({ body }: BackendRequest) =>
  (body as Basket).products.flatMap(({ id }) => products.find(({ business_id }) => business_id === id) ?? []);

/**
 * The default of 0 stands in for a price that a product doesn't have.
 */
const sum = (amounts: (number | undefined)[]) => amounts.reduce<number>((total, amount = 0) => total + amount, 0);
/**
 * A monthly subscription costs its recurring price at once, anything else its non-recurring one.
 * The result is a text with two decimals, so 9.99 and 5 give "14.99". The order function compares
 * the authorised amount with this same text.
 */
const dueNow = (basket: Product[]) =>
  sum(
    basket.map(({ item_type, price }) =>
      item_type === 'MONTHLY_SUBSCRIPTION' ? price.recurring : price['non-recurring'],
    ),
  ).toFixed(2);

export function priceBasket(request: BackendRequest, user?: User) {
  const basket = selected(request);
  // The extra pass is advised only to those who neither hold it nor have it in the basket.
  const offersKavor = !holdsKavor(user) && !basket.some(({ business_id }) => business_id === KAVOR);
  return {
    currency: currencyOf(request.headers['x-zelott-territory']),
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

/**
 * One PIN serves for parental control and for payments.
 */
export const PIN = '1234';

/**
 * Grows with orders alone, as app store receipts add nothing here. All devices share the list, so
 * readers have to filter by device.
 */
const charges: { device: string; payer: string; text: string }[] = [];

/** What was charged on a device, newest last: to everybody, or to the one named by the address. */
export function getCharges({ device, query }: BackendRequest) {
  const payer = query.get('payer');
  return charges
    .filter((charge) => charge.device === device && (!payer || charge.payer === payer))
    .map(({ text }) => text);
}

/**
 * Each check returns before anything is written. A refused order or an open 3-D Secure challenge
 * therefore leaves passes and charges untouched, and the client can send the order again with what
 * was missing.
 */
export function order(request: BackendRequest, user: User) {
  const { scene, origin, device, headers } = request;
  const { payment } = request.body as Basket;
  const basket = selected(request);
  // The amounts are compared as texts: "9.9" is refused where "9.90" is due. A missing payment
  // fails here as well, which is why the lines below can read it without a check.
  if (payment?.amountAuthorised !== dueNow(basket)) {
    return new Answer(400, { errorCode: 'COM_10002', description: 'Another amount is due.' });
  }
  if (scene.has('payment-pin') && payment.paymentPin !== PIN) {
    return new Answer(400, { errorCode: 'COM_00007', description: 'The payment PIN is wrong.' });
  }
  // The challenge is an ordinary answer with status 200, not an error. The order goes through when
  // it is repeated with a protection result, whose content isn't looked at.
  if (scene.has('3d-secure') && !payment.paymentProtectionResult) {
    return { '3DSecureAuthorisationDetails': { url: `${origin}/website/3d-secure`, reference: 'simulated-challenge' } };
  }
  user.passes.push(...basket.map(({ business_id }) => business_id));
  const names = basket.map(({ name }) => name).join(' and ');
  const text = `${names}: ${payment.amountAuthorised} ${currencyOf(headers['x-zelott-territory'])}`;
  charges.push({ device, payer: addressOf(user.account), text });
  // The number is the count of passes after the purchase: whoever held one and orders one more
  // gets "order-2".
  return { orderId: `order-${user.passes.length}`, paymentTransactionId: `payment-${user.passes.length}` };
}

/** Anybody can write a receipt. */
function productIn(receipt: string) {
  // Text that isn't base64 or JSON throws, and is then treated like a receipt for an unknown
  // product.
  try {
    const { productIdentifier } = JSON.parse(atob(receipt)) as { productIdentifier: string };
    return products.find(({ productId }) => productId === productIdentifier);
  } catch {
    return undefined;
  }
}

const refusedOnce = new Set<string>();

/** Grants what the app store has sold, by its receipts. Each counts once. */
export function processTransactions({ body, scene, device }: BackendRequest, user: User) {
  const { transactions } = body as { transactions: { transaction: string }[] };
  for (const { transaction: receipt } of transactions) {
    const key = `${device}/${receipt}`;
    // Refusing ends the whole request, but receipts handled before it stay granted. With two new
    // receipts A and B in this scene, the first call refuses A, the second grants A and refuses B,
    // and the third skips A and grants B.
    if (scene.has('receipts-refused-once') && !refusedOnce.has(key)) {
      refusedOnce.add(key);
      return new Answer(409, { errorCode: 'BFW_0001', description: 'The receipt can’t be checked right now.' });
    }
    const bought = productIn(receipt);
    if (!bought) return new Answer(400, { errorCode: 'BFW_0002', description: 'There is no such product.' });
    // A pass already held is skipped, so a repeated receipt adds no duplicate, and a pass that was
    // ordered directly isn't relabelled as bought in the app store.
    if (user.passes.includes(bought.business_id)) continue;
    user.passes.push(bought.business_id);
    user.boughtInAppStore.push(bought.business_id);
  }
  return { status: 'PROCESSED' };
}
