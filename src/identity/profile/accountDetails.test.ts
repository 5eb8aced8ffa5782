import { simulateDevice } from '../../../test/device';
import { startServices } from '../../../test/services';
import type { Settings } from '../../../simulator/settings';
import { storagePlace } from '../../../simulator/storage';
import { getStore } from '../../state/store';
import { setUserDetails } from '../../state/userDetails';
import { changeUser } from '../currentUser';
import { isPremiumUser } from './contentSegments';
import { getAndUpdateUserDetails, getUserDetails, setHdEntitlementFlag, setUserEntitlement } from './accountDetails';

const device = simulateDevice();

const start = (settings: Partial<Settings>) => startServices(device, settings);

test('a user has a persona, made once, and entitlements', async () => {
  await start({ scene: ['signed-in'] });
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

test.each(['page', 'cut'])('a %s in place of the personas has no new one made', async (failure) => {
  await start({ scene: ['signed-in', 'failing'], only: '/persona/', failure });
  await getAndUpdateUserDetails();
  const personas = [...device.requests].filter(({ url }) => url.endsWith('/personas')).map(({ method }) => method);
  expect(personas).toEqual(['GET']);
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
