import { isAndroid } from '../host/platform';

/** How the host shows an entry of the account menu. */

export const AccountMenuAdapterConstants = {
  ViewType: {
    List: 'List',
    ListWithEndpoint: 'ListWithEndpoint',
    WebPageHtml: 'WebPageHtml',
    WebPageLink: 'WebPageLink',
    Detail: 'Detail',
    VideoQuality: 'VideoQuality',
    SoundQuality: 'SoundQuality',
  },
  MenuType: { Group: 'MENU/GROUP', Submenu: 'MENU/SUB_MENU', Item: 'MENU/ITEM', Link: 'MENU/LINK' },
  Alias: { Account: 'ACCOUNT', MyAccount: 'My Account', About: 'About', Help: 'Help', FAQ: 'FAQ' },
} as const;

const { ViewType, MenuType, Alias } = AccountMenuAdapterConstants;
export type ViewType = keyof typeof ViewType;

export function getHelpViewType(menuType?: string | null): ViewType {
  if (isAndroid()) return ViewType.WebPageLink;
  return menuType ? ViewType.ListWithEndpoint : ViewType.Detail;
}

export function getViewType(alias: string | null | undefined, menuType?: string | null): ViewType | null {
  if (alias === Alias.Help) return getHelpViewType(menuType);
  if (menuType === MenuType.Link) return ViewType.WebPageLink;
  if (menuType === MenuType.Item) return ViewType.WebPageHtml;
  return menuType === MenuType.Submenu ? ViewType.List : null;
}
