import AsyncStorage from '@react-native-async-storage/async-storage';
import { registerServices, serve } from '../../../test/services';
import { clearStorage } from '../../../simulator/storage';
import { AppConfigConstants } from '../AppConfig';
import { getRequest } from '../requests/RequestWrapperService';
import { getAllConfigValues, getConfigValue, initialise } from './ConfigService';
import { ConfigurationService } from './ConfigurationService';
import { isFeatureEnabled } from './featureToggles';
import { getHexoConfig } from './HexoConfigService';
import { ServiceLocator } from '../ServiceLocator';

const config = {
  hexo: { root: 'https://cms.example', version: '/v3', nodeByContentId: { path: '/id' } },
  akamaiHostname: 'https://play.example',
  rzq: { paths: { authenticate: 'token', playVod: 'vod' } },
  parentalAgeRatings: { 18: 4 },
  watershedTimings: [{ startTime: '2000', endTime: '0530' }],
  provider: 'QOR',
  pinTimeout: 5,
  stylesheet: 'replaced',
  none: 0,
};
const documents = {
  'config.json': config,
  'features.json': { linearPinPrompt: true },
  'stylesheet.json': { ageRatingBadgeColors: { 18: 'red' } },
};

beforeEach(() => {
  clearStorage();
  registerServices({ environment: 'production', build: 'release' });
});

test('merges the three documents and what the cast receiver needs', async () => {
  serve(documents);
  await initialise();
  expect(getAllConfigValues()).toMatchObject({
    ...config,
    stylesheet: documents['stylesheet.json'],
    featureToggles: documents['features.json'],
  });
  const chromecastConfig = getConfigValue('chromecastConfig');
  expect(chromecastConfig).toMatchObject({
    provider: 'QOR',
    pinTimeout: 5,
    kpzTokenUrl: 'https://play.example/token',
    playVodSettingsUrl: 'https://play.example/vod',
    playLiveSettingsUrl: 'https://play.example/null',
    hexoNodeByContentIdUrl: 'https://cms.example/v3/id',
    thirdParties: null,
    pinRatingMap: config.parentalAgeRatings,
    watershedTimings: config.watershedTimings,
    isLinearPinPromptEnabled: true,
    ageRatingBadge: false,
    useEventRatingForPinChecks: true,
    stylesheet: { ageRatingBadgeColors: { 18: 'red' } },
  });
  expect(chromecastConfig).not.toHaveProperty('conviva');
  expect(getHexoConfig().HEXO_ROOT).toBe('https://cms.example');
});

test('reads as null what is false, 0, empty, absent, or asked for before there is a service', async () => {
  serve(documents);
  await initialise();
  expect([getConfigValue('none'), getConfigValue('absent'), getConfigValue('toString')]).toEqual([null, null, null]);
  ServiceLocator.reset();
  expect(getConfigValue('provider')).toBeNull();
});

describe('without an answer that is a configuration', () => {
  const noConnection = expect.objectContaining({ error: { statusCode: 0 } }) as unknown;
  const answers: [string, Record<string, unknown>, failure: unknown][] = [
    ['no connection', {}, noConnection],
    ["a hotel's login page", { '.json': '<html>Welcome</html>' }, new Error('The answer is not a config.json')],
    [
      'a document of something else',
      { '.json': { welcome: 'guest' } },
      new Error('HEXO Config could not be initialised'),
    ],
    [
      'switches that are none',
      { 'config.json': config, 'features.json': { error: { code: 503 } }, 'stylesheet.json': {} },
      new Error('There is no switch in features.json'),
    ],
  ];

  test.each(answers)('takes the stored copy: %s', async (_, answer) => {
    serve(documents);
    await initialise();
    registerServices({ environment: 'production', build: 'release' });
    serve(answer);
    await initialise();
    expect([getConfigValue('provider'), isFeatureEnabled('linearPinPrompt')]).toEqual(['QOR', true]);
  });

  test.each(answers)('fails when there is none: %s', async (_, answer, failure) => {
    serve(answer);
    await expect(initialise()).rejects.toEqual(failure);
    expect(getAllConfigValues()).toEqual({});
  });

  test('takes the copy of the last version while the server has none for an update of the app', async () => {
    serve(documents);
    await initialise();
    jest.replaceProperty(AppConfigConstants, 'CONFIG_VERSION', '39.0.0' as never);
    registerServices({ environment: 'production', build: 'release' });
    serve(answers[0]![1]);
    await initialise();
    expect(getConfigValue('provider')).toBe('QOR');
    serve(documents);
    await initialise();
    await new Promise(setImmediate);
    expect(await AsyncStorage.getAllKeys()).toHaveLength(3);
    jest.restoreAllMocks();
  });

  test("never takes another environment's copy", async () => {
    serve(documents);
    await initialise();
    registerServices({ environment: 'stage' });
    serve({});
    await expect(initialise()).rejects.toBeDefined();
  });
});

test("a document of somebody else's is asked for as he says, and kept where he says", async () => {
  const kept = new Map<string, unknown>();
  const source = new ConfigurationService(
    {
      getConfigUrl: 'https://documents.example',
      provider: 'QOR',
      proposition: 'QORTV',
      platform: 'IOS',
      environment: 'PROD',
      configVersion: '2.0',
      configFilename: 'prices.json',
    },
    {
      request: getRequest(),
      fallbackStore: {
        getValue: async (key) => kept.get(key),
        setValue: async (key, value) => void kept.set(key, value),
      },
    },
  );
  serve({ 'documents.example/QOR/QORTV/IOS/PROD/GB/2.0/prices.json': { pass: 5 } });
  expect(await source.getConfig('GB')).toEqual({ pass: 5 });
  serve({});
  expect(await source.getConfig('GB')).toEqual({ pass: 5 });
  await expect(source.getConfig('IE')).rejects.toMatchObject({ error: { statusCode: 0 } });
});
