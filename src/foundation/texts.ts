/** Whether something is a text, and not an empty one. */
export const hasText = (value: unknown): boolean => typeof value === 'string' && value !== '';

export const isValidUri = (uri: unknown): uri is string => typeof uri === 'string' && uri.startsWith('http');

/** iPhones type the curved ones by themselves; services know only the plain one. */
export const withPlainApostrophes = (text: string): string => text.replace(/[‘’ʼ]/g, "'");

/** Fills "{SEASON}" and the like; a placeholder without a value disappears. */
export function replacePlaceholders(
  template: string | null | undefined,
  values: Readonly<Record<string, string | number | null | undefined>> | null | undefined,
): string | null {
  if (!template || !values) return null;
  return template.replace(/\{(\w+)\}/g, (_, name: string) =>
    Object.hasOwn(values, name) ? String(values[name] ?? '') : '',
  );
}

export const capitalizeFirstLetter = <Value>(value: Value): Value | string =>
  typeof value === 'string' ? value.charAt(0).toUpperCase() + value.slice(1) : value;

/** @public Each word with a capital letter and small ones after it; runs of blanks stay. */
export const capitalizeInitials = <Value>(value: Value): Value | string =>
  typeof value === 'string' ? value.toLowerCase().split(' ').map(capitalizeFirstLetter).join(' ') : value;

/** @public False for what is no text. */
export const compareCaseInsensitive = (first: unknown, second: unknown): boolean =>
  typeof first === 'string' && typeof second === 'string' && first.toLowerCase() === second.toLowerCase();

/** @public For services that refuse an empty text. */
export const replaceEmptyStringWithNull = (string: string | null | undefined): string | null => string || null;

/** @public The UTF-8 bytes of a text, one character for each: what digests of texts are made of. */
export const utf8encode = (text: string): string =>
  Array.from(new TextEncoder().encode(text), (byte) => String.fromCharCode(byte)).join('');
