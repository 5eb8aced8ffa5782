// The bundles for both systems; with --release also as bytecode, which release builds of the host load.
import { BUNDLES, bundle } from './bundle.mjs';

const withBytecode = process.argv.includes('--release');
try {
  await Promise.all(Object.keys(BUNDLES).map((os) => bundle(os, { withBytecode })));
  console.log(Object.values(BUNDLES).join('\n'));
} catch (error) {
  console.error(error.message);
  process.exitCode = 1;
}
