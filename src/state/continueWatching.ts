import { getCurrentInstant } from '../foundation/time/DateUtil';
import type { MyTvAssetRecord } from '../host/records/myTv';
import { slice } from './slice';

export const ContinueWatchingActionTypes = {
  FETCH_CONTINUE_WATCHING_REQUEST_SENT: 'continueWatching/FETCH_CONTINUE_WATCHING_REQUEST_SENT',
  FETCH_CONTINUE_WATCHING_SUCCESS: 'continueWatching/FETCH_CONTINUE_WATCHING_SUCCESS',
  FETCH_CONTINUE_WATCHING_ERROR: 'continueWatching/FETCH_CONTINUE_WATCHING_ERROR',
  CLEAR_CONTINUE_WATCHING_DATA: 'continueWatching/CLEAR_CONTINUE_WATCHING_DATA',
  UPDATE_ASSET: 'continueWatching/UPDATE_ASSET',
  SET_ARRIVING_CONTENT_BADGE_VISIBILITY: 'continueWatching/SET_ARRIVING_CONTENT_BADGE_VISIBILITY',
} as const;

export type ContinueWatchingState = Readonly<{
  loading: boolean;
  assets: readonly MyTvAssetRecord[];
  error: string | null;
  /** The instant of the last good fetch. */
  lastFetched: number | null;
  arrivingContentBadgeVisible: boolean;
}>;
const initialState: ContinueWatchingState = {
  loading: false,
  assets: [],
  error: null,
  lastFetched: null,
  arrivingContentBadgeVisible: false,
};

export const continueWatching = slice(initialState, {
  [ContinueWatchingActionTypes.FETCH_CONTINUE_WATCHING_REQUEST_SENT]: { loading: true },
  [ContinueWatchingActionTypes.FETCH_CONTINUE_WATCHING_SUCCESS]: (
    _,
    { assets }: Pick<ContinueWatchingState, 'assets'>,
  ) => ({ loading: false, assets, error: null, lastFetched: getCurrentInstant() }),
  [ContinueWatchingActionTypes.FETCH_CONTINUE_WATCHING_ERROR]: (
    _,
    { error }: Pick<ContinueWatchingState, 'error'>,
  ) => ({
    loading: false,
    error,
  }),
  [ContinueWatchingActionTypes.CLEAR_CONTINUE_WATCHING_DATA]: initialState,
  /** Finds the stored record itself, not one with the same content. */
  [ContinueWatchingActionTypes.UPDATE_ASSET]: (
    { assets },
    { originalAsset, updatedAsset }: { originalAsset: MyTvAssetRecord; updatedAsset: MyTvAssetRecord },
  ) =>
    assets.includes(originalAsset)
      ? { assets: assets.map((asset) => (asset === originalAsset ? updatedAsset : asset)) }
      : {},
  [ContinueWatchingActionTypes.SET_ARRIVING_CONTENT_BADGE_VISIBILITY]: (_, { visible }: { visible: boolean }) => ({
    arrivingContentBadgeVisible: visible,
  }),
});

export const continueWatchingRequestSent = () => ({
  type: ContinueWatchingActionTypes.FETCH_CONTINUE_WATCHING_REQUEST_SENT,
});
export const fetchContinueWatchingSuccess = (assets: readonly MyTvAssetRecord[]) => ({
  type: ContinueWatchingActionTypes.FETCH_CONTINUE_WATCHING_SUCCESS,
  assets,
});
export const fetchContinueWatchingError = (error: string | null) => ({
  type: ContinueWatchingActionTypes.FETCH_CONTINUE_WATCHING_ERROR,
  error,
});
/** @public Empties the list alone; a sign-out forgets it with everything else of the user. */
export const clearContinueWatchingAssetList = () => ({
  type: ContinueWatchingActionTypes.CLEAR_CONTINUE_WATCHING_DATA,
});
export const updateAsset = (originalAsset: MyTvAssetRecord, updatedAsset: MyTvAssetRecord) => ({
  type: ContinueWatchingActionTypes.UPDATE_ASSET,
  originalAsset,
  updatedAsset,
});
export const setArrivingContentBadgeVisibility = (visible: boolean) => ({
  type: ContinueWatchingActionTypes.SET_ARRIVING_CONTENT_BADGE_VISIBILITY,
  visible,
});

type State = { continueWatching: ContinueWatchingState };
export const continueWatchingAssetsSelector = ({ continueWatching }: State) => continueWatching.assets;
export const continueWatchingLoadingSelector = ({ continueWatching }: State) => continueWatching.loading;
