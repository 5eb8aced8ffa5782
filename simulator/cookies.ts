import { storagePlace } from './storage';

/** Cookies for the device's servers, which are all one here. */
function cookieJar(name: string) {
  const place = storagePlace(name);
  return {
    header: (): string =>
      place
        .keys()
        .map((cookie) => `${cookie}=${place.get(cookie) as string}`)
        .join('; '),
    /** From the answer's header; a cookie without a value goes. */
    keep(header: string | null): void {
      for (const cookie of header?.split('; ') ?? []) {
        const [name = '', value] = cookie.split('=');
        if (value) place.set(name, value);
        else place.remove(name);
      }
    },
    clear: place.clear,
    isEmpty: () => place.keys().length === 0,
  };
}

export const appCookies = cookieJar('cookies');
/** On iOS web pages have their own. */
export const pageCookies = cookieJar('pageCookies');

export function clearCookies(done: (hadCookies: boolean) => void): void {
  const hadCookies = !appCookies.isEmpty();
  appCookies.clear();
  done(hadCookies);
}
