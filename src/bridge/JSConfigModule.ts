import { getAllConfigValues } from '../foundation/documents/ConfigService';
import type { AppModule } from '../host/appContract';
import { host } from '../host/host';

export const JSConfigModule: AppModule<'JSConfigModule'> = {
  getAllConfigValues: (requestId) => host.RNConfig.receivedConfig(requestId, getAllConfigValues()),
};
