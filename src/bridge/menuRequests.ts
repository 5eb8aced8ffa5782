import { logObject } from '../foundation/logObject';
import type { AppModule, LinkedSection, LinkRequests } from '../host/appContract';
import type { MenuSelectionMessage } from '../host/contract';
import { isAndroid, isIOS } from '../host/platform';
import { handleDeepLink, handleUniversalLink } from '../navigation/deeplinks/DeepLinkingService';
import { isKidsDownloadsDeepLink } from '../navigation/deeplinks/parseDeepLink';
import { fetchMenu, navigationOrigin, selectMenuOnDeeplinkSuccess } from '../navigation/MenuActions';
import {
  getAndSelectLiveSubMenuItem,
  getAndSelectSubMenuItem,
  getSelectedSubMenuItemBySectionNavigation,
  selectFirstMenuItem,
  selectMenuBySectionNavigation,
} from '../navigation/NavMenuHelpers';
import { showDeepLinkSplashScreen } from '../state/deeplink';
import { selectKidsMenu } from '../state/menu';
import { getStore } from '../state/store';
import { answering } from './reply';

function selectForLink(selection: LinkedSection): Partial<MenuSelectionMessage> | undefined {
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

/** The host moves the selection in the menu. */
export const menuMethods = {
  selectMenuItemBySectionNavigation(sectionNavigation, submenuAlias, title, type, id) {
    const origin = isAndroid() ? navigationOrigin.HOMEPAGE : navigationOrigin.DEFAULT;
    selectMenuBySectionNavigation(sectionNavigation, submenuAlias, title, type, id, origin);
  },
  selectFirstMenuItem: () => selectFirstMenuItem('', false),
  selectKidsMenu: () => getStore().dispatch(selectKidsMenu()),
} satisfies Partial<AppModule<'JSDispatcherModule'>>;

const answers = answering<LinkRequests>({
  /** The menu is loaded meanwhile; without one the link still leads where it leads. */
  handleDeepLink(url) {
    const landsOnHomePage = isAndroid() || !isKidsDownloadsDeepLink(url);
    const menu = getStore()
      .dispatch(fetchMenu(landsOnHomePage))
      .catch((error) => logObject(error, 'menu for a link'));
    return handleDeepLink(url).finally(() => menu);
  },

  handleUniversalLink,

  updateSelectedMenuOnDeepLink(section) {
    const { featureName, shortcutItemIndex } = section;
    const selected = selectForLink(section);
    // Shortcuts are counted from 1: 0 is none.
    return featureName && shortcutItemIndex ? { ...selected, featureName, shortcutItemIndex } : selected;
  },
});

export const linkRequests: typeof answers = {
  ...answers,
  async handleDeepLink(requestId, url) {
    await answers.handleDeepLink(requestId, url);
    if (isIOS()) getStore().dispatch(showDeepLinkSplashScreen());
  },
};
