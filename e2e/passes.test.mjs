import assert from 'node:assert/strict';
import { test } from 'node:test';
import { backend } from './backend.mjs';
import { launch, loadBundle, until } from './bundle.mjs';
import { pages } from './pages.mjs';
import { simulator } from './simulator.mjs';

/** The host's requests to the app, each with its answer. */
function askerOf(app) {
  let id = 0;
  return async (method, ...args) => {
    const request = `request-${++id}`;
    app.call('JSInAppPurchaseModule', method, request, ...args);
    const answer = await until(() => app.calls.find(({ args }) => args[0] === request));
    return answer.args[1].result ?? answer.args[1];
  };
}

for (const os of ['ios', 'android']) {
  test(`the ${os} host lists passes, prices one, and orders it with a PIN and 3-D Secure`, async () => {
    simulator.clearStorage();
    const app = loadBundle(os, { origin: backend.origin, scene: ['signed-in', 'payment-pin', '3d-secure'] });
    await launch(app);
    const ask = askerOf(app);
    const [pass] = await ask('getPassesByClassification', 'SPORTS');
    const { isPinRequired, kavorData } = await ask('fetchPriceBasketData', pass.productId);
    assert.equal(isPinRequired, true);
    const order = [pass.productId, kavorData.productId, '1234'];
    assert.ok((await ask('submitPriceBasketData', ...order))['3DSecureAuthorisationDetails'].url);
    assert.ok((await ask('submitPriceBasketData', ...order, { confirmed: true })).orderId);
    assert.deepEqual(await app.callOf('onPurchaseSuccess'), [{ passName: 'Sports with Kavor' }]);
    app.close();
  });

  test(`${os}: whoever closes the app while a payment is under way, and tries again, pays once`, async () => {
    simulator.clearStorage();
    const start = async (settings) => {
      const app = loadBundle(os, { origin: backend.origin, scene: ['signed-in'], ...settings });
      await launch(app);
      return app;
    };
    const first = await start({ scene: ['signed-in', 'slow'], only: '/order' });
    first.call('JSInAppPurchaseModule', 'submitPriceBasketData', 'r', 'pass-sports', null, null);
    const { url } = await until(() => first.requests.find(({ url }) => url.endsWith('/order')));
    first.close();

    const second = await start();
    const ask = askerOf(second);
    const order = () => ask('submitPriceBasketData', 'pass-sports', 'pass-kavor', null);
    assert.equal((await order()).errorCode, 'ProductNotOnSaleError');
    const getCharges = async () =>
      (await simulator.simulatedFetch(fetch, backend.origin)(new URL('/charges', url).href)).json();
    await until(async () => (await getCharges()).length);
    assert.equal((await order()).errorCode, 'ProductNotOnSaleError');
    assert.deepEqual(await getCharges(), ['Sports: 33.99 GBP']);
    second.close();
  });
}

test('a pass is bought in the app store, at the second try, and the shop shows what was charged', async () => {
  const page = await pages.openDevice({ scene: 'signed-in,app-store-customer,receipts-refused-once', screen: 'shop' });
  await page.getByText('SPORTS', { exact: true }).click();
  await page.getByText('Show the passes for SPORTS').click();
  await page.getByText('£11.98').click();
  await page.getByRole('button', { name: 'Cancel' }).click();
  await page.getByText('£33.99 per month').click();
  await page.getByRole('button', { name: 'Buy', exact: true }).click();
  await page.getByRole('button', { name: 'Try again' }).click();
  await page.getByText('qortv.sports.month.subs.01, £33.99, finished').waitFor();
  assert.equal(await page.getByText('qortv.sports.day.01').count(), 0);
});

test('whoever closes the app right after paying in the app store has the pass at the next start, and pays once', async () => {
  const signedIn = 'signed-in,app-store-customer';
  const page = await pages.openDevice({ scene: `${signedIn},silent`, only: 'processTransactions', screen: 'shop' });
  await page.getByText('Show the passes for MOVIES').click();
  await page.getByText('£11.99 per month').click();
  await page.getByRole('button', { name: 'Buy', exact: true }).click();
  await page.waitForFunction(() => window.device.requests.some(({ url }) => url.includes('processTransactions')));

  await pages.startDevice(page, { scene: signedIn, screen: 'shop' });
  await page.getByText('App Store: qortv.movies.month.subs.01, free at first, finished').waitFor();
  await page.getByText('Show the passes for MOVIES').click();
  await page.getByTestId('held').waitFor();
  assert.equal(await page.getByText('£11.99 per month').count(), 0);
});
