import { Features, isFeatureEnabled } from '../foundation/documents/featureToggles';
import { rememberUser } from '../identity/currentUser';
import { handleAuthError } from '../identity/handleAuthError';
import { addDynamicShortcutItem } from '../identity/SettingCommunicator';
import { fetchPassListError, fetchPassListLoading, fetchPassListSuccess, setKavorEntitlement } from '../state/passList';
import type { Thunk } from '../state/store';
import { isUserKavorEntitled } from './PassHelper';
import { getPasses } from './PassService';

let loads = 0;
/** The newest load that has ended, and whether it has told the passes. */
let latest = { number: 0, isKnown: false };

/**
 * Loads the passes that the user holds, and tells whether they are known. A failure leaves the list empty. None waits for
 * an earlier load, which may hang; its answer, which may not know of a pass just bought, counts only while it comes first.
 */
export const fetchPasses = (): Thunk<Promise<boolean>> => async (dispatch) => {
  if (!isFeatureEnabled(Features.PASSES)) return true;
  const isSameUser = rememberUser();
  const number = ++loads;
  const end = (isKnown: boolean, show: () => void): boolean => {
    if (!isSameUser()) return false;
    if (number < latest.number) return latest.isKnown;
    latest = { number, isKnown };
    show();
    return isKnown;
  };
  dispatch(fetchPassListLoading());
  try {
    const passList = await getPasses();
    return end(true, () => {
      addDynamicShortcutItem(passList);
      dispatch(setKavorEntitlement(isUserKavorEntitled(passList)));
      dispatch(fetchPassListSuccess(passList));
    });
  } catch (error) {
    return end(false, () => {
      handleAuthError(error);
      dispatch(fetchPassListError());
    });
  }
};
