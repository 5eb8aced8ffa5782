import { registerServices, serve } from '../../test/services';
import { initialise } from './documents/ConfigService';
import { mergePPT, TerritoryUtils } from './TerritoryUtils';

const own = () => 'own';
const usual = () => 'usual';

test.each<[string, 'GB' | 'DE', Parameters<typeof TerritoryUtils.select<unknown>>[0], unknown]>([
  ["takes the territory's entry", 'GB', { GB: 1, default: 2 }, 1],
  ['takes the default one without it', 'DE', { GB: 1, default: 2 }, 2],
  ['takes an entry of null too', 'GB', { GB: null, default: 2 }, null],
  ['lays one record over the other', 'GB', { GB: { a: 1 }, default: { a: 0, b: 2 } }, { a: 1, b: 2 }],
  ['never merges functions', 'GB', { GB: own, default: usual }, own],
  ['never merges a record with a function', 'GB', { GB: { a: 1 }, default: usual }, { a: 1 }],
])('%s', (_, territory, map, expected) => {
  registerServices({ territory });
  expect(TerritoryUtils.select(map)).toEqual(expected);
});

test('follows the configuration in the mock environment only, and in `select` only', async () => {
  serve({ 'config.json': { hexo: {}, territory: 'IT' }, 'features.json': { none: false }, 'stylesheet.json': {} });
  const map = { GB: { name: 'GB' }, IT: { name: 'IT' }, default: { name: '' } };

  registerServices({ environment: 'mock' });
  await initialise();
  expect(TerritoryUtils.select(map)).toEqual({ name: 'IT' });
  expect(mergePPT(map)).toEqual({ name: 'GB' });

  registerServices({ environment: 'stage' });
  await initialise();
  expect(TerritoryUtils.select(map)).toEqual({ name: 'GB' });
});
