import assert from 'node:assert/strict';
import { test } from 'node:test';
import { backend } from './backend.mjs';
import { launch, loadBundle, until } from './bundle.mjs';
import { simulator } from './simulator.mjs';

for (const os of ['ios', 'android']) {
  test(`the ${os} host gets a fresh user token, and what it needs to play a trailer`, async () => {
    simulator.clearStorage();
    const app = loadBundle(os, { origin: backend.origin, scene: ['signed-in'] });
    const { call, callOf } = app;
    const { getOttToken } = simulator.nativeModules.RNUserCredentialStorage;
    await launch(app);
    // The start goes on, and gets a token for the persona.
    await callOf('addPersonaId');
    await until(getOttToken);

    call('JSOVPModule', 'refreshKPZ', 'token');
    const [requestId, userToken] = await callOf('kpzRefreshDidComplete');
    assert.equal(requestId, 'token');
    assert.equal(userToken, await getOttToken());

    call('JSDispatcherModule', 'getShortformVideoPlayoutDetails', 'trailer', 'trailer-1');
    const [, { result }] = await callOf('receivedData');
    assert.match(result.body.asset.endpoints[0].url, /^http/);
  });
}
