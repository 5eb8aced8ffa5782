import { ConfigConstants } from '../foundation/documents/ConfigConstants';
import { getConfigValue } from '../foundation/documents/ConfigService';
import { getRequest } from '../foundation/requests/RequestWrapperService';
import { host } from '../host/host';
import { AdobePrimetimeService, type MvpdDistributor } from './MvpdClientLibrary';

const getServiceConfig = () => getConfigValue(ConfigConstants.MVPD)?.service;
type ServiceConfig = ReturnType<typeof getServiceConfig>;

/** The keys of this build at the service. */
export const getPublicKey = (): string | null => host.RNInitialisation.mvpdPublicKey ?? null;
export const getPrivateKey = (): string | null => host.RNInitialisation.mvpdPrivateKey ?? null;

/** What the configuration says of each provider, by identifier. */
export const getDistributors = (mvpdServiceConfig: ServiceConfig = getServiceConfig()) =>
  mvpdServiceConfig?.distributors ?? null;

/** A provider whose settings have this key stands in the list. The others can only be searched for. */
export const getPositionKey = () => 'position' as const;

export const getDistributorsList = (providersList: readonly MvpdDistributor[]): MvpdDistributor[] =>
  providersList.filter(({ id }) => getPositionKey() in (getDistributors()?.[id] ?? {}));

function createClient() {
  const { appId = null, endpoints = null } = getServiceConfig() ?? {};
  const keys = { public: getPublicKey(), private: getPrivateKey() };
  const distributors = getDistributors();
  return AdobePrimetimeService.createInstance({ appId, keys, endpoints, distributors, request: getRequest() });
}

export const loadMvpdList = async () => createClient().distributors();
export const getMvpd = async (mvpdId: string) => createClient().distributor(mvpdId);
export const getMvpdSession = async () => createClient().getSession();
