import assert from 'node:assert/strict';
import { after, before, test } from 'node:test';
import { openSimulator } from './browser.mjs';
import { launch, loadBundle, until } from './bundle.mjs';
import { simulator } from './simulator.mjs';

let backend;
let pages;
before(async () => {
  backend = await simulator.startBackend();
  pages = await openSimulator();
});
after(async () => {
  backend.close();
  await pages.close();
});

for (const os of ['ios', 'android']) {
  test(`the ${os} host lists passes, prices one, and orders it with a PIN and 3-D Secure`, async () => {
    simulator.clearStorage();
    const app = loadBundle(os, { origin: backend.origin, scene: ['signed-in', 'payment-pin', '3d-secure'] });
    await launch(app);
    let id = 0;
    const ask = async (method, ...args) => {
      const request = `request-${++id}`;
      app.call('JSInAppPurchaseModule', method, request, ...args);
      const answer = await until(() => app.calls.find(({ args }) => args[0] === request));
      return answer.args[1].result ?? answer.args[1];
    };
    const [pass] = await ask('getPassesByClassification', 'SPORTS');
    const { isPinRequired, kavorData } = await ask('fetchPriceBasketData', pass.productId);
    assert.equal(isPinRequired, true);
    const order = [pass.productId, kavorData.productId, '1234'];
    assert.ok((await ask('submitPriceBasketData', ...order))['3DSecureAuthorisationDetails'].url);
    assert.ok((await ask('submitPriceBasketData', ...order, { confirmed: true })).orderId);
    assert.deepEqual(await app.callOf('onPurchaseSuccess'), [{ passName: 'Sports with Kavor' }]);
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
