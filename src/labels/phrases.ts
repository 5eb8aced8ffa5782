import { isRecord } from '../foundation/objects';

/** Texts by label key. */
export type Labels = Record<string, string>;

/** A count, or the values that a text names; `smart_count` is the count, `_` the text when no set holds the key. */
export type PhraseOptions = number | { smart_count?: number; _?: string; [name: string]: string | number | undefined };

/** The texts of a record that came from outside; nothing when it is no record. */
export function onlyTexts(value: unknown): Labels | undefined {
  if (!isRecord(value)) return undefined;
  const isText = (text: unknown) => typeof text === 'string';
  if (Object.values(value).every(isText)) return value as Labels;
  return Object.fromEntries(Object.entries(value).filter(([, text]) => isText(text))) as Labels;
}

/**
 * "%{name}" becomes the value of that name. With a count, the first of the variants between "||||" stands for exactly
 * one, the second for every other count: the rule of English, German and Italian.
 */
export function fillPhrase(phrase: string, options: PhraseOptions): string {
  const values = typeof options === 'number' ? { smart_count: options } : options;
  const [one, other] = values.smart_count === undefined ? [] : phrase.split('||||');
  // Only a variant is trimmed: other texts may end in a blank that separates them from a link.
  const text = one === undefined || other === undefined ? phrase : (values.smart_count === 1 ? one : other).trim();
  return text.replace(/%\{(\w+)\}/g, (slot, name: string) => String(values[name] ?? slot));
}
