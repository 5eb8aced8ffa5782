import assert from 'node:assert/strict';
import { test } from 'node:test';
import { backend } from './backend.mjs';
import { launch, loadBundle } from './bundle.mjs';
import { simulator } from './simulator.mjs';

const { products, randomFrom } = simulator;
const { RNUserCredentialStorage: credentials } = simulator.nativeModules;
const WANTED = ['pass-sports', 'pass-sports-day', 'pass-kids', 'pass-movies-trial', 'pass-kavor'];
const usualPrices = products.map(({ price }) => ({ ...price }));

/** Who waits for the host to hear of something: by the method, or by the identifier of a request. */
const waiting = new Map();
simulator.onHostCall(({ method, args }) => {
  for (const name of [method, args[0]]) {
    waiting.get(name)?.(args);
    waiting.delete(name);
  }
});
const heard = (name) => new Promise((resolve) => waiting.set(name, resolve));

const LONGEST_WAIT = 20;
const wait = (milliseconds) => new Promise((resolve) => setTimeout(resolve, milliseconds));

/**
 * Answers of the shop are slow, get lost, or say that a server has failed that is still at work; and the bank declines a
 * payment now and then.
 */
function createNetwork(random) {
  const network = { isCalm: false, declinesNext: false, underWay: 0 };
  async function carryOut(url, options, longestWait = LONGEST_WAIT) {
    network.underWay++;
    try {
      await wait(random() * longestWait);
      return await fetch(url, options);
    } finally {
      network.underWay--;
    }
  }
  async function send(url, options) {
    const isOrder = url.endsWith('/order');
    const isTroubled = !network.isCalm && /commerce|query/.test(url) && random() < (isOrder ? 0.6 : 0.1);
    const kind = random();
    if (isOrder && (network.declinesNext || (isTroubled && kind < 0.2))) {
      network.declinesNext = false;
      return new Response('{"errorCode":"COM_10000"}', { status: 400 });
    }
    if (isTroubled && kind > 0.7) {
      void carryOut(url, options, 50 * LONGEST_WAIT);
      return new Response('<h1>Gateway Timeout</h1>', { status: 504 });
    }
    const answer = isTroubled && kind > 0.5 ? undefined : await carryOut(url, options);
    await wait(random() * LONGEST_WAIT);
    if (isTroubled) throw new TypeError('Network request failed');
    return answer;
  }
  return { send, network };
}

const idsOf = ({ passId, kavorId }) => [passId, kavorId].filter(Boolean);
const namesOf = (basket) => idsOf(basket).map((id) => products.find(({ business_id }) => business_id === id).name);

/** A family with one device, in front of the host's pages for passes, of which several can be open. */
function createFamily(os, seed) {
  const random = randomFrom(seed);
  const pick = (from) => from[Math.floor(random() * from.length)];
  const { send, network } = createNetwork(random);
  const people = ['ann', 'ben'].map((name) => `${name}-${seed}@gb.example`);
  /** What was pressed for, by whom, as the shop writes it. */
  const confirmed = [];
  let clock = 0;
  let app;
  /** Nobody while the app starts, and while somebody signs in or out. */
  let person;
  let offers = [];
  let pages = [];
  /** By the products: what they cost, as the host was told last. */
  let said = new Map();
  let requests = 0;

  const leavePages = () => {
    person = undefined;
    offers = [];
    pages = [];
    said = new Map();
  };
  /** The host's request to the app. Nobody hears of the answer who has left the pages. */
  async function ask(method, ...args) {
    const [askedBy, askedIn] = [person, said];
    const id = `request-${seed}-${++requests}`;
    const answer = heard(id);
    app.call('JSInAppPurchaseModule', method, id, ...args);
    const [, { result }] = await answer;
    return askedBy === person && askedIn === said ? result : new Promise(() => undefined);
  }

  async function signIn(address) {
    const { call } = app;
    for (let isIn = false; !isIn; ) {
      const answers = [heard('onSignInResponse').then(() => true), heard('onSignInError').then(() => false)];
      call('JSSignInModule', 'signInWithUser', address, 'television', null);
      isIn = await Promise.race(answers);
    }
    person = address;
  }
  async function open() {
    waiting.clear();
    const scene = seed % 4 > 1 ? ['3d-secure'] : [];
    const opened = loadBundle(os, { origin: backend.origin, scene, send, ahead: () => clock });
    app = opened;
    await launch(opened);
    if (app !== opened) return;
    if (await credentials.isSignedIn()) person = await credentials.getProfileAlias();
    else await signIn(pick(people));
  }
  async function changeTo(address) {
    leavePages();
    const answer = heard('onSignOutSuccess');
    app.call('JSSignOutModule', 'signOut');
    await answer;
    await signIn(address);
  }

  async function show(basket) {
    const answer = await ask('fetchPriceBasketData', basket.passId, basket.kavorId);
    if (!answer) return;
    said.set(idsOf(basket).join(), answer);
    pages = [basket, ...pages].slice(0, 3);
  }
  async function order(basket, proof = null) {
    if (!basket || !said.has(idsOf(basket).join())) return;
    // What is free is called so.
    const [amount = '0.00'] = /[\d.]+/.exec(said.get(idsOf(basket).join()).pointOfSaleAmount) ?? [];
    confirmed.push(`${person} ${namesOf(basket).join(' and ')}: ${amount} GBP`);
    const answer = await ask('submitPriceBasketData', basket.passId, basket.kavorId, null, proof);
    if (answer?.['3DSecureAuthorisationDetails']) await order(basket, { confirmed: true });
    // What has failed is often tried again, also on a page that was opened anew.
    if (!answer && random() < 0.7) await pick([order, buy])(basket);
  }
  async function buy(basket) {
    await show(basket);
    await order(basket);
  }

  const presses = {
    async list() {
      offers = (await ask('getPassesByClassification', pick(['SPORTS', 'MOVIES', 'KIDS', 'HD']))) ?? offers;
    },
    choose: () => show({ passId: pick(offers)?.productId ?? pick(WANTED), kavorId: null }),
    async addKavor() {
      const basket = pick(pages);
      const kavorId = basket && said.get(idsOf(basket).join()).kavorData?.productId;
      if (kavorId) await show({ passId: pick([basket.passId, null]), kavorId });
    },
    order: () => order(pick(pages)),
    /** A double press, or one on each of several pages. */
    orderAll: () => Promise.all([...pages, pages[0]].map((basket) => order(basket))),
    buy: () => buy({ passId: pick(WANTED), kavorId: null }),
    closePage: () => void (pages = pages.slice(1)),
  };
  const moves = {
    changePrice() {
      const { price } = pick(products);
      const kind = pick(Object.keys(price));
      price[kind] = Math.ceil(price[kind]) + 0.49;
    },
    /** The host's pages stay. */
    startAnew: () => app.call('JSInitialisationModule', 'initialise'),
    changePerson: () => changeTo(pick(people)),
    closeApp() {
      leavePages();
      app.close();
      return open();
    },
  };

  /** Until the shop has carried out all that it was asked for, and the app has taken notice. */
  async function settle() {
    for (let seen; seen !== app.calls.length + app.requests.length || network.underWay || !person; ) {
      seen = app.calls.length + app.requests.length;
      await wait(3 * LONGEST_WAIT);
    }
  }
  return {
    open,
    close: () => app.close(),
    confirmed,
    /** Presses this and that, without waiting for what comes of it. Gives what was pressed. */
    async spendEvening(times) {
      const pressed = [];
      for (let left = times; left > 0; left--) {
        const [name, press] = pick(Object.entries(random() < 0.15 ? moves : presses));
        pressed.push(person ? name : `${name} elsewhere`);
        if (person || press === moves.closeApp) void press();
        await wait(random() * 2 * LONGEST_WAIT);
        // Mostly people wait until they see the pages again.
        while (!person && random() < 0.95) await wait(LONGEST_WAIT);
      }
      await settle();
      clock += 5 * 60_000;
      return pressed;
    },
    /** All that was not had yet, at the second try, since the bank declines the first. */
    async buyTheRest() {
      network.isCalm = true;
      const bought = {};
      for (const address of people) {
        await changeTo(address);
        for (const passId of WANTED) {
          network.declinesNext = true;
          await buy({ passId, kavorId: null });
          await order({ passId, kavorId: null });
        }
        const url = `https://shop.example/charges?payer=${encodeURIComponent(address)}`;
        bought[address] = await (await simulator.simulatedFetch(fetch, backend.origin)(url)).json();
      }
      return bought;
    },
  };
}

/** Each kind of device with and without 3-D Secure. For a longer look: `FIRST=100 EVENINGS=50 npm test -- buying`. */
const first = Number(process.env.FIRST ?? 1);
const count = Number(process.env.EVENINGS ?? 4);
for (let seed = first; seed < first + count; seed++) {
  const os = seed % 2 ? 'ios' : 'android';
  test(`${os}: on evening ${seed} nobody pays twice, or what no page has said, and all can be had`, async () => {
    simulator.clearStorage();
    products.forEach((product, index) => (product.price = { ...usualPrices[index] }));
    const family = createFamily(os, seed);
    await family.open();
    const pressed = [];
    for (const times of [15, 12, 12, 12, 12]) pressed.push(...(await family.spendEvening(times)), 'a little later');
    for (const [address, charges] of Object.entries(await family.buyTheRest())) {
      const bought = charges.flatMap((charge) => charge.replace(/:.*/, '').split(' and ')).sort();
      const unsaid = charges.filter((charge) => !family.confirmed.includes(`${address} ${charge}`));
      // With the presses, for whoever looks for the fault.
      assert.deepEqual(
        { address, pressed, charges, bought, unsaid },
        { address, pressed, charges, bought: ['Kavor', 'Kids', 'Movies', 'Sports', 'Sports Day'], unsaid: [] },
      );
    }
    family.close();
  });
}
