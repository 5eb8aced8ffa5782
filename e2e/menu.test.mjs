import assert from 'node:assert/strict';
import { test } from 'node:test';
import { seeWhole } from './browser.mjs';
import { pages } from './pages.mjs';

test('in the drawer, a section opens its submenus, for the keyboard too; the host is told of each selection once', async () => {
  const page = await pages.openDevice({ screen: 'MenuScreen', territory: 'DE' });
  const selections = () =>
    page.evaluate(() =>
      window.device.calls
        .filter(({ method }) => method === 'onMenuItemSelected')
        .map(({ args: [{ alias, submenu }] }) => [alias, submenu?.alias ?? null]),
    );
  const submenu = page.getByRole('button', { name: 'Sammlungen' });
  await page.getByText('Filme', { exact: true }).waitFor();
  // Start-up and the drawer both load the menu.
  await page.waitForFunction(
    () => window.device.calls.filter(({ method }) => method === 'onMenuItemSelected').length === 2,
  );
  assert.deepEqual(await selections(), [
    ['Home', null],
    ['Home', null],
  ]);

  assert.equal(await submenu.count(), 0);
  await page.getByText('Filme', { exact: true }).click();
  await submenu.click();
  assert.deepEqual((await selections()).slice(2), [
    ['Movies', 'Highlights'],
    ['Movies', 'Collections'],
  ]);
  assert.equal(await submenu.getAttribute('aria-selected'), 'true');

  await page.getByRole('button', { name: 'Filme', exact: true }).focus();
  const next = async () => {
    await page.keyboard.press('Tab');
    return page.evaluate(() => document.activeElement.textContent);
  };
  const focused = [await next(), await next(), await next(), await next(), await next()];
  assert.deepEqual(focused, ['Highlights', 'Alle Filme', 'Sammlungen', 'Kids', 'Im Trend']);
});

test('on a phone held sideways, a section shows what it opens, and the bar leaves room for that', async () => {
  const page = await pages.openDevice({ screen: 'MenuScreen', texts: 'large' });
  await page.setViewportSize({ width: 568, height: 320 });
  await page.getByText('Sports', { exact: true }).click();
  await seeWhole(page.getByRole('button', { name: 'Live and next' }));
  await seeWhole(page.getByRole('button', { name: 'Sports', exact: true }));
});
