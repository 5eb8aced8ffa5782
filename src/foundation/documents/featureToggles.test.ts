import { registerServices, serve } from '../../../test/services';
import { clearStorage } from '../../../simulator/storage';
import { getStore } from '../../state/store';
import { ConfigConstants } from './ConfigConstants';
import { getConfigValue, initialise } from './ConfigService';
import {
  convertFeatureTogglesIntoSortedArray,
  EventConstants,
  isFeatureEnabled,
  type SwitchTree,
  toggleFeature,
} from './featureToggles';
import { Preferences } from '../storage/Preferences';
import { ServiceLocator, ServiceTokens } from '../ServiceLocator';

beforeEach(clearStorage);

async function start(build: 'debug' | 'release', switches: SwitchTree) {
  serve({ 'config.json': { hexo: {} }, 'features.json': switches, 'stylesheet.json': {} });
  registerServices({ environment: 'internal', build });
  await initialise();
}

test.each([
  ['downloads', true],
  ['downloads.kids', false],
  ['downloads.other', true],
  ['downloads.unknown', false],
  ['autoplay', true],
  ['autoplay.further', false],
  ['empty', false],
  ['texts', false],
  ['texts.leaf', true],
  ['deep', true],
])('"%s" is on: %p', async (name, expected) => {
  await start('release', {
    downloads: { kids: false, other: true },
    autoplay: true,
    empty: { section: {} },
    texts: { leaf: 'true' },
    deep: { none: null, section: { leaf: true } },
  });
  expect(isFeatureEnabled(name)).toBe(expected);
});

test('the tree can be shown in order', () => {
  expect(convertFeatureTogglesIntoSortedArray({ b: true, a: { d: false, c: 'x' } })).toEqual([
    {
      key: 'a',
      value: [
        { key: 'c', value: 'x' },
        { key: 'd', value: false },
      ],
    },
    { key: 'b', value: true },
  ]);
});

describe('a switch set on the device', () => {
  const document = { downloads: { kids: true, other: true }, lightstreamer: true };

  test('counts from the next start on in a debug build, with its whole section', async () => {
    Preferences.setObject('featureToggles', { downloads: { kids: false } });
    await start('debug', document);
    expect(getConfigValue(ConfigConstants.FEATURE_TOGGLES)).toEqual({
      downloads: { kids: false },
      lightstreamer: true,
    });

    const heard = jest.fn();
    ServiceLocator(ServiceTokens.EVENT_HUB).subscribe(EventConstants.EVENT_FEATURE_TOGGLED, heard);
    getStore().dispatch(toggleFeature('downloads.other', true));
    getStore().dispatch(toggleFeature('new.section.leaf', true));
    expect(heard.mock.calls).toEqual([
      ['downloads.other', true],
      ['new.section.leaf', true],
    ]);
    expect(isFeatureEnabled('downloads.other')).toBe(false);

    await start('debug', document);
    expect(getConfigValue(ConfigConstants.FEATURE_TOGGLES)).toEqual({
      downloads: { kids: false, other: true },
      lightstreamer: true,
      new: { section: { leaf: true } },
    });
  });

  test('is overwritten in a release build', async () => {
    Preferences.setObject('featureToggles', { downloads: { kids: false } });
    await start('release', document);
    expect(getConfigValue(ConfigConstants.FEATURE_TOGGLES)).toEqual(document);
    expect(await Preferences.getValue('featureToggles')).toEqual(document);
  });
});
