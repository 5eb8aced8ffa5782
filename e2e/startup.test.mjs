import assert from 'node:assert/strict';
import { beforeEach, test } from 'node:test';
import { backend } from './backend.mjs';
import { loadBundle, until } from './bundle.mjs';
import { simulator } from './simulator.mjs';

beforeEach(() => {
  simulator.clearStorage();
  simulator.netInfo.setConnection('wifi');
});

/** Starts the app and gives the host's modules and methods that it called, up to the launch or an alert. */
async function start(os, settings) {
  const bundle = loadBundle(os, { origin: backend.origin, ...settings });
  bundle.call('JSInitialisationModule', 'initialise');
  const hasEnded = () => bundle.calls.some(({ method }) => method === 'launchApp') || bundle.used.has('AlertManager');
  await until(hasEnded);
  return bundle;
}
const hasLaunched = ({ calls }) => calls.some(({ method }) => method === 'launchApp');

for (const os of ['ios', 'android']) {
  test(`the ${os} bundle starts against the back end, and again from its stored copies offline`, async () => {
    const online = await start(os, { territory: 'DE', scene: ['signed-in'] });
    assert.ok(hasLaunched(online));
    assert.deepEqual(
      online.requests.filter(({ status }) => status === 0 || status >= 400),
      [],
    );
    simulator.netInfo.setConnection('none');
    const offline = await start(os, { territory: 'DE', scene: ['signed-in'] });
    assert.ok(hasLaunched(offline));
    // The time that the start couldn't ask for.
    simulator.netInfo.setConnection('wifi');
    await until(() => offline.requests.some(({ url, status }) => url === 'http://127.0.0.1:8080' && status === 200));
  });
}

test('servers that are silent keep a device with stored copies waiting for three seconds in all', async () => {
  const timeStart = async (settings) => {
    const began = performance.now();
    assert.ok(hasLaunched(await start('ios', settings)));
    return performance.now() - began;
  };
  // On a busy machine each start takes its time.
  const usual = await timeStart();
  assert.ok((await timeStart({ scene: ['silent'] })) < 4000 + 2 * usual);
});

test('without a connection, a new device shows an alert in place of the app', async () => {
  simulator.netInfo.setConnection('none');
  assert.ok(!hasLaunched(await start('ios')));
});
