import { currentUser } from '../identity/currentUser';
import { asFailure } from '../identity/failures';
import type { AppAction, RootState, Thunk } from '../state/store';

/** Whoever is signed out has no lists, which is no failure: My TV would call the device offline. */
const orNull = (error: unknown) => (asFailure(error).name === 'KPZTokenMissingError' ? null : error);

/**
 * Loads one of the user's lists into its slice, one load at a time. `keep` notes what has come and gives the action for
 * the store. The whole gives the action that it ended with. While a load is under way, another call only waits for it;
 * it gives nothing then, nor when the user has gone meanwhile. It never fails.
 */
export function listLoader<Failure extends AppAction>(
  isLoading: (state: RootState) => boolean,
  requestSent: () => AppAction,
  failed: (error: unknown) => Failure,
) {
  let underWay: { user: number; ended: Promise<unknown> } | undefined;
  return <List, Success extends AppAction>(
    load: () => Promise<List>,
    keep: (list: List) => Success,
  ): Thunk<Promise<Success | Failure | undefined>> =>
    async (dispatch, getState) => {
      const user = currentUser();
      // A load of the last user's keeps nobody waiting.
      if (isLoading(getState()) && underWay?.user === user) return void (await underWay.ended);
      const loaded = load().then(
        (list) => () => keep(list),
        (error: unknown) => () => failed(orNull(error)),
      );
      underWay = { user, ended: loaded };
      dispatch(requestSent());
      const getAction = await loaded;
      return user === currentUser() ? dispatch(getAction()) : undefined;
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

/** A list whose unchanged records are the very same as before, so that nobody draws them or sends them on anew. */
export function withKnownRecords<Item>(known: readonly Item[], loaded: readonly Item[]): readonly Item[] {
  if (!known.length) return loaded;
  const byText = new Map(known.map((item) => [JSON.stringify(item), item]));
  return loaded.map((item) => byText.get(JSON.stringify(item)) ?? item);
}
