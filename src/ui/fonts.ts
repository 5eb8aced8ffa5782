import { AppConfig } from '../foundation/AppConfig';
import type { Territory } from '../host/contract';

type FontTable = Readonly<Record<string, string | Partial<Record<Territory, string>>>>;

/** The names of the families that the host ships, by proposition and territory. */
const everywhere = (family: string) => ({ IE: family, GB: family, DE: family, IT: family });
export const LightFont: FontTable = { QORTV: everywhere('QORTVText_Lt') };
export const RegularFont: FontTable = { QORTV: everywhere('QORTVText_Rg') };
export const BoldFont: FontTable = { QORTV: everywhere('QORTVText_Bd') };

/** Nothing for a build that the table lacks: its texts take the platform's own font. */
export function selectFont(
  table: FontTable,
  proposition = AppConfig.BUILD_PROPOSITION,
  territory = AppConfig.BUILD_TERRITORY,
): string | undefined {
  const fonts = table[proposition];
  return typeof fonts === 'object' ? fonts[territory] : fonts;
}

// A build has one proposition and one territory for good.
export const FONT_LIGHT = selectFont(LightFont);
export const FONT_REGULAR = selectFont(RegularFont);
export const FONT_BOLD = selectFont(BoldFont);

/** How much a person's own setting may enlarge a text. Rows, buttons and fields have fixed heights, which would cut it. */
export const LARGEST_TEXT_SCALE = 1.5;
/** In forms for a person's details: the longest placeholder and the longest word of a failure still fit. */
export const LARGEST_ANSWER_SCALE = 1.3;
