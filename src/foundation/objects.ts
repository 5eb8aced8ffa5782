type Step = string | number;
/** A dotted text ("metadata.uuid"), a list of field names and indices, or one of them. */
export type Path = Step | readonly Step[];

/** The value at the end of the path, also when it is false, 0 or empty; null when a step is missing. */
export function getNestedPropOrNull<Value = unknown>(object: unknown, path: Path): Value | null {
  let value = object;
  for (const step of typeof path === 'string' ? path.split('.') : [path].flat()) {
    if (!isObject(value) || !Object.hasOwn(value, step)) return null;
    value = (value as Record<Step, unknown>)[step];
  }
  return (value ?? null) as Value | null;
}

export function getNestedArray<Item = unknown>(object: unknown, path: Path): Item[] {
  const value = getNestedPropOrNull(object, path);
  return Array.isArray(value) ? (value as Item[]) : [];
}

/** False for all but true: a text "false" is none either. */
export const getNestedBoolean = (object: unknown, path: Path): boolean => getNestedPropOrNull(object, path) === true;

/** @public The value at the end of the path, or what stands in for it. */
export const getNestedProp = <Value>(object: unknown, path: Path, fallback: Value): Value =>
  getNestedPropOrNull<Value>(object, path) ?? fallback;

export const getPropertyFromObject = <Value>(table: Readonly<Record<string, Value>>, key: string): Value | undefined =>
  Object.hasOwn(table, key) ? table[key] : undefined;

export const isEmpty = (record: object | null | undefined): boolean => Object.keys(record ?? {}).length === 0;

/** A record or a list. */
export const isObject = (value: unknown): value is object => typeof value === 'object' && value !== null;

export const isRecord = (value: unknown): value is Record<string, unknown> => isObject(value) && !Array.isArray(value);

/** A copy with the fields in the order of their names; of the records inside it too when `deep`. */
export function keySort<Tree extends object>(record: Tree, deep = false): Tree {
  const fields = Object.entries(record).sort(([a], [b]) => (a < b ? -1 : 1));
  return Object.fromEntries(
    deep ? fields.map(([key, value]) => [key, isRecord(value) ? keySort(value, true) : (value as unknown)]) : fields,
  ) as Tree;
}
