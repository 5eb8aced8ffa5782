import { anonymously, type RequestFunction } from '../../ott';
import { inBackground } from '../logObject';
import { isRecord } from '../objects';
import { orStandIn, type Patience } from '../patience';
import { getRequest } from '../requests/RequestWrapperService';
import { ServiceLocator, ServiceTokens } from '../ServiceLocator';
import type { FallbackStore } from '../storage/AsyncStorageWrapper';

export type DocumentOptions = {
  endpoint: string;
  provider: string;
  proposition: string;
  platform: string;
  /** Which of the endpoint's documents: a server such as "PROD", or "DEV-FEATURES". */
  environment: string;
  version: string;
};

/** Throws when a record is not the document that was asked for. */
type Check = (record: Record<string, unknown>) => unknown;

type Options = Omit<DocumentOptions, 'endpoint' | 'version'> & {
  getConfigUrl: string;
  configVersion: string;
  configFilename: string;
};
type Dependencies = { request: RequestFunction; fallbackStore: Pick<FallbackStore, 'getValue' | 'setValue'> };

/**
 * @public One remote document and its stored copy: the document as the server has it now, or as it was when the server
 * last gave it to this device. An update of the app asks for a new version, but the last one's copy serves until that is
 * there.
 */
export class ConfigurationService<Document extends object> {
  private readonly options: Options;
  private readonly dependencies: Dependencies;
  private readonly check?: Check;

  constructor(options: Options, dependencies: Dependencies, check?: Check) {
    this.options = options;
    this.dependencies = dependencies;
    this.check = check;
  }

  async getConfig(territory: string, patience?: Patience): Promise<Document> {
    const { getConfigUrl, provider, proposition, platform, environment, configVersion, configFilename } = this.options;
    const build = [provider, proposition, platform, environment, territory].map(encodeURIComponent).join('/');
    const url = `${getConfigUrl}/${build}/${encodeURIComponent(configVersion)}/${configFilename}`;
    const key = `${configFilename}/${build}`;
    const getCopy = async () => {
      const copy = await this.dependencies.fallbackStore.getValue(key);
      return isRecord(copy) ? (copy as Document) : null;
    };
    return orStandIn(this.fetch(url, key), getCopy, patience);
  }

  private async fetch(url: string, key: string): Promise<Document> {
    const { body } = await anonymously(this.dependencies.request(url));
    // The login page of a hotel's network answers 200 too.
    if (!isRecord(body)) throw new Error(`The answer is not a ${this.options.configFilename}`);
    this.check?.(body);
    inBackground(this.dependencies.fallbackStore.setValue(key, body), 'copy of a document');
    return body as Document;
  }
}

/** One of the app's own documents, with the services in force. */
export const remoteDocument = <Document extends object>(
  { endpoint, version, ...options }: DocumentOptions,
  configFilename: string,
  check?: Check,
) =>
  new ConfigurationService<Document>(
    { ...options, getConfigUrl: endpoint, configVersion: version, configFilename },
    { request: getRequest(), fallbackStore: ServiceLocator(ServiceTokens.ASYNC_STORAGE).asFallbackStore() },
    check,
  );
