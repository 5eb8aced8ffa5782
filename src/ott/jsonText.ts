/** Each answer's own text, for as long as its value is in use. */
const texts = new WeakMap<object, string>();

const withoutEmptyEntries = (_name: string, value: unknown) =>
  Array.isArray(value) ? value.filter((entry) => entry !== null) : value;

/**
 * Only in a list does a value follow a bracket or a comma. A pattern takes longer than to look for a text, and only text
 * that is broken into lines needs one.
 */
const mayHoldEmptyEntries = (text: string): boolean =>
  [',null', '[null', ', null'].some((entry) => text.includes(entry)) ||
  (/^\s*[[{]\s/.test(text) && /[[,]\s+null/.test(text));

/**
 * Null for no text, and the text itself when it isn't JSON. Lists lose their empty entries, over which whoever reads
 * them would stumble.
 */
export function parseJson(text: string): unknown {
  if (text === '') return null;
  try {
    // Looking at every value takes long.
    if (mayHoldEmptyEntries(text)) return JSON.parse(text, withoutEmptyEntries) as unknown;
    const value: unknown = JSON.parse(text);
    if (typeof value === 'object' && value) texts.set(value, text);
    return value;
  } catch {
    return text;
  }
}

/**
 * An answer as the JSON that it came as, whatever was done to it since; any other value as it is. Writing an answer anew
 * takes as long as adapting it.
 */
export const jsonTextOf = (value: unknown): string => texts.get(value as object) ?? JSON.stringify(value);
