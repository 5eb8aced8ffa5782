import type { DeepLinkObject } from '../../src/navigation/deeplinks/DeepLinkingService';
import { DeepLinkTypes } from '../../src/navigation/deeplinks/parseDeepLink';
import { type Selection, showSection } from '../pages/selection';
import { ask } from './app';
import { screens } from './screens';
import { toast } from './toast';

type Link = Omit<DeepLinkObject, 'asset'> & { asset?: object };

/** The menu follows, and says what to show. */
async function openSection({ sectionNavigation, endpoint, selectedCategoryTitle }: Link, more: object = {}) {
  const wanted = { sectionNavigation, endpoint, selectedCategoryTitle, ...more };
  const selection = await ask<Selection | undefined>('updateSelectedMenuOnDeepLink', wanted);
  // The menu may lack it: a page has its endpoint all the same, and without one the home page stays.
  if (selection?.alias) showSection(selection);
  else if (endpoint) showSection({ alias: 'link', title: selectedCategoryTitle ?? undefined, endpoint });
  screens.show('home');
}

const destinations: Record<string, (link: Link) => unknown> = {
  [DeepLinkTypes.LINEAR]: ({ linearChannel }) => screens.open('player', linearChannel?.now),
  [DeepLinkTypes.LIVE]: (link) => openSection(link, { isWatchLive: true }),
  [DeepLinkTypes.CATALOGUE_GROUP]: openSection,
  [DeepLinkTypes.CATALOGUE_COLLECTION]: openSection,
  [DeepLinkTypes.MY_ACCOUNT]: () => screens.open('account', { title: 'My Account' }),
  [DeepLinkTypes.KIDS_DOWNLOADS]: () => screens.open('kidsDownloads'),
  [DeepLinkTypes.KIDS_HOME]: async (link) => {
    await openSection(link, { isKids: true });
    showSection({ alias: 'Kids' });
  },
};

let playable: object | undefined;
let newest: string;

/** Follows a link as the host does: the app says where it leads. A newer link takes the place of one under way. */
export async function openLink(url: string): Promise<void> {
  newest = url;
  // The app's start, and on iOS a sign-in that belongs to it, come first.
  while ([undefined, 'StartupAnimation'].includes(screens.top())) await new Promise((go) => setTimeout(go, 50));
  try {
    const link = await ask<Link>('handleDeepLink', url);
    if (url !== newest) return;
    if (link.shouldPlayout) {
      playable = link.asset;
      if (screens.top() !== 'DeeplinkSplashScreen') screens.open('DeeplinkSplashScreen');
    } else if (destinations[link.type]) await destinations[link.type]!(link);
    else screens.open('pdp', link.asset);
  } catch {
    toast('The link leads nowhere.');
  }
}

/** The splash screen has been shown for long enough. */
export const playLinked = () => screens.replace('player', playable);
