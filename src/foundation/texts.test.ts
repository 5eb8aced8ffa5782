import {
  commaSeparatedStringFromArray,
  filterStringsFromArray,
  getIndexOfStringFromArray,
  getObjectFromArray,
} from './arrays';
import {
  capitalizeFirstLetter,
  capitalizeInitials,
  compareCaseInsensitive,
  isValidUri,
  replacePlaceholders,
  utf8encode,
} from './texts';

const records = [{ id: 'A' }, { id: 'a', n: 1 }, { id: 'a' }];

test.each<[string, unknown, unknown]>([
  ['placeholders', replacePlaceholders('S{SEASON} Ep{EPISODE}', { SEASON: 0, EPISODE: '$&' }), 'S0 Ep$&'],
  ['a placeholder without a value', replacePlaceholders('S{SEASON}{toString}', {}), 'S'],
  ['a template without values', replacePlaceholders('S{SEASON}', null), null],
  ['an address', isValidUri('https://images.test/a.png'), true],
  ['an address of another kind', isValidUri('file:///a.png'), false],
  ['no address', isValidUri(undefined), false],
  ['initials, runs of blanks kept', capitalizeInitials('the  BIG sleep'), 'The  Big Sleep'],
  ['no text has no initials', [capitalizeInitials(7), capitalizeFirstLetter(null)], [7, null]],
  ['two texts but for their case', compareCaseInsensitive('GB', 'gb'), true],
  ['two that are no texts', compareCaseInsensitive(null, null), false],
  ['UTF-8', utf8encode('é€'), '\u00c3\u00a9\u00e2\u0082\u00ac'],
  ['the texts of a mixed list', filterStringsFromArray(['a', 1, null, 'b']), ['a', 'b']],
  ['an empty list in words', commaSeparatedStringFromArray([]), ''],
  ['no list in words', commaSeparatedStringFromArray('abc'), ''],
  ['one item as it is', commaSeparatedStringFromArray([5]), 5],
  ['a list in words', commaSeparatedStringFromArray(['a', 'b', 'c']), 'a, b, c'],
  ['a text found without blanks and case', getIndexOfStringFromArray('Foo Bar', ['x', 'foobar'], false), 1],
  ['a text in another case', getIndexOfStringFromArray('Foo Bar', ['x', 'foobar'], true), -1],
  ['a text without a word on its case', getIndexOfStringFromArray('a', ['a'], undefined as never), -1],
  ['a text in a mixed list', getIndexOfStringFromArray('a', ['a', 1 as never], true), -1],
  ['the first record with a value', getObjectFromArray(records, 'id', 'a'), { id: 'a', n: 1 }],
  ['no record with a number', getObjectFromArray(records, 'n', 1 as never), null],
  ['no record in no list', getObjectFromArray(null as never, 'id', 'a'), null],
])('%s', (_, result, expected) => expect(result).toEqual(expected));
