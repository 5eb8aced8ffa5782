import { listOf } from '../foundation/arrays';
import { asyncTimeoutWrapper, shallowPromiseError } from '../foundation/async';
import { HexoConstants } from '../foundation/constants/CatalogueConstants';
import { inBackground, logObject } from '../foundation/logObject';
import { orStandIn, PATIENCE } from '../foundation/patience';
import { UserCredentialsStorage } from '../foundation/storage/UserCredentialsStorage';
import { asFailure } from '../identity/failures';
import { isIOS } from '../host/platform';
import type {
  AssetRecord,
  CategoryPage,
  CollectionGroupRail,
  EpisodeRecord,
  MyTvData,
  RailItem,
  NodeRecord,
} from '../host/records/catalogue';
import { getLabel } from '../labels/getLabel';
import { adaptEach } from './adapters/adaptEach';
import { adaptCategoryItems, adaptNode } from './adapters/AdapterDispatcher';
import { adaptBingeWatchingCollection } from './adapters/BingeWatchingAdapter';
import { adaptCategories, adaptCategory, filterCatalogueLinks } from './adapters/CategoriesAdapter';
import { adaptAsset, adaptCollections } from './adapters/CollectionsAdapter';
import { ContentConstants } from './ContentConstants';
import { adaptNextEpisode } from './adapters/EpisodeAdapter';
import { noDataError } from './client/errors';
import { requestNode, requestNodeFromContentId, requestNodeFromID } from './client/HexoService';
import { isInWatchlist, myTvData, type UserRail, type WatchlistItem } from './myTvData';
import { type CmsNode, getItems } from './nodes';
import { type PageContext, pageContext } from './PageContext';
import { resolvePollingIntervalMap } from './pollingIntervals';
import { adaptTrendingNow } from './adapters/TrendingNowAdapter';
import { adaptLiveAssetForRails } from './live/WatchLiveAdapter';
import { getWatchLiveNowListingsForRails } from './live/WatchLiveService';

const refuse = async (): Promise<never> => {
  throw noDataError();
};
/** A node with nothing to show is refused. */
export const rejectIfNull = <Value>(value: Value | null | undefined): Value | Promise<never> => value || refuse();

/** @public The section that a group's page belongs to. */
export const getGroupSectionNavigation = (node: CmsNode | null | undefined): string | null | undefined =>
  node?.attributes?.sectionNavigation;

// The user's own data

/** On iOS also for a signed-out user, who has none. */
export async function getMyTVData<Item extends object>(
  isSignedIn: boolean | undefined,
  record: Item,
): Promise<Item & MyTvData>;
export async function getMyTVData(isSignedIn: boolean | undefined, record: null): Promise<null>;
export async function getMyTVData(isSignedIn: boolean | undefined, record: object | null): Promise<MyTvData | null> {
  if (!record || (!isIOS() && !isSignedIn)) return record;
  const [withPositions, { isAssetInTheWatchlist }] = await Promise.all([
    myTvData.addStreamPositionProgressFromBookmarks(record),
    myTvData.addAssetAvailabilityInMyTV(record),
  ]);
  return { ...withPositions, isAssetInTheWatchlist };
}

type Flagged = { uuid?: string | null; isAssetInTheWatchlist?: boolean };

/** Null on iOS, whose tiles don't show what is in the list. */
async function getWatchlistEntries(): Promise<readonly WatchlistItem[] | null> {
  if (isIOS()) return null;
  try {
    return (await UserCredentialsStorage.isSignedIn()) ? (await myTvData.getWatchlist()).assets : [];
  } catch (error) {
    logObject(error, 'watchlist flags');
    return [];
  }
}

/** Marks the records themselves, where the host shows the mark. */
export async function addIsAssetInTheWatchlistFlag<List extends readonly unknown[]>(
  records: List,
  watchlist: Promise<readonly WatchlistItem[] | null | undefined> = getWatchlistEntries(),
): Promise<List> {
  const entries = await watchlist;
  if (!entries) return records;
  for (const record of records as readonly (Flagged | null)[]) {
    if (record) record.isAssetInTheWatchlist = isInWatchlist(entries, record.uuid);
  }
  return records;
}

// Titles

export const getContentByUrl = async (url: string): Promise<NodeRecord> =>
  rejectIfNull(adaptNode(await requestNode(url)));

export const getContentById = async (id: string): Promise<NodeRecord> =>
  rejectIfNull(adaptNode(await requestNodeFromID(id)));

export const getContentByUrlWithMyTVData = async (url: string, isSignedIn?: boolean): Promise<NodeRecord & MyTvData> =>
  getMyTVData(isSignedIn, await getContentByUrl(url));

export const getContentByContentId = async (
  contentId: string,
  isSignedIn?: boolean,
  fetchRecommendations?: boolean,
): Promise<NodeRecord & MyTvData> =>
  getMyTVData(
    isSignedIn,
    await rejectIfNull(adaptNode(await requestNodeFromContentId(contentId, fetchRecommendations))),
  );

export const getNextEpisodeDetail = async (endpoint: string): Promise<EpisodeRecord> =>
  rejectIfNull(adaptNextEpisode(await requestNode(`${endpoint}?represent=(next)`)));

export const getNextEpisodeDetailByNodeID = async (id: string): Promise<EpisodeRecord> =>
  rejectIfNull(adaptNextEpisode(await requestNodeFromID(id)));

export const getBingeWatchingCollection = async (endpoint: string) =>
  adaptBingeWatchingCollection(await requestNode(`${endpoint}?represent=(next,t_recs)`));

// Rails and pages of rails

export const getCategories = async (url: string, shouldReturnFullData = true): Promise<CategoryPage> =>
  rejectIfNull(await adaptCategories(await requestNode(url, shouldReturnFullData)));

export const getCollections = async (url: string): Promise<RailItem[]> =>
  addIsAssetInTheWatchlistFlag(await rejectIfNull(adaptCollections(await requestNode(url))));

export const getItemsFromCategories = async (url: string) =>
  rejectIfNull(await adaptCategoryItems(await requestNode(url)));

export async function getTrendingNowCollection(url: string) {
  const node = await requestNode(url).catch((error) => {
    logObject(error, 'trending now');
    throw noDataError();
  });
  const items = adaptTrendingNow(node);
  return { items, pollingIntervalMap: resolvePollingIntervalMap([{ data: items }]) };
}

/** For a user without a history the service has only its defaults, which the host doesn't show as personal. */
export async function getPersonalisedRecsAssets(
  sectionNavigation: string,
  forceRefresh?: boolean,
): Promise<AssetRecord[] | [{ coldProfile: true }]> {
  try {
    const { assets, defaultProfile } = await myTvData.getPersonalisedRecs(sectionNavigation, forceRefresh);
    const page = pageContext();
    const records = adaptEach(listOf(assets), (asset) => adaptAsset(asset, null, undefined, undefined, page));
    return records.length && !defaultProfile ? await addIsAssetInTheWatchlistFlag(records) : [{ coldProfile: true }];
  } catch (failure) {
    const errorDetail = getLabel('grid.error.recommendations.api_error');
    const { responseText, response } = asFailure(failure);
    const body = responseText ?? (response?.body as typeof responseText | null);
    const refusal: unknown = { errorDetail, responseText: { message: body?.message || errorDetail }, cause: failure };
    throw refusal;
  }
}

// The home page

const { LINKID_LIVE, LINKID_WATCHLIST, LINKID_CONTINUE_WATCHING, LINKID_BYW } = ContentConstants;
const USER_RAILS: readonly unknown[] = [LINKID_WATCHLIST, LINKID_CONTINUE_WATCHING, LINKID_BYW];

async function orNothing<Value>(load: () => Promise<Value>): Promise<Value | []> {
  try {
    return await load();
  } catch (error) {
    logObject(error, 'rail of the home page');
    return [];
  }
}

async function getLiveItems(sectionNavigation: string, railIdentifier: string): Promise<readonly object[]> {
  const { nowNextData } = await getWatchLiveNowListingsForRails(sectionNavigation, railIdentifier);
  return sectionNavigation === HexoConstants.SectionNavigationTypes.SPORTS
    ? adaptEach(nowNextData, (now) => adaptLiveAssetForRails({ now, channelName: now.channelName }))
    : nowNextData;
}

async function getUserItems(rail: UserRail, sectionNavigation: string): Promise<readonly object[]> {
  if (!(await UserCredentialsStorage.isSignedIn())) return [];
  const list = myTvData.getRailItems(rail, sectionNavigation);
  inBackground(list, 'rail of the home page');
  const items = await orStandIn(list, async () => myTvData.getKnownRailItems(rail, sectionNavigation));
  // Copies, since the page marks its items.
  return items.map((item) => ({ ...item }));
}

/** Without the list a title isn't said to be missing in it. */
const getWatchlistInTime = shallowPromiseError(asyncTimeoutWrapper(getWatchlistEntries, PATIENCE.standIn));

async function getRailItems(rail: CmsNode, page: PageContext): Promise<readonly unknown[]> {
  const { linkId, sectionNavigation } = rail.attributes ?? {};
  const section = sectionNavigation ?? '';
  if (linkId === LINKID_LIVE) return orNothing(() => getLiveItems(section, rail.id ?? ''));
  if (USER_RAILS.includes(linkId)) return orNothing(() => getUserItems(linkId as UserRail, section));
  return adaptCollections(rail, page) ?? [];
}

/** A rail for each child of the group. Those that come from other services are empty when these fail. */
export async function getCollectionPageRailsWithExtraData(url: string): Promise<CollectionGroupRail[]> {
  const children = getItems(await requestNode(url, true));
  if (!children.length) throw noDataError();
  const page = pageContext();
  const watchlist = getWatchlistInTime();
  const heads = adaptEach(children, (child) => ({ child, ...adaptCategory(child) }));
  const rails = await Promise.all(
    (await filterCatalogueLinks(heads)).map(async ({ child, ...head }) => ({
      ...head,
      attributes: child.attributes ?? {},
      data: await getRailItems(child, page),
    })),
  );
  await addIsAssetInTheWatchlistFlag(
    rails.flatMap(({ data }) => data),
    watchlist,
  );
  return rails;
}
