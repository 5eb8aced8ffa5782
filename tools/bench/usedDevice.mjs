import { launch, loadBundle } from '../../e2e/bundle.mjs';
import { simulator } from '../../e2e/simulator.mjs';

const pause = (milliseconds) => new Promise((resolve) => setTimeout(resolve, milliseconds));

/** The settings of a release build on a device on which the app has started before, as on most evenings. */
export async function usedDevice(...scene) {
  const { origin } = await simulator.startBackend();
  const settings = { origin, scene, environment: 'production', build: 'release' };
  simulator.clearStorage();
  await launch(loadBundle('android', settings));
  // It goes on loading and storing. The back end is not closed, since later starts do the same.
  await pause(3000);
  return settings;
}
