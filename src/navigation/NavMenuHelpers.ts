import { HexoConstants } from '../foundation/constants/CatalogueConstants';
import { logObject } from '../foundation/logObject';
import { host } from '../host/host';
import type { MenuItem, SubmenuItem } from '../host/records/menu';
import { markSubmenu } from '../state/menu';
import { getStore } from '../state/store';
import {
  changeSelectedMenuIndex,
  describeSelection,
  getMenuIndexBySectionNavigation,
  navigationOrigin,
  selectMenuOnDeeplinkSuccess,
} from './MenuActions';

/**
 * Selects parts of the menu by their section, such as "MOVIES", for links and for the host. What finds nothing gives an
 * empty record and changes nothing.
 */

/** The rail from which a section was opened. */
type Rail = { title?: string | null; type?: string; id?: string };

const menuState = () => getStore().getState().menu;

export function getSelectedMenu(): MenuItem | null {
  const { menus, selectedMenuIndex } = menuState();
  return menus?.[selectedMenuIndex ?? -1] ?? null;
}

/** What the host is to be told of a section that is selected already. */
export function getSelectedSubMenuItemBySectionNavigation(sectionNavigation: string) {
  const item = menuState().menus?.[getMenuIndexBySectionNavigation(menuState(), sectionNavigation)];
  if (!item) return {};
  const { title, alias, color, submenus } = item;
  return { title, alias, submenu: submenus?.[0], closeDrawer: true, themeColor: color };
}

/** Selects a section with the first of its submenus that fits, and gives what the host has to know. */
function selectSubmenu(
  sectionNavigation: string,
  fits: (submenu: SubmenuItem) => boolean,
  rail: Rail = {},
  origin: string = navigationOrigin.DEFAULT,
) {
  const index = getMenuIndexBySectionNavigation(menuState(), sectionNavigation);
  const item = menuState().menus?.[index];
  const position = item?.submenus?.findIndex(fits) ?? -1;
  if (!item || position < 0) return null;
  getStore().dispatch(selectMenuOnDeeplinkSuccess(sectionNavigation));
  getStore().dispatch(markSubmenu(index, position));
  return {
    ...describeSelection(item, item.submenus?.[position], true, origin),
    selectedCategoryTitle: rail.title,
    railId: rail.id,
    railType: rail.type,
  };
}

export const getAndSelectSubMenuItem = (
  sectionNavigation: string,
  endpoint: string,
  selectedCategoryTitle?: string | null,
) =>
  selectSubmenu(sectionNavigation, (submenu) => submenu.endpoint === endpoint, { title: selectedCategoryTitle }) ?? {};

export const getAndSelectLiveSubMenuItem = (sectionNavigation: string) =>
  selectSubmenu(sectionNavigation, ({ alias }) => alias?.toUpperCase() === 'WATCH LIVE') ?? {};

/** The last submenu of that title counts, whatever its section. */
export const getSubmenuAliasByTitle = (title?: string | null): string | null =>
  menuState()
    .menus?.flatMap(({ submenus }) => submenus ?? [])
    .filter((submenu) => submenu.title === title)
    .at(-1)?.alias ?? null;

/** Selects a section and tells the host. Without an alias its first submenu is taken. */
export function selectMenuBySectionNavigation(
  sectionNavigation: string,
  submenuAlias?: string | null,
  rail?: Rail,
  origin?: string,
  hideMenu = false,
): void {
  const alias =
    rail?.type === HexoConstants.NodeTypes.CATALOGUE.GROUP ? getSubmenuAliasByTitle(rail.title) : submenuAlias;
  const selection = selectSubmenu(sectionNavigation, (submenu) => !alias || submenu.alias === alias, rail, origin);
  if (selection) host.RNMenuCommunicator.onMenuItemSelected(selection);
  else logObject({ name: sectionNavigation }, 'section that the menu lacks');
  if (hideMenu) host.RNMenuCommunicator.closeNavigationMenu();
}

export const selectFirstMenuItem = (origin?: string): void =>
  getStore().dispatch(changeSelectedMenuIndex(0, true, origin));
