import { type ModelName, modelSchemasRegistered, type Row, schemaOf } from '../../../host/databaseTables';
import { attempt, logObject } from '../../logObject';
import { isObject } from '../../objects';
import { deleteFile, deleteRows, inTransaction, isAboutBrokenFile, run, type SqlValue } from './connection';
import { compilePredicate } from './predicate';
import { makeMissingTables, makeTables } from './tables';

type Assignment = [field: string, value: SqlValue];

/** Runs an operation; where the file turns out to be broken, once more on a new one. */
function onSoundFile<Result>(operation: () => Result): Result {
  try {
    return operation();
  } catch (error) {
    if (!isAboutBrokenFile(error)) throw error;
    logObject(error, 'broken database');
    beginAnew();
    return operation();
  }
}

/** Takes over what can still be read. The rest of it comes back from the services. */
function beginAnew(): void {
  const rescued = modelSchemasRegistered.map(
    ({ schema: { name } }) => [name, attempt(() => readRows(name), name) ?? []] as const,
  );
  deleteFile();
  makeTables();
  for (const [name, rows] of rescued) attempt(() => writeRows(name, rows, true), name);
}

/** Tables that could not be emptied, as while the host was writing. Their rows are the last user's, and not for the next. */
const unemptied = new Set<string>();

function empty(modelName: string): void {
  unemptied.add(modelName);
  if (hasRows(modelName, [])) deleteRows(modelName, []);
  unemptied.delete(modelName);
}

/** Before each use of a table. */
function prepare(modelName: string): void {
  makeMissingTables();
  if (unemptied.has(modelName)) empty(modelName);
}

/** The table and the rows of it that an operation is about, for use after FROM. */
function rowsOf(modelName: string, filterQuery: string | null | undefined) {
  prepare(modelName);
  const { fields } = schemaOf(modelName);
  if (!filterQuery) return { source: modelName, values: [] };
  const { condition, values } = compilePredicate(filterQuery, Object.keys(fields));
  return { source: `${modelName} WHERE ${condition}`, values };
}

/** The given fields of a record, as SQLite keeps them. */
function toSql(modelName: string, record: object): Assignment[] {
  return Object.entries(schemaOf(modelName).fields).flatMap(([field, type]): Assignment[] => {
    const value = Object.hasOwn(record, field) ? (record as Record<string, unknown>)[field] : undefined;
    if (value === undefined) return [];
    if (type === 'text' && typeof value === 'string') return [[field, value]];
    if (type === 'integer' && Number.isFinite(value)) return [[field, Math.trunc(value as number)]];
    if (type === 'boolean' && typeof value === 'boolean') return [[field, Number(value)]];
    throw new TypeError(`${modelName}.${field} must be of type ${type}`);
  });
}

const assignments = (record: Assignment[]) => record.map(([field]) => `${field} = ?`).join();

function write(modelName: string, object: object, replaces: boolean): void {
  const { primaryKey } = schemaOf(modelName);
  const record = toSql(modelName, object);
  const values = record.map(([, value]) => value);
  const key = record.find(([field]) => field === primaryKey)?.[1];
  // Not an upsert: that refuses a record without all fields, also where it would only update.
  if (replaces && key !== undefined) {
    const update = `UPDATE ${modelName} SET ${assignments(record)} WHERE ${primaryKey} = ?`;
    if (run(update, [...values, key]).rowsAffected > 0) return;
  }
  const fields = record.map(([field]) => field).join();
  run(`INSERT INTO ${modelName} (${fields}) VALUES (${record.map(() => '?').join()})`, values);
}

function readRows<Name extends ModelName>(
  modelName: Name,
  source: string = modelName,
  values: SqlValue[] = [],
  order = 'rowid',
): Row<Name>[] {
  const fields = Object.entries(schemaOf(modelName).fields);
  const columns = fields.map(([field]) => field).join();
  const { rows } = run(`SELECT ${columns} FROM ${source} ORDER BY ${order}`, values);
  return rows.map(
    (row) =>
      Object.fromEntries(
        fields.map(([field, type]) => [field, type === 'boolean' ? row[field] === 1 : row[field]]),
      ) as Row<Name>,
  );
}

const hasRows = (source: string, values: SqlValue[]): boolean =>
  run(`SELECT 1 FROM ${source} LIMIT 1`, values).rows.length > 0;

const select = <Name extends ModelName>(modelName: Name, filterQuery?: string | null, order?: string) =>
  onSoundFile(() => {
    const { source, values } = rowsOf(modelName, filterQuery);
    return readRows(modelName, source, values, order);
  });

function writeRows(modelName: ModelName, objects: readonly object[], hasPrimaryKey: boolean): void {
  const failures: unknown[] = [];
  // One transaction, since each waits for the disk.
  inTransaction(() => {
    try {
      for (const object of objects) write(modelName, object, hasPrimaryKey);
    } catch (error) {
      failures.push(error);
    }
  });
  if (failures.length > 0) throw failures[0];
}

/** @public A copy of rows that its taker may change; null for what is no row and no list of them. */
export const parseFromRealm = <Rows>(rows: Rows): Rows | null =>
  isObject(rows) ? (JSON.parse(JSON.stringify(rows)) as Rows) : null;

/**
 * The local database, one SQLite file, which the host opens too; "Realm" in names means nothing else. Everything is
 * synchronous and every error reaches the caller. Filters are written with `predicate`; without one an operation is about
 * all rows. Rows are copies.
 */
export const RealmDatabaseService = {
  initialise: () => onSoundFile(makeTables),

  /** With `hasPrimaryKey` the fields given replace those of the row with the same key, if there is one. */
  insert<Name extends ModelName>(
    modelName: Name,
    object: Partial<Row<Name>> | null | undefined,
    hasPrimaryKey: boolean,
  ): void {
    if (object) RealmDatabaseService.insertArray(modelName, [object], hasPrimaryKey);
  },

  /** An error ends it; the records before stay stored. */
  insertArray<Name extends ModelName>(
    modelName: Name,
    objects: readonly Partial<Row<Name>>[] | null | undefined,
    hasPrimaryKey: boolean,
  ): void {
    if (!objects?.length) return;
    onSoundFile(() => {
      prepare(modelName);
      writeRows(modelName, objects, hasPrimaryKey);
    });
  },

  /**
   * Changes the given fields of the first row that matches; false when none does. Where there is nothing to write, here as
   * in `remove`, the file isn't locked: the host may be writing, and the app would have to wait for it.
   */
  update<Name extends ModelName>(
    modelName: Name,
    filterQuery: string | null | undefined,
    object: Partial<Row<Name>>,
  ): boolean {
    if (!filterQuery) return false;
    return onSoundFile(() => {
      const { source, values } = rowsOf(modelName, filterQuery);
      const record = toSql(modelName, object);
      const isThere = hasRows(source, values);
      if (!isThere || record.length === 0) return isThere;
      const first = `SELECT rowid FROM ${source} ORDER BY rowid LIMIT 1`;
      const sql = `UPDATE ${modelName} SET ${assignments(record)} WHERE rowid = (${first})`;
      return run(sql, [...record.map(([, value]) => value), ...values]).rowsAffected > 0;
    });
  },

  query<Name extends ModelName>(modelName: Name, filterQuery?: string | null): Row<Name>[] {
    return select(modelName, filterQuery);
  },

  querySingle<Name extends ModelName>(modelName: Name, filterQuery?: string | null): Row<Name> | null {
    return select(modelName, filterQuery, 'rowid LIMIT 1')[0] ?? null;
  },

  /** Ascending by the first key, then by the next. */
  querySorted<Name extends ModelName>(
    modelName: Name,
    sortKeys: readonly (keyof Row<Name> & string)[] | null | undefined,
    filterQuery?: string | null,
  ): Row<Name>[] | false {
    if (!sortKeys) return false;
    const { fields } = schemaOf(modelName);
    const unknown = sortKeys.find((key) => !Object.hasOwn(fields, key));
    if (unknown !== undefined) throw new Error(`Unknown field ${unknown} to sort by`);
    return select(modelName, filterQuery, [...sortKeys, 'rowid'].join());
  },

  remove(modelName: ModelName, filterQuery?: string | null): void {
    onSoundFile(() => {
      const { source, values } = rowsOf(modelName, filterQuery);
      if (hasRows(source, values)) deleteRows(source, values);
    });
  },

  /** Where it fails, it is done before the table's next use. */
  removeAll(modelName: ModelName): void {
    onSoundFile(() => {
      makeMissingTables();
      empty(modelName);
    });
  },
};
