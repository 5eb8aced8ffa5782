import { NetworkStateActionTypes } from '../foundation/NetworkUtil';
import { slice } from './slice';

/** The type of connection, such as "wifi". */
export type NetworkState = Readonly<{ networkState: string }>;
const initialState: NetworkState = { networkState: 'unknown' };

export const network = slice(initialState, {
  [NetworkStateActionTypes.NETWORK_STATE_CHANGE]: (_, { body }: { body: NetworkState }) => body,
});
