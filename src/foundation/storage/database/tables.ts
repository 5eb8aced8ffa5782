import { currentSchemaVersion, modelSchemasRegistered, schemaOf } from '../../../host/databaseTables';
import { isIOS } from '../../../host/platform';
import { attempt } from '../../logObject';
import { inTransaction, run } from './connection';

/** Makes the table, or gives a stored one the fields of its schema; the rows keep what still has a field. */
function bringInLine(modelName: string): void {
  const { primaryKey, fields } = schemaOf(modelName);
  const definition = (field: string) => `${field} ${fields[field] === 'text' ? 'TEXT' : 'INTEGER'} NOT NULL`;
  const wanted = Object.keys(fields);
  run(`CREATE TABLE IF NOT EXISTS ${modelName} (${wanted.map(definition).join()}, PRIMARY KEY (${primaryKey}))`);
  const stored = run(`PRAGMA table_info(${modelName})`).rows.map(({ name }) => name as string);
  for (const field of wanted.filter((name) => !stored.includes(name))) {
    run(`ALTER TABLE ${modelName} ADD COLUMN ${definition(field)} DEFAULT ${fields[field] === 'text' ? "''" : 0}`);
  }
  for (const field of stored.filter((name) => !wanted.includes(name))) {
    run(`ALTER TABLE ${modelName} DROP COLUMN ${field}`);
  }
}

let areTablesMade = false;

export function makeTables(): void {
  areTablesMade = false;
  const { user_version: version } = run('PRAGMA user_version').rows[0] as { user_version: number };
  if (version < currentSchemaVersion) {
    inTransaction(() => {
      const platform = isIOS() ? 'ios' : 'android';
      for (const { schema, ...has } of modelSchemasRegistered) if (has[platform]) bringInLine(schema.name);
      run(`PRAGMA user_version = ${currentSchemaVersion}`);
    });
  }
  areTablesMade = true;
}

/** A device that had no room for them at the start may have some now. */
export function makeMissingTables(): void {
  if (!areTablesMade) attempt(makeTables, 'local database');
}
