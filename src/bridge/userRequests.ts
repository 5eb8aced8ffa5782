import type { UserRequests } from '../host/appContract';
import { fetchParentalControlSettings } from '../identity/parental-control/ParentalControlActions';
import { getStore } from '../state/store';
import { selectBrazeProfileId, selectFreewheelProfileId } from '../state/userDetails';
import type { Answers } from './reply';

/** What the host asks of the signed-in user. */
export const userRequests: Answers<UserRequests> = {
  fetchParentalControl: () => getStore().dispatch(fetchParentalControlSettings()),
  getFreewheelProfileId: () => ({ freewheelProfileId: selectFreewheelProfileId(getStore().getState()) }),
  getBrazeProfileId: () => ({ brazeProfileId: selectBrazeProfileId(getStore().getState()) }),
};
