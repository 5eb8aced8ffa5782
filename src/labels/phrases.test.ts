/*
 * Checks how phrases choose a variant and fill their slots, and how texts are taken from outside
 * data.
 */
import { fillPhrase, onlyTexts, type PhraseOptions } from './phrases';

const days = '%{smart_count} day left |||| %{smart_count} days left';

// Only a count of exactly 1 takes the first variant, so 0 takes the second. The value '$& & co'
// guards against replacement patterns: as a plain replacement string, '$&' would insert the slot
// itself.
test.each<[string, string, PhraseOptions, string]>([
  ['takes the first variant for one', days, 1, '1 day left'],
  ['takes the second for more', days, 2, '2 days left'],
  ['takes the second for none', days, { smart_count: 0 }, '0 days left'],
  ['chooses no variant without a count', days, {}, days],
  ['fills named values', 'Because You Watched %{value}', { value: '$& & co' }, 'Because You Watched $& & co'],
  ['leaves a slot without a value', '%{PLATFORM} %{APP_VERSION}', { PLATFORM: 'iOS' }, 'iOS %{APP_VERSION}'],
  ['keeps the blanks of a text without variants', 'Not a Member? ', 1, 'Not a Member? '],
])('%s', (_, phrase, options, expected) => expect(fillPhrase(phrase, options)).toBe(expected));

test('takes the texts of a record, and nothing from what is no record', () => {
  // An empty string is a text and stays, while the number and null are dropped.
  expect(onlyTexts({ a: 'A', b: 1, c: null, d: '' })).toEqual({ a: 'A', d: '' });
  expect(onlyTexts({})).toEqual({});
  expect([null, 'text', ['a']].map(onlyTexts)).toEqual([undefined, undefined, undefined]);
});
