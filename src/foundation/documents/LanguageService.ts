import { AsyncStorageWrapper, STORAGE_KEY } from '../storage/AsyncStorageWrapper';
import { ConfigConstants } from './ConfigConstants';
import { ottHeaders } from '../requests/HeadersUtil';
import { getHexoConfig } from './HexoConfigService';
import { inBackground, logObject } from '../logObject';
import { isRecord } from '../objects';
import { orStandIn, type Patience } from '../patience';
import { Preferences } from '../storage/Preferences';
import { requestWrapper } from '../requests/RequestWrapperService';
import { ServiceLocator, ServiceTokens } from '../ServiceLocator';

type Options = { defaultLanguage: string; isMockEnv: boolean };
type Language = { code: string; defaultLanguage?: unknown };

/** Such as "en" or "de-AT". What was once stored goes out with every request. */
const isLanguageCode = (code: unknown): code is string =>
  typeof code === 'string' && /^[a-z]{2,3}([-_][a-z\d]{2,8})*$/i.test(code);
const isLanguage = (entry: unknown): entry is Language => isRecord(entry) && isLanguageCode(entry.code);

export class LanguageService {
  private readonly options: Options;
  private currentLanguage: string | null;

  /** With the last start's service, its language stays in force until this one has its own. */
  constructor(options: Options, last?: LanguageService) {
    this.options = options;
    this.currentLanguage = last?.getLanguageSync() ?? null;
  }

  /**
   * Chooses the language once for good: the server's default, at the first start that can ask for it and keep it. The
   * mock environment chooses at every start.
   */
  async initialise(patience?: Patience): Promise<void> {
    const stored = await this.getLanguage();
    if (stored && !this.options.isMockEnv) return;
    const choice = this.askForDefault();
    const inForce = choice.then((language) => language ?? stored);
    this.currentLanguage = (await orStandIn(inForce, async () => stored, patience)) ?? this.options.defaultLanguage;
    this.tellHost(this.currentLanguage);
    // Last: the host hears nothing of a language that a start finds stored.
    const keep = async () => {
      const language = await choice;
      if (language) await AsyncStorageWrapper.setItem(STORAGE_KEY.LANGUAGE, language);
    };
    inBackground(keep(), 'copy of the language');
  }

  async getValidLanguages(): Promise<string[]> {
    return (await this.fetchLanguages()).map(({ code }) => code);
  }

  async getServerDefaultLanguage(): Promise<string> {
    return (await this.askForDefault()) ?? this.options.defaultLanguage;
  }

  /** Null until start-up has chosen one. */
  getLanguageSync = (): string | null => this.currentLanguage;

  async getLanguage(): Promise<string | null> {
    const stored = await AsyncStorageWrapper.getItem(STORAGE_KEY.LANGUAGE);
    this.currentLanguage = isLanguageCode(stored) ? stored : null;
    return this.currentLanguage;
  }

  async setLanguage(language: string): Promise<string> {
    this.tellHost(language);
    await AsyncStorageWrapper.setItem(STORAGE_KEY.LANGUAGE, language);
    this.currentLanguage = language;
    return language;
  }

  private tellHost = (language: string) => Preferences.setString(ConfigConstants.LANGUAGE_KEY, language);

  /** Null when the server names none. */
  private async askForDefault(): Promise<string | null> {
    const languages = await this.fetchLanguages();
    const marked = languages.find(({ defaultLanguage }) => defaultLanguage === true);
    return (marked ?? languages[0])?.code ?? null;
  }

  /** None when the list can't be had. */
  private async fetchLanguages(): Promise<Language[]> {
    const url = getHexoConfig().HEXO_LANGUAGE_URL;
    try {
      const { body } = await requestWrapper(url, { headers: ottHeaders({ withPrefix: true }) });
      return Array.isArray(body) ? body.filter(isLanguage) : [];
    } catch (error) {
      logObject(error, 'language');
      return [];
    }
  }
}

const theService = () => ServiceLocator(ServiceTokens.LANGUAGE);
export const initialise = (patience?: Patience) => theService().initialise(patience);
export const getLanguageSync = () => theService().getLanguageSync();

// For a choice of languages; the app keeps the one that its first start has found.

/** @public The language that is stored. It is in force from then on. */
export const getLanguage = () => theService().getLanguage();
/** @public Stores a language and tells the host. */
export const setLanguage = (language: string) => theService().setLanguage(language);
/** @public The codes of the languages that the service offers. */
export const getValidLanguages = () => theService().getValidLanguages();
/** @public The service's own default, which a first start takes. */
export const getServerDefaultLanguage = () => theService().getServerDefaultLanguage();
