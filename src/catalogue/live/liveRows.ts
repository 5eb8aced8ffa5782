import { getTimeInfoString } from './TimeUtils';
import { getWatchLiveNowListings } from './WatchLiveService';
import { getCurrentEpoch } from '../../foundation/time/DateUtil';
import { inBackground, logObject } from '../../foundation/logObject';
import {
  getLiveDataComplete,
  getLiveDataFail,
  getLiveDataRequest,
  getLiveDataSuccess,
  type LiveRow,
  setAssetData,
} from '../../state/assets';
import type { Thunk } from '../../state/store';

/** @public For a page that loads a live rail with `getLiveData`: under which key its rows are kept. */
export const getLiveDataKey = ({
  sectionNavigation,
  classification,
}: {
  sectionNavigation?: string | null;
  classification?: string | null;
}): string | null | undefined => sectionNavigation || classification;

/** The section whose channels are fetched for a key. */
export const getWatchLiveNowListingsEndpoint = (key: string): string => key;

/** Fetches the rows of a key. */
export const getLiveData =
  (key: string): Thunk<Promise<void>> =>
  async (dispatch) => {
    dispatch(getLiveDataRequest(key));
    try {
      dispatch(getLiveDataSuccess(key, await getWatchLiveNowListings(getWatchLiveNowListingsEndpoint(key))));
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
export const updateLiveAssetProgress = (): Thunk<Promise<void>> => async (dispatch, getState) => {
  const now = getCurrentEpoch();
  for (const [key, { items = [], isLoading }] of Object.entries(getState().assets.assets)) {
    if (items.length === 0) continue;
    const hasEnded = items.some(({ endTimeInSeconds }) => endTimeInSeconds && endTimeInSeconds <= now);
    if (hasEnded && !isLoading) inBackground(dispatch(getLiveData(key)), 'live rows');
    dispatch(setAssetData({ [key]: items.map((row) => atTime(now, row)) }));
  }
};
