import assert from 'node:assert/strict';
import { test } from 'node:test';
import { pages } from './pages.mjs';

test('the console chooses a device, calls the app and shows what it does, without its secrets', async () => {
  const page = await pages.browser.newPage();
  await page.goto(`${pages.origin}?territory=DE&scene=signed-in`);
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
  const page = await pages.browser.newPage();
  await page.goto(`${pages.origin}?scene=signed-in`);
  const calls = page.locator('#calls');
  await calls.getByText('RNInitialisation.launchApp(').waitFor();
  await page.getByLabel('Method').selectOption('JSInAppNotificationModule.subscribe');
  await page.getByRole('button', { name: 'Call', exact: true }).click();
  while (!(await calls.getByText('RNViewHelper.startActivity("InProductNotificationModal"').count())) {
    await page.getByRole('button', { name: 'Push' }).click();
    await page.waitForTimeout(50);
  }
});

test('the console turns features on and off, and shows what has gone wrong; also in a low window', async () => {
  const page = await pages.browser.newPage({ viewport: { width: 1200, height: 450 } });
  await page.goto(pages.origin);
  const device = page.frameLocator('iframe');
  await device.getByText('Home', { exact: true }).waitFor();
  await page.getByText('Feature switches').click();
  await page.getByLabel('signInUpfront').check();
  await device.getByText('Join Now').click();
  await device.getByText('Join Now').waitFor({ state: 'hidden' });
  assert.equal(new URL(page.url()).search, '?features=signInUpfront');

  await page.frames()[1].evaluate(() => setTimeout(() => Promise.reject(new TypeError('Something is wrong'))));
  await page.locator('[name=log][value=entries]').check();
  await page.locator('#entries .failed').getByText('Something is wrong').first().waitFor();
  await page.getByRole('button', { name: 'Back', exact: true }).click();
  await device.getByText('Join Now').waitFor();
});

for (const os of ['ios', 'android']) {
  test(`on ${os}, headers that a tester adds start the app again, and go out with its requests`, async () => {
    const page = await pages.openDevice({ os, screen: 'MenuScreen' });
    // The start has such a button too, which goes with it.
    await page.getByText('Home', { exact: true }).waitFor();
    await page.getByTestId('request_headers_open_modal').click();
    await page.getByTestId('request_headers_name_input').fill('X-Scenario');
    await page.getByTestId('request_headers_value_input').fill('late-kick-off');
    await page.getByTestId('request_headers_add_button').click();
    await page.getByTestId('request_headers_close_modal').click();
    await page.waitForFunction(() => window.device.calls.filter(({ method }) => method === 'launchApp').length === 2);
    const headers = await page.evaluate(() => window.device.requests.at(-1).headers);
    assert.equal(headers['x-scenario'], 'late-kick-off');
    await page.getByText('Home', { exact: true }).waitFor();
  });
}
