import { ConfigConstants } from '../foundation/documents/ConfigConstants';
import { getConfigValue } from '../foundation/documents/ConfigService';
import { getRequest } from '../foundation/requests/RequestWrapperService';
import { host } from '../host/host';
import { AdobePrimetimeService, type MvpdDistributor } from './MvpdClientLibrary';

const getServiceConfig = () => getConfigValue(ConfigConstants.MVPD)?.service;

function createClient() {
  const { appId = null, endpoints = null, distributors = null } = getServiceConfig() ?? {};
  const { mvpdPublicKey = null, mvpdPrivateKey = null } = host.RNInitialisation;
  const keys = { public: mvpdPublicKey, private: mvpdPrivateKey };
  return AdobePrimetimeService.createInstance({ appId, keys, endpoints, distributors, request: getRequest() });
}

export const loadMvpdList = async () => createClient().distributors();
export const getMvpd = async (mvpdId: string) => createClient().distributor(mvpdId);
export const getMvpdSession = async () => createClient().getSession();

/** Whether the configuration gives the provider a place in the list. The others can only be searched for. */
export const isPlaced = ({ id }: MvpdDistributor): boolean =>
  'position' in (getServiceConfig()?.distributors?.[id] ?? {});
