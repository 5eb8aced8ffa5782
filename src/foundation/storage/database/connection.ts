import { type DB, open } from '@op-engineering/op-sqlite';

export type SqlValue = string | number;

let connection: DB | undefined;

/** What SQLite has said of a file that it can't read. Other errors can hold the same words, but from a caller's text. */
let complaint: unknown;
export const isAboutBrokenFile = (error: unknown): boolean => error === complaint;

/** One connection stays open, since opening costs more than most operations. It sees what the host writes. */
export function run(sql: string, values: SqlValue[] = []) {
  try {
    if (!connection) {
      connection = open({ name: 'app.sqlite' });
      // The host may be writing just now.
      connection.executeSync('PRAGMA busy_timeout = 2000');
    }
    return connection.executeSync(sql, values);
  } catch (error) {
    if (/malformed|not a database/.test(String(error))) complaint = error;
    throw error;
  }
}

export function deleteFile(): void {
  connection!.delete();
  connection = undefined;
}

/**
 * Before it deletes, SQLite writes down what was there. On a full device it can only do so in memory, and the last user's
 * rows would stay for the next.
 */
export function deleteRows(source: string, values: SqlValue[]): void {
  const deletion = `DELETE FROM ${source}`;
  try {
    run(deletion, values);
  } catch (error) {
    if (!/full/.test(String(error))) throw error;
    run('PRAGMA journal_mode = MEMORY');
    try {
      run(deletion, values);
    } finally {
      run('PRAGMA journal_mode = DELETE');
    }
  }
}

export function inTransaction(work: () => void): void {
  run('BEGIN IMMEDIATE');
  try {
    work();
    run('COMMIT');
  } catch (error) {
    try {
      run('ROLLBACK');
    } catch {
      // After some errors SQLite has rolled back by itself.
    }
    throw error;
  }
}
