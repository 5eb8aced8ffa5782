import assert from 'node:assert/strict';
import { test } from 'node:test';
import { seeWhole } from './browser.mjs';
import { pages } from './pages.mjs';

/** A page with the ways in which a person uses it. On top of the others lies the last screen. */
async function openAt(settings) {
  const page = await pages.openDevice({ screen: 'StartupStack', features: 'signInUpfront', ...settings });
  const errors = [];
  page.on('pageerror', (error) => errors.push(error));
  const seen = (id) => page.getByTestId(id).filter({ visible: true }).last();
  return {
    page,
    errors,
    seen,
    press: (id) => seen(id).click(),
    text: (text) => page.getByText(text, { exact: true }).filter({ visible: true }).last(),
    async fill(answers) {
      for (const [id, answer] of Object.entries(answers)) await seen(id).fill(answer);
      await seen('next_button').click();
    },
  };
}

for (const settings of [
  { os: 'ios', scene: 'sign-up-captcha' },
  { os: 'ios', device: 'tablet' },
  { os: 'android', build: 'release' },
]) {
  test(`a new person on ${Object.values(settings).join(', ')} goes from the welcome to the app`, async () => {
    const { page, errors, seen, press, text, fill } = await openAt(settings);
    const email = `bo-${Date.now()}@gb.example`;
    await press('join_now_button');
    if (settings.os === 'ios') {
      await press('MOVIES_pass_selection_button');
      await press('start_trial_button');
    }

    await seen('next_button').waitFor();
    // A page that has just come takes a press for the last page's.
    await page.waitForTimeout(600);
    await press('next_button');
    await text('Please enter your first name').waitFor();
    await seen('firstNameField').fill('Bo');
    // Turning the device loses nothing.
    const { width, height } = page.viewportSize();
    await page.setViewportSize({ width: height, height: width });
    await page.setViewportSize({ width, height });
    assert.equal(await seen('firstNameField').inputValue(), 'Bo');
    await fill({ lastNameField: 'Lee' });
    await fill({ postcodeField: 'SW1A 1AA', houseNumberField: '10' });
    await fill({ emailField: email });
    await seen('emailConfirmedField').waitFor();
    // The host asks for another start whenever it has to launch the app once more. It loses nothing either.
    await page.evaluate(() => void window.device.call('JSInitialisationModule', 'initialise'));
    await page.waitForFunction(() => window.device.calls.filter(({ method }) => method === 'launchApp').length === 2);
    await press('back_button');
    // Until it has gone, the page on top takes the press on "next".
    await seen('emailConfirmedField').waitFor({ state: 'hidden' });
    await fill({ houseNumberField: '11' });
    await fill({ emailConfirmedField: email });
    await fill({ passwordField: 'evening-1' });

    await press('create_account_button');
    await text('Please agree to the Terms of Use to continue').waitFor();
    await text('QOR Terms Of Use').click();
    await press('done_button');
    await press('termsSwitch');
    await press('create_account_button');
    if (settings.scene) {
      const answer = await seen('captcha_image')
        .locator('img')
        .evaluate(async ({ src }) => {
          const drawing = await (await fetch(src)).text();
          return [...drawing.matchAll(/>(\w)<\/text>/g)].map(([, letter]) => letter).join('');
        });
      await seen('recaptcha_field').fill(answer);
      await press('submit_button');
    }

    if (settings.os === 'ios') {
      await page.getByRole('button', { name: 'Buy', exact: true }).click();
      await text('Start Watching').click();
    }
    await page.getByLabel('Menu').waitFor();
    assert.deepEqual(errors, []);
  });
}

test('a page that follows a typed one has all its room, without the keyboard that has just closed', async () => {
  const { page, seen, press, fill } = await openAt({ os: 'ios' });
  await page.setViewportSize({ width: 320, height: 568 });
  await press('join_now_button');
  await press('MOVIES_pass_selection_button');
  await press('start_trial_button');
  await fill({ firstNameField: 'Bo', lastNameField: 'Lee' });
  await seen('postcodeField').waitFor();
  await seeWhole(seen('next_button'));
});

test('on a phone held sideways, the field that is typed into has room beside the keyboard, and then the way back', async () => {
  const { page, seen, press } = await openAt({ os: 'android' });
  await page.setViewportSize({ width: 568, height: 320 });
  await press('join_now_button');
  await seen('back_button').waitFor();
  await press('lastNameField');
  await page.locator('#keyboard').waitFor();
  await page.waitForTimeout(300);
  await seeWhole(seen('lastNameField'));
  await seen('lastNameField').blur();
  await seeWhole(seen('back_button'));
});

test('whoever has an account already is led to the sign-in, and back', async () => {
  const { seen, press, text, fill } = await openAt({ os: 'android' });
  await press('join_now_button');
  await fill({ firstNameField: 'Ann', lastNameField: 'Lee' });
  await fill({ postcodeField: 'SW1A 1AA', houseNumberField: '10' });
  await fill({ emailField: 'taken@gb.example' });
  await fill({ emailConfirmedField: 'taken@gb.example' });
  await fill({ passwordField: 'evening-1' });
  await press('termsSwitch');
  await press('create_account_button');
  await text('tap here to sign in.').click();
  await seen('userIdentifier_field').waitFor();
  await press('back_button');
  await seen('create_account_button').waitFor();
});
