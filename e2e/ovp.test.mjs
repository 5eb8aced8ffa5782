import assert from 'node:assert/strict';
import { test } from 'node:test';
import { backend } from './backend.mjs';
import { launch, loadBundle, settled } from './bundle.mjs';
import { simulator } from './simulator.mjs';

for (const os of ['ios', 'android']) {
  test(`the ${os} host gets a fresh user token, and what it needs to play a trailer`, async () => {
    simulator.clearStorage();
    const app = loadBundle(os, { origin: backend.origin, scene: ['signed-in'] });
    const { call, callOf } = app;
    await launch(app);
    // The start gets a token for the persona, too.
    await settled(app);

    call('JSOVPModule', 'refreshKPZ', 'token');
    const [requestId, userToken] = await callOf('kpzRefreshDidComplete');
    assert.equal(requestId, 'token');
    assert.equal(userToken, await simulator.nativeModules.RNUserCredentialStorage.getOttToken());

    call('JSDispatcherModule', 'getShortformVideoPlayoutDetails', 'trailer', 'trailer-1');
    const [, { result }] = await callOf('receivedData');
    assert.match(result.body.asset.endpoints[0].url, /^http/);
  });
}
