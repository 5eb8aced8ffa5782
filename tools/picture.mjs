/*
 * Builds the simulator, opens it in a browser and photographs one screen in each combination of
 * the chosen forms, then joins the pictures into a single PNG. Device and text size make the rows,
 * system and territory the columns. Several workers draw columns from one shared iterator and
 * store each figure under its column's index, so the order in which they finish does not change
 * the sheet.
 */
import './install.mjs';
import { mkdirSync } from 'node:fs';
import { build } from 'vite';

const FORMS = { device: 'phone,tablet', texts: 'usual,large', os: 'ios,android', territory: 'GB,IE,DE,IT' };
const SHEET_WIDTH = 2000;
const AT_ONCE = 4;
/** The machine may be busy. */
const PATIENCE_MS = 120_000;

const HELP = `One picture of a screen in all its forms, in build/pictures: by its name in the simulator's list, its properties if need
be, and settings of the simulator's address. Those that name a form narrow the picture to it:
  npm run picture -- 'Gallery/My TV'
  npm run picture -- MyTvScreen '{"initialRoute": "mytv.watch_list"}' scene=signed-in device=phone territory=GB,DE
  npm run picture -- MyTvScreen '{"popover": {"width": 375, "height": 360, "marginTop": 80, "marginBottom": 40}}' device=tablet
  npm run picture -- MenuScreen device=phone orientation=landscape`;

const [screen, ...rest] = process.argv.slice(2);
if (!screen || screen.startsWith('-')) {
  console.log(HELP);
  process.exit();
}
const properties = rest.find((text) => text.startsWith('{')) ?? '';
/**
 * Later entries win: "device=phone" replaces "phone,tablet", while keys outside FORMS, such as
 * "scene", are passed on to the simulator as they are.
 */
const settings = {
  ...FORMS,
  ...Object.fromEntries(new URLSearchParams(rest.filter((text) => text !== properties).join('&'))),
};
/**
 * Every combination of the named settings, the last name changing fastest: device and texts give
 * phone usual, phone large, tablet usual, tablet large.
 */
const forms = (names) =>
  names.reduce(
    (all, name) => all.flatMap((form) => settings[name].split(',').map((value) => ({ ...form, [name]: value }))),
    [{}],
  );

await build({ configFile: 'simulator/web/vite.config.mts', logLevel: 'warn' });
const { openSimulator } = await import('../e2e/browser.mjs');
const simulator = await openSimulator();

async function takePicture(page, form) {
  // The form comes after the settings, so its single value replaces the comma-separated list.
  await simulator.startDevice(page, { ...settings, ...form, screen, properties });
  const screens = await page.evaluate(() => window.device.screens);
  if (!screens.includes(screen)) throw new Error(`No screen has this name. There are: ${screens.join(', ')}`);
  await page.waitForFunction((name) => window.device.shown() === name, screen);
  // A busy machine takes long to draw the first thing.
  await page.waitForFunction(() => document.body.innerText.trim() || document.querySelector('img, iframe'));
  await page.waitForLoadState('networkidle');
  // Lists ask for the pictures in sight once they are at rest; these fade in.
  await page.waitForTimeout(500);
  // An image that failed to load also counts as complete, so it does not hold up the picture.
  await page.waitForFunction(() => [...document.images].every(({ complete }) => complete));
  await page.waitForTimeout(500);
  const picture = await page.screenshot();
  return `<figure><img src="data:image/png;base64,${picture.toString('base64')}">${Object.values(form).join(' ')}</figure>`;
}

const rows = forms(['device', 'texts']).map((form) => ({ form, figures: [] }));
const columns = forms(['os', 'territory']);
/**
 * An iterator, not an array: each column is handed out once, whichever worker asks for it.
 */
const waiting = columns.entries();
/** Takes one column after the other: a device has its country and system for life. */
async function takeColumns() {
  for (const [index, column] of waiting) {
    const page = await (await simulator.browser.newContext()).newPage();
    page.setDefaultTimeout(PATIENCE_MS);
    page.on('pageerror', (error) => console.log(Object.values(column).join(' '), String(error)));
    for (const { form, figures } of rows) figures[index] = await takePicture(page, { ...form, ...column });
    await page.context().close();
  }
}
await Promise.all(Array.from({ length: AT_ONCE }, takeColumns));

const sheet = await simulator.browser.newPage({ viewport: { width: SHEET_WIDTH, height: 100 } });
// Figures go in row by row, and the grid has as many columns as each row has figures, so the rows
// stay aligned.
await sheet.setContent(`
  <style>
    body { display: grid; grid-template-columns: repeat(${columns.length}, minmax(0, max-content)); gap: 12px; margin: 12px }
    figure { margin: 0; font: 12px sans-serif }
    img { display: block; max-width: 100% }
  </style>
  ${rows.flatMap(({ figures }) => figures).join('')}`);
/**
 * "Gallery/My TV" becomes "Gallery-My-TV", which keeps the slash from naming a folder.
 */
const path = `build/pictures/${screen.replace(/\W+/g, '-')}.png`;
mkdirSync('build/pictures', { recursive: true });
await sheet.screenshot({ path, fullPage: true });
await simulator.close();
console.log(path);
process.exit();
