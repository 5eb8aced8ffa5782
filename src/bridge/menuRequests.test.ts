import { simulateDevice } from '../../test/device';
import { initialise } from '../startup/StartupService';
import { getStore } from '../state/store';
import { JSDispatcherModule } from './JSDispatcherModule';
import { JSMenuCommunicator } from './JSMenuCommunicator';

const device = simulateDevice();
beforeEach(async () => {
  await initialise();
  device.calls.length = 0;
});

const endpointOf = (section: string, position: number) =>
  getStore()
    .getState()
    .menu.menus?.find(({ sectionNavigation }) => sectionNavigation === section)?.submenus?.[position]?.endpoint;

test('a link selects its part of the menu, and the answer tells which', async () => {
  const { updateSelectedMenuOnDeepLink } = JSDispatcherModule;
  const endpoint = endpointOf('MOVIES', 2);
  const select = (selection: object) =>
    updateSelectedMenuOnDeepLink('1', { sectionNavigation: 'MOVIES', ...selection });
  await select({ isKids: true, isWatchLive: true, sectionNavigation: 'SPORTS' });
  const { menus, selectedMenuIndex } = getStore().getState().menu;
  expect(menus![selectedMenuIndex!]).toMatchObject({ sectionNavigation: 'KIDS' });
  await select({ isKids: true, featureName: 'downloads', shortcutItemIndex: 1 });
  await select({ isWatchLive: true, sectionNavigation: 'SPORTS' });
  await select({ featureName: 'downloads', shortcutItemIndex: 0 });
  await select({ endpoint, selectedCategoryTitle: 'Slow evenings' });
  await select({ endpoint: 'elsewhere' });
  const answers = device.callsOf('RNRequestDispatcher.receivedData').map(([, answer]) => answer);
  expect(answers).toMatchObject([
    {},
    { result: { featureName: 'downloads', shortcutItemIndex: 1 } },
    { result: { alias: 'Sports', submenu: { alias: 'Watch Live' }, closeDrawer: true, origin: 'DEFAULT' } },
    { result: { alias: 'Movies', submenu: { alias: 'Highlights' }, title: 'Movies' } },
    { result: { alias: 'Movies', submenu: { endpoint }, selectedCategoryTitle: 'Slow evenings' } },
    { result: {} },
  ]);
  expect(answers[3]).not.toHaveProperty('result.shortcutItemIndex');
  expect(device.callsOf('RNMenuCommunicator.onMenuItemSelected')).toEqual([]);
});

test('the host opens sections, and hears of each once', () => {
  JSDispatcherModule.selectMenuItemBySectionNavigation('MOVIES', 'Collections', 'Slow evenings', 'RAIL', 'rail-1');
  JSDispatcherModule.selectFirstMenuItem();
  JSMenuCommunicator.openMenuForKidsSection();
  JSMenuCommunicator.navigateToSection('RADIO');
  JSMenuCommunicator.navigateToHomepage('PLAYER');
  expect(device.callsOf('RNMenuCommunicator.onMenuItemSelected')).toMatchObject([
    [{ alias: 'Movies', submenu: { alias: 'Collections' }, selectedCategoryTitle: 'Slow evenings', railId: 'rail-1' }],
    [{ alias: 'Home', closeDrawer: false, origin: '' }],
    [{ alias: 'Kids', origin: 'DEFAULT' }],
    [{ alias: 'Home', closeDrawer: true, origin: 'PLAYER' }],
  ]);
  expect(device.callsOf('RNMenuCommunicator.closeNavigationMenu')).toHaveLength(1);
});

test('a link that is no text is answered too, and logged by the name of its request', async () => {
  const log = jest.spyOn(console, 'warn').mockReturnValue();
  await JSDispatcherModule.handleDeepLink('1', null as never);
  expect(log).toHaveBeenLastCalledWith('Failure', 'handleDeepLink', { name: 'TypeError' });
  log.mockRestore();
  expect(device.callsOf('RNRequestDispatcher.receivedError')).toMatchObject([['1', null]]);
});
