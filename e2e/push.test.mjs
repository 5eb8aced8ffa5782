import assert from 'node:assert/strict';
import { test } from 'node:test';
import { backend } from './backend.mjs';
import { launch, loadBundle, until } from './bundle.mjs';
import { simulator } from './simulator.mjs';

for (const os of ['ios', 'android']) {
  test(`the ${os} host is asked to show a payment message, which the push server knows to have arrived`, async () => {
    simulator.clearStorage();
    const start = async () => {
      const app = loadBundle(os, { origin: backend.origin, scene: ['signed-in'] });
      await launch(app);
      return app;
    };
    (await start()).close();
    // The next start is in a tunnel, which ends.
    simulator.netInfo.setConnection('none');
    const { calls, call } = await start();
    call('JSInAppNotificationModule', 'subscribe', 'HOME');
    simulator.netInfo.setConnection('wifi');
    const messages = async (options) => (await fetch(`${backend.origin}/push/messages`, options)).json();

    const body = JSON.stringify({ ...simulator.paymentMessage, customer: { os } });
    await until(async () => (await messages({ method: 'POST', body })).receivers === 1);
    await until(() => calls.some(({ method }) => method === 'startActivity'));
    const [screen, , message] = calls.find(({ method }) => method === 'startActivity').args;
    assert.equal(screen, 'InProductNotificationModal');
    assert.deepEqual(message.notification, simulator.paymentMessage.notification);
    assert.ok((await messages()).some(({ target }) => target.customer.os === os));
    call('JSInAppNotificationModule', 'unsubscribe');
    await until(async () => (await messages({ method: 'POST', body })).receivers === 0);
  });
}
