import { AppConfig } from '../foundation/AppConfig';
import { AsyncStorageWrapper } from '../foundation/storage/AsyncStorageWrapper';
import { Preferences } from '../foundation/storage/Preferences';
import { ServiceLocator, ServiceTokens } from '../foundation/ServiceLocator';
import { UserCredentialsStorage } from '../foundation/storage/UserCredentialsStorage';
import { onSuccessfulSignOutFromSettings } from '../identity/SettingCommunicator';
import { TEMPORARY_GUEST_TOKEN } from '../identity/sign-in/SignInServiceConstants';
import { clearStorage } from '../session/SignOutUtil';
import { getLaunchEnvironment } from './launchEnvironment';

/** What a test can ask for at launch, in this order. */
const LAUNCH_ARGUMENTS = {
  async reset() {
    UserCredentialsStorage.removeAll();
    Preferences.removeAll();
    await AsyncStorageWrapper.clear();
    onSuccessfulSignOutFromSettings();
    await clearStorage();
  },
  guest_user: () => UserCredentialsStorage.setValue(TEMPORARY_GUEST_TOKEN.IDENTIFIER, TEMPORARY_GUEST_TOKEN.TOKEN),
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
