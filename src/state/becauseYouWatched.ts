import { getCurrentInstant } from '../foundation/time/DateUtil';
import type { BecauseYouWatchedRail } from '../host/records/myTv';
import { slice } from './slice';

export const BecauseYouWatchedActionTypes = {
  FETCH_BECAUSE_YOU_WATCHED_REQUEST_SENT: 'becauseYouWatched/FETCH_BECAUSE_YOU_WATCHED_REQUEST_SENT',
  FETCH_BECAUSE_YOU_WATCHED_SUCCESS: 'becauseYouWatched/FETCH_BECAUSE_YOU_WATCHED_SUCCESS',
  FETCH_BECAUSE_YOU_WATCHED_ERROR: 'becauseYouWatched/FETCH_BECAUSE_YOU_WATCHED_ERROR',
} as const;
export type BecauseYouWatchedState = Readonly<{
  loading: boolean;
  rails: readonly BecauseYouWatchedRail[];
  error: string | null;
  /** The instant of the last good fetch. */
  lastFetched: number | null;
}>;
const initialState: BecauseYouWatchedState = { loading: false, rails: [], error: null, lastFetched: null };

export const becauseYouWatched = slice(initialState, {
  [BecauseYouWatchedActionTypes.FETCH_BECAUSE_YOU_WATCHED_REQUEST_SENT]: { loading: true },
  [BecauseYouWatchedActionTypes.FETCH_BECAUSE_YOU_WATCHED_SUCCESS]: (
    _,
    { rails }: Pick<BecauseYouWatchedState, 'rails'>,
  ) => ({ loading: false, rails, error: null, lastFetched: getCurrentInstant() }),
  [BecauseYouWatchedActionTypes.FETCH_BECAUSE_YOU_WATCHED_ERROR]: (_, { error }: { error: string }) => ({
    loading: false,
    error,
  }),
});

export const becauseYouWatchedRequestSent = () => ({
  type: BecauseYouWatchedActionTypes.FETCH_BECAUSE_YOU_WATCHED_REQUEST_SENT,
});
export const fetchBecauseYouWatchedSuccess = (rails: readonly BecauseYouWatchedRail[]) => ({
  type: BecauseYouWatchedActionTypes.FETCH_BECAUSE_YOU_WATCHED_SUCCESS,
  rails,
});
export const fetchBecauseYouWatchedError = (error: string) => ({
  type: BecauseYouWatchedActionTypes.FETCH_BECAUSE_YOU_WATCHED_ERROR,
  error,
});

type State = { becauseYouWatched: BecauseYouWatchedState };
export const becauseYouWatchedRailsSelector = ({ becauseYouWatched }: State) => becauseYouWatched.rails;
/** @public For whoever shows that the rails are still on their way. */
export const becauseYouWatchedLoadingSelector = ({ becauseYouWatched }: State) => becauseYouWatched.loading;
