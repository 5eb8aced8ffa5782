import { getIsAppleAcquiredStatusFromYIB } from '../commerce/commerceAccount';
import { fetchInAppPurchaseDataForQorTvBilling } from '../commerce/InAppPurchaseActions';
import { fetchPriceBasketForProducts } from '../commerce/ownBilling/fetchPriceBasketForProducts';
import { submitPurchaseBasketWithProduct } from '../commerce/ownBilling/submitPurchaseBasketWithProduct';
import { PassConstants } from '../commerce/PassConstants';
import { trackQorTvError } from '../commerce/tracking/InAppPurchaseErrorUtils';
import { trackErrorState } from '../commerce/tracking/InAppPurchaseTrackingUtil';
import { host } from '../host/host';
import { asFailure, describeFailure } from '../identity/failures';
import { getLabel, type LabelKey } from '../labels/getLabel';
import { getStore } from '../state/store';
import { reply } from './reply';

type Id = string | null;
/** In place of `errorCode`, an outage of the service has its HTTP status. */
type PurchaseDispatcherError = { title: string; message: string; errorCode?: string; statusCode?: number };

const { CODES } = PassConstants;

/** Why an order was refused. Any other reason has the general title, and is reported. */
const TITLES: Partial<Record<string, LabelKey>> = {
  [CODES.MULTIPLE_DROV_ERRORS]: 'iap.purchase_fail_title',
  [CODES.ONE_TRIAL_PER_CARD]: 'iap.error.free_trial_used',
  [CODES.PAYMENT_DETAILS_REQUIRED_ERROR]: 'iap.error.invalid_payment_account',
  [CODES.PAYMENT_DETAILS_INVALID_ERROR]: 'iap.error.invalid_payment_account',
  [CODES.PAYMENT_REJECTED]: 'iap.payment_rejected.title',
  [CODES.AUTHORISE_REJECTED]: 'iap.payment_rejected.title',
  [CODES.NOT_IN_HOME_TERRITORY]: 'iap.not_in_home_country.title',
};

const messageWith = (errorCode: string | number) => getLabel('iap.purchase_fail_message', { errorCode });

/** The server's own code, else the HTTP status, else the failure's name. */
function codeOf(failure: unknown): string {
  const { code, status, name } = describeFailure(failure);
  return String(code || (status ?? name));
}

/** A refusal that the client knows by its code comes without the raw answer. It is none, whatever its status. */
function explainOutage(failure: unknown): PurchaseDispatcherError | undefined {
  const { status = 0 } = asFailure(failure).response ?? {};
  if (status < 500 || status > 599) return undefined;
  return { title: getLabel('iap.purchase_fail_title'), message: messageWith(status), statusCode: status };
}

function report(failure: unknown, step: string): void {
  const { code, description } = describeFailure(failure);
  trackQorTvError({ code, message: step, data: description });
}

function reportUnknown(failure: unknown, passId: Id, step: string): void {
  report(failure, `${passId ? 'Passes' : 'MyAccount'}${step}`);
  trackErrorState('ok', passId ? 'passes' : 'my_account', { events: 'event3', errorCode: codeOf(failure) });
}

function explainPricing(failure: unknown, passId: Id): PurchaseDispatcherError {
  const outage = explainOutage(failure);
  if (outage) return outage;
  reportUnknown(failure, passId, 'PriceBasket');
  const errorCode = codeOf(failure);
  return { title: getLabel('iap.purchase_fail_title'), message: messageWith(errorCode), errorCode };
}

function explainOrder(failure: unknown, passId: Id): PurchaseDispatcherError {
  const outage = explainOutage(failure);
  if (outage) return outage;
  const code = codeOf(failure);
  const title = TITLES[code];
  if (!title) reportUnknown(failure, passId, 'PurchaseBasket');

  const [warning] = code === CODES.MULTIPLE_DROV_ERRORS ? describeFailure(failure).warnings : [];
  const errorCode = warning?.warningCode ?? code;
  if (errorCode === CODES.FREE_TRIAL_USED_WARNING) {
    return { title: getLabel('iap.error.free_trial_used'), message: messageWith(errorCode), errorCode };
  }
  return { title: getLabel(title ?? 'iap.purchase_fail_title'), message: messageWith(code), errorCode };
}

/** Answers the host once, with texts that it can show. */
async function answer(requestID: string, work: () => Promise<unknown>, explain: (failure: unknown) => object) {
  let result: unknown;
  try {
    result = await work();
  } catch (failure) {
    return host.RNRequestDispatcher.receivedError(requestID, explain(failure));
  }
  host.RNRequestDispatcher.receivedData(requestID, { result });
}

class NoPassesError extends Error {}

/** What the host's own purchase pages ask for. */
export const JSInAppPurchaseModule = {
  fetchAcquiredByStatus: (requestID: string) => reply(requestID, getIsAppleAcquiredStatusFromYIB),

  /** `classification` is a kind of content, such as "MOVIES". */
  getPassesByClassification: (requestID: string, classification: string) =>
    answer(
      requestID,
      async () => {
        const passes = await getStore().dispatch(fetchInAppPurchaseDataForQorTvBilling(classification));
        if (!passes.length) throw new NoPassesError('Error when fetching passes');
        return passes;
      },
      (failure) => {
        if (failure instanceof NoPassesError) {
          return { title: getLabel('iap.errorTitle'), message: failure.message, errorCode: 'ERROR_FETCHING_PASSES' };
        }
        report(failure, 'PassesGetPasses');
        const errorCode = codeOf(failure);
        return { title: getLabel('iap.errorNoData'), message: messageWith(errorCode), errorCode };
      },
    ),

  fetchPriceBasketData: (requestID: string, passId: Id = null, kavorId: Id = null) =>
    answer(
      requestID,
      () => fetchPriceBasketForProducts(passId, kavorId),
      (failure) => explainPricing(failure, passId),
    ),

  submitPriceBasketData: (
    requestID: string,
    productId: Id,
    kavorId: Id,
    pin: Id,
    threeDSResponse: unknown = null,
    browserInfo: unknown = null,
  ) =>
    answer(
      requestID,
      () =>
        submitPurchaseBasketWithProduct(productId, kavorId, pin, threeDSResponse, browserInfo).catch((failure) => {
          const { name, message } = asFailure(failure);
          if (name !== 'ThreeDSecureRequired') throw failure;
          return { '3DSecureAuthorisationDetails': message };
        }),
      (failure) => explainOrder(failure, productId),
    ),
};
