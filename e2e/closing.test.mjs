import assert from 'node:assert/strict';
import { after, before, test } from 'node:test';
import { launch, loadBundle, until } from './bundle.mjs';
import { findTraces, settled, signIn } from './people.mjs';
import { simulator } from './simulator.mjs';

let backend;
before(async () => {
  backend = await simulator.startBackend();
});
after(() => backend.close());

const { RNUserCredentialStorage: credentials } = simulator.nativeModules;
const FILM = 'quiet-orbit-sd';

async function signInAs(app, name) {
  assert.deepEqual(await signIn(app, name), ['onSignInResponse', { status: 0 }]);
}

/** The user watches a film, and takes one along. */
async function useApp(app, name) {
  simulator.keepDownload({ downloadId: `download-${name}`, classification: 'DRAMA', availabilityInfo: '' });
  app.call('JSUpdateCacheStreamPositionModule', 'updateCacheStreamPosition', FILM, 600);
  await until(() => app.requests.some(({ method, url, status }) => method === 'PUT' && url.includes(FILM) && status));
  await settled(app);
}

for (const os of ['ios', 'android']) {
  test(`${os}: wherever the app is closed in a sign-in or a sign-out, the next person finds nothing of the last`, async () => {
    simulator.clearStorage();
    const [firstName, secondName] = [`zyxadora-${os}`, `quillan-${os}`];
    /** What the device keeps when the app makes its next call, once for each difference. */
    const moments = new Map();
    let underWay;
    const beforeCall = () => {
      const moment = underWay && simulator.copyDevice();
      if (moment && !moments.has(moment)) moments.set(moment, underWay);
    };
    const start = async () => {
      const app = loadBundle(os, { origin: backend.origin, beforeCall });
      await launch(app);
      return app;
    };

    const first = await start();
    await signInAs(first, firstName);
    await useApp(first, firstName);
    first.close();
    // Who never signs out.
    const second = await start();
    await settled(second);
    underWay = 'sign-in';
    await signInAs(second, secondName);
    await settled(second);
    underWay = undefined;
    await useApp(second, secondName);
    underWay = 'sign-out';
    second.call('JSSignOutModule', 'signOut');
    await second.callOf('onSignOutSuccess');
    await settled(second);
    underWay = undefined;
    second.close();

    let isMarked = false;
    for (const [moment, work] of moments) {
      simulator.restoreDevice(moment);
      const next = await start();
      const alias = await credentials.getProfileAlias();
      if (work === 'sign-in') assert.equal(await credentials.isSignedIn(), alias !== null, 'half signed in');
      // Before the first change the device doesn't know yet.
      else if (isMarked) assert.equal(await credentials.isSignedIn(), false, 'signed in again');
      else isMarked = true;
      await signInAs(next, 'ben');
      assert.deepEqual(await findTraces(next, [firstName, secondName, FILM]), [], work);
      next.close();
    }
  });
}
