import assert from 'node:assert/strict';
import { test } from 'node:test';
import { backend } from './backend.mjs';
import { launch, loadBundle, until } from './bundle.mjs';
import { simulator } from './simulator.mjs';

/** A device with nothing on it, but for a user who is signed in there. */
async function startDevice(os) {
  simulator.clearStorage();
  await simulator.nativeModules.RNUserCredentialStorage.addOAuthToken('bo', `token-bo%40gb.example-${os}`);
  const { calls, call } = await started(os);
  let lastId = 0;
  return {
    call,
    async ask(method, ...args) {
      const requestId = `request-${++lastId}`;
      call('JSDispatcherModule', method, requestId, ...args);
      const answer = await until(() =>
        calls.find(({ module, args: [id] }) => module === 'RNRequestDispatcher' && id === requestId),
      );
      assert.equal(answer.method, 'receivedData', JSON.stringify(answer.args));
      return answer.args[1].result;
    },
  };
}

async function started(os) {
  const app = loadBundle(os, { origin: backend.origin });
  await launch(app);
  return app;
}

for (const os of ['ios', 'android']) {
  test(`${os}: what a user keeps and watches on one device is on the next one too`, async () => {
    const phone = await startDevice(os);
    const film = await phone.ask('getContentByContentID', 'quiet-orbit-sd', true);
    assert.equal(film.isAssetInTheWatchlist, false);
    await phone.ask('addToWatchlist', film.programmeUuid);
    phone.call('JSUpdateCacheStreamPositionModule', 'updateCacheStreamPosition', film.contentId, 600);
    await until(async () => (await phone.ask('getContinueWatchingData')).length);

    const tablet = await startDevice(os);
    assert.deepEqual(
      (await tablet.ask('getMyTVWatchlist')).map(({ title }) => title),
      ['Quiet Orbit'],
    );
    const [begun] = await tablet.ask('getContinueWatchingData');
    assert.deepEqual([begun.title, begun.streamPosition], ['Quiet Orbit', 600]);
    const found = await tablet.ask('getContentByContentID', 'quiet-orbit-sd', true);
    assert.deepEqual([found.isAssetInTheWatchlist, found.streamPosition], [true, 600]);
    assert.equal(await tablet.ask('removeFromWatchlist', found.programmeUuid), true);
    assert.deepEqual(await tablet.ask('getMyTVWatchlist'), []);
  });
}
