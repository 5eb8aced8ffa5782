import { singletonFromFactory } from '../ott';
import {
  createClient,
  type Endpoint,
  operationsUnder,
  type OvpServiceDependencies,
  type OvpServiceOptions,
} from './client';
import { CommerceHouseholdAccountNotFoundInCreditManagerError } from './errors';
import { OVPConstants } from './OVPConstants';

const operations = {
  getUserCredit: () =>
    operationsUnder()('GET /commerce/credit-manager/balance', 'credit-manager-balance', {
      errors: [
        [
          404,
          OVPConstants.HOUSEHOLD_ACCOUNT_NOT_FOUND_IN_CREDIT_MANAGER,
          CommerceHouseholdAccountNotFoundInCreditManagerError,
        ],
      ],
    }),
};

export const CreditManagerService = singletonFromFactory(
  ({ endpoints, ...options }: OvpServiceOptions<{ creditManager: Endpoint }>, dependencies: OvpServiceDependencies) =>
    createClient('CreditManagerService', operations, endpoints?.creditManager, options, dependencies),
);
