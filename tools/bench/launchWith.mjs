import { launch, loadBundle } from '../../e2e/bundle.mjs';
import { simulator } from '../../e2e/simulator.mjs';
import { bundle } from '../bundle.mjs';

/** Starts the app with one of the scripts beside this one, which measures something within it. */
export async function launchWith(name) {
  const file = `build/bench/${name}.bundle`;
  await bundle('android', { entry: `tools/bench/${name}.js`, file });
  const backend = await simulator.startBackend();
  const app = loadBundle('android', { origin: backend.origin, file });
  await launch(app);
  return { app, backend };
}
