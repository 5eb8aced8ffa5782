import assert from 'node:assert/strict';
import { test } from 'node:test';
import { pages } from './pages.mjs';
import { simulator } from './simulator.mjs';

test('a web page can be left by its links, and the app takes over where it says so', async () => {
  const page = await pages.openDevice({ screen: 'Gallery/Web pages' });
  const web = page.frameLocator('iframe');
  await web.getByText('Message').click();
  await web.getByText('The way back').click();
  await web.getByText('A link').click();
  await page.getByText('loaded https://partner.test/partner/next').waitFor();
  const events = await page.getByText('loaded https://partner.test/start').innerText();
  assert.deepEqual(events.split('\n'), [
    'loaded https://partner.test/start Partner',
    'said done',
    'asked https://tv.qor.test/linked?code=7',
    'asked https://partner.test/partner/next',
    'loaded https://partner.test/partner/next ',
  ]);
});

for (const os of ['ios', 'android']) {
  test(`on ${os}, fields stay above the keyboard, and back leads through the app before it closes a screen`, async () => {
    const page = await pages.openDevice({ os, screen: 'Gallery/Keyboard' });
    const field = page.getByPlaceholder('Number');
    await field.click();
    const isAboveKeyboard = () => {
      const [{ bottom }, { top }] = ['[inputmode=numeric]', '#keyboard'].map((selector) =>
        document.querySelector(selector).getBoundingClientRect(),
      );
      return bottom <= top;
    };
    await page.waitForFunction(isAboveKeyboard);
    const { width, height } = page.viewportSize();
    await page.setViewportSize({ width: height, height: width });
    await page.waitForFunction(isAboveKeyboard);
    await page.evaluate(() => window.device.show('StartupStack'));
    const join = page.getByTestId('join_now_button');
    await join.click();
    await join.waitFor({ state: 'hidden' });
    await page.evaluate(() => window.device.back());
    await join.waitFor();
    assert.equal(await page.evaluate(() => window.device.shown()), 'StartupStack');
    await page.evaluate(() => window.device.back());
    await page.waitForFunction(() => window.device.shown() === 'home');
  });
}

test('somebody whose payment has failed is told so over the home page', async () => {
  const page = await pages.openDevice({ scene: 'signed-in' });
  const body = JSON.stringify(simulator.paymentMessage);
  const push = async () => (await fetch(`${pages.origin}push/messages`, { method: 'POST', body })).json();
  // The app follows the channel soon after its start.
  while ((await push()).receivers === 0) await page.waitForTimeout(100);
  // The layer around the notice is disabled, which counts for all in it here.
  await page.getByText('Not now').click({ force: true });
  await page.waitForFunction(() => window.device.shown() === 'home');
});

test('a link plays the episode that it names, and one to a series the episode that somebody is in the middle of', async () => {
  const page = await pages.openDevice({ scene: 'signed-in' });
  const follow = async (link, title) => {
    await page.evaluate((link) => void window.device.openLink(link), `talvo://go/query/${link}/play`);
    await page.getByText(title, { exact: true }).waitFor();
  };
  await follow('content_id/the-glass-valley-s1e2-hd', 'The Ninth Hut');
  await page.getByLabel('Position').fill('600');
  await follow('provider_series_id/harbour-street', 'The Night Ferry');
  await follow('provider_series_id/the-glass-valley', 'The Ninth Hut');
});
