import { getProgress } from '../catalogue/adapters/ProgressUtil';
import { Features, isFeatureEnabled } from '../foundation/documents/featureToggles';
import { attempt, inBackground } from '../foundation/logObject';
import { AsyncStorageWrapper, STORAGE_KEY } from '../foundation/storage/AsyncStorageWrapper';
import { getCurrentInstant, isWithinOneDay } from '../foundation/time/DateUtil';
import type { MyTvAssetRecord } from '../host/records/myTv';
import { forCurrentUser } from '../identity/currentUser';
import { getLabel } from '../labels/getLabel';
import { arrivingContentAdapter, markAsRead } from '../notifications/reminders/ArrivingContentNotificationService';
import { setArrivingContentBadge } from '../notifications/push/InAppNotificationService';
import { storeLeavingSoonContent } from '../notifications/reminders/LeavingSoonService';
import {
  continueWatchingLoadingSelector,
  continueWatchingRequestSent,
  fetchContinueWatchingError,
  fetchContinueWatchingSuccess,
  setArrivingContentBadgeVisibility,
  updateAsset,
} from '../state/continueWatching';
import { getStore, type Thunk } from '../state/store';
import { getBookmarks } from './BookmarkingHelpers';
import type { BookmarkRecord } from './client/OttBookmarkService';
import { listLoader, reloader, withKnownRecords } from './listLoader';
import { getContinueWatchingAssets } from './userLists';

const { CONTINUE_WATCHING_SYNC_TIME, NUMBER_OF_UNREAD_NOTIFICATIONS } = STORAGE_KEY;

const getUnreadCount = async () => (await AsyncStorageWrapper.getItem<number>(NUMBER_OF_UNREAD_NOTIFICATIONS)) ?? 0;
const setUnreadCount = (count: number) => AsyncStorageWrapper.setItem(NUMBER_OF_UNREAD_NOTIFICATIONS, count);

/** More new arrivals than the user has heard of raise the badge. Those that were watched elsewhere count no longer. */
const tellOfArrivals = (arrivals: number) =>
  forCurrentUser(getUnreadCount, async (unread) => {
    if (arrivals > unread) {
      getStore().dispatch(setArrivingContentBadgeVisibility(true));
      await setArrivingContentBadge(true);
    }
    if (arrivals !== unread) await setUnreadCount(arrivals);
  });

function markArrivals(assets: readonly MyTvAssetRecord[], lastSyncTime: number | null): readonly MyTvAssetRecord[] {
  inBackground(AsyncStorageWrapper.setItem(CONTINUE_WATCHING_SYNC_TIME, getCurrentInstant()), 'new arrivals');
  const marked = arrivingContentAdapter(assets, lastSyncTime);
  inBackground(tellOfArrivals(marked.filter(({ isNewArrival }) => isNewArrival).length), 'new arrivals');
  return marked;
}

const loadContinueWatching = listLoader(
  continueWatchingRequestSent,
  ([assets, lastSyncTime]: [MyTvAssetRecord[], number | null]) => {
    // Notices are no reason to go without the list.
    const marked =
      isFeatureEnabled(Features.ARRIVING_CONTENT_NOTIFICATIONS) &&
      attempt(() => markArrivals(assets, lastSyncTime), 'new arrivals');
    if (isFeatureEnabled(Features.LEAVING_CONTENT_NOTIFICATION)) {
      attempt(() => storeLeavingSoonContent(assets), 'leaving-soon reminders');
    }
    return fetchContinueWatchingSuccess(
      withKnownRecords(getStore().getState().continueWatching.assets, marked || assets),
    );
  },
  (error) => fetchContinueWatchingError(error ? getLabel('mytv.continue_watching.fetch_error') : null),
)(() =>
  Promise.all([getContinueWatchingAssets(true), AsyncStorageWrapper.getItem<number>(CONTINUE_WATCHING_SYNC_TIME)]),
);

export const fetchContinueWatching = (): Thunk<Promise<void>> => async (dispatch) => {
  if (isFeatureEnabled(Features.CONTINUE_WATCHING)) await dispatch(loadContinueWatching);
};
export const reloadContinueWatching = reloader(continueWatchingLoadingSelector, fetchContinueWatching);

/** For each return to the app. */
export const fetchContinueWatchingIfNotFresh = (): Thunk<Promise<void>> => async (dispatch, getState) => {
  const { lastFetched } = getState().continueWatching;
  if (lastFetched === null || !isWithinOneDay(lastFetched)) await dispatch(fetchContinueWatching());
};

/** Loads the list anew when something was watched on another device since. */
export const followOtherDevices = (): Thunk<Promise<void>> => async (dispatch, getState) => {
  if (getState().continueWatching.lastFetched === null) return;
  const bookmarks = await getBookmarks();
  const { assets, lastFetched } = getState().continueWatching;
  const isNews = ({ contentId, streamPosition, timestamp }: BookmarkRecord) => {
    const shown = assets.find((asset) => asset.contentId === contentId);
    return shown ? shown.streamPosition !== streamPosition : Date.parse(timestamp ?? '') > lastFetched!;
  };
  if (bookmarks.some(isNews)) await dispatch(fetchContinueWatching());
};

/** For start-up and sign-in. The host follows the list in the store. */
export const fetchContinueWatchingForNative = (): Promise<void> => getStore().dispatch(fetchContinueWatching());

/** The user has stopped there: the list shows it at once, also when it can't be loaded now. */
export const showStreamPosition =
  (contentId: string, streamPosition: number): Thunk =>
  (dispatch, getState) => {
    const asset = getState().continueWatching.assets.find((known) => known.contentId === contentId);
    if (!asset) return;
    const progress = getProgress(asset.durationMinutes, streamPosition);
    dispatch(updateAsset(asset, { ...asset, streamPosition, progress }));
  };

/** The user has opened an episode that was marked as new. Takes the store's own record. */
export const markContinueWatchingAssetAsRead =
  (asset: MyTvAssetRecord): Thunk<Promise<void>> =>
  async (dispatch) => {
    const read = attempt(() => markAsRead(asset), 'new arrivals') ?? { ...asset, isNewArrival: false };
    dispatch(updateAsset(asset, read));
    await forCurrentUser(getUnreadCount, (unread) => (unread > 0 ? setUnreadCount(unread - 1) : undefined));
  };
