import { Features, isFeatureEnabled } from '../foundation/documents/featureToggles';
import { inBackground } from '../foundation/logObject';
import type { Patience } from '../foundation/patience';
import type { MenuSelectionMessage } from '../host/contract';
import { OrientationWrapper } from '../host/device';
import { host } from '../host/host';
import { isAndroid } from '../host/platform';
import type { MenuItem, SettingsItem, SubmenuItem } from '../host/records/menu';
import { isKidsMenu, fetchMenuSuccess, markMenu, markSubmenu, type MenuState } from '../state/menu';
import type { Thunk } from '../state/store';
import { Images } from '../ui/Images';
import { getMenu, loadSelectedMenuIndex, persistAccountMenu, persistSelectedMenuIndex } from './MenuService';

/** What the drawer tells the host. Each call goes without an answer. */
export const MenuCommunicator = host.RNMenuCommunicator;

/** Tells the host from where a section was opened. */
export const navigationOrigin = { DEFAULT: 'DEFAULT', HOMEPAGE: 'HOME' } as const;

const HOMEPAGE = 'homepage';

/** The menu document has no home page. */
const homepageMenuItem = (): MenuItem => ({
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

/** @public Whether the menu begins with the home page, on this kind of device. */
export const showHomepage = (): boolean =>
  isFeatureEnabled(OrientationWrapper.isTablet() ? Features.HOMEPAGE_TABLET : Features.HOMEPAGE_PHONE);

/** @public Unless told otherwise, the host takes sections as opened from the home page. */
export const setOrigin = (origin: string | undefined, menuIdentifier: string | null): string | undefined =>
  !origin && menuIdentifier !== HOMEPAGE && showHomepage() ? navigationOrigin.HOMEPAGE : origin;

/** What the host is told of every selection, wherever it was made. */
export const describeSelection = (
  menu: MenuItem,
  submenu: SubmenuItem | null | undefined,
  closeDrawer: boolean,
  origin?: string,
): MenuSelectionMessage => ({
  alias: menu.alias,
  submenu: submenu ?? null,
  closeDrawer,
  themeColor: menu.color,
  endpoint: menu.endpoint,
  origin,
  isQuillmoorGridSelected: isFeatureEnabled(Features.QUILLMOOR_GRID),
});

/** @public Has the host show a section; the selection in the menu stays. */
export function selectMenuItem(menu: MenuItem, submenu?: SubmenuItem | null, hideMenu = false, origin?: string): void {
  const { identifier, title, sectionNavigation } = menu;
  MenuCommunicator.onMenuItemSelected({
    ...describeSelection(menu, submenu, hideMenu, origin),
    identifier,
    ...(!submenu && { title, sectionNavigation }),
  });
  if (hideMenu) MenuCommunicator.closeNavigationMenu();
}

/** @public Android's host colours its bars by the aliases of the top items. */
export function loadMenuColors(menus: readonly MenuItem[]): void {
  if (!isAndroid()) return;
  MenuCommunicator.onMenuColorsLoaded(Object.fromEntries(menus.map(({ alias, color }) => [alias ?? '', color])));
}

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

    const menus = hasHomepage ? [homepageMenuItem(), ...menuData.menus] : menuData.menus;
    const selection = isKept ? findSelected(menu, menus) : ([startIndex < menus.length ? startIndex : 0, 0] as const);
    if (!isKept) {
      const selected = menus[selection[0]!]!;
      selectMenuItem(selected, selected.submenus?.[0], false);
    }
    inBackground(persistAccountMenu(menuData.settings.myaccount.items ?? []), 'account menu');
    loadMenuColors(menus);
    dispatch(fetchMenuSuccess({ ...menuData, menus }, ...selection));
  };

/** How the host hears of a selection. */
type Told = Readonly<{ hideDrawer: boolean; origin: string }>;

/**
 * Every selection ends here: it marks a top item with one of its submenus, the first unless told otherwise. The host
 * hears of it, and shows the section, only when `told` says how: a link has told it already.
 */
export const selectInMenu =
  (menu: MenuItem, menuIndex: number, submenuIndex = 0, told?: Told): Thunk =>
  (dispatch, getState) => {
    const isNew = menuIndex !== getState().menu.selectedMenuIndex;
    if (told) {
      const { hideDrawer, origin } = told;
      selectMenuItem(menu, menu.submenus?.[submenuIndex], hideDrawer, setOrigin(origin, menu.identifier));
    }
    if (isNew || !told) inBackground(persistSelectedMenuIndex(menuIndex), 'selected section');
    if (isNew || !submenuIndex) dispatch(markMenu(menuIndex, menu.color));
    if (submenuIndex) dispatch(markSubmenu(menuIndex, submenuIndex));
  };

/** Selects a top item with its first submenu, also when another of its submenus was selected. */
export const changeSelectedMenuIndex =
  (menu: MenuItem, selectedMenuIndex: number, hideDrawer = false, origin = ''): Thunk =>
  (dispatch, getState) => {
    const isSelected = selectedMenuIndex === getState().menu.selectedMenuIndex;
    dispatch(
      selectInMenu(menu, selectedMenuIndex, 0, { hideDrawer: hideDrawer || (isSelected && isKidsMenu(menu)), origin }),
    );
  };

/** Only the selected top item has submenus to choose from. */
export const changeSelectedSubMenuIndex =
  (menu: MenuItem, menuIndex: number, selectedSubMenuIndex: number, isDeepLink = false, origin = ''): Thunk =>
  (dispatch, getState) => {
    if (menuIndex !== getState().menu.selectedMenuIndex) return;
    dispatch(
      selectInMenu(menu, menuIndex, selectedSubMenuIndex, isDeepLink ? undefined : { hideDrawer: true, origin }),
    );
  };

export const getMenuIndexBySectionNavigation = ({ menus }: MenuState, sectionNavigation: string): number =>
  menus?.findIndex((item) => item.sectionNavigation === sectionNavigation) ?? -1;

/** Marks the section that a link has opened, at once: the choice of a submenu follows. */
export const selectMenuOnDeeplinkSuccess =
  (sectionNavigation: string): Thunk =>
  (dispatch, getState) => {
    const { menu } = getState();
    const index = getMenuIndexBySectionNavigation(menu, sectionNavigation);
    const item = menu.menus?.[index];
    if (item) dispatch(selectInMenu(item, index));
  };

/** Opens My TV or My Account. On Android the drawer has to be closed first, except over the kids section. */
export const selectSettingsItem =
  (item: SettingsItem): Thunk =>
  (_, getState) => {
    const { menus, selectedMenuIndex } = getState().menu;
    if (isAndroid() && !isKidsMenu(menus?.[selectedMenuIndex ?? -1])) MenuCommunicator.closeNavigationMenu();
    MenuCommunicator.onSettingItemSelected(item);
  };
