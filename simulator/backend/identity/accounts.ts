/**
 * Every address has an account and signs in with this password, unless it has signed up with another. The account belongs
 * to the device's territory, or to that which the address names, as "ada@de.example" does; "ada@elsewhere.example" belongs
 * to another service.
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

/** Back ends may start anew while a device stays signed in: what it keeps names the user. */
export const tokenOf = (address: string) => `token-${encodeURIComponent(address.toLowerCase())}`;

export const addressOf = (token: string, territory = 'GB') =>
  token.startsWith('token-') ? decodeURIComponent(token.slice(6)) : `ada@${territory.toLowerCase()}.example`;

export function profileOf(address: string, deviceTerritory = 'GB') {
  const name = address.replace(/@.*/, '');
  const territory = /@(gb|ie|de|it|elsewhere)\.example$/.exec(address)?.[1] ?? deviceTerritory.toLowerCase();
  const block = territory === 'elsewhere' ? 'another-service' : territory === 'gb' ? 'qortv' : `qortv-${territory}`;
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
