import assert from 'node:assert/strict';
import { createHash } from 'node:crypto';
import { after, before, test } from 'node:test';
import { launch, loadBundle, until } from './bundle.mjs';
import { simulator } from './simulator.mjs';

let backend;
before(async () => {
  backend = await simulator.startBackend();
});
after(() => backend.close());

const { RNUserCredentialStorage: credentials } = simulator.nativeModules;
const FILM = 'quiet-orbit-sd';
const addressOf = (name) => `${name}@gb.example`;

async function signIn(app, name) {
  app.call('JSSignInModule', 'signInWithUser', addressOf(name), 'television', null);
  const answer = await until(() => app.calls.find(({ method }) => /^onSignIn(Response|Error)$/.test(method)));
  assert.deepEqual([answer.method, ...answer.args], ['onSignInResponse', { status: 0 }]);
}

/** Until the app has left the device alone for a moment. */
async function settled({ calls, requests }) {
  for (let seen; seen !== calls.length + requests.length; ) {
    seen = calls.length + requests.length;
    await new Promise((resolve) => setTimeout(resolve, 50));
  }
}

/** The user watches a film, and takes one along. */
async function useApp(app, name) {
  simulator.keepDownload({ downloadId: `download-${name}`, classification: 'DRAMA', availabilityInfo: '' });
  app.call('JSUpdateCacheStreamPositionModule', 'updateCacheStreamPosition', FILM, 600);
  await until(() => app.requests.some(({ method, url, status }) => method === 'PUT' && url.includes(FILM) && status));
  await settled(app);
}

/** Where the names stand, or the film that they have watched. */
async function findTraces(app, names) {
  const digests = names.map((name) => createHash('sha256').update(addressOf(name)).digest('base64'));
  const isTrace = (text) => [...names, ...digests, FILM].some((trace) => text.includes(trace));
  const stored = JSON.parse(simulator.copyDevice()).filter(([key]) => !key.startsWith('databases/'));
  const { rows } = simulator.open({ name: 'app.sqlite' }).executeSync('SELECT * FROM DownloadBookmarks');
  app.call('JSReduxModule', 'getState', []);
  const state = (await app.callOf('sendStateToNative'))[0];
  return [...stored, ['positions', JSON.stringify(rows)], ...Object.entries(state)]
    .filter(([, value]) => isTrace(typeof value === 'string' ? value : JSON.stringify(value)))
    .map(([key]) => key);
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
    await signIn(first, firstName);
    await useApp(first, firstName);
    first.close();
    // Who never signs out.
    const second = await start();
    await settled(second);
    underWay = 'sign-in';
    await signIn(second, secondName);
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
      await signIn(next, 'ben');
      assert.deepEqual(await findTraces(next, [firstName, secondName]), [], work);
      next.close();
    }
  });
}
