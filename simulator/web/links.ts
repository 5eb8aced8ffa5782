import type { LinkedSection } from '../../src/host/appContract';
import type { SettingsItem, DeepLinkObject } from '../../src/host/records/menu';
import { DeepLinkTypes } from '../../src/navigation/deeplinks/parseDeepLink';
import { episodeToPlay } from '../pages/episodeToPlay';
import type { Title } from '../pages/Rail';
import { showSection } from '../pages/selection';
import { isSignedIn } from '../nativeModules';
import { ask, readState } from './app';
import { screens } from './screens';
import { toast } from './toast';

/** The menu follows, and says what to show. */
async function openSection(
  { sectionNavigation, endpoint, selectedCategoryTitle }: DeepLinkObject,
  more: Partial<LinkedSection> = {},
) {
  const wanted = { sectionNavigation: sectionNavigation ?? '', endpoint, selectedCategoryTitle, ...more };
  const selection = await ask('updateSelectedMenuOnDeepLink', wanted);
  // The menu may lack it: a page has its endpoint all the same, and without one the home page stays.
  if (selection?.alias) showSection(selection);
  else if (endpoint) showSection({ alias: 'link', title: selectedCategoryTitle ?? undefined, endpoint });
  screens.show('home');
}

const destinations: Record<string, (link: DeepLinkObject) => unknown> = {
  [DeepLinkTypes.LINEAR]: ({ linearChannel }) => linearChannel?.now && screens.openForUser('player', linearChannel.now),
  [DeepLinkTypes.LIVE]: (link) => openSection(link, { isWatchLive: true }),
  [DeepLinkTypes.CATALOGUE_GROUP]: openSection,
  [DeepLinkTypes.CATALOGUE_COLLECTION]: openSection,
  [DeepLinkTypes.MY_ACCOUNT]: async () =>
    screens.open('account', (await readState<SettingsItem>('menu.settings.myaccount')) ?? { title: 'My Account' }),
  [DeepLinkTypes.KIDS_DOWNLOADS]: () => screens.open('kidsDownloads'),
  [DeepLinkTypes.KIDS_HOME]: async (link) => {
    await openSection(link, { isKids: true });
    showSection({ alias: 'Kids' });
  },
};

let playable: Title | undefined;

/** A link to an episode comes with its series, and one to a series without its episodes. */
async function linkedTitle({ asset, episodeInfo }: DeepLinkObject): Promise<Title | undefined> {
  if (!asset || !('seasons' in asset)) return asset;
  if (!episodeInfo) {
    const page = await ask('getContentForPdp', asset.endpoint, isSignedIn(), asset.type);
    return 'seasons' in page ? episodeToPlay(page.seasons) : undefined;
  }
  return asset.seasons
    .flatMap((season) => season.episodes)
    .find(
      ({ seasonNumber, episodeNumber }) =>
        seasonNumber === episodeInfo.seasonNumber && episodeNumber === episodeInfo.episodeNumber,
    );
}

let newest: string;

/** Follows a link as the host does: the app says where it leads. A newer link takes the place of one under way. */
export async function openLink(url: string): Promise<void> {
  newest = url;
  // The app's start, and on iOS a sign-in that belongs to it, come first.
  while ([undefined, 'StartupAnimation'].includes(screens.top())) await new Promise((go) => setTimeout(go, 50));
  try {
    const link = await ask('handleDeepLink', url);
    const title = link.shouldPlayout ? await linkedTitle(link) : undefined;
    if (url !== newest) return;
    if (link.shouldPlayout) {
      playable = title;
      if (screens.top() !== 'DeeplinkSplashScreen') screens.open('DeeplinkSplashScreen');
    } else if (destinations[link.type]) await destinations[link.type]!(link);
    else screens.open('pdp', link.asset);
  } catch {
    toast('The link leads nowhere.');
  }
}

/** The splash screen has been shown for long enough. */
export function playLinked(): void {
  screens.close((name) => name === 'DeeplinkSplashScreen');
  screens.openForUser('player', playable);
}
