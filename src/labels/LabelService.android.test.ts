/*
 * Checks what initialise hands to the Android host, and that a failing host does not break
 * start-up. No answer for the label request is served, so the rows come from the fallback set.
 */
import { registerServices, serve } from '../../test/services';
import { nativeModules, onHostCall } from '../../simulator/nativeModules';
import { initialise as loadConfiguration } from '../foundation/documents/ConfigService';
import { getLabel } from './getLabel';
import { initialise } from './LabelService';

async function start() {
  registerServices({ environment: 'production', build: 'release' });
  serve({
    'config.json': { hexo: { root: 'https://cms.example' } },
    'features.json': { none: false },
    'stylesheet.json': {},
  });
  await loadConfiguration();
  await initialise();
}

test('hands the host rows, with numbered placeholders and without empty texts', async () => {
  const calls: unknown[][] = [];
  const stop = onHostCall(({ method, args }) => method === 'writeToRealm' && calls.push(args));
  await start();
  stop();
  expect(calls).toHaveLength(1);
  const texts = new Map((calls[0]![0] as { key: string; value: string }[]).map(({ key, value }) => [key, value]));
  // The count starts anew for each text, so the three equal placeholders of this one become 1, 2
  // and 3.
  expect(texts.get('downloads.download_complete.kids')).toBe('%1$s S%2$s Ep%3$s added to My Downloads');
  // Android's own text in place of the common one.
  expect(texts.get('player.time_remaining.mins')).toBe('%s min left');
  // handOver makes no row for an empty text.
  expect(texts.has('roku.bubbleOnBoarding.title')).toBe(false);
});

test('a host that can not store them does not stop the start', async () => {
  // The throw is caught by attempt inside handOver, so initialise still reaches the end and
  // getLabel answers from the fallback set.
  jest.spyOn(nativeModules.RNLabeling, 'writeToRealm').mockImplementationOnce(() => {
    throw new Error('database closed');
  });
  await start();
  expect(getLabel('alert.try_again')).toBe('Try again');
});
