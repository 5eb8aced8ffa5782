import { singletonFromFactory } from '../ott';
import {
  createClient,
  type Endpoint,
  operationsUnder,
  type OvpServiceDependencies,
  type OvpServiceOptions,
  refuseText,
} from './client';
import { BFWProcessTransactionError } from './errors';

type PartnersOptions = Omit<OvpServiceOptions<{ partnersManager: Endpoint }>, 'deviceType'> & {
  device?: string | null;
};

/** Hands purchases made in an app store to the platform, which grants what was bought. */
export const PartnersManagerService = singletonFromFactory(
  ({ device, endpoints, ...options }: PartnersOptions, dependencies: OvpServiceDependencies) => {
    const isNewer = dependencies.generation !== 'older';
    const gateway = operationsUnder(isNewer ? '/partners-purchases-gateway' : '/partners/purchases-gateway');
    const { territory, devicePlatform: platform, proposition, provider } = options;
    const operations = {
      processTransaction: (processTransactionPayload: object, partnerId: string) =>
        gateway('POST /api/processTransactions', 'application/json', {
          body: processTransactionPayload,
          ottValues: { territory, device, platform, proposition, provider, partnerId },
          check(answer) {
            if (isNewer && answer.status >= 400) throw new BFWProcessTransactionError(answer);
            refuseText(answer);
          },
        }),
    };
    return createClient('PartnersManagerService', operations, endpoints?.partnersManager, options, dependencies);
  },
);
