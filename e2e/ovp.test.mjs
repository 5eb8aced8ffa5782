import assert from 'node:assert/strict';
import { after, before, test } from 'node:test';
import { loadBundle } from './bundle.mjs';
import { simulator } from './simulator.mjs';

let backend;
before(async () => {
  backend = await simulator.startBackend();
});
after(() => backend.close());

for (const os of ['ios', 'android']) {
  test(`the ${os} host gets a fresh user token, and what it needs to play a trailer`, async () => {
    simulator.clearStorage();
    const { calls, call } = loadBundle(os, { origin: backend.origin, scene: ['signed-in'] });
    const callOf = async (method) => {
      let found;
      while (!(found = calls.find((made) => made.method === method))) {
        await new Promise((resolve) => setTimeout(resolve, 10));
      }
      return found.args;
    };
    call('JSInitialisationModule', 'initialise');
    await callOf('launchApp');

    call('JSOVPModule', 'refreshKPZ', 'token');
    const [requestId, userToken] = await callOf('kpzRefreshDidComplete');
    assert.equal(requestId, 'token');
    assert.equal(userToken, await simulator.nativeModules.RNUserCredentialStorage.getOttToken());

    call('JSDispatcherModule', 'getShortformVideoPlayoutDetails', 'trailer', 'trailer-1');
    const [, { result }] = await callOf('receivedData');
    assert.match(result.body.asset.endpoints[0].url, /^http/);
  });
}
