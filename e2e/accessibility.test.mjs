import assert from 'node:assert/strict';
import { test } from 'node:test';
import { findBarriers } from './barriers.mjs';
import { pages } from './pages.mjs';

/** Colours that the brand gives, with the least contrast that they have where they belong. */
const GIVEN = [
  { what: 'the accent', color: 'rgb(0, 129, 138)', contrast: 3.8 },
  { what: 'a tab that is not chosen', color: 'rgb(117, 117, 118)', contrast: 3.8 },
  { what: 'an age rating', id: 'ageRating', contrast: 2.8 },
];
const isGiven = (text) =>
  GIVEN.some(({ id, color, contrast }) => text.contrast >= contrast && (id ? id === text.id : color === text.color));

/** Makes the page so high that nothing of the entry has to be scrolled to. */
async function showWhole(page, { width, height }) {
  const missing = await page.evaluate(() => {
    const pages = [...document.querySelectorAll('*')].filter(({ clientHeight }) => clientHeight === innerHeight);
    return Math.max(0, ...pages.map(({ scrollHeight, clientHeight }) => scrollHeight - clientHeight));
  });
  if (missing) await page.setViewportSize({ width, height: height + missing });
}

for (const settings of [
  { os: 'ios', device: 'phone', territory: 'GB', speech: 'spoken' },
  // In mock builds, screen readers on Android speak the identifiers of UI tests.
  { os: 'android', device: 'tablet', territory: 'DE', environment: 'stage' },
]) {
  test(`everybody can use every entry of the gallery: ${Object.values(settings).join(', ')}`, async () => {
    const page = await pages.openDevice({ ...settings, screen: 'Gallery/Texts' });
    const size = page.viewportSize();
    const entries = await page.evaluate(() => window.device.screens.filter((name) => name.startsWith('Gallery/')));
    const found = {};
    for (const entry of entries) {
      const name = entry.replace('Gallery/', '');
      await page.setViewportSize(size);
      await page.evaluate((screen) => window.device.show(screen), entry);
      await page.waitForFunction(() => document.body.innerText.trim() || document.querySelector('iframe'));
      await showWhole(page, size);
      await page.waitForFunction(() => [...document.images].every(({ complete }) => complete));
      // What fades in or is loading can't be read yet.
      for (let tries = 0; tries < 5; tries++) {
        await page.waitForTimeout(400);
        const barriers = await findBarriers(page, isGiven);
        found[name] = [...new Set(barriers)];
        if (!barriers.length) break;
      }
    }
    assert.deepEqual(
      Object.entries(found).filter(([, barriers]) => barriers.length),
      [],
    );
  });
}
