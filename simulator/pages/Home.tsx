import { useEffect, useEffectEvent } from 'react';
import { ActivityIndicator, Text } from 'react-native';
import { isSignedIn } from '../nativeModules';
import { ask, call } from '../web/app';
import { useAnswer, useReturns } from './answers';
import { Page } from './Page';
import { FetchedRail, type FollowedList, FollowedRail, Rail, type Title } from './Rail';
import { type Selection, useSelection } from './selection';

type RailHead = {
  title?: string | null;
  items?: Title[];
  endpoint?: string | null;
  isPortrait?: boolean;
  selector?: FollowedList;
};

/** The lists that a rail of the home page stands for. */
const FOLLOWED: Record<string, FollowedList> = {
  CONTINUE_WATCHING: 'selectContinueWatchingAssets',
  WATCHLIST: 'selectWatchListAssets',
};

/** How soon the host asks again, in milliseconds. */
let nextTurn = Infinity;

async function homeRails(): Promise<RailHead[]> {
  const home = `${location.origin}/adapter-talvo/v3/nodes/home`;
  const { rails, pollingIntervalMap } = await ask('getCollectionPageRails', home);
  nextTurn = Math.min(...Object.values(pollingIntervalMap).filter((interval) => interval > 0));
  return rails.map(({ title = null, data, renderHint, attributes: { linkId } }) => ({
    title,
    items: data as Title[],
    isPortrait: renderHint === 'portrait',
    selector: FOLLOWED[linkId ?? ''],
  }));
}

/** A page of rails, or one rail with titles. */
async function sectionRails(endpoint: string, title?: string | null): Promise<RailHead[]> {
  const { categories } = await ask('getCatalogCategories', endpoint);
  if (!categories.some(({ type }) => type === 'CATALOGUE/COLLECTION')) return [{ title, endpoint }];
  return categories.map((category) => ({ ...category, isPortrait: category.renderHint === 'portrait' }));
}

async function liveRails(section: string): Promise<RailHead[]> {
  const channels = await ask('getWatchLiveForSection', section);
  return channels.map(({ channelName, now, next }) => ({
    title: channelName,
    items: [now, next].flatMap((event) => event ?? []),
  }));
}

async function kidsRails(): Promise<RailHead[]> {
  const rails = await ask('getKidsRails');
  return rails.map(({ title, collections }) => ({ title, items: (collections ?? []) as Title[] }));
}

async function trendingRails(): Promise<RailHead[]> {
  const { items } = await ask('getTrendingNowCollection');
  return items.map((rail) => ({ title: rail?.title, items: rail?.items as Title[] }));
}

async function railsOf({ alias, title, endpoint, submenu }: Selection): Promise<RailHead[]> {
  nextTurn = Infinity;
  if (!alias) return [];
  if (alias === 'Home') return homeRails();
  if (alias === 'Kids') return kidsRails();
  if (alias === 'Trending') return trendingRails();
  if (submenu?.alias === 'Watch Live') return liveRails(submenu.sectionNavigation!);
  return sectionRails((submenu?.endpoint ?? endpoint)!, submenu?.title ?? title);
}

/** The section that is chosen in the drawer. */
export function Home() {
  const selection = useSelection();
  // Somebody may have signed in on a screen that has just closed.
  useReturns();
  const { alias, title, submenu } = selection;
  const { data, error, askAgain } = useAnswer(`${alias} ${submenu?.alias} ${isSignedIn()}`, () => railsOf(selection));
  const refresh = useEffectEvent(askAgain);
  useEffect(() => {
    if (nextTurn === Infinity) return;
    const timer = setTimeout(() => refresh(), nextTurn);
    return () => clearTimeout(timer);
  }, [data]);
  useEffect(() => {
    call('JSInAppNotificationModule', 'subscribe', 'HOME');
    return () => void call('JSInAppNotificationModule', 'unsubscribe');
  }, []);
  return (
    <Page isHome title={[title ?? alias, submenu?.title].filter(Boolean).join(' · ')}>
      {!data && !error && <ActivityIndicator style={{ margin: 40 }} />}
      {Boolean(error) && (
        <Text style={{ margin: 24, color: '#fff' }}>The app has no answer: {JSON.stringify(error)}</Text>
      )}
      {data?.map(({ selector, endpoint, ...rail }, index) =>
        selector ? (
          <FollowedRail key={index} {...rail} selector={selector} />
        ) : rail.items ? (
          <Rail key={index} {...rail} />
        ) : (
          <FetchedRail key={index} {...rail} endpoint={endpoint!} />
        ),
      )}
    </Page>
  );
}
