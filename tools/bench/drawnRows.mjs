import { launchWith } from './launchWith.mjs';

const moment = () => new Promise((resolve) => setTimeout(resolve, 50));

/** How many rows are drawn, and how many downloads have moved on, in a list of 200. */
export async function drawnRows() {
  const { app, backend } = await launchWith('drawing');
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
