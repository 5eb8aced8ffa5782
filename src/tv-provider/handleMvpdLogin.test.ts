/*
 * Runs the linking of an account to a TV provider against a simulated device, up to the customer
 * kept in the store and in storage. Before each test the app starts with a signed-in user whose
 * customer has a name but no link, so a test that ends with that same customer shows that no link
 * was left. The linking tests sign in at the provider with a request of their own, then look at
 * the answer of handleMvpdLogin.
 */
import { simulateDevice } from '../../test/device';
import { nativeModules } from '../../simulator/nativeModules';
import { ConfigConstants } from '../foundation/documents/ConfigConstants';
import { getConfigValue } from '../foundation/documents/ConfigService';
import { AsyncStorageWrapper, STORAGE_KEY } from '../foundation/storage/AsyncStorageWrapper';
import { UserCredentialsStorage } from '../foundation/storage/UserCredentialsStorage';
import { changeUser, rememberUser } from '../identity/currentUser';
import { setCustomer } from '../identity/profile/UserDetailsActions';
import { initialise } from '../startup/StartupService';
import { getStore } from '../state/store';
import { handleMvpdLogin } from './handleMvpdLogin';
import { getMvpd, loadMvpdList } from './MvpdService';

const device = simulateDevice();
const ANN = { firstName: 'Ann', lastName: 'Lee' };
const customer = () => getStore().getState().userDetails.customer;

/** As the provider's page does it. */
async function signInWith(id: string): Promise<void> {
  const page = (await getMvpd(id)).links!.auth!;
  await fetch(page, { method: 'POST', credentials: 'include' });
}

beforeEach(async () => {
  device.choose({ scene: ['signed-in'] });
  await initialise();
  await getStore().dispatch(setCustomer({ type: null, customerDetails: ANN }));
});

test('the account is linked to the provider with which the user has signed in, and to no other', async () => {
  const [northwave, tallowcable] = await loadMvpdList();
  expect(await handleMvpdLogin(northwave!)).toBe(false);
  await signInWith('northwave');
  // The session names Northwave, so the identifiers differ and the customer is written again
  // without a link, its name kept.
  expect(await handleMvpdLogin(tallowcable!)).toBe(false);
  expect(customer()).toEqual({ type: null, customerDetails: ANN });

  expect(await handleMvpdLogin(northwave!)).toBe(true);
  const link = { type: 'customerTypeMVPD', provider: { name: 'Northwave' } };
  // The link replaces the customer as a whole: the name given at the start is no longer in it,
  // neither in the store nor in storage.
  expect([customer(), await AsyncStorageWrapper.getItem(STORAGE_KEY.CUSTOMER)]).toEqual([link, link]);
});

test('no link without room to store it, nor for the next user', async () => {
  const [northwave] = await loadMvpdList();
  await signInWith('northwave');
  // A rejected write has to end in the answer false, not in an error for the caller.
  const setItem = jest.spyOn(AsyncStorageWrapper, 'setItem').mockRejectedValue(new Error('Full'));
  expect(await handleMvpdLogin(northwave!)).toBe(false);
  setItem.mockRestore();

  const isSameUser = rememberUser();
  // Not awaited, so that the user changes while the call is still under way. The second call below
  // starts after the change; both must notice it.
  const answer = handleMvpdLogin(northwave!, isSameUser);
  changeUser();
  expect([await answer, await handleMvpdLogin(northwave!, isSameUser)]).toEqual([false, false]);
  expect(customer()).toEqual({ type: null, customerDetails: ANN });
});

test('nobody is linked who isn’t signed in: the next start would forget it', async () => {
  const [northwave] = await loadMvpdList();
  await signInWith('northwave');
  // The provider's session is still there: the account alone decides here.
  await UserCredentialsStorage.removeOAuthToken();
  expect(await handleMvpdLogin(northwave!)).toBe(false);
  expect(customer()).toEqual({ type: null, customerDetails: ANN });
});

test("the page of a hotel's network is neither a list of providers nor one of them", async () => {
  device.choose({ scene: ['failing'], failure: 'page' });
  await expect(loadMvpdList()).rejects.toThrow();
  await expect(getMvpd('northwave')).rejects.toThrow();
});

test('without keys, or a place for any provider, there is no access to them', async () => {
  const { RNInitialisation } = nativeModules;
  const { mvpdPrivateKey } = RNInitialisation;
  delete RNInitialisation.mvpdPrivateKey;
  await expect(loadMvpdList()).rejects.toThrow();
  // With the key back in place, the next failure comes from the missing distributors alone.
  RNInitialisation.mvpdPrivateKey = mvpdPrivateKey;
  delete getConfigValue(ConfigConstants.MVPD)!.service!.distributors;
  await expect(loadMvpdList()).rejects.toThrow();
});
