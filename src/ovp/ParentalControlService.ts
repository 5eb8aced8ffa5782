import { type Answer, singletonFromFactory } from '../ott';
import {
  createClient,
  type Endpoint,
  operationsUnder,
  type OvpServiceDependencies,
  type OvpServiceOptions,
} from './client';

type ParentalControls = { rating: string; hashedPin: string };

const operations = {
  getParentalControls: () =>
    operationsUnder()('GET /auth/users/me/parental-control', 'parental-control', {
      result: ({ body }: Answer) => body as ParentalControls,
    }),
};

export const ParentalControlService = singletonFromFactory(
  ({ endpoints, ...options }: OvpServiceOptions<{ auth: Endpoint }>, dependencies: OvpServiceDependencies) =>
    createClient('ParentalControlService', operations, endpoints?.auth, options, dependencies),
);
