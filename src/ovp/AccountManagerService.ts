import { type Operations, operationsUnder, serviceOf } from './client';
import {
  OvpAccountNotFoundError,
  OvpAddressRequiredError,
  type OvpErrorMapEntry,
  OvpUserMustAcceptTerms,
  refusal,
} from './errors';
import { OVPConstants } from './OVPConstants';

const errors: OvpErrorMapEntry[] = [
  refusal(400, OVPConstants.MUST_ACCEPT_TERMS, OvpUserMustAcceptTerms),
  refusal(400, OVPConstants.REQUIRED_DEFAULT_BILLING_AND_DELIVERY_ADDRESS, OvpAddressRequiredError),
  refusal(404, OVPConstants.ACCOUNT_NOT_FOUND, OvpAccountNotFoundError),
];

const account = (request: string, body?: object) =>
  operationsUnder('/commerce/account-manager')(request, 'account-manager', { errors, body });

const operations = {
  updateAccount: (addresses: object, trialsUsed?: unknown[]) => account('PUT /account', { addresses, trialsUsed }),
  createAccount: (addresses: object, trialsUsed: unknown[] = []) => account('PUT /account', { addresses, trialsUsed }),
  getAccountDetails: () => account('GET /account'),
  updateParentalControl: (rating: string, pin: string) => account('PUT /account/parental-control', { rating, pin }),
  disableParentalControl: (pin: string) => account('PUT /account/parental-control', { rating: 'OFF', pin }),
  getParentalControl: () => account('GET /account/parental-control'),
  getCancellationOffer: (subscriptionType: string) => ({
    ...account(`POST /account/cancellation-offers/subscriptionType/${encodeURIComponent(subscriptionType)}`),
    hide: ['/subscriptionType/', 'subscriptionType'] as const,
  }),
} satisfies Operations;

export const AccountManagerService = serviceOf('AccountManagerService', 'accountManagement', operations);
