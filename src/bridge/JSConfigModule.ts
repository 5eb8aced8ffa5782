import { getAllConfigValues } from '../foundation/documents/ConfigService';
import { host } from '../host/host';

export const JSConfigModule = {
  getAllConfigValues: (requestId: string) => host.RNConfig.receivedConfig(requestId, getAllConfigValues()),
};
