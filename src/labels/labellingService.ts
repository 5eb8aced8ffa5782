import { buildOttHeaders, type RequestFunction, singletonFromFactory } from '../ott';
import { listOf, recordsOf } from '../foundation/arrays';
import { getPropertyFromObject } from '../foundation/objects';
import { fillPhrase, type Labels, onlyTexts, type PhraseOptions } from './phrases';

type Options = {
  request: RequestFunction;
  onMissingLabel: (key: string, fallbackText: string | undefined) => unknown;
  /** Read at each use, so that later changes count. */
  fallbackLabels?: Labels;
};

type Market = Record<'device' | 'platform' | 'proposition' | 'territory', string | null>;

/** The client of the label service: its label set, and translation from that set or from the fallback labels. */
export const labellingService = singletonFromFactory(
  ({ request, onMissingLabel, fallbackLabels: initialFallbackLabels = {} }: Options) => {
    let fallbackLabels = initialFallbackLabels;
    let remoteLabels: Labels | undefined;

    return {
      async loadLabels(
        { endpoint }: { endpoint: string },
        { device, language, platform, proposition, territory }: Market & { language?: string },
      ) {
        const headers = buildOttHeaders({ device, language, platform, proposition, territory });
        const { body } = await request(endpoint, { headers });
        const labels = onlyTexts(body);
        if (!labels) throw new Error('The label service gave no labels.');
        return (remoteLabels = labels);
      },

      /** An empty text of the remote set counts: it hides the fallback text. */
      translateLabel(label: string, options: PhraseOptions = {}): string {
        if (remoteLabels && Object.hasOwn(remoteLabels, label)) return fillPhrase(remoteLabels[label]!, options);
        const text =
          getPropertyFromObject(fallbackLabels, label) || (typeof options === 'object' ? options._ : undefined);
        if (remoteLabels) onMissingLabel(label, text);
        return text ? fillPhrase(text, options) : '';
      },

      setFallbackLabels(labels: Labels) {
        fallbackLabels = labels;
      },

      hasLabel: (key: string) => Object.hasOwn(remoteLabels ?? {}, key) || Object.hasOwn(fallbackLabels, key),
    };
  },
);

type Language = { code: string; defaultLanguage: boolean };
type LanguageOptions = Record<'endpoint' | 'defaultLanguage' | keyof Market, string>;

/** Lists by device, proposition, platform and territory. */
const loadedLists = new Map<string, Language[]>();

/** @public The client of the label service's list of languages, for who chooses one by the user's own. */
export const supportedLanguagesService = singletonFromFactory(
  (
    { endpoint, device, territory, proposition, platform, defaultLanguage }: LanguageOptions,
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
        const languages = recordsOf(body as Language[]);
        loadedLists.set(key, languages);
        return languages;
      } catch {
        return [{ code: defaultLanguage, defaultLanguage: true }];
      }
    }

    return {
      loadSupportedLanguages,

      async determineLanguage(preferredLanguages?: string[] | null): Promise<string> {
        const languages = await loadSupportedLanguages();
        const preferred = listOf(preferredLanguages).find((code) =>
          languages.some((language) => language.code === code),
        );
        return preferred ?? languages.find((language) => language.defaultLanguage)?.code ?? defaultLanguage;
      },
    };
  },
);
