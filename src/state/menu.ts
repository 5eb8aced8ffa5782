import { HexoConstants } from '../foundation/constants/CatalogueConstants';
import type { MenuItem, SettingsItem } from '../host/records/menu';
import { slice } from './slice';

export const MenuActionTypes = {
  FETCH_MENU_SUCCESS: 'menu/FETCH_MENU_SUCCESS',
  CHANGE_SELECTED_MENU_INDEX: 'menu/CHANGE_SELECTED_MENU_INDEX',
  CHANGE_SELECTED_SUBMENU_INDEX: 'menu/CHANGE_SELECTED_SUBMENU_INDEX',
  SELECT_KIDS_MENU: 'menu/SELECT_KIDS_MENU',
  KEEP_SELECTION: 'menu/KEEP_SELECTION',
  /** For who follows the store's actions: the colour comes with the selection, so nothing here sends or heeds it. */
  CHANGE_LOGO_COLOR: 'menu/CHANGE_LOGO_COLOR',
} as const;
export type MenuSettings = Readonly<{ mytv: SettingsItem; myaccount: SettingsItem }>;
export type MenuData = Readonly<{ menus: readonly MenuItem[]; settings: MenuSettings }>;

export type MenuState = Readonly<{
  menus: MenuData['menus'] | null;
  settings: MenuSettings | null;
  selectedMenuIndex: number | null;
  logoColor?: string | null;
  /** A link or a tap has opened something, which a drawer that appears must not take away. */
  isKept?: boolean;
}>;
const initialState: MenuState = { menus: null, settings: null, selectedMenuIndex: 0 };

export const isKidsMenu = (item?: MenuItem): boolean =>
  item?.alias?.toLowerCase() === HexoConstants.TopLevelMenuAliases.KIDS;

/** An item with submenus is expanded when chosen, and one of its submenus selected; any other is selected itself. */
const mark = (menus: MenuState['menus'], menuIndex: number | null, submenuIndex = 0) =>
  menus &&
  menus.map((item, index) => {
    const isChosen = index === menuIndex;
    if (!item.submenus) return { ...item, isSelected: isChosen, isExpanded: false };
    const submenus = item.submenus.map((submenu, position) => ({
      ...submenu,
      isSelected: isChosen && position === submenuIndex,
    }));
    return { ...item, isExpanded: isChosen, submenus };
  });

export const menu = slice(initialState, {
  [MenuActionTypes.FETCH_MENU_SUCCESS]: (
    _,
    {
      body: { menuData, initialMenuIndex, initialSubmenuIndex },
    }: { body: { menuData: MenuData; initialMenuIndex: number | null; initialSubmenuIndex?: number } },
  ) => ({
    menus: mark(menuData.menus, initialMenuIndex, initialSubmenuIndex),
    settings: menuData.settings,
    selectedMenuIndex: initialMenuIndex,
    logoColor: menuData.menus[initialMenuIndex ?? -1]?.color ?? null,
  }),
  [MenuActionTypes.CHANGE_SELECTED_MENU_INDEX]: (
    { menus },
    { body: { selectedMenuIndex, logoColor } }: { body: { selectedMenuIndex: number; logoColor: string | null } },
  ) => ({ menus: mark(menus, selectedMenuIndex), selectedMenuIndex, logoColor, isKept: true }),
  [MenuActionTypes.CHANGE_SELECTED_SUBMENU_INDEX]: (
    { menus },
    { body }: { body: { menuIndex: number; selectedSubMenuIndex: number } },
  ) => ({ menus: mark(menus, body.menuIndex, body.selectedSubMenuIndex), isKept: true }),
  [MenuActionTypes.SELECT_KIDS_MENU]({ menus }) {
    const index = menus?.findIndex(isKidsMenu) ?? -1;
    const kids = menus?.[index];
    return kids
      ? { menus: mark(menus, index), selectedMenuIndex: index, logoColor: kids.color, isKept: true }
      : { menus: mark(menus, null), selectedMenuIndex: null, isKept: true };
  },
  [MenuActionTypes.KEEP_SELECTION]: { isKept: true },
});

export const fetchMenuSuccess = (
  menuData: MenuData,
  initialMenuIndex: number | null,
  initialSubmenuIndex?: number,
) => ({
  type: MenuActionTypes.FETCH_MENU_SUCCESS,
  body: { menuData, initialMenuIndex, initialSubmenuIndex },
});
export const markMenu = (selectedMenuIndex: number, logoColor: string | null) => ({
  type: MenuActionTypes.CHANGE_SELECTED_MENU_INDEX,
  body: { selectedMenuIndex, logoColor },
});
export const markSubmenu = (menuIndex: number, selectedSubMenuIndex: number) => ({
  type: MenuActionTypes.CHANGE_SELECTED_SUBMENU_INDEX,
  body: { menuIndex, selectedSubMenuIndex },
});
export const selectKidsMenu = () => ({ type: MenuActionTypes.SELECT_KIDS_MENU });
export const keepSelection = () => ({ type: MenuActionTypes.KEEP_SELECTION });
