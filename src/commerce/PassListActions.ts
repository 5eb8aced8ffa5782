import { Features, isFeatureEnabled } from '../foundation/documents/featureToggles';
import { rememberUser } from '../identity/currentUser';
import { handleAuthError } from '../identity/handleAuthError';
import { addDynamicShortcutItem } from '../identity/SettingCommunicator';
import { fetchPassListError, fetchPassListLoading, fetchPassListSuccess, setKavorEntitlement } from '../state/passList';
import type { Thunk } from '../state/store';
import { isUserKavorEntitled } from './PassHelper';
import { getPasses } from './PassService';

const loadPasses = (): Thunk<Promise<boolean>> => async (dispatch) => {
  if (!isFeatureEnabled(Features.PASSES)) return true;
  const isSameUser = rememberUser();
  dispatch(fetchPassListLoading());
  try {
    const passList = await getPasses();
    if (!isSameUser()) return false;
    addDynamicShortcutItem(passList);
    dispatch(setKavorEntitlement(isUserKavorEntitled(passList)));
    dispatch(fetchPassListSuccess(passList));
    return true;
  } catch (error) {
    if (!isSameUser()) return false;
    handleAuthError(error);
    dispatch(fetchPassListError());
    return false;
  }
};

let last: { isSameUser: () => boolean; end: Promise<unknown> } | undefined;

/**
 * Loads the passes that the user holds, and tells whether they are known. Never fails: a failure leaves the list empty.
 * One load follows the other: an earlier one, which may not know of a pass just bought, must not come last.
 */
export const fetchPasses = (): Thunk<Promise<boolean>> => (dispatch) => {
  const earlier = last?.isSameUser() ? last.end : Promise.resolve();
  const load = earlier.then(() => dispatch(loadPasses()));
  // Before the start there is nothing to load them with, and later there is.
  last = { isSameUser: rememberUser(), end: load.catch(() => undefined) };
  return load;
};
