import { getIsAppleAcquiredStatusFromYIB } from '../commerce/commerceAccount';
import { getCategoryOf } from '../commerce/getCategoryOf';
import { fetchInAppPurchaseDataForQorTvBilling } from '../commerce/InAppPurchaseActions';
import { fetchPriceBasketForProducts } from '../commerce/ownBilling/fetchPriceBasketForProducts';
import { submitPurchaseBasketWithProduct } from '../commerce/ownBilling/submitPurchaseBasketWithProduct';
import { PassConstants } from '../commerce/PassConstants';
import { trackQorTvError } from '../commerce/tracking/InAppPurchaseErrorUtils';
import { trackErrorState } from '../commerce/tracking/InAppPurchaseTrackingUtil';
import type { PurchaseRequests } from '../host/appContract';
import type { PurchaseDispatcherError } from '../host/records/passes';
import { asFailure, describeFailure } from '../identity/failures';
import { getLabel, getLabelOr, type LabelKey } from '../labels/getLabel';
import { getStore } from '../state/store';
import { answering } from './reply';

type Id = string | null;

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

const titleOf = (key: LabelKey) => getLabelOr(key, 'unexpected.error');

const messageWith = (errorCode: string | number) =>
  getLabel('iap.purchase_fail_message', { errorCode, _: getLabel('grid.error.recommendations.api_error') });

/** The server's own code, else the HTTP status, else the failure's name. */
function codeOf(failure: unknown): string {
  const { code, status, name } = describeFailure(failure);
  return String(code || (status ?? name));
}

/** An outage is an error with the raw answer. A refusal that the client knows by its code has none, whatever its status. */
function explainOutage(failure: unknown): PurchaseDispatcherError | undefined {
  const { status = 0 } = asFailure(failure).response ?? {};
  if (status < 500 || status > 599) return undefined;
  return { title: titleOf('iap.purchase_fail_title'), message: messageWith(status), statusCode: status };
}

function report(failure: unknown, step: string): void {
  const { code, description } = describeFailure(failure);
  trackQorTvError({ code, message: step, data: description });
}

const pageOf = (passId: Id) => (passId ? 'Passes' : 'MyAccount');

const trackUnknownError = (passId: Id, errorCode: string | number = ''): void =>
  trackErrorState('ok', passId ? 'passes' : 'my_account', { events: 'event3', errorCode: String(errorCode) });

function explainPricing(failure: unknown, passId: Id): PurchaseDispatcherError {
  const outage = explainOutage(failure);
  if (outage) return outage;
  const errorCode = codeOf(failure);
  report(failure, `${pageOf(passId)}PriceBasket`);
  trackUnknownError(passId, errorCode);
  return { title: titleOf('iap.purchase_fail_title'), message: messageWith(errorCode), errorCode };
}

function explainOrder(failure: unknown, passId: Id): PurchaseDispatcherError {
  const outage = explainOutage(failure);
  if (outage) return outage;
  const code = codeOf(failure);
  const title = TITLES[code];
  if (!title) {
    trackUnknownError(passId, describeFailure(failure).code);
    report(failure, `${pageOf(passId)}PurchaseBasket`);
  }

  const [warning] = code === CODES.MULTIPLE_DROV_ERRORS ? describeFailure(failure).warnings : [];
  const errorCode = warning?.warningCode ?? code;
  if (errorCode === CODES.FREE_TRIAL_USED_WARNING) {
    return { title: titleOf('iap.error.free_trial_used'), message: messageWith(errorCode), errorCode };
  }
  return { title: titleOf(title ?? 'iap.purchase_fail_title'), message: messageWith(code), errorCode };
}

class NoPassesError extends Error {}

function explainPasses(failure: unknown): PurchaseDispatcherError {
  if (failure instanceof NoPassesError) {
    return { title: titleOf('iap.errorTitle'), message: failure.message, errorCode: 'ERROR_FETCHING_PASSES' };
  }
  report(failure, 'PassesGetPasses');
  const errorCode = codeOf(failure);
  return { title: titleOf('iap.errorNoData'), message: messageWith(errorCode), errorCode };
}

/** What the host's own purchase pages ask for. */
export const JSInAppPurchaseModule = answering<PurchaseRequests>(
  {
    fetchAcquiredByStatus: getIsAppleAcquiredStatusFromYIB,

    async getPassesByClassification(classification) {
      const isKnown = getCategoryOf(classification) !== undefined;
      const passes = isKnown ? await getStore().dispatch(fetchInAppPurchaseDataForQorTvBilling(classification)) : [];
      if (passes.length > 0) return passes;
      const name = isKnown ? 'none on sale' : `unknown classification ${classification}`;
      throw Object.assign(new NoPassesError('Error when fetching passes'), { name });
    },

    fetchPriceBasketData: fetchPriceBasketForProducts,

    submitPriceBasketData: (...order) =>
      submitPurchaseBasketWithProduct(...order).catch((failure) => {
        const { name, message } = asFailure(failure);
        if (name !== 'ThreeDSecureRequired') throw failure;
        return { '3DSecureAuthorisationDetails': message };
      }),
  },
  ['fetchPriceBasketData', 'submitPriceBasketData'],
  {
    getPassesByClassification: explainPasses,
    fetchPriceBasketData: explainPricing,
    submitPriceBasketData: explainOrder,
  },
);
