import type { PassRecord } from '../host/records/passes';
import { slice } from './slice';

export const PassListActionTypes = {
  FETCH_PASS_LIST_LOADING: 'passList/FETCH_PASS_LIST_LOADING',
  FETCH_PASS_LIST_SUCCESS: 'passList/FETCH_PASS_LIST_SUCCESS',
  FETCH_PASS_LIST_ERROR: 'passList/FETCH_PASS_LIST_ERROR',
  SET_KAVOR_ENTITLEMENT: 'passList/SET_KAVOR_ENTITLEMENT',
} as const;

export type PassListState = Readonly<{
  /** Null when the catalogue's answer held no list. */
  passList: readonly PassRecord[] | null;
  loading: boolean;
  isUserKavorEntitled: boolean;
}>;
const initialState: PassListState = { passList: [], loading: true, isUserKavorEntitled: false };

export const passList = slice(initialState, {
  [PassListActionTypes.FETCH_PASS_LIST_LOADING]: { loading: true },
  [PassListActionTypes.FETCH_PASS_LIST_SUCCESS]: (_, action: Pick<PassListState, 'passList'>) => ({
    loading: false,
    passList: action.passList,
  }),
  [PassListActionTypes.FETCH_PASS_LIST_ERROR]: { loading: false, passList: [] },
  [PassListActionTypes.SET_KAVOR_ENTITLEMENT]: (
    _,
    { isUserKavorEntitled }: Pick<PassListState, 'isUserKavorEntitled'>,
  ) => ({ isUserKavorEntitled }),
});

export const fetchPassListLoading = () => ({ type: PassListActionTypes.FETCH_PASS_LIST_LOADING });
export const fetchPassListSuccess = (passes: PassListState['passList']) => ({
  type: PassListActionTypes.FETCH_PASS_LIST_SUCCESS,
  passList: passes,
});
export const fetchPassListError = () => ({ type: PassListActionTypes.FETCH_PASS_LIST_ERROR });
export const setKavorEntitlement = (isUserKavorEntitled: boolean) => ({
  type: PassListActionTypes.SET_KAVOR_ENTITLEMENT,
  isUserKavorEntitled,
});
