import { isRecord } from '../foundation/objects';
import { buildOttHeaders, type RequestFunction, singletonFromFactory } from '../ott';

type Language = { code: string; defaultLanguage: boolean };
type Options = Record<'endpoint' | 'device' | 'territory' | 'proposition' | 'platform' | 'defaultLanguage', string>;

/** Lists by device, proposition, platform and territory. */
const loadedLists = new Map<string, Language[]>();

/** The client of the label service's list of languages. */
export const supportedLanguagesService = singletonFromFactory(
  (
    { endpoint, device, territory, proposition, platform, defaultLanguage }: Options,
    { request }: { request: RequestFunction },
  ) => {
    /** Only the default language when the list can't be had. */
    async function loadSupportedLanguages(): Promise<Language[]> {
      const key = [device, proposition, platform, territory].join('-');
      const loaded = loadedLists.get(key);
      if (loaded) return loaded;
      try {
        const headers = buildOttHeaders({ device, proposition, platform, territory });
        const { body } = await request(endpoint, { headers });
        if (!Array.isArray(body)) throw new Error('The label service gave no list of languages.');
        const languages = body.filter(isRecord) as Language[];
        loadedLists.set(key, languages);
        return languages;
      } catch {
        return [{ code: defaultLanguage, defaultLanguage: true }];
      }
    }

    return {
      loadSupportedLanguages,

      async determineLanguage(preferredLanguages: string[]): Promise<string> {
        const languages = await loadSupportedLanguages();
        const preferred = preferredLanguages.find((code) => languages.some((language) => language.code === code));
        return preferred ?? languages.find((language) => language.defaultLanguage)?.code ?? defaultLanguage;
      },
    };
  },
);
