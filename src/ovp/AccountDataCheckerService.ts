// One of the video platform's clients that the app itself doesn't use.
import { singletonFromFactory } from '../ott';
import { createClient, operationsUnder, type OvpServiceDependencies, type OvpServiceOptions } from './client';
import { MERLAddressInvalidError, MERLAddressNotFoundError, refusal } from './errors';
import { apiContentTypeConstants, OVPConstants } from './OVPConstants';

type CheckerOptions = OvpServiceOptions<{
  accountDataChecker: { hostname: string; addressFields: string; checkAddress: string };
}>;

/** Postal addresses: which fields they have in a territory, and whether one exists. Open to everybody, without a token. */
export const AccountDataCheckerService = singletonFromFactory(
  ({ endpoints, ...options }: CheckerOptions, dependencies: Omit<OvpServiceDependencies, 'ovpTokenService'>) => {
    const checker = endpoints?.accountDataChecker;
    const open = operationsUnder();
    const operations = {
      getAddressFields: (territory = options.territory ?? '') =>
        open(
          `GET ${checker?.addressFields}${encodeURIComponent(territory)}`,
          apiContentTypeConstants.ACCOUNT_DATA_CHECKER,
          {
            token: false,
            hide: ['/postal-address/schema/', 'territory'],
          },
        ),
      checkAddress: (address: object) =>
        open(`POST ${checker?.checkAddress}`, apiContentTypeConstants.ACCOUNT_DATA_CHECKER, {
          token: false,
          body: address,
          errors: [
            refusal(404, OVPConstants.MERL_ADDRESS_NOT_FOUND, MERLAddressNotFoundError),
            refusal(400, OVPConstants.MERL_ADDRESS_INVALID, MERLAddressInvalidError),
          ],
        }),
    };
    return createClient(
      'AccountDataCheckerService',
      operations,
      checker,
      options,
      dependencies as OvpServiceDependencies,
    );
  },
);
