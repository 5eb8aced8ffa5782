type Value = string | number | boolean;

/** Writes a predicate; what is inserted stays a value, whatever it holds: predicate`contentId == ${contentId}`. */
export const predicate = (texts: TemplateStringsArray, ...values: Value[]): string =>
  String.raw({ raw: texts }, ...values.map(literal));

const literal = (value: Value): string =>
  typeof value === 'string' ? `"${value.replace(/["\\]/g, '\\$&')}"` : String(value);

const COMPARISON = /\s*(\w+)\s*(==?|!=|<=?|>=?)\s*(?:"((?:[^"\\]|\\.)*)"|(-?\d+(?:\.\d+)?|true|false)\b)\s*/sy;
const JOIN = /(&&|AND\b|\|\||OR\b)/iy;

/** Turns a predicate (a == "x" AND b < 5) into an SQL condition over the fields, with its values apart. */
export function compilePredicate(text: string, fields: readonly string[]) {
  const values: (string | number)[] = [];
  const alternatives: string[][] = [[]];
  let at = 0;
  const read = (form: RegExp): RegExpExecArray => {
    form.lastIndex = at;
    const found = form.exec(text);
    // The text itself holds identifiers, which don't belong into messages.
    if (!found) throw new Error(`Unreadable predicate at character ${at}`);
    at = form.lastIndex;
    return found;
  };

  while (true) {
    const [, field, operator, quoted, plain] = read(COMPARISON);
    if (!fields.includes(field!)) throw new Error(`Unknown field ${field} in predicate`);
    alternatives.at(-1)!.push(`${field} ${operator} ?`);
    values.push(quoted?.replace(/\\(.)/gs, '$1') ?? (plain === 'true' ? 1 : plain === 'false' ? 0 : Number(plain)));
    if (at === text.length) break;
    if (/\||OR/i.test(read(JOIN)[0])) alternatives.push([]);
  }
  const condition = join(
    alternatives.map((conditions) => join(conditions, 'AND')),
    'OR',
  );
  return { condition, values };
}

/** Nested by halves, since SQLite refuses a chain of more than a thousand. */
function join(conditions: string[], operator: 'AND' | 'OR'): string {
  if (conditions.length === 1) return conditions[0]!;
  const middle = conditions.length >> 1;
  const halves = [conditions.slice(0, middle), conditions.slice(middle)];
  return `(${halves.map((half) => join(half, operator)).join(` ${operator} `)})`;
}
