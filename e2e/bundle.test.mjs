import assert from 'node:assert/strict';
import { test } from 'node:test';
import { loadBundle } from './bundle.mjs';

for (const file of ['ios/main.jsbundle', 'android/index.android.bundle']) {
  test(`${file} launches the app when the host initialises it`, () => {
    const bundle = loadBundle(`build/${file}`);
    bundle.call('JSInitialisationModule', 'initialise');
    assert.deepEqual(
      bundle.calls.map(({ method, args }) => [method, ...args]),
      [['launchApp', true]],
    );
  });
}
