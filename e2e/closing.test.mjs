import assert from 'node:assert/strict';
import { test } from 'node:test';
import { backend } from './backend.mjs';
import { launch, loadBundle, setRoom, settled, until } from './bundle.mjs';
import { findTraces, signIn } from './people.mjs';
import { simulator } from './simulator.mjs';

const { RNUserCredentialStorage: credentials } = simulator.nativeModules;
const FILM = 'quiet-orbit-sd';

async function signInAs(app, name) {
  assert.deepEqual(await signIn(app, name), ['onSignInResponse', { status: 0 }]);
}

/** For this one the host offers no removal: the next user's takes its place. */
const isUnexpected = (trace) => trace !== 'credentials/brazeProfileId';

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
      else if (isMarked) {
        assert.equal(await credentials.isSignedIn(), false, 'signed in again');
        await settled(next);
        const traces = await findTraces(next, [firstName, secondName, FILM]);
        assert.deepEqual(traces.filter(isUnexpected), [], 'after the start');
      } else isMarked = true;
      await signInAs(next, 'ben');
      assert.deepEqual(await findTraces(next, [firstName, secondName, FILM]), [], work);
      next.close();
    }
  });
}

for (const [fault, os, modules, answer] of [
  ['refuses', 'ios', /Credential|Downloads|AsyncStorage/, () => Promise.reject(new Error('Busy'))],
  // All others have their time limit at the door to the host.
  ['never answers', 'android', /Downloads|AsyncStorage/, () => new Promise(() => undefined)],
]) {
  test(`whatever the device ${fault} once in a sign-in and in a sign-out, the next person gets in and finds nothing of the last`, async () => {
    simulator.clearStorage();
    const asked = new Set();
    /** The next call of this method meets with the fault. */
    let faulty;
    const watch = (module, members) =>
      new Proxy(members, {
        get(own, method) {
          if (!modules.test(module) || typeof own[method] !== 'function') return own[method];
          return (...args) => {
            asked.add(method);
            if (faulty !== method) return own[method](...args);
            faulty = undefined;
            return answer();
          };
        },
      });
    const app = loadBundle(os, { origin: backend.origin, speed: 10, watch });
    const names = [];
    async function findNothing(name) {
      await settled(app);
      const traces = await findTraces(app, [...names, FILM]);
      // What the host has yet to delete is noted, and not shown.
      const isShown = (trace) => !/^downloads\/|deviceRecord/.test(trace);
      assert.deepEqual(traces.filter(isUnexpected).filter(isShown), [], name);
      names.push(name);
      await useApp(app, name);
    }
    async function signOut() {
      const seen = app.calls.length;
      app.call('JSSignOutModule', 'signOut');
      const isEnd = ({ method }) => /^(onSignOutSuccess|signOutFailedWithError)$/.test(method);
      await until(() => app.calls.slice(seen).some(isEnd));
    }

    await launch(app);
    asked.clear();
    for (const name of [`zyxadora-${os}-0`, `quillan-${os}-0`]) {
      await signInAs(app, name);
      await findNothing(name);
    }
    await signOut();
    for (const [index, method] of [...asked].entries()) {
      const [guest, owner] = [`wilfreda-${index}-${os}`, `jorvik-${index}-${os}`];
      faulty = method;
      const [outcome] = await signIn(app, guest);
      if (outcome !== 'onSignInResponse') await signInAs(app, guest);
      await findNothing(guest);
      faulty = method;
      await signOut();
      faulty = undefined;
      await signInAs(app, owner);
      await findNothing(owner);
    }
    app.close();
  });
}

test('on a full device people can sign out, keep their things when somebody mistypes a password, and leave nothing to the next', async () => {
  const load = () => loadBundle('android', { origin: backend.origin });
  const { RNDownloads: downloads } = simulator.nativeModules;
  try {
    for (const end of ['mistyped', 'left']) {
      const [owner, guest] = [`zyxadora-${end}`, `quillan-${end}`];
      simulator.clearStorage();
      const first = load();
      await launch(first);
      await signInAs(first, owner);
      await useApp(first, owner);
      setRoom(false);
      if (end === 'mistyped') {
        await signIn(first, guest, 'a-guess');
        await signInAs(first, owner);
        assert.equal(await downloads.hasDownloads(), true);
        await signIn(first, guest, 'a-guess');
      } else {
        first.call('JSSignOutModule', 'signOut');
        await first.callOf('onSignOutSuccess');
      }
      first.close();
      const next = load();
      await launch(next);
      await signInAs(next, guest);
      await settled(next);
      assert.deepEqual(await findTraces(next, [owner, FILM]), [], end);
      next.close();
      setRoom(true);
    }
  } finally {
    setRoom(true);
  }
});

test('downloads that an older version has left behind are not for whoever signs in', async () => {
  simulator.clearStorage();
  simulator.keepDownload({ downloadId: 'download-of-nobody', classification: 'DRAMA', availabilityInfo: '' });
  const app = loadBundle('ios', { origin: backend.origin });
  await launch(app);
  await signInAs(app, 'ben');
  assert.deepEqual(await findTraces(app, ['download-of-nobody']), []);
  app.close();
});

test('downloads that the host has named in an earlier run are known when it is silent at a sign-out', async () => {
  simulator.clearStorage();
  let isSilent = false;
  const watch = (name, module) =>
    name === 'RNDownloads'
      ? new Proxy(module, {
          get: (own, method) => (isSilent && /^(get|delete)/.test(method) ? () => new Promise(() => {}) : own[method]),
        })
      : module;
  const start = async (beforeLaunch = () => {}) => {
    const app = loadBundle('ios', { origin: backend.origin, speed: 10, watch });
    await beforeLaunch(app);
    await launch(app);
    return app;
  };
  const tell = async ({ call }) => {
    const downloads = await simulator.nativeModules.RNDownloads.getAllDownloads();
    call('JSReduxModule', 'performAction', 'updateDownloads', downloads);
  };
  const first = await start();
  await signInAs(first, 'zyxadora');
  await useApp(first, 'zyxadora');
  await tell(first);
  await settled(first);
  first.close();

  isSilent = true;
  const second = await start();
  second.call('JSSignOutModule', 'signOut');
  await second.callOf('onSignOutSuccess');
  await signInAs(second, 'quillan');
  await tell(second);
  const findShown = async (app) =>
    (await findTraces(app, ['download-zyxadora'])).filter((trace) => !/^downloads\/|deviceRecord/.test(trace));
  assert.deepEqual(await findShown(second), []);
  second.close();
  // Nor does the next start show them, though the host tells of them before it.
  const third = await start(tell);
  await settled(third);
  assert.deepEqual(await findShown(third), []);
  third.close();

  isSilent = false;
  const last = await start();
  await settled(last);
  assert.deepEqual(await findTraces(last, ['download-zyxadora']), []);
  last.close();
});
