import assert from 'node:assert/strict';
import { test } from 'node:test';
import { backend } from './backend.mjs';
import { launch, loadBundle } from './bundle.mjs';
import { simulator } from './simulator.mjs';

// The device's own URL parser would take the first one for a page of the site for watching.
for (const [link, method, expected] of [
  ['https://evil.test/@watch.qortv.example/sports', 'onHandleDeepLinkError', {}],
  ['https://watch.qortv.example/sports', 'onHandleDeepLinkSuccess', { type: 'LIVE', sectionNavigation: 'SPORTS' }],
]) {
  test(`on the device, ${link} is answered with ${method}`, async () => {
    simulator.clearStorage();
    const app = loadBundle('ios', { origin: backend.origin });
    await launch(app);
    app.call('JSDeepLinkModule', 'handleDeepLink', link);
    const [answer] = await app.callOf(method);
    for (const [name, value] of Object.entries(expected)) assert.equal(answer[name], value);
  });
}
