import { storagePlace } from './storage';

/** The cookies that the device keeps for its servers, which are all one here. */
const place = storagePlace('cookies');

export const cookieHeader = (): string =>
  place
    .keys()
    .map((name) => `${name}=${place.get(name) as string}`)
    .join('; ');

/** From the answer's header; a cookie without a value goes. */
export function keepCookies(header: string | null): void {
  for (const cookie of header?.split('; ') ?? []) {
    const [name = '', value] = cookie.split('=');
    if (value) place.set(name, value);
    else place.remove(name);
  }
}

export function clearCookies(done: (hadCookies: boolean) => void): void {
  const hadCookies = place.keys().length > 0;
  place.clear();
  done(hadCookies);
}
