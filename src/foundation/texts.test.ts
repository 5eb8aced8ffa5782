import { isValidUri, replacePlaceholders } from './texts';

test.each<[string, unknown, unknown]>([
  ['placeholders', replacePlaceholders('S{SEASON} Ep{EPISODE}', { SEASON: 0, EPISODE: '$&' }), 'S0 Ep$&'],
  ['a placeholder without a value', replacePlaceholders('S{SEASON}{toString}', {}), 'S'],
  ['a template without values', replacePlaceholders('S{SEASON}', null), null],
  ['an address', isValidUri('https://images.test/a.png'), true],
  ['an address of another kind', isValidUri('file:///a.png'), false],
  ['no address', isValidUri(undefined), false],
])('%s', (_, result, expected) => expect(result).toEqual(expected));
