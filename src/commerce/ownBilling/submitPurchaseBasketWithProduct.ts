import { asyncTimeoutWrapper } from '../../foundation/async';
import { isConnected } from '../../foundation/NetworkUtil';
import { attempt, inBackground, logObject } from '../../foundation/logObject';
import { orStandIn } from '../../foundation/patience';
import { UserCredentialsStorage } from '../../foundation/storage/UserCredentialsStorage';
import { host } from '../../host/host';
import type { OrderResult } from '../../host/records/passes';
import { rememberUser } from '../../identity/currentUser';
import { asFailure, describeFailure, requestURLOf } from '../../identity/failures';
import { refreshUserDetails } from '../../identity/profile/accountDetails';
import { renewUserToken } from '../../identity/renewUserToken';
import { getLabel, hasLabel } from '../../labels/getLabel';
import { UnhandledServiceResponseError } from '../../ott';
import type { Entitlement } from '../../ovp/PaymentsManagerService';
import type { CatalogueProductRecord } from '../../state/products';
import { getStore } from '../../state/store';
import { getProductsDataFromJuv, loadOwnOffers } from '../InAppPurchaseActions';
import { PassConstants } from '../PassConstants';
import { fetchPasses } from '../PassListActions';
import { getAmountDue } from '../prices';
import { getKnownOffers } from '../PromotionsAdapter';
import { trackPurchaseState } from '../tracking/InAppPurchaseTrackingUtil';
import { createNotOnSaleError, type Id, idsOf, keyOf, linesOf, loadAllOffers } from './basket';
import { getOrderTimes, marksOf, removeMarks, setMarks } from './orderMarks';
import { getPaymentConfiguration, getPaymentManagerService } from './paymentManager';

type Confirmation = [pin?: string | null, threeDSResponse?: unknown, browserInfo?: unknown];

/** Milliseconds. An order must not be given up early. */
const ORDER_TIMEOUTS = [20_000];
/** Milliseconds that a failure waits for the passes that the order may have brought all the same. */
const LONGEST_REFRESH = 10_000;
/**
 * Milliseconds, from the moment an order is sent, in which the service may still be at work on it though it has failed to
 * answer, and its offers may not tell of it yet.
 */
const LONGEST_WORK = 90_000;

/** At the price that the page has said, else at the listed one. */
function createPayload(
  products: readonly CatalogueProductRecord[],
  saidAmount: string | undefined,
  email: string | null,
  [pin, threeDSResponse, browserInfo]: Confirmation,
) {
  const listed = products.reduce((sum, product) => sum + getAmountDue(product), 0).toFixed(2);
  return {
    products: linesOf(products.map(({ business_id }) => business_id)),
    purchaseType: PassConstants.PURCHASE_TYPE.EXISTING_CUSTOMER_PURCHASE,
    payment: {
      amountAuthorised: saidAmount ?? listed,
      email,
      ...(pin && { paymentPin: pin }),
      ...(threeDSResponse ? { paymentProtectionResult: { '3DSecureAuthorisationResult': threeDSResponse } } : {}),
    },
    ...(browserInfo ? { browserInfo } : {}),
  };
}

const { HD } = PassConstants.PASS_CATEGORY;
const categoriesOf = (products: readonly CatalogueProductRecord[]) => products.map(({ category }) => category);

/** The passes held, and whether those that were ordered can still be bought. Gives what the service says is held. */
async function refresh(products: readonly CatalogueProductRecord[]): Promise<readonly Entitlement[]> {
  const { dispatch } = getStore();
  inBackground(refreshUserDetails(), 'what the order opens');
  const offers = dispatch(loadOwnOffers(HD, ...categoriesOf(products)));
  const [{ entitlements }] = await Promise.all([offers, dispatch(fetchPasses())]);
  return entitlements;
}

/** Whether each of the products is held more often than before: a day pass can be held twice. */
const haveCome = (
  products: readonly CatalogueProductRecord[],
  before: readonly Entitlement[],
  after: readonly Entitlement[],
): boolean =>
  products.every(({ business_id }) => {
    const count = (held: readonly Entitlement[]) => held.filter(({ productId }) => productId === business_id).length;
    return count(after) > count(before);
  });

function announce(products: readonly CatalogueProductRecord[], productId: Id): void {
  const pass = products.find(({ business_id }) => business_id === productId);
  const kavor = products.find(({ business_id }) => business_id !== productId);
  const key = 'iap.confirmPurchase.withKavorText';
  const withKavor = hasLabel(key) ? getLabel(key) : `+ ${kavor?.name}`;
  const passName = pass && kavor ? `${pass.name} ${withKavor}` : (pass ?? kavor)!.name;
  host.RNInAppPurchase.onPurchaseSuccess({ passName });
  trackPurchaseState(pass, kavor);
}

const isChallenge = (failure: unknown) => asFailure(failure).name === 'ThreeDSecureRequired';

/** Once an order has gone out, only a refusal says that nothing was ordered. Without a user token, say, it never does. */
function mayBeOrdered(failure: unknown): boolean {
  const { status = 0 } = describeFailure(failure);
  const isSent = requestURLOf(failure)?.endsWith('/order') ?? false;
  return isSent && !isChallenge(failure) && (status < 400 || status >= 500);
}

const refreshInTime = asyncTimeoutWrapper(refresh, LONGEST_REFRESH);

type Catalogue = Awaited<ReturnType<typeof getProductsDataFromJuv>>;

/**
 * Nothing is ordered unless all that was chosen is on sale, also by now: it may have been bought on another device. Gives
 * the products, and what the service has last said before the order.
 */
async function getProductsOnSale(
  ids: readonly string[],
  marks: readonly string[],
): Promise<{ products: readonly CatalogueProductRecord[]; latest: Promise<Catalogue> }> {
  const findIn = (products: readonly CatalogueProductRecord[]) =>
    ids.flatMap((id) => products.find(({ business_id, available }) => business_id === id && available !== false) ?? []);
  const orderTimes = await getOrderTimes(marks);
  // The device's clock may have been set back since.
  if (orderTimes.some((time) => Math.abs(Date.now() - time) < LONGEST_WORK)) throw createNotOnSaleError();
  const known = findIn(getKnownOffers().products);
  const listed = known.length === ids.length ? known : findIn((await loadAllOffers()).products);
  const latest = getProductsDataFromJuv(HD, ...categoriesOf(listed));
  const stillOnSale = latest.then(({ products }) => findIn(products));
  // What was ordered here before isn't ordered again without that answer.
  const onSale = await (orderTimes.length > 0 ? stillOnSale : orStandIn(stillOnSale, async () => listed));
  if (listed.length < ids.length || onSale.length < ids.length) throw createNotOnSaleError();
  return { products: listed, latest };
}

type Order = {
  isSameUser: () => boolean;
  basket: string;
  ids: readonly string[];
  productId: Id;
  answer?: Promise<OrderResult>;
};
/** The orders at work. One that has succeeded stays until the offers, which tell of it, are refreshed. */
const underWay = new Set<Order>();

async function send(
  isSameUser: () => boolean,
  marks: readonly string[],
  { products, latest }: Awaited<ReturnType<typeof getProductsOnSale>>,
  payload: ReturnType<typeof createPayload>,
): Promise<OrderResult> {
  const client = await getPaymentManagerService();
  const configuration = getPaymentConfiguration('basket', 'purchaseBasket', ORDER_TIMEOUTS);
  // So much is certain: nothing goes out now.
  if (!isConnected()) throw Object.assign(new Error('Offline'), { error: { statusCode: 0 } });
  await setMarks(marks);
  try {
    if (!isSameUser()) throw new Error('The user has changed meanwhile');
    const answer = await client.purchaseBasket(configuration, payload);
    const { orderId, paymentTransactionId } = answer.body ?? {};
    if (!orderId) throw new UnhandledServiceResponseError(answer);
    return { orderId, paymentTransactionId };
  } catch (failure) {
    if (mayBeOrdered(failure)) {
      const isOrdered = await Promise.all([refreshInTime(products), latest]).then(
        ([after, { entitlements }]) => haveCome(products, entitlements, after),
        (error) => logObject(error, 'refresh the passes after a lost answer'),
      );
      if (isOrdered) {
        // The lost answer may have brought the token that tells of the order.
        await renewUserToken().catch((error) => logObject(error, 'renew the user token'));
        return { orderId: '', paymentTransactionId: '' };
      }
    } else await removeMarks(marks);
    throw failure;
  }
}

async function place(order: Order, confirmation: Confirmation): Promise<OrderResult> {
  // The page may say something else by the time the order goes out.
  const saidAmount = getStore().getState().pricedBaskets.amounts[order.basket];
  try {
    const email = await UserCredentialsStorage.getProfileAlias().catch(() => null);
    const marks = marksOf(email, order.ids);
    const sale = await getProductsOnSale(order.ids, marks);
    const { products } = sale;
    const result = await send(order.isSameUser, marks, sale, createPayload(products, saidAmount, email, confirmation));
    const refreshed = refresh(products).finally(() => underWay.delete(order));
    inBackground(refreshed, 'refresh the passes after an order');
    // The order stands, whatever becomes of the news.
    if (order.isSameUser()) attempt(() => announce(products, order.productId), 'tell of an order');
    return result;
  } catch (failure) {
    underWay.delete(order);
    throw failure;
  }
}

/**
 * Orders a pass, the add-on, or both. A second press gets the answer of the first; whatever else shares a product with an
 * order under way is refused. When the payment needs 3-D Secure it fails with "ThreeDSecureRequired", and is to be called
 * again with the result.
 */
export async function submitPurchaseBasketWithProduct(
  productId?: Id,
  kavorId?: Id,
  ...confirmation: Confirmation
): Promise<OrderResult> {
  const ids = idsOf(productId, kavorId);
  const basket = keyOf(ids);
  const isSameUser = rememberUser();
  const rival = [...underWay].find((other) => other.isSameUser() && other.ids.some((id) => ids.includes(id)));
  if (!ids.length || (rival && rival.basket !== basket)) throw createNotOnSaleError();
  if (rival) {
    return rival.answer!.catch((failure) => {
      if (!isChallenge(failure) || !confirmation[1]) throw failure;
      // This call answers the challenge that a press in between has met with.
      return submitPurchaseBasketWithProduct(productId, kavorId, ...confirmation);
    });
  }
  const order: Order = { isSameUser, basket, ids, productId };
  underWay.add(order);
  order.answer = place(order, confirmation);
  return order.answer;
}
