import { getCurrentEpoch } from '../foundation/time/DateUtil';
import { host } from '../host/host';

export const JSTimeServiceModule = {
  getTimestamp: () => host.RNTimeService.receivedTimestamp(getCurrentEpoch()),
};
