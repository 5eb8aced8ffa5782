import { type Answer, type RequestOptions, singletonFromFactory } from '../ott';
import type { CatalogueProductRecord } from '../state/products';
import {
  type Endpoint,
  type Operation,
  type Operations,
  operationsUnder,
  type OvpServiceDependencies,
  perform,
  refuseText,
  type ResultOf,
} from './client';
import {
  CommerceCreditAmountUnavailable,
  CommerceCustomerNotWithinHomeTerritoryError,
  CommerceInvalidPaymentPINError,
  OvpAccountInconsistentError,
  OvpAccountNotFoundError,
  type OvpErrorMapEntry,
  OvpInvalidProviderAndTerritoryError,
  OvpPaymentError,
  OvpUserMustAcceptTerms,
  OvpVoucherError,
  PaymentPinNotSetError,
  refusal,
  ThreeDSecureRequired,
} from './errors';
import { apiContentTypeConstants, OVPConstants as codes } from './OVPConstants';

export const PaymentManagerConstants = {
  ENABLE_PIN: 'enable',
  DISABLE_PIN: 'disable',
  PAYMENT_ACCOUNT: 'PAYMENT_ACCOUNT',
  PAYMENT_PIN: 'PAYMENT_PIN',
  PAYMENT_PIN_NOT_FOUND_ERROR_CODE: 'COM_00005',
  PAYMENT_PIN_INCORRECT_CODE: 'COM_00007',
  PAYMENT_PIN_TURNED_ON: 'PAYMENT_PIN_TURNED_ON',
  PAYMENT_PIN_TURNED_OFF: 'PAYMENT_PIN_TURNED_OFF',
  PAYMENT_PIN_NOT_SET: 'PAYMENT_PIN_NOT_SET',
  PAYMENT_PIN_INCORRECT: 'PAYMENT_PIN_INCORRECT',
} as const;
const { PAYMENT_PIN_TURNED_ON, PAYMENT_PIN_TURNED_OFF, PAYMENT_PIN_INCORRECT } = PaymentManagerConstants;

/** A pass that the user holds, as the platform tells of it. */
export type Entitlement = Readonly<{
  productId: string;
  productStaticId: string;
  name: string;
  state: string;
  endDate?: string;
  billingType: string;
  sourcePartner?: string;
}>;
type AvailableProducts = {
  catalogue?: { products?: readonly CatalogueProductRecord[] };
  currentEntitlements?: readonly Entitlement[];
};
type PricedBasket = {
  charge_totals: { total: { next_renewal_amount: string; point_of_sale_amount: string } };
  currency: string;
  advice?: readonly { advice_code: string; reference_ids?: readonly string[] }[];
  selection?: { products?: readonly { trial_product?: boolean }[] };
};
type Order = { orderId: string; paymentTransactionId: string };

/** Given with each call, since the operations have endpoints of their own. */
export type PaymentsCallConfig = {
  endpoints: { paymentsManager: Endpoint };
  timeouts?: RequestOptions['timeouts'];
} & Partial<Record<'territory' | 'device' | 'platform' | 'proposition' | 'provider' | 'partnerId', string | null>>;

const VOUCHER_ERRORS: OvpErrorMapEntry[] = [
  refusal(400, codes.VOUCHER_EXPIRED, OvpVoucherError),
  refusal(400, codes.VOUCHER_NOT_FOUND, OvpVoucherError),
  refusal(400, codes.MULTI_PROMO_VOUCHER, OvpVoucherError),
];
const BASKET_ERRORS: OvpErrorMapEntry[] = [
  refusal(400, codes.INVALID_PROVIDER_AND_TERRITORY, OvpInvalidProviderAndTerritoryError),
  ...VOUCHER_ERRORS,
  refusal(500, codes.ACCOUNT_IS_INCONSISTENT, OvpAccountInconsistentError),
];
const ORDER_ERRORS: OvpErrorMapEntry[] = [
  refusal(400, codes.PAYMENT_REJECTED, OvpPaymentError),
  refusal(400, codes.AUTHORISE_REJECTED, OvpPaymentError),
  refusal(400, codes.CREDIT_AMOUNT_UNAVAILABLE, CommerceCreditAmountUnavailable),
  refusal(400, codes.INVALID_PAYMENT_PIN, CommerceInvalidPaymentPINError),
  refusal(403, codes.CUSTOMER_NOT_WITHIN_HOME_TERRITORY, CommerceCustomerNotWithinHomeTerritoryError),
];
const ACCOUNT_ERRORS: OvpErrorMapEntry[] = [
  refusal(404, codes.NO_PAYMENT_ACCOUNTS, OvpAccountNotFoundError),
  refusal(400, codes.NO_PAYMENT_ACCOUNTS, OvpAccountNotFoundError),
  refusal(400, codes.MUST_ACCEPT_TERMS, OvpUserMustAcceptTerms),
];

type Body = { errorCode?: string; pinRequired?: boolean; '3DSecureAuthorisationDetails'?: object } | null;

function checkForThreeDSecure({ body }: Answer): void {
  const details = (body as Body)?.['3DSecureAuthorisationDetails'];
  if (details) throw new ThreeDSecureRequired(details);
}

function checkThatPinIsSet(answer: Answer): void {
  const { PAYMENT_PIN_NOT_FOUND_ERROR_CODE } = PaymentManagerConstants;
  if ((answer.body as Body)?.errorCode === PAYMENT_PIN_NOT_FOUND_ERROR_CODE) throw new PaymentPinNotSetError(answer);
}

/** Hands the answer back, or throws the bare text, as callers expect it. */
export function checkResponseForIncorrectPin<Response extends Pick<Answer, 'body'>>(response: Response): Response {
  const isIncorrect = (response.body as Body)?.errorCode === PaymentManagerConstants.PAYMENT_PIN_INCORRECT_CODE;
  if (isIncorrect) throw PAYMENT_PIN_INCORRECT as unknown;
  return response;
}

const bridge = operationsUnder('/commerce/bridge');
const manager = operationsUnder('/commerce/payments-manager');
const fixed = operationsUnder();

/** The answer itself, whose body is known. */
const whole = <KnownBody>(answer: Answer) => answer as Answer & { body: KnownBody };

// These three exist for signed-in users and for everybody.
const availableProducts = (payload: object) =>
  bridge('POST /availableproducts', 'getproducts', {
    body: payload,
    errors: [refusal(400, codes.VOUCHER_NOT_FOUND, OvpVoucherError)],
    check: refuseText,
    result: whole<AvailableProducts>,
  });
const charges = (payload: object) =>
  bridge('POST /charges', 'charges', {
    body: payload,
    errors: BASKET_ERRORS,
    check: refuseText,
    result: whole<PricedBasket>,
  });
const voucherDetails = (code: string) =>
  bridge(`GET /voucher/${encodeURIComponent(code)}`, 'voucherdetails', {
    errors: [...VOUCHER_ERRORS, refusal(500, codes.VOUCHER_DOWNSTREAM_FAILURE, OvpVoucherError)],
    hide: ['/voucher/', 'voucherCode'],
  });
const open = { token: false } as const;

const operations = {
  getAvailableProducts: availableProducts,
  unauthenticatedGetAvailableProducts: (payload: object) => ({ ...availableProducts(payload), ...open }),
  priceBasket: (payload: object) => ({ ...charges(payload), ...open }),
  authenticatedPriceBasket: charges,
  purchaseBasket: (payload: object) =>
    bridge('POST /order', 'purchase', {
      body: payload,
      errors: ORDER_ERRORS,
      check: checkForThreeDSecure,
      result: whole<Order>,
    }),

  getPINStatus: () =>
    bridge('GET /user/paymentpin/pinrequired', 'pinrequired', {
      check: checkThatPinIsSet,
      result: ({ body }) => ((body as Body)?.pinRequired === true ? PAYMENT_PIN_TURNED_ON : PAYMENT_PIN_TURNED_OFF),
    }),
  enablePIN: (pin: string) =>
    manager('POST /user/paymentpin/enable', 'enablepin', {
      body: { pin },
      check: checkResponseForIncorrectPin,
      result: () => PAYMENT_PIN_TURNED_ON,
    }),
  disablePIN: (pin: string) =>
    manager('PUT /user/paymentpin/disable', 'disablepin', {
      body: { pin },
      check: checkResponseForIncorrectPin,
      result: () => PAYMENT_PIN_TURNED_OFF,
    }),
  resetPIN: (pin: string) =>
    manager('POST /user/paymentpin/reset', 'resetpin', { body: { pin }, result: whole<unknown> }),

  getPaymentAccounts: (options?: { rateLimited?: boolean } | null) =>
    options?.rateLimited === true
      ? fixed('GET /tqxhn/login/paymentaccounts', apiContentTypeConstants.PAYMENT_ACCOUNT, {
          address: 'rateLimitedHostname',
          errors: ACCOUNT_ERRORS,
        })
      : bridge('GET /user/paymentaccounts', apiContentTypeConstants.PAYMENT_ACCOUNT, { errors: ACCOUNT_ERRORS }),
  postPaymentAccount: (account: object) => manager('POST /user/paymentaccount', 'paymentaccount', { body: account }),
  deleteUserPaymentAccount: () =>
    manager('DELETE /user/paymentaccounts', apiContentTypeConstants.PAYMENT_ACCOUNT, { checkedBy: 'caller' }),

  getUnauthenticatedVoucherDetails: (code: string) => ({ ...voucherDetails(code), ...open }),
  getAuthenticatedVoucherDetails: voucherDetails,

  getEntitlements: () => fixed('GET /commerce/payments-manager/entitlements', 'entitlements'),
  getSubscriptions: () => fixed('GET /commerce/payments-manager/subscriptions/latest', 'latestsubscriptions'),
  cancelSubscription: (subscriptionId: string) =>
    manager('POST /cancelrenewal', 'cancelrenewal', { body: { subscriptionId }, checkedBy: 'caller' }),
  reinstateSubscription: (subscriptionId: string) =>
    manager('POST /reinstatesubscription', 'reinstate', { body: { subscriptionId }, checkedBy: 'caller' }),
  getOrderHistory: (startDate: string, endDate: string) =>
    manager(
      `GET /orderhistory?startDate=${encodeURIComponent(startDate)}&endDate=${encodeURIComponent(endDate)}`,
      'orderhistory',
    ),
} satisfies Operations;

type PaymentsClient = {
  [Name in keyof typeof operations]: (
    config: PaymentsCallConfig,
    ...args: Parameters<(typeof operations)[Name]>
  ) => Promise<ResultOf<ReturnType<(typeof operations)[Name]>>>;
};

export function paymentsManagerService(dependencies: OvpServiceDependencies) {
  const offered = {
    ...operations,
    // The older generation knows no second host for them, whatever it is asked for.
    ...(dependencies.generation === 'older' && { getPaymentAccounts: () => operations.getPaymentAccounts() }),
  };
  const client = Object.entries<(...args: never[]) => Operation>(offered).map(([name, describe]) => [
    name,
    ({ endpoints, timeouts, ...ottValues }: PaymentsCallConfig, ...args: never[]) =>
      perform(
        'PaymentsManagerService',
        describe(...args),
        { endpoint: endpoints.paymentsManager, timeouts, ottValues },
        dependencies,
      ),
  ]);
  return Object.fromEntries(client) as PaymentsClient;
}

export const PaymentsManagerService = singletonFromFactory(paymentsManagerService);
