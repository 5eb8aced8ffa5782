import assert from 'node:assert/strict';
import { test } from 'node:test';
import { backend } from './backend.mjs';
import { launch, loadBundle, until } from './bundle.mjs';
import { simulator } from './simulator.mjs';

const PASSWORD = 'television';

for (const os of ['ios', 'android']) {
  test(`the ${os} host signs two users in, one after the other, and the second finds nothing of the first`, async () => {
    simulator.clearStorage();
    const app = loadBundle(os, { origin: backend.origin });
    /** Calls the app, and waits for one of the methods by which it answers. */
    async function ask(module, method, args, answers) {
      const seen = app.calls.length;
      app.call(module, method, ...args);
      const found = await until(() => app.calls.slice(seen).find((made) => answers.includes(made.method)));
      return [found.method, ...found.args];
    }
    const signIn = (name) =>
      ask('JSSignInModule', 'signInWithUser', [name, PASSWORD, null], ['onSignInResponse', 'onSignInError']);
    await launch(app);

    assert.deepEqual(await signIn('ada@it.example').then(([method, { errorCode }]) => [method, errorCode]), [
      'onSignInError',
      8,
    ]);
    assert.deepEqual(await signIn('ada@gb.example'), ['onSignInResponse', { status: 0 }]);
    assert.deepEqual(await ask('JSSignOutModule', 'signOut', [], ['onSignOutSuccess', 'signOutFailedWithError']), [
      'onSignOutSuccess',
    ]);
    assert.deepEqual(await signIn('ben@gb.example'), ['onSignInResponse', { status: 0 }]);
    const { getProfileAlias, getPersonaId } = simulator.nativeModules.RNUserCredentialStorage;
    assert.deepEqual([await getProfileAlias(), await getPersonaId()], ['ben@gb.example', 'persona-ben@gb.example']);
  });
}
