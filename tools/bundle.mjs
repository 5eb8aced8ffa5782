import './install.mjs';
import { execFile } from 'node:child_process';
import { mkdirSync } from 'node:fs';
import { dirname } from 'node:path';
import { promisify } from 'node:util';

const run = promisify(execFile);
const HERMESC = `node_modules/hermes-compiler/hermesc/${process.platform === 'darwin' ? 'osx' : 'linux64'}-bin/hermesc`;

/** What the native host loads. */
export const BUNDLES = { ios: 'build/ios/main.jsbundle', android: 'build/android/index.android.bundle' };

/**
 * Writes the bytecode as "<file>.hbc". The places in the source and the names of functions stand in "<file>.hbc.map", for
 * reading crash reports: within the bytecode they would make a third more to load. No function is copied into its callers:
 * that would cost a twentieth more, and crash reports would miss it.
 */
async function compile(file, options) {
  const bytecode = `${file}.hbc`;
  await run(HERMESC, ['-emit-binary', '-O', '-w', '-output-source-map', ...options, '-out', bytecode, file]);
  const maps = [`${file}.map`, `${bytecode}.map`];
  await run('node', ['node_modules/react-native/scripts/compose-source-maps.js', ...maps, '-o', maps[1]]);
}

/**
 * Writes a bundle with its images and source map and, when asked, its Hermes bytecode. With the `usual` settings it is
 * built as React Native builds an app that chooses none.
 */
export async function bundle(os, { entry = 'index.js', file = BUNDLES[os], withBytecode = false, usual = false } = {}) {
  const folder = dirname(file);
  mkdirSync(folder, { recursive: true });
  const outputs = ['--bundle-output', file, '--sourcemap-output', `${file}.map`, '--assets-dest', folder];
  if (usual) outputs.push('--config', 'tools/bench/usualMetroConfig.js');
  try {
    await run('npx', ['react-native', 'bundle', '--platform', os, '--dev', 'false', '--entry-file', entry, ...outputs]);
    if (withBytecode) await compile(file, usual ? [] : ['-fstrip-function-names', '-fno-inline']);
  } catch ({ stdout, stderr }) {
    throw new Error(`No bundle for ${os}:\n${stdout}${stderr}`);
  }
}
