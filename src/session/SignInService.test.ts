import { simulateDevice } from '../../test/device';
import { registerServices } from '../../test/services';
import { PASSWORD } from '../../simulator/backend/identity/accounts';
import type { Settings } from '../../simulator/settings';
import { initialise as initialiseContent } from '../catalogue/client/HexoService';
import { initialise } from '../foundation/documents/ConfigService';
import { UserCredentialsStorage } from '../foundation/storage/UserCredentialsStorage';
import { SIGN_IN_RESPONSE_STATUS, UI_NOTIFIABLE_ERRORS } from '../identity/SignInServiceConstants';
import { getStore, resetStore } from '../state/store';
import { getCredentialFieldLengths, signIn } from './SignInService';

const device = simulateDevice();
const ada = { userIdentifier: 'ada@gb.example', password: PASSWORD };

async function start(settings: Partial<Settings> = {}) {
  device.choose(settings);
  registerServices(settings);
  resetStore();
  await initialise();
  initialiseContent();
}

test('a user signs in and is known', async () => {
  await start();
  expect(await signIn(ada)).toEqual({ status: SIGN_IN_RESPONSE_STATUS.SUCCESS });
  expect(await UserCredentialsStorage.isSignedIn()).toBe(true);
  expect(await UserCredentialsStorage.getPersonaId()).toBe('persona-ada@gb.example');
  expect(getStore().getState().userDetails.brazeProfileId).toBe('braze-ada');
});

test('the form names the lengths', async () => {
  await start();
  expect(await getCredentialFieldLengths()).toEqual({ userIdentifierMaxLength: 80, passwordMaxLength: 40 });
});

test('a wrong password', async () => {
  await start();
  await expect(signIn({ ...ada, password: 'guessed' })).rejects.toBe(
    UI_NOTIFIABLE_ERRORS.INVALID_CREDENTIALS_SERVER_REJECTION,
  );
  expect(await UserCredentialsStorage.isSignedIn()).toBe(false);
});
