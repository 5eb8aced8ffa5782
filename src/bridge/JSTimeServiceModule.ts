import { getCurrentEpoch } from '../foundation/DateUtil';
import { host } from '../host/host';

export const JSTimeServiceModule = {
  getTimestamp: () => host.RNTimeService.receivedTimestamp(getCurrentEpoch()),
};
