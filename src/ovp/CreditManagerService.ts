// One of the video platform's clients that the app itself doesn't use.
import { singletonFromFactory } from '../ott';
import {
  createClient,
  type Endpoint,
  operationsUnder,
  type OvpServiceDependencies,
  type OvpServiceOptions,
} from './client';
import { CommerceHouseholdAccountNotFoundInCreditManagerError, refusal } from './errors';
import { OVPConstants } from './OVPConstants';

const operations = {
  getUserCredit: () =>
    operationsUnder()('GET /commerce/credit-manager/balance', 'credit-manager-balance', {
      errors: [
        refusal(
          404,
          OVPConstants.HOUSEHOLD_ACCOUNT_NOT_FOUND_IN_CREDIT_MANAGER,
          CommerceHouseholdAccountNotFoundInCreditManagerError,
        ),
      ],
    }),
};

/** @public The household's credit. Unlike the others it logs nothing. */
export const CreditManagerService = singletonFromFactory(
  (
    { endpoints, ...options }: OvpServiceOptions<{ creditManager: Endpoint }>,
    { logger: _, ...dependencies }: OvpServiceDependencies,
  ) => createClient('CreditManagerService', operations, endpoints?.creditManager, options, dependencies),
);
