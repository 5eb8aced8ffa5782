import { AppConfig } from '../foundation/AppConfig';
import { AsyncStorageWrapper, STORAGE_KEY } from '../foundation/storage/AsyncStorageWrapper';
import { ottHeaders } from '../foundation/requests/HeadersUtil';
import { getHexoConfig } from '../foundation/documents/HexoConfigService';
import { InitialisationModule } from '../foundation/InitialisationModule';
import { getLanguageSync } from '../foundation/documents/LanguageService';
import { attempt, inBackground } from '../foundation/logObject';
import { comesInTime, type Patience } from '../foundation/patience';
import { Preferences } from '../foundation/storage/Preferences';
import { getRequest } from '../foundation/requests/RequestWrapperService';
import { host } from '../host/host';
import { isAndroid } from '../host/platform';
import { builtInLabels, labelState, showsKeys } from './getLabel';
import { labellingService } from './labellingService';
import { type Labels, onlyTexts } from './phrases';
import type { Platform } from './tables';

/** @public How a text marks the place of a value that the host fills: in the tables, and in the form of each host. */
export const LabelServiceConstants = {
  Placeholder: { DEFAULT: '{DEFAULT_PLACEHOLDER}', IOS: '%@', ANDROID_PREFIX: '%', ANDROID_SUFFIX: '$s' },
} as const;

/**
 * What stands in for the remote labels: the set stored at the last start, as it is, else the built-in one. The mock
 * environment always starts from the built-in one.
 */
export async function labelsForPlatform(platform?: Platform): Promise<Labels> {
  const stored = AppConfig.isMockEnv ? undefined : await AsyncStorageWrapper.getItem(STORAGE_KEY.LABELS);
  return onlyTexts(stored) ?? builtInLabels(platform);
}

/** Start-up's first step: texts from here on, without a request. */
export async function getFallbackLabels(): Promise<Labels> {
  const labels = await labelsForPlatform();
  const earlier = labelState.fallbackLabels;
  return (labelState.fallbackLabels = earlier ? Object.assign(earlier, labels) : labels);
}

async function labelEndpoint(): Promise<string> {
  const { HEXO_LABEL_URL } = getHexoConfig();
  const useStage =
    !AppConfig.isReleaseEnv && (await Preferences.getBoolean(Preferences.Keys.UseStageLabels).catch(() => false));
  return (useStage && AppConfig.getStageEndpointForLabel()) || HEXO_LABEL_URL;
}

/** The host fills these placeholders, and has its own form for them. */
function withNativePlaceholders(text: string): string {
  const { DEFAULT, IOS, ANDROID_PREFIX, ANDROID_SUFFIX } = LabelServiceConstants.Placeholder;
  let count = 0;
  return text.replaceAll(DEFAULT, () => (isAndroid() ? ANDROID_PREFIX + ++count + ANDROID_SUFFIX : IOS));
}

/** Changes the labels that it is given. */
export function getLabelsWithNativePlaceholders(labels: Labels): Labels {
  // Entries would take as long as all the rest.
  for (const key in labels) if (labels[key]!.includes('{')) labels[key] = withNativePlaceholders(labels[key]!);
  return labels;
}

/** Every label as the host is to show it. */
export function getLabels(): Labels {
  const labels = { ...labelState.fallbackLabels, ...labelState.remoteLabels };
  if (showsKeys()) return Object.fromEntries(Object.keys(labels).map((key) => [key, key]));
  return getLabelsWithNativePlaceholders(labels);
}

/** Keeps the labels for the next start. */
export const updateLabelsInFallbackStore = (labels: Labels): void =>
  inBackground(AsyncStorageWrapper.setItem(STORAGE_KEY.LABELS, labels), 'copy of the labels');

async function handOver(labels: Labels, patience?: Patience): Promise<void> {
  if (!isAndroid()) return void (await comesInTime(InitialisationModule.saveLabels(labels), patience));
  const rows: { key: string; value: string }[] = [];
  for (const key in labels) if (key && labels[key]) rows.push({ key, value: labels[key] });
  if (rows.length) attempt(() => host.RNLabeling.writeToRealm(rows), 'labels');
}

/** Loads the remote labels, keeps them for the next start and gives the host the whole set. Late ones follow. */
export async function initialise(patience?: Patience): Promise<void> {
  // The first ones hold, unless another start has stored some since, or the configuration names another country.
  const areKnown = labelState.fallbackLabels && !labelState.initialised && !AppConfig.isMockEnv;
  const fallbackLabels = areKnown ? labelState.fallbackLabels! : await getFallbackLabels();
  const endpoint = await labelEndpoint();
  const client = labellingService.createInstance({ request: getRequest(), onMissingLabel: () => '', fallbackLabels });
  const market = ottHeaders({ withPrefix: false, language: getLanguageSync() });
  labelState.remoteLabels = undefined;
  const loading = client.loadLabels({ endpoint }, market).then((labels) => {
    labelState.remoteLabels = labels;
    const isNews = Object.keys(labels).some((key) => labels[key] !== fallbackLabels[key]);
    if (isNews) updateLabelsInFallbackStore({ ...fallbackLabels, ...labels });
  });
  const areThere = await comesInTime(loading, patience);
  await handOver(getLabels(), patience);
  labelState.initialised = true;
  const late = async () => {
    await loading;
    await handOver(getLabels());
  };
  if (!areThere) inBackground(late(), 'remote labels');
}
