import AsyncStorage from '@react-native-async-storage/async-storage';
import { nativeModules } from '../../../simulator/nativeModules';
import { registerServices, serve } from '../../../test/services';
import { AsyncStorageWrapper } from '../storage/AsyncStorageWrapper';
import { HexoConfigService } from './HexoConfigService';
import { getLanguageSync, initialise } from './LanguageService';
import { ServiceLocator, ServiceTokens } from '../ServiceLocator';

function start(environment: 'mock' | 'internal', languages?: unknown) {
  registerServices({ environment });
  const hexo = { root: 'https://hexo.example', version: '/v1', language: { path: '/languages' } };
  ServiceLocator.register(ServiceTokens.HEXO_CONFIG, new HexoConfigService({ hexo }));
  return serve(languages === undefined ? {} : { 'hexo.example/v1/languages': languages });
}

/** In memory, in the storage, and as the host knows it. */
const language = async () => [
  getLanguageSync(),
  await AsyncStorageWrapper.getItem('language'),
  await nativeModules.RNPreferences.getString('language'),
];

beforeEach(async () => {
  await AsyncStorage.clear();
});

test.each<[string, unknown, [chosen: string, stored: string | null]]>([
  ['takes the marked one', [{ code: 'it' }, { code: 'de', defaultLanguage: true }], ['de', 'de']],
  [
    'passes over a mark without a code',
    [{ code: 'it' }, { code: '', defaultLanguage: true }, { code: 'de', defaultLanguage: true }],
    ['de', 'de'],
  ],
  ['takes the first when none is marked', [{ code: 'it' }, { code: 'de', defaultLanguage: 'yes' }], ['it', 'it']],
  ['asks again next time after codes that are none', [{ code: { a: 1 } }, { code: 'x\ny: z' }, 'de'], ['en', null]],
  ['asks again next time after an empty list', [], ['en', null]],
  ["asks again next time after a hotel's login page", '<html>', ['en', null]],
  ['asks again next time after no answer', undefined, ['en', null]],
])('%s', async (_, languages, [chosen, stored]) => {
  start('internal', languages);
  await initialise();
  expect(await language()).toEqual([chosen, stored, chosen]);
});

test('a stored value that is no language makes way for one', async () => {
  await AsyncStorageWrapper.setItem('language', { a: 1 });
  start('internal', [{ code: 'de' }]);
  await initialise();
  expect(await language()).toEqual(['de', 'de', 'de']);
});

test('an app that is closed before it has told the host chooses again', async () => {
  await nativeModules.RNPreferences.remove('language');
  const store = jest.spyOn(AsyncStorage, 'setItem');
  const tell = jest.spyOn(nativeModules.RNPreferences, 'setString');
  start('internal', [{ code: 'de' }]);
  await initialise();
  await language();
  expect(tell.mock.invocationCallOrder[0]).toBeLessThan(store.mock.invocationCallOrder[0]!);
});

test('keeps the stored language without asking, but in the mock environment', async () => {
  start('internal', [{ code: 'de' }]);
  await initialise();

  const languages = [{ code: 'it' }];
  const requests = start('internal', languages);
  await initialise();
  expect(await language()).toEqual(['de', 'de', 'de']);
  expect(requests).not.toHaveBeenCalled();

  start('mock', languages);
  await initialise();
  expect(await language()).toEqual(['it', 'it', 'it']);

  // Nothing answers in a tunnel.
  start('mock');
  await initialise();
  expect(await language()).toEqual(['it', 'it', 'it']);
});
