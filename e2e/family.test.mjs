import assert from 'node:assert/strict';
import { test } from 'node:test';
import { backend } from './backend.mjs';
import { launch, loadBundle, settled, until } from './bundle.mjs';
import { findTraces, signIn } from './people.mjs';
import { simulator } from './simulator.mjs';

const { RNUserCredentialStorage: credentials } = simulator.nativeModules;
/** Everybody watches a film of their own, by which their positions and lists are known. */
const FILMS = {
  zyxadora: 'quiet-orbit-sd',
  quillan: 'third-violin-sd',
  wilfreda: 'salt-and-cedar-sd',
  jorvik: 'eleven-minutes-late-sd',
};
const PRESSES = ['signIn', 'signIn', 'signOut', 'watch', 'watch', 'keep', 'look', 'look', 'download', 'close'];
const wait = (milliseconds) => new Promise((resolve) => setTimeout(resolve, milliseconds));

/**
 * A tablet that goes from hand to hand: the app is closed anywhere, also while it starts, and answers are slow or get lost.
 * `log` says what was done, for whoever looks for a fault.
 */
function layOutTablet(os, random) {
  const pick = (from) => from[Math.floor(random() * from.length)];
  const log = [];
  let isTroubled = false;
  let callsUntilClosed = Infinity;
  let app;
  /** Who is signed in, as the host has heard, and from which call on it must hear of nobody else. */
  let user;
  let from = 0;
  let isSigningIn = false;
  let isSigningOut = false;
  /** A sign-out that the host has heard of comes to its end. */
  let isLeaving = false;

  const traces = () => Object.entries(FILMS).flatMap(([name, film]) => (name === user ? [] : [name, film]));
  function checkWhatWasTold() {
    const isTrace = (text) => traces().some((trace) => text.includes(trace));
    const told = user ? app.calls.slice(from).filter(({ args }) => isTrace(JSON.stringify(args))) : [];
    assert.deepEqual(told, [], `told while ${user} was there`);
  }
  function changeUser(name) {
    log.push(name ? `${name} is there` : 'nobody is there');
    user = name;
    from = app.calls.length;
  }

  async function send(...request) {
    const [trouble, delay] = [random(), random()];
    if (!isTroubled) return fetch(...request);
    if (trouble < 0.3) await wait(delay * 200);
    const answer = await fetch(...request);
    if (trouble < 0.02) throw new TypeError('Network request failed');
    if (trouble < 0.3) await wait(delay * 100);
    return answer;
  }
  /** The host refuses a call now and then. */
  const watch = (name, module) =>
    /Credential|Downloads/.test(name)
      ? new Proxy(module, {
          get: (own, method) => (isTroubled && random() < 0.01 ? refuse(method) : own[method]),
        })
      : module;
  const refuse = (method) => () => {
    log.push(`${method} is refused`);
    return Promise.reject(new Error('Busy'));
  };
  async function start() {
    do {
      if (app) checkWhatWasTold();
      app?.close();
      log.push('start');
      [app, from, isSigningIn, isSigningOut] = [undefined, 0, false, false];
      callsUntilClosed = isTroubled && random() < 0.3 ? 20 + random() * 200 : Infinity;
      const beforeCall = () => --callsUntilClosed <= 0 && app?.close();
      app = loadBundle(os, { origin: backend.origin, speed: 4, send, watch, beforeCall });
      const { isClosed } = app;
      await Promise.race([launch(app), until(isClosed)]);
    } while (app.isClosed());
  }

  async function enter(name, password) {
    checkWhatWasTold();
    changeUser();
    [isSigningIn, isLeaving] = [true, false];
    log.push(`${name} signs in`);
    const [method] = await signIn(app, name, password);
    if (!method) return;
    isSigningIn = false;
    if (method === 'onSignInResponse' && !isSigningOut) changeUser(name);
  }
  const ask = (method, ...args) => app.call('JSDispatcherModule', method, `request-${app.calls.length}`, ...args);
  const presses = {
    signIn: () => isSigningIn || enter(pick(Object.keys(FILMS)), random() < 0.2 ? 'a-guess' : undefined),
    async signOut() {
      if (isSigningOut) return;
      checkWhatWasTold();
      changeUser();
      isSigningOut = true;
      log.push('sign-out');
      const { calls, isClosed } = app;
      const seen = calls.length;
      app.call('JSSignOutModule', 'signOut');
      const hears = (...names) =>
        until(() => (isClosed() ? {} : calls.slice(seen).find(({ method }) => names.includes(method))));
      await hears('onSignOutStarted');
      // Whoever signs in meanwhile stays.
      if (!isClosed()) isLeaving = !isSigningIn;
      const { method } = await hears('onSignOutSuccess', 'signOutFailedWithError');
      if (!method) return;
      isSigningOut = false;
      if (method !== 'onSignOutSuccess') isLeaving = false;
      log.push(method);
    },
    watch() {
      if (user) app.call('JSUpdateCacheStreamPositionModule', 'updateCacheStreamPosition', FILMS[user], 600);
    },
    keep: () => user && ask('addToWatchlist', simulator.uuidOf(FILMS[user].replace('-sd', ''))),
    look: () => ask('getMyTVWatchlist'),
    download() {
      const download = { startTime: Date.now(), classification: 'DRAMA', availabilityInfo: '' };
      if (user) simulator.keepDownload({ ...download, downloadId: `download-${user}` });
    },
    close: () => void (callsUntilClosed = random() * 60),
  };

  return {
    log,
    start,
    async useFor(times) {
      isTroubled = true;
      for (let left = times; left > 0; left--) {
        if (app.isClosed()) await start();
        const done = presses[pick(PRESSES)]();
        await (random() < 0.7 ? Promise.race([done, wait(1500)]) : wait(random() * 200));
      }
      isTroubled = false;
    },
    /** What the next start finds, and whoever signs in then. */
    async check() {
      await start();
      await settled(app);
      const isSignedIn = await credentials.isSignedIn();
      assert.equal(isSignedIn, (await credentials.getProfileAlias()) !== null, 'half signed in');
      if (isLeaving) assert.ok(!isSignedIn, 'signed in again');
      if (user) {
        assert.ok(isSignedIn, `${user} is locked out`);
        assert.deepEqual(await findTraces(app, traces()), []);
      }
      const next = pick(Object.keys(FILMS));
      await enter(next);
      assert.equal(user, next, `${next} is locked out`);
      await settled(app);
      assert.deepEqual(await findTraces(app, traces()), []);
      checkWhatWasTold();
    },
    close: () => app.close(),
  };
}

/** For a longer look: `EVENINGS=100 npm test -- family`. */
const first = Number(process.env.FIRST ?? 1);
const count = Number(process.env.EVENINGS ?? 2);
for (let evening = first; evening < first + count; evening++) {
  const os = evening % 2 ? 'ios' : 'android';
  test(`on evening ${evening} a family shares a tablet (${os}), and nobody meets another's things`, async () => {
    simulator.clearStorage();
    const tablet = layOutTablet(os, simulator.randomFrom(evening));
    // The first start of all needs its answers.
    await tablet.start();
    try {
      for (let hour = 0; hour < 4; hour++) {
        await tablet.useFor(12);
        await tablet.check();
      }
    } catch (error) {
      throw new Error(`${error.message}\n${tablet.log.join('\n')}`, { cause: error });
    } finally {
      tablet.close();
    }
  });
}
