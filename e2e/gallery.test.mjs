import assert from 'node:assert/strict';
import { test } from 'node:test';
import { seeWhole } from './browser.mjs';
import { pages } from './pages.mjs';

const devices = [
  { os: 'ios', device: 'phone', territory: 'GB' },
  { os: 'android', device: 'tablet', territory: 'DE' },
  { os: 'ios', device: 'tablet', territory: 'IT' },
  { os: 'android', device: 'phone', territory: 'IE', texts: 'large' },
];
for (const settings of devices) {
  test(`every entry of the gallery is drawn: ${Object.values(settings).join(', ')}`, async () => {
    const page = await pages.openDevice({ ...settings, screen: 'Gallery/Texts' });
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
  const page = await pages.openDevice({ screen: 'Gallery/Pictures' });
  await page.getByTestId('loaded', { exact: true }).waitFor();
  await page.getByTestId('loaded_placeholder').waitFor({ state: 'detached' });
  assert.ok(await page.getByTestId('missing_placeholder').isVisible());
});

test('the banner for an episode that leaves soon comes into sight, and a swipe down takes it away', async () => {
  const page = await pages.openDevice({ screen: 'Gallery/Leaving soon' });
  const banner = page.getByText('Leaving in 2 days');
  await seeWhole(banner);
  const { x, y } = await banner.boundingBox();
  await page.mouse.move(x + 5, y + 5);
  await page.mouse.down();
  await page.mouse.move(x + 5, y + 55, { steps: 3 });
  await page.mouse.up();
  await page.waitForFunction(() => window.device.calls.some(({ args }) => args[1] === 'contentLeavingBannerDismiss'));
});

/** In samples that are longer than what the app and its services say. */
const LONG_WORDS = ['Leuchtturmwärterin', 'Mitgliedschaft'];

/** Runs in the page: the words in sight that go on in the next line, without a hyphen of their own. */
function findBrokenWords() {
  const texts = document.createTreeWalker(document.querySelector('#root'), NodeFilter.SHOW_TEXT);
  const range = document.createRange();
  const broken = [];
  while (texts.nextNode()) {
    const { currentNode: node } = texts;
    if (!node.parentElement.checkVisibility({ opacityProperty: true, visibilityProperty: true })) continue;
    for (const { 0: word, index } of node.data.matchAll(/[\p{L}\p{N}]+/gu)) {
      range.setStart(node, index);
      range.setEnd(node, index + word.length);
      const lines = [...range.getClientRects()].filter(({ width }) => width > 1).map(({ top }) => Math.round(top));
      if (new Set(lines).size > 1) broken.push(word);
    }
  }
  return broken;
}

test('small phones break no word in large letters, upright or sideways', async () => {
  const page = await pages.openDevice({ os: 'android', texts: 'large', territory: 'DE', screen: 'Gallery/Texts' });
  const entries = await page.evaluate(() => window.device.screens.filter((name) => name.startsWith('Gallery/')));
  const found = {};
  for (const [width, height] of [
    [320, 568],
    [568, 320],
  ]) {
    await page.setViewportSize({ width, height });
    for (const entry of entries) {
      await page.evaluate((name) => window.device.show(name), entry);
      await page.waitForTimeout(300);
      const words = (await page.evaluate(findBrokenWords)).filter((word) => !LONG_WORDS.includes(word));
      if (words.length) found[`${entry}, ${width} wide`] = words;
    }
  }
  assert.deepEqual(found, {});
});
