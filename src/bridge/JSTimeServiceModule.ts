import { getEpochTime } from '../foundation/TimeService';
import { host } from '../host/host';

export const JSTimeServiceModule = {
  getTimestamp: () => host.RNTimeService.receivedTimestamp(getEpochTime()),
};
