// How the app compares with a bare React Native app, built and measured in the same run.
import { statSync } from 'node:fs';
import v8 from 'node:v8';
import { loadBundle } from '../../e2e/bundle.mjs';
import { adaptingTimes } from './adaptingTimes.mjs';
import { BUNDLES, bundle } from '../bundle.mjs';
import { drawnRows } from './drawnRows.mjs';
import { changingTimes, startingTimes } from './hostTimes.mjs';
import { canCount, loadingWork, startWork } from './startWork.mjs';

// Otherwise only the first of several loads would have to be compiled.
v8.setFlagsFromString('--no-compilation-cache');

const app = BUNDLES.android;
const bare = 'build/bench/bare.bundle';
await Promise.all([
  bundle('android', { withBytecode: true }),
  bundle('android', { entry: 'tools/bench/bare.js', file: bare, withBytecode: true, usual: true }),
]);

const median = (values) => values.sort((a, b) => a - b)[Math.floor(values.length / 2)];

/** In turns, so that a busy moment of the machine meets both. */
function loadingTimes() {
  const times = { app: [], bare: [] };
  for (let round = 0; round < 15; round++) {
    times.app.push(loadBundle('android', { file: app }).milliseconds);
    times.bare.push(loadBundle('android', { file: bare }).milliseconds);
  }
  return [median(times.app), median(times.bare)];
}

/** In millions of machine instructions, which repeat exactly, whatever else the machine does. */
async function counted() {
  if (!canCount()) {
    console.log('Without valgrind no instructions are counted: install it to see the work that Hermes has.');
    return [];
  }
  const [ours, theirs, signedOut, signedIn] = [
    await loadingWork(app),
    await loadingWork(bare),
    await startWork(),
    await startWork('signed-in'),
  ];
  return [
    { what: 'loading in Hermes, million instructions', goal: '1.7', values: [ours, theirs] },
    { what: 'million instructions for a repeated start until its launch', goal: '81', values: [signedOut] },
    { what: 'the same for a signed-in user', goal: '84', values: [signedIn] },
  ];
}

const kilobytes = (file) => statSync(`${file}.hbc`).size / 1024;
const measurements = [
  { what: 'bytecode, KB', goal: '2.3', values: [kilobytes(app), kilobytes(bare)] },
  ...(await counted()),
  { what: 'loading, ms (in Node)', goal: '2.0', values: loadingTimes() },
  {
    what: 'adapting a group page of 400 programmes ÷ reading its text, ms (in Node)',
    goal: '0.4',
    values: (await adaptingTimes()).map(median),
  },
  {
    what: "from the host's first call to the launch ÷ the wait for one answer, ms",
    goal: '2.2',
    values: await startingTimes(),
  },
  { what: 'the same for a signed-in user', goal: '2.2', values: await startingTimes('signed-in') },
  {
    what: 'a change of the state while the host follows others in 200 ways ÷ while in none, µs (in Node)',
    goal: '1.5',
    values: (await changingTimes()).map((all) => 1000 * median(all)),
  },
  { what: 'rows drawn ÷ downloads that moved on, in a list of 200', goal: '1.0', values: await drawnRows() },
];
for (const { what, goal, values } of measurements) {
  const [ours, theirs = 1] = values;
  const parts = values.map((value) => value.toFixed(1)).join(' ÷ ');
  console.log(`${(ours / theirs).toFixed(2)}, goal ${goal}  ${parts}  ${what}`);
}
process.exit();
