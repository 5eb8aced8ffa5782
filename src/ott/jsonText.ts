/** Each answer's own text, for as long as its value is in use. */
const texts = new WeakMap<object, string>();

/** Null for no text, and the text itself when it isn't JSON. */
export function parseJson(text: string): unknown {
  if (text === '') return null;
  try {
    const value: unknown = JSON.parse(text);
    if (typeof value === 'object' && value) texts.set(value, text);
    return value;
  } catch {
    return text;
  }
}

/** A value as JSON. An answer that came as JSON isn't written anew, which takes as long as adapting it. */
export const jsonTextOf = (value: unknown): string => texts.get(value as object) ?? JSON.stringify(value);
