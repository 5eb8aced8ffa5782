import { getLiveTemplate } from '../catalogue/StylesheetUtil';
import { AccountMenuAdapterConstants } from './viewTypes';
import { HexoConstants } from '../foundation/constants/CatalogueConstants';
import { isFeatureEnabled } from '../foundation/documents/featureToggles';
import type { MenuItem, SubmenuItem } from '../host/records/menu';
import { getLabel } from '../labels/getLabel';
import type { MenuData } from '../state/menu';
import { Images } from '../ui/Images';
import { adaptAccountMenu } from './AccountMenuAdapter';
import { getChildren, getEndpoint, getRelated, type MenuNode } from './menuNodes';

const { MenuType } = AccountMenuAdapterConstants;
const { MenuAliases } = HexoConstants;

const textOrNull = (value: unknown) => (typeof value === 'string' ? value : null);

const commonFields = (node?: MenuNode) => ({
  identifier: node?.id ?? null,
  alias: textOrNull(node?.attributes?.alias),
  title: textOrNull(node?.attributes?.title),
  sectionNavigation: textOrNull(node?.attributes?.sectionNavigation),
  type: node?.type ?? null,
  showWhenLoggedIn: node?.attributes?.showWhenLoggedIn === 'true',
  showWhenLoggedOut: node?.attributes?.showWhenLoggedOut === 'true',
});

function adaptSubmenu(node: MenuNode): SubmenuItem {
  const submenu = { ...commonFields(node), endpoint: getEndpoint(node) };
  const template = submenu.alias === MenuAliases.SPORTS.WATCH_LIVE && getLiveTemplate(submenu.sectionNavigation);
  return template ? { ...submenu, template } : submenu;
}

/** Whatever the document has under it, the kids section is one page. Its entry goes by that page's name. */
function adaptKidsSubmenu(node: MenuNode): SubmenuItem {
  const [entry] = getChildren(node);
  const { identifier, alias } = commonFields(getChildren(entry)[0]);
  return { ...commonFields(entry), identifier, alias, endpoint: getEndpoint(entry) };
}

/** Whether an entry is a page itself, and has no submenus. */
export const isMenuItem = (node?: { type?: string | null } | null): boolean => node?.type === MenuType.Item;

function adaptSubmenus(node: MenuNode): SubmenuItem[] | null {
  if (node.attributes?.alias === MenuAliases.KIDS) return [adaptKidsSubmenu(node)];
  const isPage = isMenuItem(node) || node.type === MenuType.Link;
  return isPage ? null : getChildren(node).map(adaptSubmenu);
}

function adaptTopMenu(node: MenuNode): MenuItem {
  const submenus = adaptSubmenus(node);
  return {
    ...commonFields(node),
    color: null,
    imageUrl: getRelated(node, 'images')[0]?.attributes?.url ?? null,
    endpoint: submenus ? null : getEndpoint(node),
    submenus,
  };
}

/** Submenus of the sports section that have a switch of their own. */
const SWITCHED_SPORTS = { featuredSports: 'sportsFeatured', tvGuide: 'TV Guide' };

function withoutSwitchedOff(menus: MenuItem[]): MenuItem[] {
  const sports = menus.find(({ alias }) => alias === 'Sports');
  const hidden = Object.entries(SWITCHED_SPORTS)
    .filter(([name]) => !isFeatureEnabled(name))
    .map(([, alias]) => sports?.submenus?.find((submenu) => submenu.alias === alias));
  return menus.map((item) =>
    item === sports && item.submenus
      ? { ...item, submenus: item.submenus.filter((submenu) => !hidden.includes(submenu)) }
      : item,
  );
}

/** The drawer's menu out of the menu document; null when there is nothing in it to choose. */
export async function adaptMenu(document: unknown): Promise<MenuData | null> {
  const main = getChildren(document).find(({ attributes }) => attributes?.alias === 'MAIN');
  const menus = getChildren(main).map(adaptTopMenu);
  if (!menus.length) return null;
  return {
    menus: withoutSwitchedOff(menus),
    settings: {
      mytv: { title: getLabel('menu.my_tv'), identifier: 'my_tv' },
      myaccount: {
        title: getLabel('menu.my_account'),
        identifier: 'my_account',
        image: Images.menuIcons.myAccount,
        items: adaptAccountMenu(document),
      },
    },
  };
}
