import { simulateDevice } from '../../test/device';
import { initialise } from '../startup/StartupService';
import {
  parseAudioLanguageListResponseFromHexo,
  parseSubtitleLanguageListResponseFromHexo,
} from './HexoLanguageService';

const ranked = (ranks: string) => ranks.split(' ').map((code) => ({ code, name: `Name ${code}`, rank: Number(code) }));

test.each([
  ['1 2 3', '1 2 3', '1 2 3'],
  ['3 1 2', '3 1 2', '1 2 3'],
  ['3 2 1', '3 1 2', '1 3 2'],
  ['2 3 1', '2 1 3', '1 2 3'],
])('ranks sent as %s', (sent, audio, subtitles) => {
  const languages = ranked(sent);
  expect(parseAudioLanguageListResponseFromHexo(languages).orderedLanguageCodeList.join(' ')).toBe(audio);
  expect(parseSubtitleLanguageListResponseFromHexo(languages).orderedLanguageCodeList.join(' ')).toBe(subtitles);
});

test.each([
  ['off by default', true, false],
  ['on by default', false, true],
])('subtitles that are %s', (_, defaultSubtitleLanguage, isSubtitleEnabled) =>
  expect(
    parseSubtitleLanguageListResponseFromHexo([{ code: 'off', name: 'Off', rank: 0, defaultSubtitleLanguage }]),
  ).toEqual({
    orderedLanguageCodeList: [],
    defaultLanguageCode: '',
    languageLabels: { off: 'Off' },
    isSubtitleEnabled,
  }),
);

test('something else than a list is refused, and no list is an empty one', () => {
  expect(() => parseAudioLanguageListResponseFromHexo({ code: 'en' } as never)).toThrow('no list');
  expect(parseAudioLanguageListResponseFromHexo().orderedLanguageCodeList).toEqual([]);
});

const device = simulateDevice();

test('start-up hands the lists to the player, subtitles first', async () => {
  device.choose({ territory: 'DE' });
  await initialise();
  const calls = () => device.calls.filter(({ module }) => module === 'RNHexoLanguage');
  await device.settle();
  const languages = { de: 'Deutsch', en: 'English', it: 'Italiano' };
  expect(calls().map(({ method, args }) => [method, ...args])).toEqual([
    ['onSubtitleLanguageCodeListReceived', ['de', 'en', 'it']],
    ['onSubtitleLanguageLabelReceived', { off: 'Aus', ...languages }],
    ['onSubtitleDefaultLanguageCodeReceived', ''],
    ['onSubtitleStatusReceived', false],
    ['onAudioLanguageListReceived', ['de', 'en', 'it']],
    ['onAudioLanguageLabelsReceived', languages],
    ['onAudioDefaultLanguageCodeReceived', 'de'],
  ]);
});
