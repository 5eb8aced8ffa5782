import { execFile, spawnSync } from 'node:child_process';
import { readFileSync, writeFileSync } from 'node:fs';
import { promisify } from 'node:util';
import { launch, loadBundle } from '../../e2e/bundle.mjs';
import { BUNDLES } from '../bundle.mjs';
import { usedDevice } from './usedDevice.mjs';

const run = promisify(execFile);
/** An older Hermes than the app's own, and the newest that runs outside a device. */
const SHELL = `node_modules/hermes-engine-cli/${process.platform === 'darwin' ? 'osx' : 'linux64'}-bin/hermes`;

export const canCount = () => spawnSync('valgrind', ['--version']).status === 0;

const keyOf = (args) => args.map((arg) => (typeof arg === 'string' || Array.isArray(arg) ? `${arg}` : '')).join(' ');

/** Notes all that a device answers to the app: the values and calls of its modules, and its servers' answers. */
function recorder() {
  const recording = { values: {}, calls: {}, answers: {} };

  const calling =
    (name, own, method) =>
    (...args) => {
      const answer = {};
      (recording.calls[`${name}.${method}`] ??= []).push({ key: keyOf(args), answer });
      const hear =
        (callback, place) =>
        (...heard) => {
          answer.callback = { place, args: heard };
          callback(...heard);
        };
      const result = own[method](...args.map((arg, place) => (typeof arg === 'function' ? hear(arg, place) : arg)));
      answer.isLate = typeof result?.then === 'function';
      if (answer.isLate) result.then((value) => Object.assign(answer, { value })).catch(() => undefined);
      else answer.value = result;
      return result;
    };

  const watch = (name, module) =>
    new Proxy(module, {
      get(own, member) {
        const value = own[member];
        if (typeof value === 'function') return calling(name, own, member);
        if (value !== undefined && typeof member === 'string') (recording.values[name] ??= {})[member] = value;
        return value;
      },
    });

  async function send(url, init) {
    const response = await fetch(url, init);
    const text = await response.clone().text();
    const { pathname, search } = new URL(url);
    const headers = Object.fromEntries(response.headers);
    recording.answers[pathname + search] = { status: response.status, headers, text };
    return response;
  }

  return { recording, watch, send };
}

/** All that a device answers during a repeated start. */
async function recordStart(scene) {
  const { recording, ...between } = recorder();
  await launch(loadBundle('android', { ...(await usedDevice(...scene)), ...between }));
  return recording;
}

/** Machine instructions that Hermes takes for a script, in millions. */
async function instructions(name, parts) {
  const file = `build/bench/${name}.js`;
  writeFileSync(file, parts.join('\n;\n'));
  const bytecode = `${file}.hbc`;
  await run(`${SHELL}c`, ['-emit-binary', '-O', '-w', '-out', bytecode, file]);
  const counting = ['--tool=callgrind', '--callgrind-out-file=/dev/null', SHELL, '-b', bytecode];
  // The shell's way to end counts as a failure.
  const { stdout, stderr } = await run('valgrind', counting).catch((ended) => ended);
  if (!/^(loaded|launched)$/m.test(stdout)) throw new Error(`${name} has not run to its end:\n${stdout}${stderr}`);
  return Number(/Collected : (\d+)/.exec(stderr)[1]) / 1e6;
}

const device = (recording) => [
  `var recording = ${JSON.stringify(recording)};`,
  readFileSync('tools/bench/replay.js', 'utf8'),
];
const LOADED = "print('loaded'); quit();";

export async function loadingWork(file) {
  const nothing = { values: {}, calls: {}, answers: {} };
  const [loaded, empty] = await Promise.all([
    instructions('loading', [...device(nothing), readFileSync(file, 'utf8'), LOADED]),
    instructions('nothing', [...device(nothing), LOADED]),
  ]);
  return loaded - empty;
}

/** From the host's first call to the launch, of a device that has started before. */
export async function startWork(...scene) {
  const recording = await recordStart(scene);
  const parts = [...device(recording), readFileSync(BUNDLES.android, 'utf8')];
  const name = ['start', ...scene].join('-');
  const [whole, loaded] = await Promise.all([
    instructions(name, [...parts, "callApp('JSInitialisationModule', 'initialise');"]),
    instructions(`${name}-loaded`, [...parts, LOADED]),
  ]);
  return whole - loaded;
}
