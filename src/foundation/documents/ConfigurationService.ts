import { inBackground } from '../logObject';
import { isRecord } from '../objects';
import { ServiceLocator, ServiceTokens } from '../ServiceLocator';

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
 * gave it to this version of the app.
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

  async getConfig(territory: string): Promise<Document> {
    const { endpoint, provider, proposition, platform, environment, version } = this.options;
    const build = [provider, proposition, platform, environment, territory].map(encodeURIComponent).join('/');
    const copies = `${this.fileName}/${build}/`;
    const key = copies + version;
    const storage = ServiceLocator(ServiceTokens.ASYNC_STORAGE);

    try {
      const url = `${endpoint}/${build}/${encodeURIComponent(version)}/${this.fileName}`;
      const { body } = await ServiceLocator(ServiceTokens.REQUEST).buildGet()(url);
      // The login page of a hotel's network answers 200 too.
      if (!isRecord(body)) throw new Error(`The answer is not a ${this.fileName}`);
      this.check?.(body);
      // The copies of the app's earlier versions go, or every update would leave one behind.
      inBackground(
        storage.setItem(key, body).then(() => storage.removeByPrefix(copies, key)),
        'copy of a document',
      );
      return body as Document;
    } catch (error) {
      const copy = await storage.getItem(key).catch(() => null);
      if (!isRecord(copy)) throw error;
      return copy as Document;
    }
  }
}
