// All tests, or only those of "e2e/" that are named. What they need built is built beside the unit tests; each job's
// output comes whole when it has ended.
import './install.mjs';
import './chromium.mjs';
import { spawn } from 'node:child_process';
import { readdirSync } from 'node:fs';

const total = { passed: 0, failed: 0, skipped: 0 };

/** Runs a job, adds what it counted to the total, and gives whether it went well. */
async function run(name, command) {
  const started = Date.now();
  const job = spawn(command, { shell: true, stdio: ['ignore', 'pipe', 'pipe'] });
  let output = '';
  for (const stream of [job.stdout, job.stderr]) stream.on('data', (data) => (output += data));
  const code = await new Promise((resolve) => job.on('close', resolve));
  console.log(`\n== ${name}, ${((Date.now() - started) / 1000).toFixed(1)} s\n${output.trim()}`);

  // As jest and as Node's runner say it.
  const count = (word, short) => {
    const [, byJest, byNode] = output.match(new RegExp(`^Tests:.*?(\\d+) ${word}|^ℹ ${short} (\\d+)`, 'm')) ?? [];
    return Number(byJest ?? byNode ?? 0);
  };
  total.passed += count('passed', 'pass');
  total.failed += count('failed', 'fail') || (code === 0 ? 0 : 1);
  total.skipped += count('skipped', 'skipped');
  return code === 0;
}

const chosen = process.argv.slice(2);
const unitTests = chosen.length ? undefined : run('Unit tests', 'npx jest');
const built = await Promise.all([
  run('Device bundles', 'node tools/build.mjs'),
  run('Simulator', 'npm run --silent build:simulator'),
]);
// They measure time as people do, and would not have it beside the unit tests.
await unitTests;
if (built.every(Boolean)) {
  const files = chosen.length
    ? chosen.map((name) => `${name}.test.mjs`)
    : readdirSync('e2e').filter((name) => name.endsWith('.test.mjs'));
  const options = '--test-reporter=spec --test-force-exit --test-timeout=600000 --test-concurrency=4';
  await run('Bundles and pages', `node --test ${options} ${files.map((name) => `e2e/${name}`).join(' ')}`);
}
console.log(`\n${total.passed} passed, ${total.failed} failed, ${total.skipped} skipped`);
process.exitCode = total.failed ? 1 : 0;
