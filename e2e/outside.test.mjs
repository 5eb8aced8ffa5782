import assert from 'node:assert/strict';
import { createSocket } from 'node:dgram';
import { existsSync, readFileSync } from 'node:fs';
import { after, test } from 'node:test';
import { backend } from './backend.mjs';
import { launch, loadBundle, until } from './bundle.mjs';
import { simulator } from './simulator.mjs';

const network = createSocket('udp4');
await new Promise((resolve) => network.bind(0, '127.0.0.1', resolve));
after(() => network.close());

/** Milliseconds. What really keeps the app from all else takes seconds; a machine whose cores are shared takes twice as long. */
const LONGEST_BLOCK = 400;
const pause = (milliseconds) => new Promise((resolve) => setTimeout(resolve, milliseconds));

/** Milliseconds for which this thread has worked. Elsewhere than on Linux, what a busy machine keeps it waiting counts too. */
const OWN_TIME = '/proc/thread-self/schedstat';
const workedFor = existsSync(OWN_TIME)
  ? () => Number.parseInt(readFileSync(OWN_TIME, 'utf8')) / 1e6
  : () => performance.now();

/** How long nothing else could run while this did, at the longest. */
async function longestBlock(work) {
  let longest = 0;
  let isOver = false;
  (function tick() {
    const began = workedFor();
    setImmediate(() => {
      longest = Math.max(longest, workedFor() - began);
      if (!isOver) tick();
    });
  })();
  await work();
  await pause(100);
  isOver = true;
  return longest;
}

/** Fails when the work twice keeps all else waiting for long: a block comes again, a tidying of the memory doesn't. */
async function staysAwake(what, work) {
  const block = await longestBlock(work);
  const again = block < LONGEST_BLOCK ? block : await longestBlock(work);
  assert.ok(again < LONGEST_BLOCK, `${Math.round(again)} ms for ${what}`);
}

const SIZE = 1_000_000;
const LONG = ['1', 'a', '/', '%', '&a=1', '1,', '+', 'slug/', '/collections/', 'abcdef12-'].map(
  (text) => `${text.repeat(SIZE / text.length)}a`,
);
const LINKS = [
  'talvo://go/query/content_id/',
  'talvo://go/query/slug/',
  'talvo://go/query/slug/collections/a?',
  'talvo://go/query/service_key/',
  'talvo://go/query/content_id/a?DCMP=',
  'https://www.qortv.example/',
  'https://open.qortv.example/?cid=',
];

for (const os of ['ios', 'android']) {
  test(`${os}: no link, datagram or notice keeps the app from anything else, however long it is`, async () => {
    simulator.clearStorage();
    const homePort = network.address().port;
    const app = loadBundle(os, { origin: backend.origin, homePort, scene: ['signed-in', 'tv-box'], speed: 4 });
    await launch(app);
    app.call('JSInAppNotificationModule', 'subscribe', 'HOME');
    const push = async (customer) => {
      const body = JSON.stringify({ ...simulator.paymentMessage, customer });
      return (await (await fetch(`${backend.origin}/push/messages`, { method: 'POST', body })).json()).receivers;
    };
    await until(() => push({}));

    // 8000 is about the longest that the app takes apart.
    for (const length of [7900, SIZE]) {
      for (const text of LONG) {
        await staysAwake(`links with ${length} times ${text.slice(0, 12)}`, async () => {
          for (const link of LINKS) {
            app.call('JSDeepLinkModule', 'handleDeepLink', link + text.slice(-length));
            app.call('JSDispatcherModule', 'handleUniversalLink', 'link', link + text.slice(-length));
            await pause(5);
          }
        });
      }
    }

    const notices = { 'a long text': 'ä'.repeat(SIZE), 'many fields': Array(SIZE / 10).fill({ a: 1 }) };
    for (const [name, customer] of Object.entries(notices)) {
      await staysAwake(`a notice with ${name}`, () => push(customer));
    }

    if (os === 'android') return;
    let isHeard = false;
    network.on('message', (_, { port, address }) => {
      isHeard = true;
      for (let box = 0; box < 3000; box++) {
        network.send(simulator.tvBox.reply(`http://127.0.0.1:${8060 + box}/`), port, address);
      }
    });
    const asked = () => app.requests.filter(({ url }) => url.includes('/query/device-info')).length;
    const before = asked();
    await staysAwake('a TV box with 3000 addresses', async () => {
      isHeard = false;
      await until(() => isHeard);
      await pause(2000);
    });
    assert.ok(asked() - before < 10);
    app.close();
  });
}

/** What may stand anywhere in a document, in the size of today's. */
const ODD = [
  ...[null, true, 0, -1, 1e300, '', [], {}, [null], [[]], '__proto__', Array(1000).fill({}), Array(1000).fill(null)],
  ...['1', 'a,', '%{a', '{DEFAULT_PLACEHOLDER}', '||||', '<a ', '/', '@', ' ', '2024-'].map(
    (text) => `${text.repeat(100_000 / text.length)}x`,
  ),
];

/** The document with odd things in some of its places, or one in place of it all. */
function change(document, random) {
  const pick = (list) => list[Math.floor(random() * list.length)];
  const places = [];
  const visit = (node) => {
    for (const key of Object.keys(node ?? {})) {
      places.push([node, key]);
      if (typeof node[key] === 'object') visit(node[key]);
    }
  };
  if (typeof document === 'object') visit(document);
  if (!places.length || random() < 0.1) return pick(ODD);
  for (let left = 1 + random() * 5; left > 0; left--) {
    const [node, key] = pick(places);
    node[key] = pick(ODD);
  }
  return document;
}

const PAGES = [
  ['getContentByContentID', 'salt-and-cedar-sd', true],
  ['getWatchLiveForSection', 'SPORTS'],
  ...[['getKidsRails'], ['getContinueWatchingData'], ['getMyTVWatchlist'], ['getMyTVCategories']],
];

for (const os of ['ios', 'android']) {
  test(`${os}: whatever forms documents have, a start ends, and neither it nor a page keeps the app from anything else`, async (t) => {
    // What can't be read is logged.
    t.mock.method(console, 'warn', () => undefined);
    for (let seed = 1; seed <= 12; seed++) {
      const send = async (url, options) => {
        const response = await fetch(url, options);
        const random = simulator.randomFrom(seed * 1000 + url.length);
        if (random() < 0.6 || response.status !== 200) return response;
        const { headers } = response;
        const text = await response.text();
        if (!/^\s*[[{]/.test(text)) return new Response(text, { headers });
        return new Response(JSON.stringify(change(JSON.parse(text), random)), { headers });
      };
      await staysAwake(`the documents of ${seed}`, async () => {
        simulator.clearStorage();
        const app = loadBundle(os, { origin: backend.origin, send, scene: seed % 2 ? ['signed-in'] : [], speed: 4 });
        app.call('JSInitialisationModule', 'initialise');
        const hasLaunched = () => app.calls.some(({ method }) => method === 'launchApp');
        await until(() => hasLaunched() || app.used.has('AlertManager') || app.used.has('DialogManagerAndroid'));
        for (const [method, ...page] of PAGES) app.call('JSDispatcherModule', method, method, ...page);
        await pause(500);
        app.close();
      });
    }
  });
}
