import { allRows, expandTable, type Row, type Table } from './tables';

const TABLES: Table[] = ['GB', 'IE', 'DE', 'IT', 'Default'];
const rows = Object.entries<Row>(allRows());
const standsIn = (texts: Row['common'], table: Table) => texts?.[table] !== undefined;

/** As many as there were once: new ones may come, none may get lost. */
test.each<[Table, common: number, android: number]>([
  ['GB', 777, 161],
  ['IE', 768, 161],
  ['DE', 750, 155],
  ['IT', 756, 163],
  ['Default', 753, 65],
])('%s has lost none of its texts', (table, common, android) => {
  expect(rows.filter(([, row]) => standsIn(row.common, table)).length).toBeGreaterThanOrEqual(common);
  expect(rows.filter(([, row]) => standsIn(row.android, table)).length).toBeGreaterThanOrEqual(android);
});

test('only two texts are empty', () => {
  const empty = TABLES.flatMap((table) => {
    const labels = { ...expandTable(table, 'ios'), ...expandTable(table, 'android') };
    return Object.keys(labels).filter((key) => !labels[key]!.trim());
  });
  expect([...new Set(empty)].sort()).toEqual(['player.generic_error_title', 'roku.bubbleOnBoarding.title']);
});

/** A text's slots: those that the app fills by name, and how many the host fills in order. */
function slots(text: string): string {
  const named = text.match(/%?\{+(?!DEFAULT_)\w+\}+/g) ?? [];
  const hostFilled = text.match(/\{DEFAULT_PLACEHOLDER\}|%(\d\$)?[sd]/g) ?? [];
  return [...new Set(named)].sort().join(' ') + ` host: ${hostFilled.length}, variants: ${text.split('||||').length}`;
}

/** Texts that do without a value in some language, or take it in another form. */
const KNOWN_TO_DIFFER = [
  'downloads.rzq.error_rzq_not_entitled_message',
  'in_app_notifications.leaving.leaving_days.plural',
  'pinscreen.reason_mandatory_pin',
  'player.time_elapsed.mins',
  'player.time_elapsed.mins.plural',
  'rzq.generic_error_message',
  'rzq.pass_required_error_message',
  'rzq.pass_required_error_message.v2',
];

test('the texts of a key have the same slots in every language', () => {
  const differing = rows.flatMap(([key, row]) =>
    [row.common, row.android].flatMap((texts = {}) => {
      const written = Object.values(texts).filter((text) => text !== '=' && text !== '#');
      return new Set(written.map(slots)).size > 1 ? [key] : [];
    }),
  );
  expect([...new Set(differing)].sort()).toEqual(KNOWN_TO_DIFFER);
});
