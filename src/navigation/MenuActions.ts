import { persistAccountMenu } from '../downloads/MyAccountService';
import { Features, isFeatureEnabled } from '../foundation/documents/featureToggles';
import { inBackground } from '../foundation/logObject';
import type { Patience } from '../foundation/patience';
import type { MenuSelection } from '../host/contract';
import { OrientationWrapper } from '../host/device';
import { host } from '../host/host';
import { isAndroid } from '../host/platform';
import type { MenuItem, SettingsItem, SubmenuItem } from '../host/records/menu';
import { isKidsMenu, fetchMenuSuccess, markMenu, markSubmenu, type MenuState } from '../state/menu';
import type { Thunk } from '../state/store';
import { Images } from '../ui/Images';
import { getMenu, loadSelectedMenuIndex, persistSelectedMenuIndex } from './MenuService';

/** Tells the host from where a section was opened. */
export const navigationOrigin = { DEFAULT: 'DEFAULT', HOMEPAGE: 'HOME' } as const;

const HOMEPAGE = 'homepage';

/** The menu document has no home page. */
const getHomepageMenuItem = (): MenuItem => ({
  identifier: HOMEPAGE,
  showWhenLoggedIn: true,
  showWhenLoggedOut: true,
  alias: 'Home',
  title: 'Home',
  sectionNavigation: 'HOME',
  type: 'MENU/ITEM',
  image: Images.menuIcons.home,
  color: null,
});

const showHomepage = () =>
  isFeatureEnabled(OrientationWrapper.isTablet() ? Features.HOMEPAGE_TABLET : Features.HOMEPAGE_PHONE);

/** What the host is told of every selection, wherever it was made. */
export const describeSelection = (
  menu: MenuItem,
  submenu: SubmenuItem | undefined,
  closeDrawer: boolean,
  origin?: string,
): MenuSelection => ({
  alias: menu.alias,
  submenu: submenu ?? null,
  closeDrawer,
  themeColor: menu.color,
  endpoint: menu.endpoint,
  origin,
  isQuillmoorGridSelected: isFeatureEnabled(Features.QUILLMOOR_GRID),
});

function selectMenuItem(menu: MenuItem, submenu: SubmenuItem | undefined, hideMenu: boolean, origin?: string): void {
  const { identifier, title, sectionNavigation } = menu;
  host.RNMenuCommunicator.onMenuItemSelected({
    ...describeSelection(menu, submenu, hideMenu, origin),
    identifier,
    ...(!submenu && { title, sectionNavigation }),
  });
  if (hideMenu) host.RNMenuCommunicator.closeNavigationMenu();
}

/** Unless told otherwise, the host takes sections as opened from the home page. */
const originFor = ({ identifier }: MenuItem, origin: string) =>
  !origin && identifier !== HOMEPAGE && showHomepage() ? navigationOrigin.HOMEPAGE : origin;

/** The place of what is selected in another menu. Null where that lacks it. */
function findSelected({ menus, selectedMenuIndex }: MenuState, others: readonly MenuItem[]) {
  const selected = menus?.[selectedMenuIndex ?? -1];
  const index = others.findIndex(({ identifier }) => identifier === selected?.identifier);
  const submenu = selected?.submenus?.find(({ isSelected }) => isSelected);
  const position = others[index]?.submenus?.findIndex(({ identifier }) => identifier === submenu?.identifier) ?? 0;
  return [index < 0 ? null : index, Math.max(position, 0)] as const;
}

/**
 * Loads the menu and tells the host of its first selection. Fails when there is no menu to be had. With `keepsSelection`,
 * what a link or a tap has opened stays selected, and the host hears of none.
 */
export const fetchMenu =
  (
    shouldLandOnHomePage = true,
    document?: Promise<unknown>,
    keepsSelection = false,
    patience?: Patience,
  ): Thunk<Promise<void>> =>
  async (dispatch, getState) => {
    const { menus: shownMenus } = getState().menu;
    const hasHomepage = showHomepage();
    const [menuData, startIndex] = await Promise.all([
      getMenu(document, patience),
      shouldLandOnHomePage && hasHomepage ? 0 : loadSelectedMenuIndex(),
    ]);
    const { menu } = getState();
    const isKept = keepsSelection && menu.isKept;
    // A section that was chosen meanwhile stays on the screen.
    if (!isKept && menu.menus !== shownMenus) return;

    const menus = hasHomepage ? [getHomepageMenuItem(), ...menuData.menus] : menuData.menus;
    const selection = isKept ? findSelected(menu, menus) : ([startIndex < menus.length ? startIndex : 0, 0] as const);
    if (!isKept) {
      const selected = menus[selection[0]!]!;
      selectMenuItem(selected, selected.submenus?.[0], false);
    }
    inBackground(persistAccountMenu(menuData.settings.myaccount.items ?? []), 'account menu');
    if (isAndroid()) {
      const colours = menus.map(({ alias, color }) => [alias ?? '', color] as const);
      host.RNMenuCommunicator.onMenuColorsLoaded(Object.fromEntries(colours));
    }
    dispatch(fetchMenuSuccess({ ...menuData, menus }, ...selection));
  };

const markMenuItem =
  (selectedMenuIndex: number, { color }: MenuItem): Thunk =>
  (dispatch) => {
    inBackground(persistSelectedMenuIndex(selectedMenuIndex), 'selected section');
    dispatch(markMenu(selectedMenuIndex, color));
  };

/** Selects a top item with its first submenu, also when another of its submenus was selected. */
export const changeSelectedMenuIndex =
  (index: number, hideDrawer = false, origin = ''): Thunk =>
  (dispatch, getState) => {
    const { menus, selectedMenuIndex } = getState().menu;
    const item = menus?.[index];
    if (!item) return;
    const isSelected = index === selectedMenuIndex;
    selectMenuItem(item, item.submenus?.[0], hideDrawer || (isSelected && isKidsMenu(item)), originFor(item, origin));
    dispatch(markMenuItem(index, item));
  };

/** Only the selected top item has submenus to choose from. */
export const changeSelectedSubMenuIndex =
  (menuIndex: number, selectedSubMenuIndex: number): Thunk =>
  (dispatch, getState) => {
    const { menus, selectedMenuIndex } = getState().menu;
    const item = menus?.[menuIndex];
    if (!item || menuIndex !== selectedMenuIndex) return;
    selectMenuItem(item, item.submenus?.[selectedSubMenuIndex], true, originFor(item, ''));
    dispatch(markSubmenu(menuIndex, selectedSubMenuIndex));
  };

export const getMenuIndexBySectionNavigation = ({ menus }: MenuState, sectionNavigation: string): number =>
  menus?.findIndex((item) => item.sectionNavigation === sectionNavigation) ?? -1;

/** Marks the section that a link has opened, at once: the choice of a submenu follows. The host knows already. */
export const selectMenuOnDeeplinkSuccess =
  (sectionNavigation: string): Thunk =>
  (dispatch, getState) => {
    const { menu } = getState();
    const index = getMenuIndexBySectionNavigation(menu, sectionNavigation);
    const item = menu.menus?.[index];
    if (item) dispatch(markMenuItem(index, item));
  };

/** Opens My TV or My Account. On Android the drawer has to be closed first, except over the kids section. */
export const selectSettingsItem =
  (item: SettingsItem): Thunk =>
  (_, getState) => {
    const { menus, selectedMenuIndex } = getState().menu;
    if (isAndroid() && !isKidsMenu(menus?.[selectedMenuIndex ?? -1])) host.RNMenuCommunicator.closeNavigationMenu();
    host.RNMenuCommunicator.onSettingItemSelected(item);
  };
