import { isValidArray, recordsOf } from '../foundation/arrays';
import { Features, isFeatureEnabled } from '../foundation/documents/featureToggles';
import { getHexoConfig } from '../foundation/documents/HexoConfigService';
import { host } from '../host/host';
import type { LanguageListRecord, SubtitleLanguageListRecord } from '../host/records/catalogue';
import { requestNode } from './client/HexoService';

type Language = { code: string; name: string; rank: number };
type AudioLanguage = Language & { defaultAudioLanguage?: boolean };
type SubtitleLanguage = Language & { defaultSubtitleLanguage?: boolean };
type PlayerLanguages = { language?: AudioLanguage[] | null; subtitleLanguage?: SubtitleLanguage[] | null };

/** Among the subtitle languages, the choice of none. */
const OFF = 'off';

/** Fails for something else than a list: as an empty one it would take the choices away that the player has. */
function languagesOf<Item extends Language>(sent: readonly Item[] | null | undefined): Item[] {
  const languages = recordsOf(sent);
  if (sent && !isValidArray(sent)) throw new TypeError('The languages are no list');
  return languages;
}

const labelsOf = (languages: readonly Language[]) =>
  Object.fromEntries(languages.map(({ code, name }) => [code, name]));

/** Each code goes in at its rank, before the one that stands there. */
function inOrder(languages: readonly Language[], firstRank: number): string[] {
  const codes: string[] = [];
  for (const { code, rank } of languages) codes.splice(rank - firstRank, 0, code);
  return codes;
}

export const parseAudioLanguageListResponseFromHexo = (sent?: readonly AudioLanguage[] | null): LanguageListRecord => {
  const languages = languagesOf(sent);
  return {
    orderedLanguageCodeList: inOrder(languages, 0),
    defaultLanguageCode: languages.filter((language) => language.defaultAudioLanguage).at(-1)?.code ?? '',
    languageLabels: labelsOf(languages),
  };
};

export function parseSubtitleLanguageListResponseFromHexo(
  sent?: readonly SubtitleLanguage[] | null,
): SubtitleLanguageListRecord {
  const choices = languagesOf(sent);
  const languages = choices.filter(({ code }) => code !== OFF);
  const off = choices.filter(({ code }) => code === OFF).at(-1);
  return {
    orderedLanguageCodeList: inOrder(languages, 1),
    defaultLanguageCode: languages.filter((language) => language.defaultSubtitleLanguage).at(-1)?.code ?? '',
    languageLabels: labelsOf(choices),
    isSubtitleEnabled: off !== undefined && !off.defaultSubtitleLanguage,
  };
}

export function sendSubtitleDataToNative(subtitles: SubtitleLanguageListRecord): void {
  const player = host.RNHexoLanguage;
  player.onSubtitleLanguageCodeListReceived(subtitles.orderedLanguageCodeList);
  player.onSubtitleLanguageLabelReceived(subtitles.languageLabels);
  player.onSubtitleDefaultLanguageCodeReceived(subtitles.defaultLanguageCode);
  player.onSubtitleStatusReceived(subtitles.isSubtitleEnabled);
}

export function sendAudioLanguageDataToNative(audio: LanguageListRecord): void {
  const player = host.RNHexoLanguage;
  player.onAudioLanguageListReceived(audio.orderedLanguageCodeList);
  player.onAudioLanguageLabelsReceived(audio.languageLabels);
  player.onAudioDefaultLanguageCodeReceived(audio.defaultLanguageCode);
}

/** Hands the host the audio and subtitle languages that its player offers. */
export async function fetchHexoAudioAndSubtitleLanguageList(): Promise<void> {
  if (!isFeatureEnabled(Features.PLAYER_LANGUAGE_SELECTOR)) return;
  const answer = (await requestNode(getHexoConfig().HEXO_AUDIO_SUBTITLE_URL)) as PlayerLanguages;
  const audio = parseAudioLanguageListResponseFromHexo(answer.language);
  const subtitles = parseSubtitleLanguageListResponseFromHexo(answer.subtitleLanguage);

  // The host relies on this order.
  sendSubtitleDataToNative(subtitles);
  sendAudioLanguageDataToNative(audio);
}
