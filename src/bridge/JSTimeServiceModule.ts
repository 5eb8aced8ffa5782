import { getCurrentEpoch } from '../foundation/time/DateUtil';
import type { AppModule } from '../host/appContract';
import { host } from '../host/host';

export const JSTimeServiceModule: AppModule<'JSTimeServiceModule'> = {
  getTimestamp: () => host.RNTimeService.receivedTimestamp(getCurrentEpoch()),
};
