import assert from 'node:assert/strict';
import { test } from 'node:test';
import { backend } from './backend.mjs';
import { loadBundle, settled, until } from './bundle.mjs';
import { simulator } from './simulator.mjs';

/** What a method does in place of its work. */
const faults = {
  throws: () => {
    throw new Error('s3cret');
  },
  'is silent': () => new Promise(() => undefined),
  'answers wrongly': async () => ({ odd: 's3cret' }),
};
const isMethod = (name, value) => typeof value === 'function' && !/^(add|remove)Listeners?$/.test(name);

/** These answer, and in time. Silence is all that the others ever give, or they wait for the user. */
const ANSWERING = ['RNPreferences', 'RNUserCredentialStorage', 'RNSignature', 'RNDeviceIdentifier'];

/** Starts the app, signs in and out, and waits for the end of each. `broken` is a module of the host, or one of its methods. */
async function useApp(os, broken, fault) {
  simulator.clearStorage();
  const calls = [];
  const log = [];
  const alerts = [];
  let isBroken = true;
  function watch(name, module) {
    // Of iOS and of Android; the last argument hears which button was pressed.
    if (name === 'AlertManager') return { alertWithArgs: (_, press) => alerts.push(() => press(0)) };
    if (name === 'DialogManagerAndroid') {
      const buttons = { buttonClicked: 'buttonClicked', dismissed: 'dismissed', buttonPositive: -1 };
      const showAlert = (_, _onError, press) => alerts.push(() => press('buttonClicked', -1));
      return { getConstants: () => buttons, showAlert };
    }
    if (name === broken && fault === 'is missing') return null;
    return new Proxy(module, {
      get(own, method) {
        if (!isMethod(method, own[method])) return own[method];
        return (...args) => {
          calls.push(method);
          return [name, `${name}.${method}`].includes(broken) && isBroken ? faults[fault]() : own[method](...args);
        };
      },
    });
  }
  const { warn } = console;
  console.warn = (...entry) => log.push(entry);
  try {
    // Only silence takes time, and a busy machine needs some to answer.
    const speed = fault === 'is silent' ? 10 : 1;
    const app = loadBundle(os, { origin: backend.origin, watch, speed });
    /** What was to be told to a module that is missing stands in the log. */
    const ends = (...methods) =>
      until(() => methods.find((name) => calls.includes(name) || log.some(([, what]) => what.endsWith(`.${name}`))));
    app.call('JSInitialisationModule', 'initialise');
    const hasStarted = await until(() => (calls.includes('launchApp') ? 'launch' : alerts.length && 'alert'));
    // What follows the start by itself belongs to it.
    if (!broken) await settled(app);
    app.call('JSSignInModule', 'signInWithUser', 'ada@gb.example', 'television', null);
    await ends('onSignInResponse', 'onSignInError');
    app.call('JSSignOutModule', 'signOut');
    await ends('onSignOutSuccess', 'signOutFailedWithError');
    isBroken = false;
    if (hasStarted === 'alert' && fault !== 'is missing') {
      calls.length = 0;
      alerts.at(-1)();
      await until(() => calls.includes('launchApp'));
    }
    app.close();
    return { hasStarted, log, modules: new Set(app.calls.map(({ module }) => module)) };
  } finally {
    console.warn = warn;
  }
}

for (const os of ['ios', 'android']) {
  test(`${os}: whatever a module of the host does, a start, a sign-in and a sign-out end, and the log names it`, async () => {
    const { modules } = await useApp(os);
    assert.ok(modules.size > 10, [...modules].join());
    for (const module of modules) {
      for (const fault of ['is missing', ...Object.keys(faults)]) {
        const isNeeded = module === 'RNInitialisation';
        let { hasStarted, log } = await useApp(os, module, fault);
        // A busy machine can keep the servers' answers for longer than an app waits whose time runs faster.
        if (hasStarted === 'alert' && fault === 'is silent' && !isNeeded) {
          ({ hasStarted, log } = await useApp(os, module, fault));
        }
        const what = `${module} ${fault}`;
        if (!isNeeded) assert.equal(hasStarted, 'launch', what);
        const isNamed = log.some(([, name]) => new RegExp(`^${module}\\.\\w+$`).test(name));
        if (/missing|throws/.test(fault) || ANSWERING.includes(module)) assert.ok(isNamed, `${what}, unseen`);
        assert.doesNotMatch(JSON.stringify(log), /s3cret/, what);
      }
    }
  });
}

test('an iOS host that never answers a call of the start is told to launch all the same, unless the app needs it', async () => {
  for (const method of ['saveLabels', 'appTrackingPermission', 'chromecastAppIdIsReadyToUse', 'hideSpinner']) {
    const { hasStarted } = await useApp('ios', `RNInitialisation.${method}`, 'is silent');
    assert.equal(hasStarted, 'launch', method);
  }
  assert.equal((await useApp('ios', 'RNCNetInfo', 'is silent')).hasStarted, 'launch');
  assert.equal((await useApp('ios', 'RNInitialisation.saveConfiguration', 'is silent')).hasStarted, 'alert');
});
