import { AppConfig } from '../foundation/AppConfig';
import { AsyncStorageWrapper } from '../foundation/storage/AsyncStorageWrapper';
import { Preferences } from '../foundation/storage/Preferences';
import { ServiceLocator, ServiceTokens } from '../foundation/ServiceLocator';
import { UserCredentialsStorage } from '../foundation/storage/UserCredentialsStorage';
import { getLaunchEnvironment } from './launchEnvironment';

const GUEST = { identifier: 'guest', token: '907' };

/** What a test can ask for at launch, in this order. The wipe of the signed-out user joins "reset" with the sign-out. */
const LAUNCH_ARGUMENTS = {
  async reset() {
    UserCredentialsStorage.removeAll();
    Preferences.removeAll();
    await AsyncStorageWrapper.clear();
  },
  guest_user: () => UserCredentialsStorage.setValue(GUEST.identifier, GUEST.token),
  test_headers() {
    const { test_header_name: name, test_header_value: value } = getLaunchEnvironment().environment;
    if (name && value) ServiceLocator(ServiceTokens.TEST_HEADERS_UTIL).addHeader(name, value);
  },
};

/** Puts the app into the state that an automated test asked for. Only builds for the mock environment listen. */
export async function setupAutomationTestEnvironment(): Promise<void> {
  if (!AppConfig.isMockEnv) return;
  const { args } = getLaunchEnvironment();
  for (const [argument, act] of Object.entries(LAUNCH_ARGUMENTS)) if (args.includes(argument)) await act();
}
