import assert from 'node:assert/strict';
import { test } from 'node:test';
import { pages } from './pages.mjs';

const TEXTS = {
  GB: { movies: 'Movies', film: 'Third Violin', account: 'My Account' },
  DE: { movies: 'Filme', film: 'Die dritte Geige', account: 'Mein Konto' },
};

function handsOn(page) {
  // On top of the others lies the last.
  const seen = (text) => page.getByText(text, { exact: true }).filter({ visible: true }).last();
  return {
    seen,
    press: (text) => seen(text).click(),
    goBack: () => page.evaluate(() => window.device.back()),
    openMenu: () => page.getByRole('button', { name: 'Menu', exact: true }).click(),
  };
}

for (const settings of [
  { os: 'ios', territory: 'GB' },
  { os: 'android', territory: 'DE' },
]) {
  test(`on ${settings.os}, a person finds a film, signs in, watches ten minutes of it, finds it again and signs out`, async () => {
    const page = await pages.openDevice(settings);
    const errors = [];
    page.on('pageerror', (error) => errors.push(error));
    const { seen, press, goBack, openMenu } = handsOn(page);
    const { movies, film, account } = TEXTS[settings.territory];

    await openMenu();
    await press(movies);
    await press('Highlights');
    await press(film);
    await goBack();

    await openMenu();
    await press(account);
    await press('Sign in');
    await page.getByTestId('sign_in_button').click();
    await page.getByTestId('userIdentifier_field').fill(`ann@${settings.territory.toLowerCase()}.example`);
    await page.getByTestId('password_field').fill('television');
    await page.getByTestId('zel_button_enabled').click();
    await seen('Sign out').waitFor();
    await goBack();

    await press(film);
    await press('Add to My TV');
    await press('Play');
    await page.getByLabel('Position').fill('600');
    await goBack();
    await seen('Resume from 10 min').waitFor();
    await press('Remove from My TV');
    await seen('Add to My TV').waitFor();
    await goBack();

    await openMenu();
    await press('Home');
    await page.getByText(/^(Continue watching|Weiterschauen)$/).waitFor();

    await openMenu();
    await press(account);
    await press('Sign out');
    await page.getByText(/^(Continue watching|Weiterschauen)$/).waitFor({ state: 'detached' });
    assert.deepEqual(errors, []);
  });
}

for (const os of ['ios', 'android']) {
  test(`on ${os}, a film is downloaded, watched without a connection, and goes on from there with one`, async () => {
    const page = await pages.openDevice({ os, scene: 'signed-in' });
    const { seen, press, goBack, openMenu } = handsOn(page);
    await press('Third Violin');
    await press('Download');
    await goBack();
    await openMenu();
    await press('My TV');
    await press('Downloads');
    const play = page.getByTestId('my_downloads_cell_playIcon');
    await play.waitFor();

    await page.evaluate(() => window.device.setOnline(false));
    await play.click({ force: true });
    await page.getByLabel('Position').fill('1800');
    await goBack();
    await page.evaluate(() => window.device.setOnline(true));
    await page.waitForFunction(() =>
      window.device.requests.some(
        ({ method, url, status }) => method !== 'GET' && /bookmark/.test(url) && status >= 200 && status < 300,
      ),
    );
    await goBack();
    await press('Third Violin');
    await seen('Resume from 30 min').waitFor();
  });
}
