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
