import assert from 'node:assert/strict';
import { after, before, test } from 'node:test';
import { openSimulator } from './browser.mjs';

let simulator;
before(async () => {
  simulator = await openSimulator();
});
after(() => simulator.close());

test('the console chooses a device, calls the app and shows what it does, without its secrets', async () => {
  const page = await simulator.browser.newPage();
  await page.goto(`${simulator.origin}?territory=DE&scene=signed-in`);
  const device = page.frameLocator('iframe');
  const calls = page.locator('#calls');
  await calls.getByText('RNInitialisation.launchApp(').waitFor();

  await page.getByLabel('System').selectOption('Android');
  await calls.getByText('RNLabeling.writeToRealm(').waitFor();
  assert.equal(new URL(page.url()).search, '?os=android&territory=DE&scene=signed-in');

  await page.getByLabel('Method').selectOption('JSTimeServiceModule.getTimestamp');
  await page.getByRole('button', { name: 'Call', exact: true }).click();
  await calls.getByText(/RNTimeService.receivedTimestamp\(\d+\)/).waitFor();

  // What the app has stored outlives the page, so that it starts offline too; a cleared device can't.
  await page.getByLabel('Network').selectOption('Offline');
  await page.getByRole('button', { name: 'Restart' }).click();
  await calls.getByText('RNInitialisation.launchApp(').waitFor();
  await page.getByRole('button', { name: 'Clear storage' }).click();
  await device.locator('dialog').waitFor();
  await page.keyboard.press('Escape');
  assert.ok(await device.locator('dialog').isVisible());
  await page.getByText('Requests').click();
  await page.locator('#requests .failed').first().waitFor();
});

test('the console sends a message over the push channel', async () => {
  const page = await simulator.browser.newPage();
  await page.goto(`${simulator.origin}?scene=signed-in`);
  const calls = page.locator('#calls');
  await calls.getByText('RNInitialisation.launchApp(').waitFor();
  await page.getByLabel('Method').selectOption('JSInAppNotificationModule.subscribe');
  await page.getByRole('button', { name: 'Call', exact: true }).click();
  while (!(await calls.getByText('RNViewHelper.startActivity("InProductNotificationModal"').count())) {
    await page.getByRole('button', { name: 'Push' }).click();
    await page.waitForTimeout(50);
  }
});
