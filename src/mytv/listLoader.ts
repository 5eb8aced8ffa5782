import { currentUser } from '../identity/currentUser';
import type { AppAction, RootState, Thunk } from '../state/store';

type Outcome<Success, Failure> = Promise<Success | Failure | undefined>;

/**
 * Loads one of the user's lists into its slice, one load at a time. `keep` notes what has come and gives the action for
 * the store. The whole gives the action that it ended with; nothing when a load is under way, or when its user has gone
 * meanwhile. It never fails.
 */
export function listLoader<Failure extends AppAction>(
  isLoading: (state: RootState) => boolean,
  requestSent: () => AppAction,
  failed: (error: unknown) => Failure,
) {
  let loadingFor: number | undefined;
  return <List, Success extends AppAction>(
    load: () => Promise<List>,
    keep: (list: List) => Success,
  ): Thunk<Outcome<Success, Failure>> =>
    async (dispatch, getState) => {
      const user = currentUser();
      // A load of the last user's keeps nobody waiting.
      if (isLoading(getState()) && loadingFor === user) return undefined;
      loadingFor = user;
      dispatch(requestSent());
      const outcome = await load().then(
        (list) => () => keep(list),
        (error: unknown) => () => failed(error),
      );
      return user === currentUser() ? dispatch(outcome()) : undefined;
    };
}
