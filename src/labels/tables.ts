import type { Labels } from './phrases';
import accountCreation from './tables/accountCreation.json';
import casting from './tables/casting.json';
import detailPage from './tables/detailPage.json';
import downloads from './tables/downloads.json';
import general from './tables/general.json';
import liveTv from './tables/liveTv.json';
import myAccount from './tables/myAccount.json';
import parentalPin from './tables/parentalPin.json';
import passes from './tables/passes.json';
import player from './tables/player.json';
import playoutErrors from './tables/playoutErrors.json';
import signIn from './tables/signIn.json';
import signUpRules from './tables/signUpRules.json';

/** The tables: four countries' own, and one for every other country. */
export type Table = 'GB' | 'IE' | 'DE' | 'IT' | 'Default';
export type Platform = 'android' | 'ios';
/** The texts of one key in one section, by table. The first is written out; "=" repeats it, "#" marks it untranslated. */
type Texts = { [table in Table]?: string };
/** "common" serves both platforms; a platform's own section wins there. */
export type Row = { common?: Texts; android?: Texts; ios?: Texts };

export type BuiltInKey =
  | keyof typeof accountCreation
  | keyof typeof casting
  | keyof typeof detailPage
  | keyof typeof downloads
  | keyof typeof general
  | keyof typeof liveTv
  | keyof typeof myAccount
  | keyof typeof parentalPin
  | keyof typeof passes
  | keyof typeof player
  | keyof typeof playoutErrors
  | keyof typeof signIn
  | keyof typeof signUpRules;

/** Every key with its texts. Read when first asked for: a start with stored labels doesn't load the tables. */
export const allRows = (): Record<BuiltInKey, Row> => ({
  ...accountCreation,
  ...casting,
  ...detailPage,
  ...downloads,
  ...general,
  ...liveTv,
  ...myAccount,
  ...parentalPin,
  ...passes,
  ...player,
  ...playoutErrors,
  ...signIn,
  ...signUpRules,
});

function textIn(texts: Texts | undefined, table: Table): string | undefined {
  const text = texts?.[table];
  if (text !== '=' && text !== '#') return text;
  const first = Object.values(texts!)[0]!;
  return text === '=' ? first : `#${table} - ${first}`;
}

/** The texts of one table by section, with those of its base where it has none. */
function readTable(table: Table, base = table): Record<keyof Row, Labels> {
  const sections = { common: {}, android: {}, ios: {} };
  for (const [key, row] of Object.entries<Row>(allRows())) {
    for (const section in row) {
      const texts = row[section as keyof Row];
      const text = textIn(texts, table) ?? textIn(texts, base);
      if (text !== undefined) (sections[section as keyof Row] as Labels)[key] = text;
    }
  }
  return sections;
}

/** The German and Italian tables stand on the default one, section by section. */
export const sectionsOf = (table: Table) => readTable(table, table === 'DE' || table === 'IT' ? 'Default' : table);

const alone = (table: Table) => ({
  get labels() {
    return readTable(table);
  },
});

/** @public Each table with its own texts only, by section: what a country has, and what it lacks. */
export const LabelsGB = alone('GB'),
  LabelsIE = alone('IE'),
  LabelsDE = alone('DE'),
  LabelsIT = alone('IT'),
  LabelsDefault = alone('Default');

/** The texts that one platform shows. */
export function expandTable(table: Table, platform: Platform): Labels {
  const sections = sectionsOf(table);
  return { ...sections.common, ...sections[platform] };
}
