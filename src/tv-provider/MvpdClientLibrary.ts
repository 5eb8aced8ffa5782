import { hmac } from '@noble/hashes/hmac.js';
import { sha256 } from '@noble/hashes/sha2.js';
import { bytesToHex, utf8ToBytes } from '@noble/hashes/utils.js';
import { recordsOf } from '../foundation/arrays';
import { getEpochTimeMS } from '../foundation/time/TimeService';
import type { RequestFunction } from '../ott';

/** A pay-TV provider. */
export type MvpdDistributor = Readonly<{
  id: string;
  name: string;
  logoUrl?: string;
  /** Only of a provider that was asked for by itself. `auth` is its sign-in page, with "{redirectUrl}" in the address. */
  links?: Readonly<{ auth?: string }>;
}>;
/** `distributor` is the provider with which somebody has signed in on this device. */
type MvpdSession = Readonly<{ distributor?: Readonly<{ id: string }> }>;

type MvpdClientOptions = Readonly<{
  appId: string | null;
  keys: Readonly<Record<'public' | 'private', string | null>>;
  endpoints: Readonly<Record<'distributors' | 'session', string>> | null;
  /** By identifier; those with a position come first in the list. */
  distributors: Readonly<Record<string, { position?: number }>> | null;
  request: RequestFunction;
}>;

/** The client of the service that signs people in with their TV provider. */
export const AdobePrimetimeService = {
  createInstance({ appId, keys, endpoints, distributors: placed, request }: MvpdClientOptions) {
    /** Signed, so that the private key stays here. The service knows the device again by its cookie. */
    async function ask<Body>(endpoint: 'distributors' | 'session', path = ''): Promise<Body> {
      if (!endpoints || !placed || !keys.public || !keys.private) throw new Error('No TV provider service is set up');
      const url = endpoints[endpoint] + path;
      const timestamp = String(getEpochTimeMS());
      const text = [appId, keys.public, timestamp, url].join('\n');
      const signature = bytesToHex(hmac(sha256, utf8ToBytes(keys.private), utf8ToBytes(text)));
      const headers = {
        'x-app-id': appId,
        'x-public-key': keys.public,
        'x-timestamp': timestamp,
        'x-signature': signature,
      };
      const { body } = await request(url, { headers, withCredentials: true });
      // The login page of a hotel's network answers 200 too.
      if (typeof body !== 'object' || !body) throw new Error('The answer is not from the TV provider service');
      return body as Body;
    }
    const positionOf = ({ id }: MvpdDistributor) => placed?.[id]?.position ?? Number.MAX_VALUE;

    return {
      distributors: async () =>
        recordsOf(await ask<MvpdDistributor[]>('distributors'))
          // Nobody could choose or find one without a name.
          .filter(({ name }) => name)
          .sort((a, b) => positionOf(a) - positionOf(b)),
      distributor: (id: string) => ask<MvpdDistributor>('distributors', `/${encodeURIComponent(id)}`),
      getSession: () => ask<MvpdSession>('session'),
    };
  },
};
