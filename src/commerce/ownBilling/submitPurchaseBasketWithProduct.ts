import { asyncTimeoutWrapper } from '../../foundation/async';
import { ConfigConstants } from '../../foundation/documents/ConfigConstants';
import { getConfigValue } from '../../foundation/documents/ConfigService';
import { attempt, inBackground, logObject } from '../../foundation/logObject';
import { UserCredentialsStorage } from '../../foundation/storage/UserCredentialsStorage';
import { host } from '../../host/host';
import { currentUser } from '../../identity/currentUser';
import { describeFailure } from '../../identity/failures';
import { getLabel } from '../../labels/getLabel';
import { UnhandledServiceResponseError } from '../../ott';
import { type CatalogueProductRecord, fetchProductsError } from '../../state/products';
import { getStore } from '../../state/store';
import { fetchInAppPurchaseDataForQorTvBilling } from '../InAppPurchaseActions';
import { PassConstants } from '../PassConstants';
import { fetchPasses } from '../PassListActions';
import { trackPurchaseState } from '../tracking/InAppPurchaseTrackingUtil';
import { findProduct, linesOf } from './fetchPriceBasketForProducts';
import { getPaymentConfiguration, getPaymentManagerService } from './paymentManager';

type Id = string | null | undefined;
type Confirmation = [pin?: string | null, threeDSResponse?: unknown, browserInfo?: unknown];
export type OrderResult = Readonly<{ orderId: string; paymentTransactionId: string }>;

/** Milliseconds. An order must not be given up early. */
const ORDER_TIMEOUTS = [20_000];
/** Milliseconds that a failure waits for the passes that the order may have brought all the same. */
const LONGEST_REFRESH = 10_000;

type Choice = { pass?: CatalogueProductRecord; kavor?: CatalogueProductRecord };

/** Nothing is ordered unless all that was chosen is on sale. */
function getChosenProducts(productId: Id, kavorId: Id): Choice {
  const choose = (id: Id) => {
    const product = findProduct(id);
    if (product && product.available !== false) return product;
    throw Object.assign(new Error('Not all that was chosen is on sale'), { name: 'ProductNotOnSaleError' });
  };
  if (!productId) return { kavor: choose(kavorId) };
  return { pass: choose(productId), kavor: kavorId ? choose(kavorId) : undefined };
}

/** What is due now. */
function amountOf({ item_type, price }: CatalogueProductRecord): number {
  return Number(price?.[0]?.[item_type === 'MONTHLY_SUBSCRIPTION' ? 'recurring' : 'non-recurring']) || 0;
}

async function sendOrder(
  products: readonly CatalogueProductRecord[],
  [pin, threeDSResponse, browserInfo]: Confirmation,
): Promise<OrderResult> {
  const client = await getPaymentManagerService();
  const total = products.reduce((sum, product) => sum + amountOf(product), 0);
  const answer = await client.purchaseBasket(getPaymentConfiguration('basket', 'purchaseBasket', ORDER_TIMEOUTS), {
    products: linesOf(products.map(({ business_id }) => business_id)),
    purchaseType: PassConstants.PURCHASE_TYPE.EXISTING_CUSTOMER_PURCHASE,
    payment: {
      amountAuthorised: total.toFixed(2),
      email: await UserCredentialsStorage.getProfileAlias().catch(() => null),
      ...(pin && { paymentPin: pin }),
      ...(threeDSResponse ? { paymentProtectionResult: { '3DSecureAuthorisationResult': threeDSResponse } } : {}),
    },
    ...(browserInfo ? { browserInfo } : {}),
  });
  const { orderId, paymentTransactionId } = answer.body ?? {};
  if (!orderId) throw new UnhandledServiceResponseError(answer);
  return { orderId, paymentTransactionId };
}

/** The passes held, and whether those of the same category can still be bought. */
async function refresh({ pass, kavor }: Choice): Promise<void> {
  const mapping = Object.entries(getConfigValue(ConfigConstants.CLASSIFICATION_MAPPING) ?? {});
  const [classification] = mapping.find(([, { category }]) => category === (pass ?? kavor)!.category) ?? [];
  const { dispatch } = getStore();
  await Promise.all([
    dispatch(fetchPasses()),
    dispatch(fetchInAppPurchaseDataForQorTvBilling(classification ?? PassConstants.PASS_CATEGORY.HD)),
  ]);
}

function announce({ pass, kavor }: Choice): void {
  const name = (pass ?? kavor)!.name;
  const passName = pass && kavor ? `${name} ${getLabel('iap.confirmPurchase.withKavorText')}` : name;
  host.RNInAppPurchase.onPurchaseSuccess({ passName });
  trackPurchaseState(pass, kavor);
}

/** Only a refusal says that nothing was ordered. */
function mayBeOrdered(failure: unknown): boolean {
  const { name, status = 0 } = describeFailure(failure);
  return name !== 'ThreeDSecureRequired' && (status < 400 || status >= 500);
}

const refreshInTime = asyncTimeoutWrapper(refresh, LONGEST_REFRESH);

async function order(choice: Choice, confirmation: Confirmation) {
  const products = [choice.pass, choice.kavor].filter((product) => product !== undefined);
  let result: OrderResult;
  try {
    result = await sendOrder(products, confirmation);
  } catch (failure) {
    // Nobody must buy again what the order may have brought all the same: nothing is on sale until that is known.
    if (mayBeOrdered(failure)) {
      getStore().dispatch(fetchProductsError(failure));
      await refreshInTime(choice).catch((error) => logObject(error, 'refresh the passes after a lost answer'));
    }
    throw failure;
  }
  // The order stands, whatever becomes of the news.
  attempt(() => announce(choice), 'tell of an order');
  return result;
}

const underWay = new Map<string, Promise<OrderResult>>();

/**
 * Orders a pass, the add-on, or both. A second press gets the answer of the first, until what was bought is no longer on
 * sale. When the payment needs 3-D Secure it fails with "ThreeDSecureRequired", and is to be called again with the result.
 */
export async function submitPurchaseBasketWithProduct(
  productId?: Id,
  kavorId?: Id,
  ...confirmation: Confirmation
): Promise<OrderResult> {
  const key = [currentUser(), productId, kavorId].join('|');
  const known = underWay.get(key);
  if (known) return known;
  const choice = getChosenProducts(productId, kavorId);
  const started = order(choice, confirmation);
  underWay.set(key, started);
  const refreshed = started.then(
    () => refresh(choice),
    () => undefined,
  );
  inBackground(
    refreshed.finally(() => underWay.delete(key)),
    'refresh the passes after an order',
  );
  return started;
}
