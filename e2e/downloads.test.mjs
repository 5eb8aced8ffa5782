import assert from 'node:assert/strict';
import { test } from 'node:test';
import { pages } from './pages.mjs';

for (const settings of [
  { os: 'ios', device: 'phone' },
  { os: 'android', device: 'tablet' },
]) {
  test(`on ${settings.os}, a download comes into My TV, is paused, watched and deleted`, async () => {
    const page = await pages.openDevice({ ...settings, scene: 'signed-in' });
    const errors = [];
    page.on('pageerror', (error) => errors.push(error));
    const seen = (text) => page.getByText(text, { exact: true }).filter({ visible: true }).last();
    const press = (text) => seen(text).click();
    const picture = page.getByTestId('my_downloads_cell_thumbnail');

    await press('Third Violin');
    await press('Download');
    await page.evaluate(() => window.device.back());
    if (settings.device === 'phone') await page.getByRole('button', { name: 'Menu', exact: true }).click();
    await press('My TV');
    await press('Downloads');
    if (settings.device === 'tablet') await press('Manage Downloads');

    await page.getByText(/^Downloading \d+%$/).waitFor();
    await picture.click({ position: { x: 20, y: 20 } });
    await page.getByText(/^Paused \d+%$/).waitFor();
    await picture.click({ position: { x: 20, y: 20 } });
    await page.getByTestId('my_downloads_cell_playIcon').click();
    await page.getByLabel('Position').waitFor();
    await page.evaluate(() => window.device.back());

    await press('Delete');
    await picture.click();
    await page.getByText(/^Download shows/).waitFor();
    assert.deepEqual(errors, []);
  });
}
