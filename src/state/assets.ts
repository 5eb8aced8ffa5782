import type { LiveEventRecord } from '../host/records/catalogue';
import { slice } from './slice';

export const AssetsActionTypes = {
  FETCH_LIVE_DATA_REQUEST: 'FETCH_LIVE_DATA_REQUEST',
  FETCH_LIVE_DATA_SUCCESS: 'FETCH_LIVE_DATA_SUCCESS',
  FETCH_LIVE_DATA_FAIL: 'FETCH_LIVE_DATA_FAIL',
  FETCH_LIVE_DATA_COMPLETE: 'FETCH_LIVE_DATA_COMPLETE',
  SET_ASSET_DATA: 'SET_ASSET_DATA',
} as const;

/** The programme on air on one channel. Times are epochs; one without them is shown as it is. */
export type LiveRow = Readonly<
  Pick<LiveEventRecord, 'startTimeEpoch' | 'durationInSeconds' | 'endTimeInSeconds' | 'timeInfoString' | 'progress'>
>;
type LiveEntry = Readonly<{ isLoading?: boolean; items?: readonly LiveRow[] }>;

/** Live rows by the section that they were fetched for. */
export type AssetsState = Readonly<{ assets: Readonly<Record<string, LiveEntry>> }>;
const initialState: AssetsState = { assets: {} };

type Key = { payload: { key: string } };
type KeyAndItems = { payload: { key: string; items: readonly LiveRow[] } };

const change = ({ assets }: AssetsState, key: string, fields: LiveEntry) => ({
  assets: { ...assets, [key]: { ...assets[key], ...fields } },
});
const setItems = (state: AssetsState, { payload: { key, items } }: KeyAndItems) => change(state, key, { items });

export const assets = slice(initialState, {
  [AssetsActionTypes.FETCH_LIVE_DATA_REQUEST]: (state, { payload }: Key) =>
    change(state, payload.key, { isLoading: true }),
  [AssetsActionTypes.FETCH_LIVE_DATA_SUCCESS]: setItems,
  [AssetsActionTypes.FETCH_LIVE_DATA_FAIL]: (state, { payload }: Key) => change(state, payload.key, { items: [] }),
  [AssetsActionTypes.FETCH_LIVE_DATA_COMPLETE]: (state, { payload }: Key) =>
    change(state, payload.key, { isLoading: false }),
  [AssetsActionTypes.SET_ASSET_DATA]: setItems,
});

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
/** Takes the rows of one key. */
export function setAssetData(rows: Readonly<Record<string, readonly LiveRow[]>>) {
  const [key = '', items = []] = Object.entries(rows)[0] ?? [];
  return { type: AssetsActionTypes.SET_ASSET_DATA, payload: { key, items } };
}
