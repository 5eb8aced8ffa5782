import AsyncStorage from '@react-native-async-storage/async-storage';
import { simulateDevice } from '../../../test/device';
import { holdAnswers } from '../../../test/holdAnswers';
import { startServices } from '../../../test/services';
import type { Settings } from '../../../simulator/settings';
import { storagePlace } from '../../../simulator/storage';
import { STORAGE_KEY } from '../../foundation/storage/AsyncStorageWrapper';
import { OttTokenStorage } from '../../foundation/storage/OttTokenStorage';
import { host } from '../../host/host';
import { getStore } from '../../state/store';
import { setUserDetails } from '../../state/userDetails';
import { changeUser } from '../currentUser';
import { isPremiumUser } from './contentSegments';
import { getPersona } from './PersonaStoreActions';
import { fetchPersonaStore } from './PersonaUtil';
import {
  getAndUpdateUserDetails,
  getUserDetails,
  refreshUserDetails,
  restoreContentSegments,
  setHdEntitlementFlag,
  setUserEntitlement,
} from './accountDetails';

const device = simulateDevice();

const start = (settings: Partial<Settings>) => startServices(device, settings);

test('a user has a persona, made once, and entitlements', async () => {
  await start({ scene: ['signed-in'] });
  storagePlace('preferences').set('PersonaStoreSubtitleLanguage', 'de');
  await getAndUpdateUserDetails();
  await getAndUpdateUserDetails();
  const personas = [...device.requests].filter(({ url }) => url.endsWith('/personas')).map(({ method }) => method);
  expect(personas).toEqual(['GET', 'POST', 'GET']);
  const credentials = storagePlace('credentials');
  expect(credentials.get('personaId')).toBe(getStore().getState().personaStore.persona.personaId);
  expect(credentials.get('userEntitlement')).toEqual([{ name: 'ENTERTAINMENT' }]);
  expect(isPremiumUser()).toBe(true);
  const preferences = storagePlace('preferences');
  expect(['PersonaStoreLanguage', 'PersonaStoreSubtitleLanguage'].map((key) => preferences.get(key))).toEqual([
    'en',
    null,
  ]);
});

test('the login page of a hotel’s network takes no entitlements away', async () => {
  await start({ scene: ['signed-in'] });
  await getAndUpdateUserDetails();
  device.choose({ scene: ['signed-in', 'failing'], only: '/users/me', failure: 'page' });
  await getAndUpdateUserDetails();
  await device.settle();
  expect(isPremiumUser()).toBe(true);
});

test.each(['page', 'cut'])('a %s in place of the personas has no new one made', async (failure) => {
  await start({ scene: ['signed-in', 'failing'], only: '/persona/', failure });
  await getAndUpdateUserDetails();
  const personas = [...device.requests].filter(({ url }) => url.endsWith('/personas')).map(({ method }) => method);
  expect(personas).toEqual(['GET']);
});

test('an empty persona in front of the user’s own costs only itself', async () => {
  await start({ scene: ['signed-in'] });
  const personas = [null, {}, { personaId: 'persona-ada' }];
  globalThis.fetch = () => Promise.resolve(new Response(JSON.stringify({ personas })));
  await getStore().dispatch(getPersona());
  expect(getStore().getState().personaStore.persona.personaId).toBe('persona-ada');
});

test('a device that refuses to keep the persona and its languages costs nobody his entitlements', async () => {
  await start({ scene: ['signed-in'] });
  jest.spyOn(host.RNUserCredentialStorage, 'addPersonaId').mockRejectedValueOnce(new Error('full'));
  jest.spyOn(host.RNPreferences, 'remove').mockRejectedValueOnce(new Error('full'));
  await getAndUpdateUserDetails();
  await device.settle();
  expect(storagePlace('credentials').get('userEntitlement')).toEqual([{ name: 'ENTERTAINMENT' }]);
});

test('a phone that gives no sign-in token for a moment signs nobody out', async () => {
  await start({ scene: ['signed-in'] });
  const locked = jest.spyOn(host.RNUserCredentialStorage, 'getOAuthToken').mockResolvedValue(null);
  await fetchPersonaStore();
  locked.mockRestore();
  expect(device.callsOf('RNSignOutHandler.signOutWithError')).toEqual([]);
});

test.each([
  ['is in use', () => getUserDetails()],
  ['is still being asked for', () => void getUserDetails()],
])('a user token made for nobody goes when the persona is known, also while it %s', async (_, ask) => {
  await start({ scene: ['signed-in'] });
  const send = globalThis.fetch;
  const personaOf = new Map<unknown, unknown>();
  globalThis.fetch = (async (url: string, options: RequestInit) => {
    const answer = await send(url, options);
    if (!url.endsWith('/auth/tokens')) return answer;
    const { auth } = JSON.parse(options.body as string) as { auth: { personaId?: string } };
    const { userToken } = (await answer.clone().json()) as { userToken: string };
    personaOf.set(userToken, auth.personaId);
    if (!auth.personaId) await new Promise((resolve) => setTimeout(resolve, 100));
    return answer;
  }) as typeof fetch;
  await ask();
  await fetchPersonaStore();
  await new Promise((resolve) => setTimeout(resolve, 150));
  await getUserDetails();
  expect([...personaOf.values()]).toContain(undefined);
  expect(personaOf.get(await OttTokenStorage.getValue())).toBe(storagePlace('credentials').get('personaId'));
});

test('without a user nothing is asked for', async () => {
  await start({});
  device.requests.clear();
  await setUserEntitlement();
  expect(await getUserDetails()).toBeUndefined();
  expect(device.requests.size).toBe(0);
});

test.each([
  [{ segmentation: { account: [{ name: 'HD' }] } }, true],
  [{ segmentation: {} }, false],
  [undefined, false],
])('with %p the HD entitlement is %p', async (details, isEntitled) => {
  await start({});
  await setHdEntitlementFlag(details);
  expect(storagePlace('preferences').get('HdEntitlement')).toBe(isEntitled);
});

test("a persona whose user leaves while the device makes room for it is not the next user's", async () => {
  await start({ scene: ['signed-in'] });
  const removal = jest.spyOn(host.RNUserCredentialStorage, 'removeOttToken').mockImplementationOnce(async () => {
    changeUser();
    return null;
  });
  await fetchPersonaStore();
  expect(removal).toHaveBeenCalled();
  removal.mockRestore();
  expect(storagePlace('credentials').get('personaId')).toBeNull();
});

test('an empty entry among segments or entitlements costs only itself, also at the next start', async () => {
  await start({ scene: ['signed-in'] });
  const content = [null, { name: 'D2C' }] as never;
  await setUserEntitlement({ segmentation: { content }, entitlements: [null, { name: 'SPORTS' }] as never });
  await setHdEntitlementFlag({ segmentation: { account: [null, { name: 'HD' }] as never } });
  expect(storagePlace('credentials').get('userEntitlement')).toEqual([{ name: 'SPORTS' }]);
  expect(storagePlace('preferences').get('HdEntitlement')).toBe(true);
  await AsyncStorage.setItem(STORAGE_KEY.CONTENT_SEGMENTS, JSON.stringify(content));
  for (const restore of [() => undefined, restoreContentSegments]) {
    await restore();
    expect(getStore().getState().userDetails.segmentationContents).toEqual([{ name: 'D2C' }]);
  }
});

test.each([
  ['the app', refreshUserDetails],
  ['the host', getAndUpdateUserDetails],
])('a late answer takes away nothing that was bought since %s asked for it', async (_, ask) => {
  await start({ scene: ['signed-in'] });
  const early = holdAnswers('/users/me');
  const beforePurchase = ask();
  await early.isHeld;
  const send = globalThis.fetch;
  globalThis.fetch = (async (url: string, options: RequestInit) =>
    url.endsWith('/users/me')
      ? new Response('{"entitlements":[{"name":"SPORTS"}]}')
      : send(url, options)) as typeof fetch;
  await refreshUserDetails();
  early.letGo();
  await beforePurchase;
  await device.settle();
  expect(storagePlace('credentials').get('userEntitlement')).toEqual([{ name: 'SPORTS' }]);
});

test('segments that are no list make nobody a paying customer', () => {
  getStore().dispatch(setUserDetails({ segmentation: { content: {} as [] } }));
  expect(isPremiumUser()).toBe(false);
});

test('an expired sign-in is told to the host, once for each user', async () => {
  await start({ scene: ['signed-in', 'sign-in-expired'] });
  expect(await getAndUpdateUserDetails()).toMatchObject({ status: 401 });
  const told = () => device.callsOf('RNSignOutHandler.signOutWithError');
  expect(told()).toEqual([[expect.objectContaining({ shouldShowAlert: true, message: expect.any(String) as string })]]);
  changeUser();
  await getAndUpdateUserDetails();
  expect(told()).toHaveLength(2);
});
