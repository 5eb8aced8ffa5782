import assert from 'node:assert/strict';
import { test } from 'node:test';
import { pages } from './pages.mjs';

test('somebody with pay TV finds the provider, signs in there, is linked for good, and ends it', async () => {
  const page = await pages.openDevice({ scene: 'signed-in' });
  const openDrawer = () => page.getByRole('button', { name: 'Menu' }).click();
  const link = page.getByTestId('mvpd_menu');
  const provider = (name) => page.getByRole('button', { name, exact: true });

  await openDrawer();
  await link.click();
  await provider('Northwave').waitFor();
  assert.equal(await provider('Ostler').count(), 0);
  await page.getByRole('textbox', { name: 'Search', exact: true }).fill('STLE');
  await provider('Ostler').click();
  await page.frameLocator('iframe').getByRole('button', { name: 'Sign in' }).click();
  await page.getByText('You have successfully connected your TV Subscription').waitFor();
  await page.getByRole('button', { name: 'OK', exact: true }).click();

  await page.reload();
  await openDrawer();
  await page.getByText('Unlink from Ostler').click();
  await page.getByRole('button', { name: 'Cancel' }).click();
  await page.getByText('Unlink from Ostler').click();
  await page.getByRole('button', { name: 'Ok', exact: true }).click();
  await openDrawer();
  await page.getByText('Link with TV Provider').waitFor();
});

test('who comes back from the provider without having signed in is told so, and can go on', async () => {
  const page = await pages.openDevice({ scene: 'signed-in', screen: 'MenuScreen' });
  await page.getByTestId('mvpd_menu').click();
  await page.getByRole('button', { name: 'Northwave' }).click();
  await page.frameLocator('iframe').getByRole('link', { name: 'Go back without' }).click();
  const alert = page.getByRole('dialog').filter({ hasText: 'It was not possible to link your TV Provider' });
  await alert.getByText("Something's gone wrong").waitFor();
  await alert.getByRole('button').click();
  await page.getByTestId('back_button').click();
  await page.getByRole('button', { name: 'TallowCable' }).waitFor();
});

test('who isn’t signed in can’t be linked, and is told so before he signs in with a provider', async () => {
  const page = await pages.openDevice({ screen: 'MenuScreen' });
  await page.getByTestId('mvpd_menu').click();
  await page.getByRole('dialog').getByText('It was not possible to link your TV Provider').waitFor();
  assert.equal(await page.getByText('Link your TV Subscription').count(), 0);
});

test('on the smallest phone, in large letters, whoever searches sees what he types and finds above the keyboard, and then the way out', async () => {
  const page = await pages.openDevice({ scene: 'signed-in', screen: 'MenuScreen', texts: 'large' });
  // Not reached by scrolling, as a click would.
  const isInSight = (selector) =>
    page.waitForFunction((selector) => {
      const element = document.querySelector(selector);
      const { x, y, width, height } = element?.getBoundingClientRect() ?? {};
      return element?.contains(document.elementFromPoint(x + width / 2, y + height / 2));
    }, selector);
  await page.setViewportSize({ width: 320, height: 568 });
  await page.getByTestId('mvpd_menu').click();
  await page.getByRole('textbox', { name: 'Search', exact: true }).fill('stle');
  await isInSight('[data-testid=list-item_Ostler]');
  await page.setViewportSize({ width: 568, height: 320 });
  await isInSight('[aria-modal=true] input');
  await page.getByTestId('list-item_Ostler').click();
  await page.frameLocator('iframe').getByRole('button', { name: 'Sign in' }).click();
  await page.getByText('You have successfully connected your TV Subscription').waitFor();
  await isInSight('[aria-modal=true] button');
});
