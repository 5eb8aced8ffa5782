import { appCookies } from './cookies';
import { isOnline } from './libraries/netinfo';
import type { Settings } from './settings';
import { storagePlace } from './storage';

export type SentRequest = {
  method: string;
  url: string;
  headers: Record<string, string>;
  body: unknown;
  status?: number;
};

const place = storagePlace('simulator');

/** Tells the back end this device from others, for as long as it keeps what it has stored. */
function deviceName(): string {
  const name = (place.get('name') as string | null) ?? Math.random().toString(36).slice(2);
  place.set('name', name);
  return name;
}

type Fetch = (url: string, init?: RequestInit) => Promise<Response>;

/**
 * The simulated network: every server on the internet is the mock back end at `origin`, and none is there when the
 * device is offline. `send` is the real `fetch`. `tell` hears of every request twice: when it is sent, and when it has
 * its status (0 without an answer).
 */
export function simulatedFetch(
  send: Fetch,
  origin: string,
  { scene, only, failure, features }: Partial<Pick<Settings, 'scene' | 'only' | 'failure' | 'features'>> = {},
  tell: (request: SentRequest) => void = () => undefined,
): Fetch {
  return async (url, init = {}) => {
    const headers = new Headers(init.headers);
    const request: SentRequest = {
      method: init.method ?? 'GET',
      url,
      headers: Object.fromEntries(headers),
      body: init.body ?? null,
    };
    tell(request);
    headers.set('x-simulator-device', deviceName());
    // Under names of their own: a page may neither send nor read the real ones.
    const hasCookies = init.credentials === 'include';
    if (hasCookies) headers.set('x-simulator-cookies', appCookies.header());
    if (scene) headers.set('x-simulator-scene', scene.join());
    if (only) headers.set('x-simulator-only', only);
    if (failure) headers.set('x-simulator-failure', failure);
    if (features) headers.set('x-simulator-features', features);
    try {
      if (!isOnline()) throw new TypeError('Network request failed');
      const response = await send(url.replace(/^https?:\/\/[^/?#]+/, origin), { ...init, headers });
      request.status = response.status;
      if (hasCookies) appCookies.keep(response.headers.get('x-simulator-set-cookies'));
      return response;
    } catch (error) {
      request.status = 0;
      throw error;
    } finally {
      tell(request);
    }
  };
}
