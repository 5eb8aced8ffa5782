import assert from 'node:assert/strict';
import { mock, test } from 'node:test';
import { backend } from './backend.mjs';
import { settled, until } from './bundle.mjs';
import { simulator } from './simulator.mjs';

mock.timers.enable({ apis: ['Date'], now: Date.now() });

const MINUTE = 60_000;
const HOUR = 60 * MINUTE;
const pass = (milliseconds) => mock.timers.setTime(Date.now() + milliseconds);

/** Each device with how far its clock is ahead. */
const CLOCKS = { phone: -HOUR, tablet: 26 * HOUR, android: 0 };
const FILMS = ['quiet-orbit-sd', 'third-violin-sd'];
const DOWNLOADED = FILMS[0];

async function createDevice([name, ahead]) {
  const { launch, loadBundle, setRoom, simulator: parts } = await import(`./bundle.mjs?${name}`);
  const unlocked = { ...parts.nativeModules.RNUserCredentialStorage };
  let app;
  let requestId = 0;
  const device = {
    name,
    isOnline: true,
    hasRoom: true,
    /** Whether closing the app would lose something for which there was no room. */
    hasUnkept: false,
    settle: () => settled(app, 25),
    /** Whoever turns to the app has unlocked the device. */
    async open() {
      device.setLocked(false);
      app?.close();
      const os = name === 'android' ? 'android' : 'ios';
      app = loadBundle(os, { origin: backend.origin, ahead: () => ahead });
      await launch(app);
      await device.settle();
    },
    /** "Try again" over the running app. */
    async startAnew() {
      device.setLocked(false);
      app.calls.length = 0;
      await launch(app);
    },
    leaveAndReturn() {
      device.setLocked(false);
      for (const state of ['background', 'active']) app.emit('appStateDidChange', { app_state: state });
    },
    setOnline(isOnline) {
      device.isOnline = isOnline;
      parts.netInfo.setConnection(isOnline ? 'wifi' : 'none');
    },
    setRoom(isThere) {
      device.hasRoom = isThere;
      setRoom(isThere);
    },
    /** A locked device says that nobody is signed in. */
    setLocked(isLocked) {
      device.isLocked = isLocked;
      const credentials = parts.nativeModules.RNUserCredentialStorage;
      const nobody = { isSignedIn: async () => false, getOAuthToken: async () => null, getOttToken: async () => null };
      Object.assign(credentials, isLocked ? nobody : unlocked);
    },
    watch: (film, position) =>
      app.call('JSUpdateCacheStreamPositionModule', 'updateCacheStreamPosition', film, position),
    /** What the player goes on from. */
    async resume(film) {
      app.calls.length = 0;
      app.call('JSUpdateCacheStreamPositionModule', 'fetchStreamPosition', film);
      return (await app.callOf('publishStreamPosition'))[1];
    },
    /** On the title's page, in the list of My TV and for the player. */
    async tell(film) {
      const id = `request-${++requestId}`;
      app.call('JSDispatcherModule', 'getContentByContentID', id, film, true);
      const answer = await until(() => app.calls.find(({ args }) => args[0] === id));
      const shown = answer.args[1].result.streamPosition;
      app.calls.length = 0;
      app.call('JSReduxModule', 'getState', []);
      const { continueWatching } = (await app.callOf('sendStateToNative'))[0];
      const listed = continueWatching.assets.flatMap((asset) => (asset.contentId === film ? asset.streamPosition : []));
      return film === DOWNLOADED ? [shown, ...listed, await device.resume(film)] : [shown, ...listed];
    },
    clear() {
      app?.close();
      parts.clearStorage();
      const download = { downloadId: '1', classification: 'MOVIES', contentId: DOWNLOADED, status: 'COMPLETED' };
      parts.keepDownload({ ...download, availabilityInfo: '', channelImageUrlAlt: '', landscapeUrl: '' });
    },
    signInAs: (user) => parts.nativeModules.RNUserCredentialStorage.addOAuthToken(user, `token-${user}%40gb.example`),
  };
  return device;
}

/** For a longer look: `EVENINGS=50 npm test -- places`. */
const evenings = Array.from({ length: Number(process.env.EVENINGS ?? 3) }, (_, index) => index + 1);
const devices = await Promise.all(Object.entries(CLOCKS).map(createDevice));

for (const seed of evenings) {
  test(`on evening ${seed} every device knows in the end where each film was left`, async () => {
    const random = simulator.randomFrom(seed);
    const pick = (from) => from[Math.floor(random() * from.length)];
    const story = [];
    const left = {};
    for (const device of devices) {
      device.clear();
      device.setOnline(true);
      device.setRoom(true);
      await device.signInAs(`household${seed}`);
      await device.open();
    }
    const acts = {
      async watch(device) {
        const film = pick(FILMS);
        left[film] = Math.floor(random() * 5000);
        story.push(`${film} to ${left[film]}`);
        if (!device.hasRoom) device.hasUnkept = true;
        void device.watch(film, left[film] + 10);
        pass(10_000);
        void device.watch(film, left[film]);
        assert.equal(await device.resume(film), left[film]);
        // Some leave the app, or the tunnel, before the service has answered.
        if (random() < 0.5) await device.settle();
      },
      async tunnel(device) {
        device.setOnline(!device.isOnline);
        await device.settle();
        if (device.isOnline && !device.isLocked) device.hasUnkept = false;
      },
      async restart(device) {
        if (!device.hasUnkept) await device.open();
      },
      startAnew: (device) => device.startAnew(),
      leaveAndReturn: (device) => device.leaveAndReturn(),
      room: (device) => device.setRoom(!device.hasRoom),
      lock: (device) => device.setLocked(true),
    };
    for (let turn = 0; turn < 30; turn++) {
      const act = pick([...Object.keys(acts), 'watch', 'tunnel', 'restart']);
      const device = pick(devices);
      story.push(`${device.name} ${act}`);
      await acts[act](device);
      pass(random() * 30 * MINUTE);
    }
    for (const device of [...devices, ...devices]) {
      device.setRoom(true);
      device.leaveAndReturn();
      device.setOnline(false);
      device.setOnline(true);
      await device.settle();
    }
    for (const film of Object.keys(left)) {
      for (const device of devices) {
        const told = await device.tell(film);
        assert.deepEqual(
          told,
          told.map(() => left[film]),
          `${film} on the ${device.name}: ${story.join(', ')}`,
        );
      }
    }
  });
}
