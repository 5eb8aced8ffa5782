import { launch, loadBundle } from '../../e2e/bundle.mjs';
import { simulator } from '../../e2e/simulator.mjs';
import { usedDevice } from './usedDevice.mjs';

const times = (count, make) => Array.from({ length: count }, (_, index) => make(index));

/** So slow that the app's own work hardly counts, and so fast that the start does without no answer. */
const ANSWER_MS = 500;

async function sendSlowly(url, options) {
  await new Promise((resolve) => setTimeout(resolve, ANSWER_MS));
  return fetch(url, options);
}

/** Milliseconds from the host's first call to the launch of a repeated start, and those that each answer takes. */
export async function startingTimes(...scene) {
  const app = loadBundle('android', { ...(await usedDevice(...scene)), send: sendSlowly });
  const started = performance.now();
  await launch(app);
  return [performance.now() - started, ANSWER_MS];
}

/** Milliseconds for a change that the host doesn't follow: while it follows others in 200 ways, and while in none. */
export async function changingTimes() {
  const backend = await simulator.startBackend();
  const app = loadBundle('android', { origin: backend.origin });
  await launch(app);
  const change = (width) => app.call('JSDimensionsModule', 'updateScreenSize', 800, width + 1);
  const measure = () =>
    times(300, () => {
      const started = performance.now();
      times(20, change);
      return (performance.now() - started) / 20;
    });
  measure();
  const alone = measure();
  // With parameters of its own, each is computed by itself.
  times(200, (place) => app.call('JSReduxModule', 'subscribe', `${place}`, 'selectWatchListAssets', { place }));
  const followed = measure();
  backend.close();
  return [followed, alone];
}
