// One of the video platform's clients that the app itself doesn't use.
import { operationsUnder, serviceOf } from './client';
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

export const CreditManagerService = serviceOf('CreditManagerService', 'creditManager', operations);
