import { registerServices, serve } from '../../test/services';
import { initialise } from '../foundation/documents/ConfigService';
import { getShortformVideoPlayoutDetails } from './trailers';

test('where the configuration names no form of stream, the list of them is empty', async () => {
  registerServices();
  const fetch = serve({
    'config.json': { hexo: {}, rzq: { host: 'https://rzq.example', paths: { trailers: 'trailers' } } },
    'features.json': { none: false },
    'stylesheet.json': {},
    'https://rzq.example/trailers': {},
  });
  await initialise();
  await getShortformVideoPlayoutDetails('trailer-1');
  const [, options] = fetch.mock.lastCall as unknown as [string, { body: string }];
  expect(JSON.parse(options.body)).toHaveProperty('device.capabilities', []);
});
