import { simulateDevice } from '../../test/device';
import { JSInitialisationModule } from '../bridge/JSInitialisationModule';
import { Preferences } from '../foundation/storage/Preferences';
import { UserCredentialsStorage } from '../foundation/storage/UserCredentialsStorage';
import { initialise } from './StartupService';

const device = simulateDevice();

test.each([
  { environment: 'mock', token: '907', preference: null, header: 'extra-time' },
  { environment: 'internal', token: 'theirs', preference: 'kept', header: undefined },
] as const)('what an automated test asks for at launch, in $environment', async ({ environment, ...expected }) => {
  device.choose({ environment });
  await UserCredentialsStorage.setValue('ada', 'theirs');
  Preferences.setString('reduced_quality_streaming', 'kept');
  const environmentOfTest = { test_header_name: 'X-Scenario', test_header_value: 'extra-time' };
  JSInitialisationModule.setupLaunchEnvironment(['test_headers', 'guest_user', 'reset'], environmentOfTest);
  await initialise();
  expect({
    token: await UserCredentialsStorage.getValue(),
    preference: await Preferences.getStringValue('reduced_quality_streaming'),
    header: [...device.requests].find(({ url }) => url.endsWith('config.json'))?.headers['x-scenario'],
  }).toEqual(expected);
});
