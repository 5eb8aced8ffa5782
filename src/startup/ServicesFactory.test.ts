import { registerServices, serve } from '../../test/services';
import { clearStorage } from '../../simulator/storage';
import type { Settings } from '../../simulator/settings';
import { addresses } from '../foundation/addresses';
import { initialise } from '../foundation/documents/ConfigService';
import { ServiceLocator, ServiceTokens } from '../foundation/ServiceLocator';
import { setServer } from '../foundation/documents/SettingsService';

beforeEach(clearStorage);

const { mockServer, internalConfiguration, externalConfiguration } = addresses;

test.each<[Partial<Settings>, string, [config: string, features: string, stylesheet: string]]>([
  [{ environment: 'mock' }, mockServer, ['MOCK', 'MOCK-FEATURES', 'MOCK-STYLESHEET']],
  [{ environment: 'internal' }, internalConfiguration, ['DEV', 'DEV-FEATURES', 'DEV-STYLES']],
  [{ environment: 'stage' }, internalConfiguration, ['STAGE', 'DEV-FEATURES', 'DEV-STYLES']],
  [{ environment: 'production' }, externalConfiguration, ['PROD', 'PROD-FEATURES', 'PROD-STYLES']],
])('%p loads its documents from %s', async (settings, endpoint, [config, features, stylesheet]) => {
  const fetch = serve({ 'config.json': { hexo: {} }, '.json': { none: false } });
  registerServices({ ...settings, territory: 'IE' });
  await setServer('DEV');
  await initialise();
  const build = `${endpoint}/QOR/QORTV/IOS`;
  expect(fetch.mock.calls.map(([url]) => url).sort()).toEqual(
    [
      `${build}/${config}/IE/38.0.0/config.json`,
      `${build}/${features}/IE/38.0.0/features.json`,
      `${build}/${stylesheet}/IE/1.3/stylesheet.json`,
    ].sort(),
  );
});

test('tells tablets from phones', () => {
  registerServices({ device: 'tablet' });
  expect(ServiceLocator(ServiceTokens.DEVICE_INFO).deviceType).toBe('TABLET');
  registerServices({ device: 'phone' });
  expect(ServiceLocator(ServiceTokens.DEVICE_INFO).deviceType).toBe('MOBILE');
});
