import { failAnonymously } from '../../ott';
import { inBackground } from '../logObject';
import { isRecord } from '../objects';
import { orStandIn, type Patience } from '../patience';
import { getRequest } from '../requests/RequestWrapperService';
import { AsyncStorageWrapper } from '../storage/AsyncStorageWrapper';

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

/**
 * One remote document and its stored copy: the document as the server has it now, or as it was when the server last
 * gave it to this device. An update of the app asks for a new version, but the last one's copy serves until that is there.
 */
export class ConfigurationService<Document extends object> {
  private readonly options: DocumentOptions;
  private readonly fileName: string;
  private readonly check?: Check;

  constructor(options: DocumentOptions, fileName: string, check?: Check) {
    this.options = options;
    this.fileName = fileName;
    this.check = check;
  }

  async getConfig(territory: string, patience?: Patience): Promise<Document> {
    const { endpoint, provider, proposition, platform, environment, version } = this.options;
    const build = [provider, proposition, platform, environment, territory].map(encodeURIComponent).join('/');
    const url = `${endpoint}/${build}/${encodeURIComponent(version)}/${this.fileName}`;
    const key = `${this.fileName}/${build}`;
    const getCopy = async () => {
      const copy = await AsyncStorageWrapper.getItem(key);
      return isRecord(copy) ? (copy as Document) : null;
    };
    return orStandIn(this.fetch(url, key), getCopy, patience);
  }

  private async fetch(url: string, key: string): Promise<Document> {
    const { body } = await getRequest()(url).catch(failAnonymously);
    // The login page of a hotel's network answers 200 too.
    if (!isRecord(body)) throw new Error(`The answer is not a ${this.fileName}`);
    this.check?.(body);
    inBackground(AsyncStorageWrapper.setItem(key, body), 'copy of a document');
    return body as Document;
  }
}
