import assert from 'node:assert/strict';
import { after, before, test } from 'node:test';
import { openSimulator } from './browser.mjs';

let simulator;
before(async () => {
  simulator = await openSimulator();
});
after(() => simulator.close());

const devices = [
  { os: 'ios', device: 'phone', territory: 'GB' },
  { os: 'android', device: 'tablet', territory: 'DE' },
  { os: 'ios', device: 'tablet', territory: 'IT' },
  { os: 'android', device: 'phone', territory: 'IE', texts: 'large' },
];
for (const settings of devices) {
  test(`every entry of the gallery is drawn: ${Object.values(settings).join(', ')}`, async () => {
    const page = await simulator.openDevice({ ...settings, screen: 'Gallery/Texts' });
    const errors = [];
    page.on('pageerror', (error) => errors.push(error));
    const entries = await page.evaluate(() => window.device.screens.filter((name) => name.startsWith('Gallery/')));
    assert.ok(entries.length > 0);
    for (const entry of entries) {
      await page.evaluate((name) => window.device.show(name), entry);
      // In the screen, in a modal over it, or in a web page.
      await page.waitForFunction(() => document.body.innerText.trim() || document.querySelector('iframe[srcdoc]'));
      assert.deepEqual(errors, [], entry);
    }
  });
}

test('a picture takes the place of its placeholder when it has faded in', async () => {
  const page = await simulator.openDevice({ screen: 'Gallery/Pictures' });
  await page.getByTestId('loaded', { exact: true }).waitFor();
  await page.getByTestId('loaded_placeholder').waitFor({ state: 'detached' });
  assert.ok(await page.getByTestId('missing_placeholder').isVisible());
});
