import { simulateDevice } from '../../test/device';
import type { Settings } from '../../simulator/settings';
import { getConfigValue } from '../foundation/documents/ConfigService';
import { Preferences } from '../foundation/storage/Preferences';
import { getChromecastAppId, getChromecastAppIds } from './ChromecastService';
import { initialise } from './StartupService';

const device = simulateDevice();

test.each<[string, Partial<Settings>, string | null, 'configured' | 'stored' | 'development']>([
  ['a release', { build: 'release', environment: 'production' }, '00000001', 'configured'],
  ['a tester who has chosen', { environment: 'stage' }, '00000001', 'stored'],
  ['a new stage build', { environment: 'stage' }, null, 'development'],
  ['a new internal build', { environment: 'internal' }, null, 'development'],
  ['a new production build for tests', { environment: 'production' }, null, 'configured'],
])('%s casts to the right receiver', async (_, settings, stored, expected) => {
  device.choose(settings);
  if (stored) Preferences.setString('chromecastAppId', stored);
  await initialise();
  const configured = getConfigValue('chromecastReleaseApplicationID');
  const development = getChromecastAppIds().find(({ env }) => env === 'stage' || env === 'e2e-develop')?.id;
  expect(configured).toBeTruthy();
  expect(await getChromecastAppId()).toBe({ configured, stored, development }[expected]);
});
