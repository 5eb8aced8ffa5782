import { commaSeparatedStringFromArray, getIndexOfStringFromArray, getObjectFromArray } from './arrays';
import { capitalizeInitials, isValidUri, replacePlaceholders, utf8encode } from './texts';

test.each<[string, unknown, unknown]>([
  ['placeholders', replacePlaceholders('S{SEASON} Ep{EPISODE}', { SEASON: 0, EPISODE: '$&' }), 'S0 Ep$&'],
  ['a placeholder without a value', replacePlaceholders('S{SEASON}{toString}', {}), 'S'],
  ['a template without values', replacePlaceholders('S{SEASON}', null), null],
  ['an address', isValidUri('https://images.test/a.png'), true],
  ['an address of another kind', isValidUri('file:///a.png'), false],
  ['no address', isValidUri(undefined), false],
  ['initials, runs of blanks kept', capitalizeInitials('the  BIG sleep'), 'The  Big Sleep'],
  ['UTF-8', utf8encode('é'), '\u00c3\u00a9'],
  ['an empty list as text', commaSeparatedStringFromArray([]), ''],
  ['a list as text', commaSeparatedStringFromArray(['a', 'b', 'c']), 'a, b, c'],
  ['a text found without blanks and case', getIndexOfStringFromArray('Foo Bar', ['x', 'foobar'], false), 1],
  ['a text in another case', getIndexOfStringFromArray('Foo Bar', ['x', 'foobar'], true), -1],
  [
    'the first record with a value',
    getObjectFromArray([{ id: 'A' }, { id: 'a', n: 1 }, { id: 'a' }], 'id', 'a'),
    { id: 'a', n: 1 },
  ],
])('%s', (_, result, expected) => expect(result).toEqual(expected));
