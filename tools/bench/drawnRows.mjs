import { launch, loadBundle } from '../../e2e/bundle.mjs';
import { simulator } from '../../e2e/simulator.mjs';
import { bundle } from '../bundle.mjs';

const moment = () => new Promise((resolve) => setTimeout(resolve, 50));

/** How many rows are drawn, and how many downloads have moved on, in a list of 200. */
export async function drawnRows() {
  const file = 'build/bench/drawing.bundle';
  await bundle('android', { entry: 'tools/bench/drawing.js', file });
  const backend = await simulator.startBackend();
  const app = loadBundle('android', { origin: backend.origin, file });
  await launch(app);
  const downloads = Array.from({ length: 200 }, (_, index) => ({
    downloadId: `${index}`,
    title: `Title ${index}`,
    startTime: -index,
    status: 'DOWNLOADING',
  }));
  app.call('Benchmark', 'open');
  await moment();
  await app.call('JSReduxModule', 'performAction', 'updateDownloads', { downloads, hasKidsDownloads: false });
  await moment();
  const before = app.call('Benchmark', 'drawn');
  const steps = 20;
  for (let progress = 1; progress <= steps; progress++) {
    app.emit('downloadUpdate', { downloadId: `${progress % 5}`, status: 'DOWNLOADING', progress });
    await moment();
  }
  backend.close();
  return [app.call('Benchmark', 'drawn') - before, steps];
}
