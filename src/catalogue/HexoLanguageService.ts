import { listOf } from '../foundation/arrays';
import { isRecord } from '../foundation/objects';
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

const labelsOf = (languages: readonly Language[]) =>
  Object.fromEntries(languages.map(({ code, name }) => [code, name]));

/** Each code goes in at its rank, before the one that stands there. */
function inOrder(languages: readonly Language[], firstRank: number): string[] {
  const codes: string[] = [];
  for (const { code, rank } of languages) codes.splice(rank - firstRank, 0, code);
  return codes;
}

export const parseAudioLanguageListResponseFromHexo = (languages: readonly AudioLanguage[]): LanguageListRecord => ({
  orderedLanguageCodeList: inOrder(languages, 0),
  defaultLanguageCode: languages.filter((language) => language.defaultAudioLanguage).at(-1)?.code ?? '',
  languageLabels: labelsOf(languages),
});

export function parseSubtitleLanguageListResponseFromHexo(
  choices: readonly SubtitleLanguage[],
): SubtitleLanguageListRecord {
  const languages = choices.filter(({ code }) => code !== OFF);
  const off = choices.filter(({ code }) => code === OFF).at(-1);
  return {
    orderedLanguageCodeList: inOrder(languages, 1),
    defaultLanguageCode: languages.filter((language) => language.defaultSubtitleLanguage).at(-1)?.code ?? '',
    languageLabels: labelsOf(choices),
    isSubtitleEnabled: off !== undefined && !off.defaultSubtitleLanguage,
  };
}

/** Hands the host the audio and subtitle languages that its player offers. */
export async function fetchHexoAudioAndSubtitleLanguageList(): Promise<void> {
  if (!isFeatureEnabled(Features.PLAYER_LANGUAGE_SELECTOR)) return;
  const answer = (await requestNode(getHexoConfig().HEXO_AUDIO_SUBTITLE_URL)) as PlayerLanguages;
  const audio = parseAudioLanguageListResponseFromHexo(listOf(answer.language).filter(isRecord));
  const subtitles = parseSubtitleLanguageListResponseFromHexo(listOf(answer.subtitleLanguage).filter(isRecord));

  // The host relies on this order.
  const player = host.RNHexoLanguage;
  player.onSubtitleLanguageCodeListReceived(subtitles.orderedLanguageCodeList);
  player.onSubtitleLanguageLabelReceived(subtitles.languageLabels);
  player.onSubtitleDefaultLanguageCodeReceived(subtitles.defaultLanguageCode);
  player.onSubtitleStatusReceived(subtitles.isSubtitleEnabled);
  player.onAudioLanguageListReceived(audio.orderedLanguageCodeList);
  player.onAudioLanguageLabelsReceived(audio.languageLabels);
  player.onAudioDefaultLanguageCodeReceived(audio.defaultLanguageCode);
}
