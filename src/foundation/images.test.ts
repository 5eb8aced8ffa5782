import { getChannelImageDimensionsUrl, getResizedImageUrl } from './images';

// The tests' screen has 2 pixels to a layout unit.
test.each<[string, unknown, unknown]>([
  [
    'a size before the query, in place of a slash',
    getResizedImageUrl('https://i.test/a/?b=1/?', 101),
    'https://i.test/a/202?b=1/?',
  ],
  ['the larger size before the query', getResizedImageUrl('https://i.test/a?b=1', 10, 20), 'https://i.test/a/40?b=1'],
  ['a size at the end', getResizedImageUrl('https://i.test/a', 10, 0), 'https://i.test/a/20'],
  ['a logo', getChannelImageDimensionsUrl('{width}/{height}/{width}', 10, 0), '20/0/{width}'],
  ['no logo', getChannelImageDimensionsUrl(null, 10, 10), ''],
])('%s', (_, result, expected) => expect(result).toEqual(expected));
