export const isValidUri = (uri: unknown): uri is string => typeof uri === 'string' && uri.startsWith('http');

export const replaceEmptyStringWithNull = (text: string | null | undefined): string | null => text || null;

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

export const capitalizeInitials = <Value>(value: Value): Value | string =>
  typeof value === 'string' ? value.toLowerCase().split(' ').map(capitalizeFirstLetter).join(' ') : value;

export const compareCaseInsensitive = (first: unknown, second: unknown): boolean =>
  typeof first === 'string' && typeof second === 'string' && first.toLowerCase() === second.toLowerCase();

/** The UTF-8 bytes of a text, one character for each. */
export const utf8encode = (text: string): string =>
  Array.from(new TextEncoder().encode(text), (byte) => String.fromCharCode(byte)).join('');
