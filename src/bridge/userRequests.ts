import { fetchParentalControlSettings } from '../identity/parental-control/ParentalControlActions';
import { getStore } from '../state/store';
import { reply } from './reply';

const fetchParentalControl = () => getStore().dispatch(fetchParentalControlSettings());

/** What the host asks of the signed-in user. */
export const userRequests = {
  fetchParentalControl: (requestId: string) => reply(requestId, fetchParentalControl),
  fetchParentalControlWithoutRequestId: fetchParentalControl,
  getFreewheelProfileId: (requestId: string) =>
    reply(requestId, () => ({ freewheelProfileId: getStore().getState().userDetails.freewheelProfileId })),
  getBrazeProfileId: (requestId: string) =>
    reply(requestId, () => ({ brazeProfileId: getStore().getState().userDetails.brazeProfileId })),
};
