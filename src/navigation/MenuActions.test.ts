import { simulateDevice } from '../../test/device';
import { AsyncStorageWrapper, STORAGE_KEY } from '../foundation/storage/AsyncStorageWrapper';
import { initialise } from '../startup/StartupService';
import { fetchMenuSuccess, selectKidsMenu } from '../state/menu';
import { getStore } from '../state/store';
import {
  changeSelectedMenuIndex,
  changeSelectedSubMenuIndex,
  fetchMenu,
  selectMenuOnDeeplinkSuccess,
  selectSettingsItem,
} from './MenuActions';
import { findSubmmenuAlias, getAndSelectSubMenuItem, selectMenuBySectionNavigation } from './NavMenuHelpers';

// The menu of Great Britain: Home, Entertainment, Movies, Sports, Kids, and a link.
const MOVIES = 2;
const KIDS = 4;

const device = simulateDevice();
const { dispatch } = getStore();
/** As a tap on the item in the drawer, or on one of its submenus. */
const tap = (index: number, ...how: [hideDrawer?: boolean, origin?: string]) =>
  dispatch(changeSelectedMenuIndex(getStore().getState().menu.menus![index]!, index, ...how));
const tapSubmenu = (index: number, submenuIndex: number) =>
  dispatch(changeSelectedSubMenuIndex(getStore().getState().menu.menus![index]!, index, submenuIndex));
const menuCalls = () => device.calls.filter(({ module }) => module === 'RNMenuCommunicator');
/** The host's methods that were called; for a selection the top item and the submenu. */
const told = () =>
  menuCalls().map(({ method, args }) => {
    const { alias, submenu } = (args[0] ?? {}) as { alias?: string; submenu?: { alias: string } | null };
    return method === 'onMenuItemSelected' ? [alias, submenu?.alias] : method;
  });
const selected = () => {
  const { menus, selectedMenuIndex } = getStore().getState().menu;
  const item = menus?.[selectedMenuIndex ?? -1];
  // The drawer shows no other than the selected one.
  expect(menus?.filter(({ isSelected, isExpanded }) => isSelected || isExpanded)).toEqual(item ? [item] : []);
  return [item?.alias, item?.submenus?.find(({ isSelected }) => isSelected)?.alias];
};

beforeEach(async () => {
  // The first test sees a whole start.
  await (getStore().getState().menu.menus ? dispatch(fetchMenu()) : initialise());
});

describe('loading', () => {
  test('the host hears of the home page once, before it launches the app', () => {
    expect(told()).toEqual([['Home', undefined]]);
    expect(menuCalls()[0]!.args).toEqual([
      {
        alias: 'Home',
        submenu: null,
        closeDrawer: false,
        themeColor: null,
        isQuillmoorGridSelected: true,
        identifier: 'homepage',
        title: 'Home',
        sectionNavigation: 'HOME',
      },
    ]);
    const isLaunch = ({ method }: { method: string }) => method === 'launchApp';
    expect(device.calls.indexOf(menuCalls()[0]!)).toBeLessThan(device.calls.findIndex(isLaunch));
  });

  test.each([
    [true, 3, 'Home'],
    [false, 3, 'Sports'],
    [false, 9, 'Home'],
  ])('to the home page %s, with %d as the last selection: %s', async (landsOnHomepage, index, alias) => {
    await AsyncStorageWrapper.setItem(STORAGE_KEY.LAST_SELECTED_MENU_INDEX, index);
    await dispatch(fetchMenu(landsOnHomepage));
    expect(selected()[0]).toBe(alias);
  });

  test('a section that was chosen meanwhile stays, and the host hears of no other', async () => {
    const load = dispatch(fetchMenu());
    tap(MOVIES);
    await load;
    expect(selected()).toEqual(['Movies', 'Highlights']);
    expect(told()).toEqual([
      ['Home', undefined],
      ['Movies', 'Highlights'],
    ]);
  });

  const answerWith = (body: object) =>
    jest.spyOn(globalThis, 'fetch').mockResolvedValueOnce(new Response(JSON.stringify(body)));
  const getCopy = () => AsyncStorageWrapper.getItem(STORAGE_KEY.QORTV_MENU_CACHE);

  test('the good copy serves when the document has no menu, when the service fails, and offline', async () => {
    const copy = await getCopy();
    const main = { type: 'MENU/GROUP', attributes: { alias: 'MAIN' }, relationships: { items: { data: [] } } };
    answerWith({ type: 'MENU/ROOT', relationships: { items: { data: [main] } } });
    await dispatch(fetchMenu());
    expect(await getCopy()).toEqual(copy);

    device.choose({ scene: ['failing'], only: '/menu' });
    await dispatch(fetchMenu());
    device.choose({ network: 'offline' });
    await dispatch(fetchMenu());
    expect(told()).toHaveLength(4);
  });

  test('without a menu or a copy of one, the load fails as the request did', async () => {
    device.choose({ network: 'offline' });
    await AsyncStorageWrapper.removeItem(STORAGE_KEY.QORTV_MENU_CACHE);
    await expect(dispatch(fetchMenu())).rejects.toBeDefined();
  });
});

test.each<[string, () => unknown, told: unknown[], selected: unknown[]]>([
  [
    'a top item is selected with its first submenu',
    () => tap(MOVIES),
    [['Movies', 'Highlights']],
    ['Movies', 'Highlights'],
  ],
  [
    'an item without submenus closes the drawer when it is asked to',
    () => tap(5, true),
    [['Trending', undefined], 'closeNavigationMenu'],
    ['Trending', undefined],
  ],
  [
    'a submenu closes the drawer',
    () => {
      tap(MOVIES);
      tapSubmenu(MOVIES, 2);
    },
    [['Movies', 'Highlights'], ['Movies', 'Collections'], 'closeNavigationMenu'],
    ['Movies', 'Collections'],
  ],
  ['submenus of other items are out of reach', () => tapSubmenu(MOVIES, 2), [], ['Home', undefined]],
  [
    'kids once more closes the drawer',
    () => {
      dispatch(selectKidsMenu());
      tap(KIDS);
    },
    [['Kids', 'kids'], 'closeNavigationMenu'],
    ['Kids', 'kids'],
  ],
  [
    'a link has told the host already',
    () => dispatch(selectMenuOnDeeplinkSuccess('SPORTS')),
    [],
    ['Sports', 'sportsFeatured'],
  ],
  ['an unknown section', () => dispatch(selectMenuOnDeeplinkSuccess('RADIO')), [], ['Home', undefined]],
  [
    'a section by its alias',
    () => selectMenuBySectionNavigation('MOVIES', 'All Movies'),
    [['Movies', 'All Movies']],
    ['Movies', 'All Movies'],
  ],
  [
    'a group of rails by its title, whatever the alias',
    () => selectMenuBySectionNavigation('MOVIES', 'All Movies', 'Collections', 'CATALOGUE/GROUP'),
    [['Movies', 'Collections']],
    ['Movies', 'Collections'],
  ],
  [
    'an alias that the section lacks only closes the drawer',
    () => selectMenuBySectionNavigation('MOVIES', 'Channels', null, undefined, undefined, undefined, true),
    ['closeNavigationMenu'],
    ['Home', undefined],
  ],
  ['an endpoint that no submenu has', () => getAndSelectSubMenuItem('MOVIES', 'elsewhere'), [], ['Home', undefined]],
  [
    'My TV leaves the drawer open on iOS',
    () => dispatch(selectSettingsItem({ title: 'My TV', identifier: 'my_tv' })),
    ['onSettingItemSelected'],
    ['Home', undefined],
  ],
])('%s', (_, select, expectedCalls, expectedSelection) => {
  device.calls.length = 0;
  select();
  expect(told()).toEqual(expectedCalls);
  expect(selected()).toEqual(expectedSelection);
});

test.each<[string, () => unknown, origin: string]>([
  ['the home page, where there is one', () => tap(MOVIES), 'HOME'],
  ['where the call says', () => tap(MOVIES, false, 'DEFAULT'), 'DEFAULT'],
  ['nowhere, for the home page itself', () => tap(0), ''],
  [
    'the home page, for a submenu too',
    () => {
      tap(MOVIES, false, 'DEFAULT');
      tapSubmenu(MOVIES, 1);
    },
    'HOME',
  ],
])('the host hears that a section was opened from %s', (_, select, origin) => {
  select();
  expect(device.callsOf('RNMenuCommunicator.onMenuItemSelected').at(-1)).toMatchObject([{ origin }]);
});

test('a section that a link or the host opens is remembered, also when it was on the screen already', async () => {
  await AsyncStorageWrapper.setItem(STORAGE_KEY.LAST_SELECTED_MENU_INDEX, MOVIES);
  dispatch(selectKidsMenu());
  selectMenuBySectionNavigation('KIDS');
  await device.settle();
  expect(await AsyncStorageWrapper.getItem(STORAGE_KEY.LAST_SELECTED_MENU_INDEX)).toBe(KIDS);
});

test.each<[sectionNavigation: string, linkId: string, alias: string | null]>([
  ['CINEMA', 'LIVE', 'Watch Live'],
  ['MOVIES', 'ALL_MOVIES', 'All Movies'],
  ['KIDS', 'LIVE', null],
  ['toString', 'length', null],
])('in %s, a link named "%s" leads to the submenu %s', (section, linkId, alias) =>
  expect(findSubmmenuAlias(section, linkId)).toBe(alias),
);

test('the host can open a section whose list of submenus is empty', () => {
  const { menus, settings } = getStore().getState().menu;
  const radio = { ...menus![MOVIES]!, identifier: 'radio', sectionNavigation: 'RADIO', alias: 'Radio', submenus: [] };
  dispatch(fetchMenuSuccess({ menus: [...menus!, radio], settings: settings! }, 0));
  selectMenuBySectionNavigation('RADIO');
  expect([told().at(-1), selected()]).toEqual([
    ['Radio', undefined],
    ['Radio', undefined],
  ]);
});
