// Runs before the bundle in the Hermes shell, which has no device: `recording` holds what one has answered in Node.
// Answers come at once and in turn, so that only the app's own work is left.
/* global recording, quit */
globalThis.global = globalThis;
const started = Date.now();
const later = (run) => setTimeout(run, 0);
const shellTimeout = setTimeout;
const shellClear = clearTimeout;
// React Native puts its own in its place, which the shell's promises would then call in a circle.
const shellImmediate = setImmediate;
const ignored = () => undefined;

// The shell takes a delay for none. Nothing waits for long here, so a timer with a delay never comes.
globalThis.setTimeout = (run, delay, ...args) => (delay > 100 ? 0 : shellTimeout(() => run(...args), 0));
// The shell's own refuses to clear none.
globalThis.clearTimeout = (timer) => timer && shellClear(timer);
Object.assign(globalThis, { setInterval: ignored, clearInterval: ignored, clearImmediate: ignored });
globalThis.console = { log: ignored, info: ignored, warn: ignored, error: ignored, debug: ignored };
globalThis.performance = { now: () => Date.now() - started };
globalThis.nativePerformanceNow = performance.now;

const LETTERS = 'ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/';
globalThis.btoa = (bytes) => {
  let text = '';
  for (let place = 0; place < bytes.length; place += 3) {
    const [a, b, c] = [0, 1, 2].map((next) => bytes.charCodeAt(place + next));
    const bits = (a << 16) | (b << 8) | c;
    text += [18, 12, 6, 0].map((shift) => LETTERS[(bits >> shift) & 63]).join('');
  }
  const missing = (3 - (bytes.length % 3)) % 3;
  return text.slice(0, text.length - missing) + '='.repeat(missing);
};

const callable = new Map();
const callApp = (module, method, ...args) =>
  callable
    .get(module)()
    [method](...args);

/** Texts tell calls of a method apart. */
const keyOf = (args) => args.map((arg) => (typeof arg === 'string' || Array.isArray(arg) ? `${arg}` : '')).join(' ');

function answerOf(name, method, args) {
  const calls = recording.calls[`${name}.${method}`];
  if (!calls) return undefined;
  const key = keyOf(args);
  return (calls.find((call) => call.key === key) ?? calls[0]).answer;
}

const networking = {
  sendRequest(method, url, id) {
    const { status, headers, text } = recording.answers[url.replace(/^https?:\/\/[^/?#]+/, '')] ?? { status: 404 };
    const events = [
      ['didReceiveNetworkResponse', [id, status, headers ?? {}, url]],
      ['didReceiveNetworkData', [id, { blobId: text ?? '', offset: 0, size: 1 }]],
      ['didCompleteNetworkResponse', [id, null, false]],
    ];
    later(() => events.forEach((event) => callApp('RCTDeviceEventEmitter', 'emit', ...event)));
  },
};
const libraries = { Networking: networking, FileReaderModule: { readAsText: ({ blobId }) => Promise.resolve(blobId) } };

const modules = new Map();
function moduleNamed(name) {
  if (modules.has(name)) return modules.get(name);
  const own = { ...recording.values[name], ...libraries[name] };
  const module = new Proxy(own, {
    get: (_, method) =>
      (own[method] ??= (...args) => {
        const answer = answerOf(name, method, args);
        if (!answer) return undefined;
        if (answer.callback) later(() => args[answer.callback.place](...answer.callback.args));
        return answer.isLate ? new Promise((resolve) => later(() => resolve(answer.value))) : answer.value;
      }),
  });
  modules.set(name, module);
  return module;
}

Object.assign(globalThis, {
  RN$Bridgeless: true,
  RN$registerCallableModule: (name, create) => callable.set(name, create),
  __turboModuleProxy: moduleNamed,
  nativeModuleProxy: new Proxy({}, { get: (_, name) => moduleNamed(name) }),
  __OPSQLiteProxy: { open: () => moduleNamed('database') },
});
moduleNamed('NativeMicrotasksCxx').queueMicrotask = (run) => void shellImmediate(run);
moduleNamed('NativePerformanceCxx').now = performance.now;
moduleNamed('RNInitialisation').launchApp = () => {
  print('launched');
  quit();
};
