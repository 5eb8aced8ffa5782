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
  showSection(await ask<Selection>('updateSelectedMenuOnDeepLink', wanted));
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

/** Follows a link as the host does: the app says where it leads. */
export async function openLink(url: string): Promise<void> {
  try {
    const link = await ask<Link>('handleDeepLink', url);
    if (link.shouldPlayout) {
      playable = link.asset;
      screens.open('DeeplinkSplashScreen');
    } else if (destinations[link.type]) await destinations[link.type]!(link);
    else screens.open('pdp', link.asset);
  } catch {
    toast('The link leads nowhere.');
  }
}

/** The splash screen has been shown for long enough. */
export const playLinked = () => screens.replace('player', playable);
