import { AccountMenuAdapterConstants, getHelpViewType, getViewType, type ViewType } from './viewTypes';
import { ConfigConstants } from '../foundation/documents/ConfigConstants';
import { getConfigValue } from '../foundation/documents/ConfigService';
import { getHexoConfig } from '../foundation/documents/HexoConfigService';
import { getNestedPropOrNull } from '../foundation/objects';
import { DeviceInfoWrapper } from '../host/device';
import { isAndroid } from '../host/platform';
import type { AccountMenuItem, AccountSubmenuItem } from '../host/records/menu';
import { getChildren, type MenuNode } from './menuNodes';

const { Alias, MenuType, ViewType: View } = AccountMenuAdapterConstants;

const find = (nodes: MenuNode[], type: string, alias: string) =>
  nodes.find((node) => node.type === type && node.attributes?.alias === alias);

/** The service leaves out a widget's own text unless it is asked for. */
function widgetEndpoint(slug: string, withText: boolean): string {
  const { HEXO_WIDGET_URL } = getHexoConfig();
  const suffix = `${HEXO_WIDGET_URL.includes('?') ? '&' : '?'}contentprop=content`;
  return HEXO_WIDGET_URL + slug + (withText ? suffix : '');
}

function adaptSubEntry(node: MenuNode, parentAlias: string | null): AccountSubmenuItem {
  const title = node.attributes?.title ?? null;
  const children = getChildren(node);
  const type = children.length > 1 ? View.List : getViewType(null, node.type);
  const [page] = children;
  if (!page?.attributes?.slug) return { title, type };
  // A part of either name counts too.
  const isHelp = parentAlias !== null && [Alias.Help, Alias.FAQ].some((alias) => alias.includes(parentAlias));
  return {
    title,
    type: getViewType(parentAlias, page.type) ?? type,
    endpoint: widgetEndpoint(page.attributes.slug, isHelp),
  };
}

function adaptEntry(node: MenuNode): AccountMenuItem {
  const { alias = null, title = null } = node.attributes ?? {};
  const items = getChildren(node).map((child) => adaptSubEntry(child, alias));
  const type = items.length > 1 ? View.List : getViewType(alias, node.type);
  if (alias === Alias.Help || alias === Alias.FAQ) {
    return { title, subtitle: null, ...adaptHelpMenuData(type, items[0]?.endpoint ?? null) };
  }
  const { getAppVersion, getVersionCode } = DeviceInfoWrapper;
  return {
    title,
    subtitle: alias === Alias.About ? `${getAppVersion()} (${getVersionCode()})` : null,
    type,
    endpoint: null,
    submenus: { type: View.List, items },
  };
}

/** The entries of My Account. */
export function adaptAccountMenu(document: unknown): AccountMenuItem[] {
  const account = find(getChildren(document), MenuType.Group, Alias.Account);
  return getChildren(find(getChildren(account), MenuType.Submenu, Alias.MyAccount)).map(adaptEntry);
}

/** On Android, help is a page of the website. */
export const adaptHelpMenuData = (type: ViewType | null, endpoint: string | null) =>
  isAndroid()
    ? { type: getHelpViewType(), endpoint: getConfigValue(ConfigConstants.MY_ACCOUNT_HELP) }
    : { type, endpoint };

export type HelpArticleItem = Readonly<{ title: string; description: string; type: ViewType }>;

/** @public The articles of a help page, for a host that lists them itself; null when there is none with a text. */
export function adaptHelpMenu(data: unknown): HelpArticleItem[] | null {
  const articles = getNestedPropOrNull(data, 'helpArticles') ?? getNestedPropOrNull(data, 'help.list');
  const items = (Array.isArray(articles) ? articles : []).flatMap((article: Partial<HelpArticleItem> | null) => {
    const { title, description } = article ?? {};
    return title && description ? { title, description, type: getHelpViewType() } : [];
  });
  return items.length ? items : null;
}
