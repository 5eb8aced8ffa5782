/**
 * Everybody has an account whose address ends in a territory, such as "ada@gb.example", and signs in with this password.
 * An address that ends otherwise belongs to an account of another service.
 */
export const PASSWORD = 'television';

const chosenPasswords = new Map<string, string>();
export const passwordOf = (address: string) => chosenPasswords.get(address.toLowerCase()) ?? PASSWORD;

/** In the app, where the app store bills. */
export const hasSignedUp = (address: string) => chosenPasswords.has(address.toLowerCase());

/** For a new address. Those that begin with "taken" aren't. */
export function createAccount(address: string, password: string): boolean {
  const key = address.toLowerCase();
  if (key.startsWith('taken') || chosenPasswords.has(key)) return false;
  chosenPasswords.set(key, password);
  return true;
}

const TERRITORY = /@(gb|ie|de|it)\.example$/;

/** Back ends may start anew while a device stays signed in: what it keeps names the user. */
export const tokenOf = (address: string) => `token-${encodeURIComponent(address)}`;

export const addressOf = (token: string, territory = 'GB') =>
  token.startsWith('token-') ? decodeURIComponent(token.slice(6)) : `ada@${territory.toLowerCase()}.example`;

export function profileOf(address: string) {
  const name = address.replace(/@.*/, '');
  const territory = TERRITORY.exec(address)?.[1];
  const block = territory ? `qortv${territory === 'gb' ? '' : `-${territory}`}` : 'another-service';
  const id = (partner: string) => ({ profileid: `${partner}-${name}`, partyid: `${partner}-${name}` });
  const partners = ['internal_userid', 'trackingid', 'freewheel', 'braze', 'mparticle', 'conviva', 'yospace'];
  return {
    profile: {
      id: {
        aliases: { email: { alias: address, registrationdate: '2024-05-01T10:00:00Z' } },
        trackingid: `tracking-${name}`,
        obfuscatedids: Object.fromEntries(partners.map((partner) => [partner, id(partner)])),
      },
      details: { username: name, firstname: name.replace(/^./, (letter) => letter.toUpperCase()), lastname: 'Lee' },
      services: { [block]: {} },
      precsoptout: false,
      kidsautoplayoptout: false,
      globalbookmarkingoptout: false,
    },
  };
}
