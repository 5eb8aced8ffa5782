import { CompositeImages } from './compositeImages';

const compose = CompositeImages.getAkamaiImageCompositionUrl;

test.each<[Parameters<typeof compose>, string]>([
  [['u'], 'u'],
  [['u', { width: 300 }], 'u'],
  [['u', null, null], 'u'],
  [
    ['u', { width: 300, height: 200, outputFormat: 'png', outputQuality: 80 }],
    'u?resize=300:200&output-format=png&output-quality=80',
  ],
  [['u', {}, [{ imageUrl: 'http://b/c', x: 1, y: 2 }]], 'u?composite-to=1,2|http%3A%2F%2Fb%2Fc'],
])('%j gives %s', (args, url) => expect(compose(...args)).toBe(url));

test.each<[string, object, string]>([
  ['', { width: 0 }, 'The given baseImageUrl parameter is null, undefined or empty string'],
  ['u', { outputQuality: 100.5 }, 'The given output quality parameter is in percents and should be >= 1 and <= 100'],
  ['u', { width: '300' }, 'The given width parameter is expected to be a number'],
  ['u', { height: 0 }, 'The given height parameter should be > 0'],
])('%j with %j is refused', (url, options, message) => expect(() => compose(url, options)).toThrow(message));
