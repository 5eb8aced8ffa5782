import { Features, isFeatureEnabled } from '../foundation/documents/featureToggles';
import { host } from '../host/host';
import { isIOS } from '../host/platform';
import { currentUser } from '../identity/currentUser';
import { handleAuthError } from '../identity/handleAuthError';
import {
  fetchPassListError,
  fetchPassListLoading,
  fetchPassListSuccess,
  type PassRecord,
  setKavorEntitlement,
} from '../state/passList';
import type { Thunk } from '../state/store';
import { isUserKavorEntitled } from './PassHelper';
import { getPasses } from './PassService';

function addDynamicShortcutItem(passes: readonly PassRecord[]): void {
  const item = passes.find(({ dynamicShortcutItem }) => dynamicShortcutItem)?.dynamicShortcutItem;
  if (item && isIOS()) host.RNSettingCommunicator.addDynamicShortcutItem(item);
}

/** Loads the passes that the user holds. Never fails: a failure leaves the list empty. */
export const fetchPasses = (): Thunk<Promise<void>> => async (dispatch) => {
  if (!isFeatureEnabled(Features.PASSES)) return;
  const holder = currentUser();
  dispatch(fetchPassListLoading());
  try {
    const passList = await getPasses();
    if (currentUser() !== holder) return;
    addDynamicShortcutItem(passList ?? []);
    dispatch(setKavorEntitlement(isUserKavorEntitled(passList)));
    dispatch(fetchPassListSuccess(passList));
  } catch (error) {
    if (currentUser() !== holder) return;
    handleAuthError(error);
    dispatch(fetchPassListError());
  }
};
