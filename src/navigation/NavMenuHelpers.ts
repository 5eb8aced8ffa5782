import { HexoConstants } from '../foundation/constants/CatalogueConstants';
import { logObject } from '../foundation/logObject';
import { getNestedPropOrNull } from '../foundation/objects';
import type { MenuSelectionMessage } from '../host/contract';
import type { MenuItem, SubmenuItem } from '../host/records/menu';
import { getStore } from '../state/store';
import {
  changeSelectedMenuIndex,
  describeSelection,
  getMenuIndexBySectionNavigation,
  MenuCommunicator,
  navigationOrigin,
  selectInMenu,
  selectMenuOnDeeplinkSuccess,
} from './MenuActions';

/**
 * Selects parts of the menu by their section, such as "MOVIES", for links and for the host. What finds nothing gives an
 * empty record and changes nothing.
 */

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

/**
 * Selects a section with the first of its submenus for which the predicate holds, and gives what the host has to know.
 * `railTitle` and the like name the rail from which the section was opened.
 */
export function getAndSelectSubMenuItemWithCallback(
  sectionNavigation: string,
  predicate?: ((submenu: SubmenuItem) => boolean) | null,
  origin: string = navigationOrigin.DEFAULT,
  railTitle?: string | null,
  railId?: string,
  railType?: string,
): MenuSelectionMessage | Record<string, never> {
  const index = getMenuIndexBySectionNavigation(menuState(), sectionNavigation);
  const item = menuState().menus?.[index];
  const position = predicate ? (item?.submenus?.findIndex(predicate) ?? -1) : 0;
  if (!item?.submenus || position < 0) return {};
  getStore().dispatch(selectInMenu(item, index, position));
  return {
    ...describeSelection(item, item.submenus[position], true, origin),
    selectedCategoryTitle: railTitle,
    railId,
    railType,
  };
}

export const getAndSelectSubMenuItem = (
  sectionNavigation: string,
  endpoint: string,
  selectedCategoryTitle?: string | null,
) =>
  getAndSelectSubMenuItemWithCallback(
    sectionNavigation,
    (submenu) => submenu.endpoint === endpoint,
    navigationOrigin.DEFAULT,
    selectedCategoryTitle,
  );

export const getAndSelectLiveSubMenuItem = (sectionNavigation: string) =>
  getAndSelectSubMenuItemWithCallback(sectionNavigation, ({ alias }) => alias?.toUpperCase() === 'WATCH LIVE');

/** The last submenu of that title counts, whatever its section. */
export const getSubmenuAliasByTitle = (railTitle?: string | null): string | null =>
  menuState()
    .menus?.flatMap(({ submenus }) => submenus ?? [])
    .filter((submenu) => submenu.title === railTitle)
    .at(-1)?.alias ?? null;

/** Selects a section and tells the host. Without an alias its first submenu is taken. */
export function selectMenuBySectionNavigation(
  sectionNavigation: string,
  submenuAlias?: string | null,
  railTitle?: string | null,
  railType?: string,
  railId?: string,
  origin?: string,
  hideMenu = false,
): void {
  const alias = railType === HexoConstants.NodeTypes.CATALOGUE.GROUP ? getSubmenuAliasByTitle(railTitle) : submenuAlias;
  const predicate = alias ? (submenu: SubmenuItem) => submenu.alias === alias : null;
  const selection = getAndSelectSubMenuItemWithCallback(
    sectionNavigation,
    predicate,
    origin,
    railTitle,
    railId,
    railType,
  );
  if ('alias' in selection) MenuCommunicator.onMenuItemSelected(selection as MenuSelectionMessage);
  else logObject({ name: sectionNavigation }, 'section that the menu lacks');
  if (hideMenu) MenuCommunicator.closeNavigationMenu();
}

export function selectFirstMenuItem(origin?: string, hideDrawer = true): void {
  const item = menuState().menus?.[0];
  if (item) getStore().dispatch(changeSelectedMenuIndex(item, 0, hideDrawer, origin));
}

/** @public For a host that has opened the kids section itself. */
export const highlightKidsMenu = (): void =>
  getStore().dispatch(selectMenuOnDeeplinkSuccess(HexoConstants.SectionNavigationTypes.KIDS));

/** @public The alias of the submenu that a link's identifier, such as "ALL_MOVIES", names in a section. */
export const findSubmmenuAlias = (sectionNavigation: string, linkId: string): string | null =>
  getNestedPropOrNull<string>(HexoConstants.MenuAliases, [
    sectionNavigation === 'CINEMA' ? HexoConstants.SectionNavigationTypes.MOVIES : sectionNavigation,
    linkId === HexoConstants.LinkId.LIVE ? 'WATCH_LIVE' : linkId,
  ]);
