import AsyncStorage from '@react-native-async-storage/async-storage';
import { registerServices, serve } from '../../../test/services';
import { config } from '../../../simulator/backend/documents/config';
import { features } from '../../../simulator/backend/documents/features';
import { stylesheet } from '../../../simulator/backend/documents/stylesheet';
import { storagePlace } from '../../../simulator/storage';
import { initialise } from '../../foundation/documents/ConfigService';
import { host } from '../../host/host';
import type { Territory } from '../../host/contract';
import { getStore, resetStore } from '../../state/store';
import { customerLoaded } from '../../state/userDetails';
import { changeUser } from '../currentUser';
import { UI_NOTIFIABLE_ERRORS } from '../sign-in/SignInServiceConstants';
import {
  clearUserProfile,
  handleUserProfile,
  handleUserProfileMigration,
  initialiseSegmentationIdWithToken,
} from './UserProfileService';

const profile = {
  id: { aliases: { email: { alias: 'Ada@GB.example' } }, trackingid: 'tracked' },
  details: { username: 'AdaLee', firstname: 'Ada', lastname: 'Lee' },
  globalbookmarkingoptout: true,
  kidsautoplayoptout: true,
  precsoptout: true,
};

async function start(
  answer: object | string,
  { territory = 'GB', switches = {} }: { territory?: Territory; switches?: object } = {},
) {
  registerServices({ territory });
  resetStore();
  clearUserProfile();
  const document = config({ origin: 'https://a', provider: 'QOR', proposition: 'QORTV', platform: 'IOS', territory });
  const documents = {
    'config.json': document,
    'features.json': { ...features, ...switches },
    'stylesheet.json': stylesheet,
  };
  const fetch = serve({ ...documents, profile: answer, signout: {} });
  await initialise();
  fetch.mockClear();
  return fetch;
}
const kept = (key: string) => storagePlace('credentials').get(key);

test.each([
  ['ADA@gb.example', 'ada@gb.example'],
  ['somebody', 'adalee'],
])('whoever signs in as %s is greeted as %s', async (submitted, alias) => {
  await start({ profile });
  await handleUserProfile('token', submitted);
  // The next start doesn't know what was typed in.
  await handleUserProfile('token');
  expect(kept('profileAlias')).toBe(alias);
  expect(kept('analyticsTrackingId')).toBe('tracked');
});

test.each([
  [true, 'ada@gb.example'],
  [false, 'adalee'],
])('whoever comes from an earlier version is greeted as before (with his address: %p)', async (usedEmail, alias) => {
  await start({ profile });
  await handleUserProfileMigration('token', usedEmail);
  expect(kept('profileAlias')).toBe(alias);
  await start('');
  await expect(handleUserProfileMigration('token', usedEmail)).resolves.toBeUndefined();
});

test.each([true, false])('only the bookmarking opt-out needs its switch to be on: %p', async (isOn) => {
  await start({ profile }, { switches: { globalBookmarkingOptOut: isOn } });
  await handleUserProfile('token');
  expect(getStore().getState().userProfile.globalBookmarkingOptOut).toBe(isOn);
  expect(storagePlace('preferences').get('GlobalBookmarkingOptOut')).toBe(isOn);
  expect(storagePlace('preferences').get('KidsAutoplayOptOut')).toBe(true);
});

test('a full device keeps no record of what is watched either, when the user wants none', async () => {
  await start({ profile }, { switches: { globalBookmarkingOptOut: true } });
  const full = jest.spyOn(AsyncStorage, 'setItem').mockRejectedValue(new Error('No space left'));
  await handleUserProfile('token');
  full.mockRestore();
  expect(getStore().getState().userProfile.globalBookmarkingOptOut).toBe(true);
});

test('the link to a pay-TV provider outlives a load of the profile', async () => {
  await start({ profile });
  const link = { type: 'customerTypeMVPD', provider: { name: 'Northwave' } } as const;
  getStore().dispatch(customerLoaded(link));
  await handleUserProfile('token');
  const customerDetails = { firstName: 'Ada', lastName: 'Lee' };
  expect(getStore().getState().userDetails.customer).toEqual({ ...link, customerDetails });
});

test.each<[Territory, string, keyof typeof UI_NOTIFIABLE_ERRORS | null]>([
  ['GB', 'qortv', null],
  ['IT', 'qortv-it', null],
  ['IT', 'qortv', 'INVALID_TERRITORY'],
  ['GB', 'other', 'TERMS_AND_CONDITIONS_REQUIRED'],
])('in %s an account of %s: %p', async (territory, block, error) => {
  await start({ profile: { ...profile, services: { [block]: {} } } }, { territory });
  const outcome = handleUserProfile('token');
  await (error ? expect(outcome).rejects.toBe(UI_NOTIFIABLE_ERRORS[error]) : outcome);
});

test('whoever has put his account right is let in at the next try', async () => {
  await start({ profile: { ...profile, services: { other: {} } } });
  await expect(handleUserProfile('token')).rejects.toBe(UI_NOTIFIABLE_ERRORS.TERMS_AND_CONDITIONS_REQUIRED);
  serve({ profile: { profile }, signout: {} });
  await handleUserProfile('token');
  expect(getStore().getState().userDetails.customer.customerDetails).toEqual({ firstName: 'Ada', lastName: 'Lee' });
});

test('a profile is loaded once for a token, and serves no other', async () => {
  const fetch = await start({ profile });
  await handleUserProfile('token');
  await handleUserProfile('token');
  expect(fetch).toHaveBeenCalledTimes(1);
  await handleUserProfile('another');
  expect(fetch).toHaveBeenCalledTimes(2);
});

test("a page of the network's own is no profile, and the user is greeted by what was typed in", async () => {
  const fetch = await start('<html>Welcome to our hotel</html>');
  storagePlace('credentials').clear();
  await handleUserProfile('token', 'Ada');
  await handleUserProfile('token');
  expect(kept('profileAlias')).toBe('ada');
  expect(fetch).toHaveBeenCalledTimes(2);
});

test('a known tracking identifier spares the profile before the audience segment', async () => {
  const fetch = await start({ profile });
  await initialiseSegmentationIdWithToken('token', 'tracked');
  expect(fetch.mock.calls.map(([url]) => url)).toEqual([expect.stringContaining('segmentation')]);
});

test("a profile that comes after the user's sign-out is dropped, and its refusal signs nobody out", async () => {
  const signOut = jest.spyOn(host.RNSignOutHandler, 'signOutWithError');
  const fetch = await start({ profile });
  storagePlace('credentials').clear();
  const late = [handleUserProfile('token', 'ada'), initialiseSegmentationIdWithToken('token')];
  changeUser();
  await Promise.all(late);
  expect(storagePlace('credentials').keys()).toEqual([]);
  expect(fetch.mock.calls.every(([url]) => url.endsWith('profile'))).toBe(true);

  globalThis.fetch = () => Promise.resolve(new Response('{}', { status: 401 }));
  const refused = handleUserProfile('token');
  changeUser();
  await refused;
  expect(signOut).not.toHaveBeenCalled();
  await handleUserProfile('token');
  expect(signOut).toHaveBeenCalledTimes(1);
});
