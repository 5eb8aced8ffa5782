import { createHash } from 'node:crypto';
import { until } from './bundle.mjs';
import { simulator } from './simulator.mjs';

const addressOf = (name) => `${name}@gb.example`;

/** Has the host sign somebody in, and gives the method by which the app answers, with what it says; nothing once it is closed. */
export async function signIn(app, name, password = 'television') {
  const seen = app.calls.length;
  app.call('JSSignInModule', 'signInWithUser', addressOf(name), password, null);
  const { method, args } = await until(() =>
    app.isClosed()
      ? { args: [] }
      : app.calls.slice(seen).find((call) => /^onSignIn(Response|Error)$/.test(call.method)),
  );
  return [method, ...args];
}

/** Where these texts stand, or people's names as digests: in all that the device keeps and all that the host is told. */
export async function findTraces(app, texts) {
  const digests = texts.map((name) => createHash('sha256').update(addressOf(name)).digest('base64'));
  const isTrace = (text) => [...texts, ...digests].some((trace) => text.includes(trace));
  const stored = JSON.parse(simulator.copyDevice()).filter(([key]) => !key.startsWith('databases/'));
  const { rows } = simulator.open({ name: 'app.sqlite' }).executeSync('SELECT * FROM DownloadBookmarks');
  const seen = app.calls.length;
  app.call('JSReduxModule', 'getState', []);
  const { args } = await until(() => app.calls.slice(seen).find(({ method }) => method === 'sendStateToNative'));
  return [...stored, ['positions', JSON.stringify(rows)], ...Object.entries(args[0])]
    .filter(([, value]) => isTrace(typeof value === 'string' ? value : JSON.stringify(value)))
    .map(([key]) => key);
}
