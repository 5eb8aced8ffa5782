import { buildOttHeaders, type RequestFunction, singletonFromFactory } from '../ott';
import { fillPhrase, type Labels, onlyTexts, type PhraseOptions } from './phrases';

type Options = {
  request: RequestFunction;
  onMissingLabel: (key: string, fallbackText: string | undefined) => unknown;
  /** Read at each use, so that later changes count. */
  fallbackLabels?: Labels;
};

type LabelRequest = { endpoint: string; language?: string } & Record<
  'device' | 'platform' | 'proposition' | 'territory',
  string | null
>;

/** The client of the label service: its label set, and translation from that set or from the fallback labels. */
export const labellingService = singletonFromFactory(
  ({ request, onMissingLabel, fallbackLabels: initialFallbackLabels = {} }: Options) => {
    let fallbackLabels = initialFallbackLabels;
    let remoteLabels: Labels | undefined;

    return {
      async loadLabels({ endpoint, device, language, platform, proposition, territory }: LabelRequest) {
        const headers = buildOttHeaders({ device, language, platform, proposition, territory });
        const { body } = await request(endpoint, { headers });
        const labels = onlyTexts(body);
        if (!labels) throw new Error('The label service gave no labels.');
        return (remoteLabels = labels);
      },

      /** An empty text of the remote set counts: it hides the fallback text. */
      translateLabel(label: string, options: PhraseOptions = {}): string {
        if (remoteLabels && Object.hasOwn(remoteLabels, label)) return fillPhrase(remoteLabels[label]!, options);
        const text = fallbackLabels[label] || (typeof options === 'object' ? options._ : undefined);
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
