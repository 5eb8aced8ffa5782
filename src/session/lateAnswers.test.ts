import { simulateDevice } from '../../test/device';
import { holdAnswers } from '../../test/holdAnswers';
import { allThatIsKept } from '../../test/tracesOf';
import { PASSWORD } from '../../simulator/backend/identity/accounts';
import { UserCredentialsStorage } from '../foundation/storage/UserCredentialsStorage';
import { fetchParentalControlSettings } from '../identity/parental-control/ParentalControlActions';
import { getAndUpdateUserDetails, setUserEntitlement } from '../identity/profile/accountDetails';
import { fetchPersonaStore } from '../identity/profile/PersonaUtil';
import {
  clearUserProfile,
  handleUserProfile,
  initialiseSegmentationIdWithToken,
} from '../identity/profile/UserProfileService';
import { fetchContinueWatching } from '../mytv/ContinueWatchingActions';
import { initialise } from '../startup/StartupService';
import { getStore } from '../state/store';
import { signIn } from './SignInService';
import { clearStorage } from './SignOutUtil';

const device = simulateDevice();

const loads: [string, string, (token: string) => Promise<unknown>][] = [
  ['the parental PIN', '/parental-control', () => getStore().dispatch(fetchParentalControlSettings())],
  ['the persona', '/personas', fetchPersonaStore],
  ['the entitlements', '/users/me', () => setUserEntitlement()],
  ['the account', '/users/me', getAndUpdateUserDetails],
  ['the profile', '/public/profile', (token) => handleUserProfile(token, 'zyxadora@gb.example')],
  ['the audience segment', '/segment', (token) => initialiseSegmentationIdWithToken(token, 'zyxadora')],
  ['a list', '/continue-watching', () => getStore().dispatch(fetchContinueWatching())],
];
test.each([
  ...loads.map((load) => ['an answer', ...load] as const),
  // Without its segment, a user has the default one anyway.
  ...loads.filter(([, end]) => end !== '/segment').map((load) => ['a refusal', ...load] as const),
])('%s about %s that comes after its user has gone leaves nothing', async (kind, _, end, load) => {
  await initialise();
  await signIn({ userIdentifier: 'zyxadora@gb.example', password: PASSWORD });
  await device.settle();
  clearUserProfile();
  if (kind === 'a refusal') device.choose({ scene: ['failing'], only: end, failure: '401' });
  const { isHeld, letGo } = holdAnswers(end);
  const loaded = load((await UserCredentialsStorage.getValue())!);
  await isHeld;
  await clearStorage();
  const kept = await allThatIsKept();
  letGo();
  await loaded.catch(() => undefined);
  await device.settle();
  expect(await allThatIsKept()).toEqual(kept);
  // The host would sign out whoever is there by now.
  expect(device.callsOf('RNSignOutHandler.signOutWithError')).toEqual([]);
});
