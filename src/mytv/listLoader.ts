import { rememberUser } from '../identity/currentUser';
import { asFailure } from '../identity/failures';
import { unlessSame } from '../state/slice';
import type { AppAction, RootState, Thunk } from '../state/store';

/** Whoever is signed out has no lists, which is no failure: My TV would call the device offline. */
const orNull = (error: unknown) => (asFailure(error).name === 'KPZTokenMissingError' ? null : error);

/**
 * Loads one of the user's lists into its slice, one load at a time. `keep` notes what has come and gives the action for
 * the store. The whole gives the action that it ended with, or nothing when the user has gone meanwhile, and never fails.
 * While a load is under way another call joins it; one for another `subject` waits, and loads its own.
 */
export function listLoader<List, Success extends AppAction, Failure extends AppAction>(
  requestSent: () => AppAction,
  keep: (list: List) => Success,
  failed: (error: unknown) => Failure,
) {
  type Outcome = Promise<Success | Failure | undefined>;
  let underWay: { isSameUser: () => boolean; subject: string; outcome: Outcome } | undefined;
  return (load: () => Promise<List>, subject = ''): Thunk<Outcome> =>
    async (dispatch) => {
      const isSameUser = rememberUser();
      // A load of the last user's keeps nobody waiting.
      while (underWay?.isSameUser()) {
        if (underWay.subject === subject) return underWay.outcome;
        await underWay.outcome;
      }
      if (!isSameUser()) return undefined;
      const loaded = load().then(
        (list) => () => keep(list),
        (error: unknown) => () => failed(orNull(error)),
      );
      const outcome = loaded.then((getAction) => {
        if (underWay?.outcome === outcome) underWay = undefined;
        if (isSameUser()) return dispatch(getAction());
        // Otherwise the list would seem to load for ever.
        if (!underWay) dispatch(failed(null));
        return undefined;
      });
      underWay = { isSameUser, subject, outcome };
      dispatch(requestSent());
      return outcome;
    };
}

/** For after a change: a load that began before knows nothing of it, and is followed by another. */
export const reloader =
  (isLoading: (state: RootState) => boolean, fetchList: () => Thunk<Promise<void>>) =>
  (): Thunk<Promise<void>> =>
  async (dispatch, getState) => {
    const isTooEarly = isLoading(getState());
    await dispatch(fetchList());
    if (isTooEarly) await dispatch(fetchList());
  };

/**
 * A list whose unchanged records are the very same as before, so that nobody draws them or sends them on anew; the list
 * itself too when nothing in it has changed.
 */
export function withKnownRecords<Item>(known: readonly Item[], loaded: readonly Item[]): readonly Item[] {
  if (!known.length) return loaded;
  const byText = new Map(known.map((item) => [JSON.stringify(item), item]));
  return unlessSame(
    known,
    loaded.map((item) => byText.get(JSON.stringify(item)) ?? item),
  );
}
