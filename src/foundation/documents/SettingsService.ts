import type { Territory } from '../../host/contract';
import { AsyncStorageWrapper, STORAGE_KEY } from '../storage/AsyncStorageWrapper';
import { logObject } from '../logObject';
import { ServiceLocator, ServiceTokens } from '../ServiceLocator';

type Options = {
  territory: Territory;
  defaultServer: Record<Territory, string>;
  /** By territory, the servers that a tester may choose in this build. */
  validServers: Record<Territory, string[]>;
};

/** From which server and for which territory this device loads its configuration. */
export class SettingsService {
  private readonly options: Options;

  constructor(options: Options) {
    this.options = options;
  }

  /**
   * Puts the default server in the place of a missing one, and of one that this build doesn't offer. On a device
   * without room left that fails, but the app has to start, if only to delete downloads.
   */
  async initialise(): Promise<void> {
    const server = (await this.getServer()) ?? this.options.defaultServer[await this.getTerritory()];
    await AsyncStorageWrapper.multiSet([
      [STORAGE_KEY.SERVER, server],
      [STORAGE_KEY.VALID_SERVERS, this.options.validServers],
    ]).catch((error) => logObject(error, 'settings'));
  }

  /** The build's, unless another was stored. */
  async getTerritory(): Promise<Territory> {
    const stored = await AsyncStorageWrapper.getItem<Territory>(STORAGE_KEY.TERRITORY);
    return stored && Object.hasOwn(this.options.validServers, stored) ? stored : this.options.territory;
  }

  setTerritory = (territory: Territory) => AsyncStorageWrapper.setItem(STORAGE_KEY.TERRITORY, territory);

  /** Null when none is stored that this build offers. */
  async getServer(): Promise<string | null> {
    const [server, territory] = await Promise.all([
      AsyncStorageWrapper.getItem<string>(STORAGE_KEY.SERVER),
      this.getTerritory(),
    ]);
    return server && this.options.validServers[territory].includes(server) ? server : null;
  }

  setServer = (server: string) => AsyncStorageWrapper.setItem(STORAGE_KEY.SERVER, server);

  getValidServers = () => Promise.resolve(this.options.validServers);
}

const theService = () => ServiceLocator(ServiceTokens.SETTINGS);
export const initialise = () => theService().initialise();
export const getTerritory = () => theService().getTerritory();
/** @public For testers of another country's app: from the next start on. */
export const setTerritory = (territory: Territory) => theService().setTerritory(territory);
export const getServer = () => theService().getServer();
export const setServer = (server: string) => theService().setServer(server);
export const getValidServers = () => theService().getValidServers();
