import { type Answer, singletonFromFactory } from '../ott';
import type { UserDetails } from '../state/userDetails';
import {
  createClient,
  type Endpoint,
  operationsUnder,
  type OvpServiceDependencies,
  type OvpServiceOptions,
} from './client';

type UserDetailsOptions = OvpServiceOptions<{ auth: Endpoint & { apiVersion?: string } }>;

/** The versions of the record that the platform knows. */
export const apiVersions = { V1: 'v1', V2: 'v2' } as const;

export const UserDetailsService = singletonFromFactory(
  ({ endpoints, ...options }: UserDetailsOptions, dependencies: OvpServiceDependencies) => {
    const auth = operationsUnder('/auth');
    const operations = {
      getUserDetails: () =>
        auth('GET /users/me', `application/vnd.userinfo.${endpoints?.auth.apiVersion || apiVersions.V1}+json`, {
          result: ({ body }: Answer) => body as UserDetails,
        }),
    };
    return createClient('UserDetailsService', operations, endpoints?.auth, options, dependencies);
  },
);
