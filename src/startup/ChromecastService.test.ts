import { simulateDevice } from '../../test/device';
import type { Settings } from '../../simulator/settings';
import { ConfigConstants } from '../foundation/documents/ConfigConstants';
import { getConfigValue } from '../foundation/documents/ConfigService';
import { Preferences } from '../foundation/storage/Preferences';
import {
  CHROMECAST_APP_ID_E2E_DEVELOP,
  CHROMECAST_APP_ID_STAGE_DEVELOP,
  getChromecastAppId,
} from './ChromecastService';
import { initialise } from './StartupService';

const device = simulateDevice();

test.each<[string, Partial<Settings>, string | null, string]>([
  ['a release', { build: 'release', environment: 'production' }, '00000001', 'configured'],
  ['a tester who has chosen', { environment: 'stage' }, '00000001', '00000001'],
  ['a new stage build', { environment: 'stage' }, null, CHROMECAST_APP_ID_STAGE_DEVELOP],
  ['a new internal build', { environment: 'internal' }, null, CHROMECAST_APP_ID_E2E_DEVELOP],
  ['a new production build for tests', { environment: 'production' }, null, 'configured'],
])('%s casts to the right receiver', async (_, settings, stored, expected) => {
  device.choose(settings);
  if (stored) Preferences.setString('chromecastAppId', stored);
  await initialise();
  const configured = getConfigValue(ConfigConstants.CHROMECAST_APP_ID);
  expect(configured).toBeTruthy();
  expect(await getChromecastAppId()).toBe(expected === 'configured' ? configured : expected);
});
