import { logObject } from '../foundation/logObject';
import { isAndroid, isIOS } from '../host/platform';
import { handleDeepLink, handleUniversalLink } from '../navigation/deeplinks/DeepLinkingService';
import { isKidsDownloadsDeepLink } from '../navigation/deeplinks/parseDeepLink';
import {
  changeSelectedMenuIndex,
  fetchMenu,
  navigationOrigin,
  selectMenuOnDeeplinkSuccess,
} from '../navigation/MenuActions';
import {
  getAndSelectLiveSubMenuItem,
  getAndSelectSubMenuItem,
  getSelectedSubMenuItemBySectionNavigation,
  selectMenuBySectionNavigation,
} from '../navigation/NavMenuHelpers';
import { showDeepLinkSplashScreen } from '../state/deeplink';
import { selectKidsMenu } from '../state/menu';
import { getStore } from '../state/store';
import { reply } from './reply';

type DeepLinkSelection = {
  sectionNavigation: string;
  endpoint?: string | null;
  isWatchLive?: boolean;
  isKids?: boolean;
  featureName?: string;
  shortcutItemIndex?: number;
  selectedCategoryTitle?: string;
};

function selectForLink(selection: DeepLinkSelection): object | undefined {
  const { sectionNavigation, endpoint, isWatchLive, isKids, selectedCategoryTitle } = selection;
  if (isKids === true) {
    getStore().dispatch(selectKidsMenu());
    return undefined;
  }
  if (isWatchLive) return getAndSelectLiveSubMenuItem(sectionNavigation);
  if (endpoint) return getAndSelectSubMenuItem(sectionNavigation, endpoint, selectedCategoryTitle);
  getStore().dispatch(selectMenuOnDeeplinkSuccess(sectionNavigation));
  return getSelectedSubMenuItemBySectionNavigation(sectionNavigation);
}

/** The host moves the selection in the menu. The first three are not answered. */
export const menuRequests = {
  selectMenuItemBySectionNavigation(
    sectionNavigation: string,
    submenuAlias?: string | null,
    title?: string,
    type?: string,
    id?: string,
  ): void {
    const origin = isAndroid() ? navigationOrigin.HOMEPAGE : navigationOrigin.DEFAULT;
    selectMenuBySectionNavigation(sectionNavigation, submenuAlias, { title, type, id }, origin);
  },

  selectFirstMenuItem: (): void => getStore().dispatch(changeSelectedMenuIndex(0)),

  selectKidsMenu: (): void => void getStore().dispatch(selectKidsMenu()),

  /** The menu is loaded meanwhile; without one the link still leads where it leads. */
  async handleDeepLink(requestId: string, url: string): Promise<void> {
    await reply(requestId, () => {
      const landsOnHomePage = isAndroid() || !isKidsDownloadsDeepLink(url);
      const menu = getStore()
        .dispatch(fetchMenu(landsOnHomePage))
        .catch((error) => logObject(error, 'menu for a link'));
      return handleDeepLink(url).finally(() => menu);
    });
    if (isIOS()) getStore().dispatch(showDeepLinkSplashScreen());
  },

  handleUniversalLink: (requestId: string, url: string) => reply(requestId, () => handleUniversalLink(url)),

  updateSelectedMenuOnDeepLink: (requestId: string, selection: DeepLinkSelection) =>
    reply(requestId, () => {
      const { featureName, shortcutItemIndex } = selection;
      const selected = selectForLink(selection);
      // The first place of the shortcuts counts as none.
      return featureName && shortcutItemIndex ? { ...selected, featureName, shortcutItemIndex } : selected;
    }),
};
