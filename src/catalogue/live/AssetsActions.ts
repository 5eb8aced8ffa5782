import { getTimeInfoString } from './TimeUtils';
import { getWatchLiveNowListings } from './WatchLiveService';
import { getCurrentEpoch } from '../../foundation/time/DateUtil';
import { inBackground, logObject } from '../../foundation/logObject';
import { AssetsActionTypes, type LiveRow } from '../../state/assets';
import type { Thunk } from '../../state/store';

export const getLiveDataRequest = (key: string) => ({
  type: AssetsActionTypes.FETCH_LIVE_DATA_REQUEST,
  payload: { key },
});
export const getLiveDataSuccess = (key: string, items: readonly LiveRow[]) => ({
  type: AssetsActionTypes.FETCH_LIVE_DATA_SUCCESS,
  payload: { key, items },
});
export const getLiveDataFail = (key: string) => ({ type: AssetsActionTypes.FETCH_LIVE_DATA_FAIL, payload: { key } });
export const getLiveDataComplete = (key: string) => ({
  type: AssetsActionTypes.FETCH_LIVE_DATA_COMPLETE,
  payload: { key },
});
export const setAssetData = (key: string, items: readonly LiveRow[]) => ({
  type: AssetsActionTypes.SET_ASSET_DATA,
  payload: { key, items },
});

/** Fetches the rows of a key, which is the section that they belong to. */
export const getLiveData =
  (key: string): Thunk<Promise<void>> =>
  async (dispatch) => {
    dispatch(getLiveDataRequest(key));
    try {
      dispatch(getLiveDataSuccess(key, await getWatchLiveNowListings(key)));
    } catch (error) {
      logObject(error, 'live rows');
      dispatch(getLiveDataFail(key));
    }
    dispatch(getLiveDataComplete(key));
  };

function atTime(now: number, row: LiveRow): LiveRow {
  const { startTimeEpoch, endTimeInSeconds } = row;
  if (!startTimeEpoch || !endTimeInSeconds) return row;
  const hundredths = Math.floor((100 * (now - startTimeEpoch)) / (endTimeInSeconds - startTimeEpoch));
  return { ...row, timeInfoString: getTimeInfoString(row, now), progress: hundredths / 100 };
}

/** Brings the progress of all rows up to date, and fetches those again among which a programme has ended. */
export const updateLiveAssetProgress = (): Thunk => (dispatch, getState) => {
  const now = getCurrentEpoch();
  for (const [key, { items = [], isLoading }] of Object.entries(getState().assets.assets)) {
    if (items.length === 0) continue;
    const hasEnded = items.some(({ endTimeInSeconds }) => endTimeInSeconds && endTimeInSeconds <= now);
    if (hasEnded && !isLoading) inBackground(dispatch(getLiveData(key)), 'live rows');
    dispatch(
      setAssetData(
        key,
        items.map((row) => atTime(now, row)),
      ),
    );
  }
};
