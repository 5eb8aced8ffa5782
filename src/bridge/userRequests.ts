import type { UserRequests } from '../host/appContract';
import { fetchParentalControlSettings } from '../identity/parental-control/ParentalControlActions';
import { getStore } from '../state/store';
import type { Answers } from './reply';

/** What the host asks of the signed-in user. */
export const userRequests: Answers<UserRequests> = {
  fetchParentalControl: () => getStore().dispatch(fetchParentalControlSettings()),
  getFreewheelProfileId: () => ({ freewheelProfileId: getStore().getState().userDetails.freewheelProfileId }),
  getBrazeProfileId: () => ({ brazeProfileId: getStore().getState().userDetails.brazeProfileId }),
};
