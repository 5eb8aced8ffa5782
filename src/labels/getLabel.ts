import { AppConfig } from '../foundation/AppConfig';
import { Features, isFeatureEnabled } from '../foundation/documents/featureToggles';
import { getPropertyFromObject } from '../foundation/objects';
import { ServiceLocator, ServiceTokens } from '../foundation/ServiceLocator';
import { TerritoryUtils } from '../foundation/TerritoryUtils';
import { select } from '../host/platform';
import { labellingService } from './labellingService';
import type { Labels, PhraseOptions } from './phrases';
import type { RemoteOnlyKey } from './remoteOnlyKeys';
import { type BuiltInKey, expandTable, type Platform, sectionsOf, type Table } from './tables';

export type LabelKey = BuiltInKey | RemoteOnlyKey;

const MISSING_LABEL = '## Missing Label ##';

/** What start-up has loaded. */
export const labelState: { fallbackLabels?: Labels; remoteLabels?: Labels; initialised: boolean } = {
  initialised: false,
};

/** Start-up's failure alert needs its texts when nothing could be loaded, whatever the loaded sets hold. */
const START_UP_ALERT: LabelKey[] = [
  'initialisation.network_error_prompt_title',
  'initialisation.network_error_prompt_message',
  'initialisation.network_error_primary_button_text',
];

/** The debug switch that shows keys in place of texts. Off until there is a configuration. */
export const showsKeys = (): boolean =>
  ServiceLocator.has(ServiceTokens.CONFIG) && isFeatureEnabled(Features.LABEL_KEYS);

const territoryTable = () =>
  TerritoryUtils.select<Table>({ GB: 'GB', IE: 'IE', DE: 'DE', IT: 'IT', default: 'Default' });

/** @public This country's built-in labels by section: for both platforms, and what each has of its own. */
export const getLabelsForTerritory = () => sectionsOf(territoryTable());

const thisPlatform = () => select<Platform>({ ios: 'ios', android: 'android' });

/** The built-in labels of this build's country and platform. */
export const builtInLabels = (platform = thisPlatform()): Labels => expandTable(territoryTable(), platform);

/** Of the table that was asked last: to expand one takes as long as drawing a screen. */
let expanded: { table: Table; platform: Platform; labels: Labels } | undefined;

function textFromTable(key: LabelKey): string | undefined {
  const table = territoryTable();
  const platform = thisPlatform();
  if (expanded?.table !== table || expanded.platform !== platform) {
    expanded = { table, platform, labels: expandTable(table, platform) };
  }
  return getPropertyFromObject(expanded.labels, key);
}

function fallbackText(key: LabelKey): string {
  const { fallbackLabels } = labelState;
  const isInTable = !fallbackLabels || START_UP_ALERT.includes(key);
  return getPropertyFromObject(fallbackLabels ?? {}, key) || (isInTable && textFromTable(key)) || '';
}

/** Whether the sets in force have a text for a key: some countries lack some. */
export const hasLabel = (key: LabelKey): boolean => Boolean(labelState.remoteLabels?.[key] ?? fallbackText(key));

/** For a text that some countries lack: another one, which all have, says it there. */
export const getLabelOr = (key: LabelKey, standIn: LabelKey): string => getLabel(hasLabel(key) ? key : standIn);

/** @public Whether texts come from the label service, and filled with their values. */
export const isInitialised = (): boolean => labelState.initialised;

/** What stands for a key without a usable text: nothing for users, a mark for developers. */
export function getMissingLabel(key: LabelKey): string {
  if (AppConfig.isReleaseEnv && !START_UP_ALERT.includes(key)) return '';
  return fallbackText(key) || MISSING_LABEL;
}

/** "#DE - Join Now" tells developers that a text isn't translated yet; users get the text alone. */
function withoutMark(text: string): string {
  const mark = `#${AppConfig.BUILD_TERRITORY}`;
  const rest = text.trimStart();
  return AppConfig.isReleaseEnv && rest.startsWith(mark) ? rest.slice(mark.length).replace(/^ ?-? ?/, '') : text;
}

/** Until the labels are initialised, a text that isn't translated yet is none in a release build. */
export const filterPlaceholderLabel = (label: string): string =>
  AppConfig.isReleaseEnv && label.includes(`#${AppConfig.BUILD_TERRITORY}`) ? '' : label;

/**
 * The text of a key, filled with a count or with named values. Until start-up has initialised the labels it comes
 * unfilled, in release builds without texts that are marked untranslated, in others with "*" in front.
 */
export function getLabel(key: LabelKey, options: PhraseOptions = 1): string {
  if (showsKeys()) return key;
  if (labelState.initialised)
    return withoutMark(labellingService().translateLabel(key, options)) || getMissingLabel(key);
  const text = fallbackText(key);
  if (AppConfig.isReleaseEnv) return filterPlaceholderLabel(text);
  return text ? `*${text}` : MISSING_LABEL;
}

/** The text that a screen reader speaks, if there is one. */
export function getAccessibilityLabel(key: LabelKey): string | undefined {
  if (labelState.initialised) return withoutMark(labellingService().translateLabel(key)) || undefined;
  return AppConfig.isReleaseEnv
    ? withoutMark(fallbackText(key)) || undefined
    : `Missing Accessibility Label for key ${key}`;
}
