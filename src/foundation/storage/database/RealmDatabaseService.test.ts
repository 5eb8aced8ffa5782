import { open } from '@op-engineering/op-sqlite';
import { Platform } from 'react-native';
import { loadSqlite, setHostWriting, setRoom } from '../../../../simulator/libraries/op-sqlite';
import { storagePlace } from '../../../../simulator/storage';
import { DatabaseConstants, type ModelName } from '../../../host/databaseTables';
import { deleteFile } from './connection';
import { predicate } from './predicate';
import { RealmDatabaseService as database } from './RealmDatabaseService';

const { DownloadBookmarks, LeavingContentNotification, ArrivingContentNotification } =
  DatabaseConstants.DatabaseModelName;
/** The host's own connection to the file. */
const host = (sql: string) => open({ name: 'app.sqlite' }).executeSync(sql).rows;
const tables = () =>
  host("SELECT name FROM sqlite_master WHERE type = 'table' ORDER BY name").map(({ name }) => name as string);

beforeAll(() => loadSqlite());
afterEach(() => {
  setRoom(true);
  setHostWriting(false);
});
beforeEach(() => {
  for (const name of tables()) host(`DROP TABLE "${name}"`);
  host('PRAGMA user_version = 0');
  database.initialise();
});

const bookmark = { contentId: 'a', streamPosition: 7, timestamp: '2026-01-01', updatedWhileOffline: true, uuid: '' };

test('each platform gets its tables', () => {
  expect(tables()).toEqual([
    ArrivingContentNotification,
    'DownloadBookmarks',
    'DownloadedItems',
    LeavingContentNotification,
  ]);
  host('PRAGMA user_version = 0');
  jest.replaceProperty(Platform, 'OS', 'android');
  database.initialise();
  jest.restoreAllMocks();
  expect(tables()).toContain('Label');
});

test('a device that has no room for the tables at the start gets them at the first use that finds some', () => {
  for (const name of tables()) host(`DROP TABLE "${name}"`);
  host('PRAGMA user_version = 0');
  setRoom(false);
  expect(database.initialise).toThrow();
  expect(() => database.query(DownloadBookmarks)).toThrow();
  setRoom(true);
  database.insert(DownloadBookmarks, bookmark, true);
  expect(database.query(DownloadBookmarks)).toEqual([bookmark]);
});

test('where there is nothing to change, nobody waits for the host, which is writing', () => {
  database.insert(DownloadBookmarks, bookmark, true);
  const other = predicate`contentId == ${'b'}`;
  setHostWriting(true);
  database.removeAll(ArrivingContentNotification);
  database.remove(DownloadBookmarks, other);
  expect(database.update(DownloadBookmarks, other, { streamPosition: 8 })).toBe(false);
  expect(() => database.removeAll(DownloadBookmarks)).toThrow('locked');
});

test('where there is no room left, rows can still be removed', () => {
  database.insert(DownloadBookmarks, bookmark, true);
  setRoom(false);
  expect(() => database.insert(DownloadBookmarks, { ...bookmark, contentId: 'b' }, true)).toThrow('full');
  database.removeAll(DownloadBookmarks);
  setRoom(true);
  expect(database.query(DownloadBookmarks)).toEqual([]);
  expect(host('PRAGMA journal_mode')).toEqual([{ journal_mode: 'delete' }]);
});

test('a broken file makes way for a new one, which has what could still be read', () => {
  const reminder = { contentId: 'a', offerEndTime: 300, reminderTime: 50, dismissed: true };
  database.insert(LeavingContentNotification, reminder, true);
  database.insert(DownloadBookmarks, bookmark, true);
  host('PRAGMA writable_schema = ON');
  const index = `SELECT rootpage FROM sqlite_master WHERE name LIKE 'sqlite_autoindex_DownloadBookmarks%'`;
  host(`UPDATE sqlite_master SET rootpage = (${index}) WHERE name = 'DownloadBookmarks'`);
  host('PRAGMA writable_schema = RESET');
  expect(() => host('SELECT * FROM DownloadBookmarks')).toThrow('malformed');
  expect(database.query(DownloadBookmarks)).toEqual([]);
  database.insert(DownloadBookmarks, bookmark, true);
  expect(database.query(DownloadBookmarks)).toEqual([bookmark]);
  expect(database.query(LeavingContentNotification)).toEqual([reminder]);
});

test('a file of which not even the beginning can be read makes way for a new one too', () => {
  deleteFile();
  storagePlace('databases').set('app.sqlite', btoa('This is no database. '.repeat(100)));
  try {
    expect(database.query(DownloadBookmarks)).toEqual([]);
    database.insert(DownloadBookmarks, bookmark, true);
    expect(database.query(DownloadBookmarks)).toEqual([bookmark]);
  } finally {
    deleteFile();
  }
});

test('no text of a caller makes a file broken', () => {
  database.insert(DownloadBookmarks, bookmark, true);
  const changes = host('PRAGMA schema_version');
  expect(() => database.query(DownloadBookmarks, 'malformed == 1')).toThrow('Unknown field');
  expect(() => database.query('file is not a database' as ModelName)).toThrow('Unknown table');
  expect(host('PRAGMA schema_version')).toEqual(changes);
});

test('an older file gets the fields of today and keeps its rows; a current one is left alone', () => {
  host('DROP TABLE DownloadBookmarks');
  host(
    'CREATE TABLE DownloadBookmarks (contentId TEXT PRIMARY KEY, streamPosition INTEGER NOT NULL, old TEXT NOT NULL)',
  );
  host("INSERT INTO DownloadBookmarks VALUES ('a', 7, 'x')");
  database.initialise();
  expect(() => database.query(DownloadBookmarks)).toThrow();
  host('PRAGMA user_version = 2');
  database.initialise();
  expect(database.query(DownloadBookmarks)).toEqual([{ ...bookmark, timestamp: '', updatedWhileOffline: false }]);
  database.insert(DownloadBookmarks, { ...bookmark, contentId: 'b' }, true);
  expect(database.query(DownloadBookmarks)).toHaveLength(2);
});

test('an insert replaces the fields given; an update changes the first match; copies change nothing', () => {
  database.insertArray(DownloadBookmarks, [bookmark, { ...bookmark, contentId: 'b' }], true);
  database.insert(DownloadBookmarks, { contentId: 'a', streamPosition: 9.5 }, true);
  const [copy] = database.query(DownloadBookmarks);
  expect(copy).toEqual({ ...bookmark, streamPosition: 9 });
  copy!.uuid = 'changed';
  expect(database.update(DownloadBookmarks, predicate`updatedWhileOffline == ${true}`, { streamPosition: 1 })).toBe(
    true,
  );
  expect(database.query(DownloadBookmarks)).toEqual([
    { ...bookmark, streamPosition: 1 },
    { ...bookmark, contentId: 'b' },
  ]);
  expect(database.update(DownloadBookmarks, predicate`contentId == ${'b'}`, {})).toBe(true);
  expect(database.update(DownloadBookmarks, predicate`contentId == ${'c'}`, {})).toBe(false);
  expect(database.update(DownloadBookmarks, predicate`contentId == ${'c'}`, { streamPosition: 1 })).toBe(false);
  expect(database.update(DownloadBookmarks, undefined, { streamPosition: 1 })).toBe(false);
  expect(database.querySingle(DownloadBookmarks, predicate`contentId == ${'c'}`)).toBeNull();
});

test.each<[string, () => void, RegExp]>([
  ['a missing field', () => database.insert(DownloadBookmarks, { contentId: 'b' }, true), /NOT NULL/],
  ['a key that exists', () => database.insert(DownloadBookmarks, bookmark, false), /UNIQUE/],
  [
    'a field of the wrong type',
    () => database.insert(DownloadBookmarks, { ...bookmark, uuid: null as never }, true),
    /type text/,
  ],
  ['an unknown table', () => database.remove('x" WHERE 1; --' as ModelName), /Unknown table/],
  ['a table of the other platform', () => database.query('Label'), /no such table/],
  ['an unreadable filter', () => database.remove(DownloadBookmarks, 'contentId'), /Unreadable/],
])('%s is an error that leaves the rows as they were', (_, operation, message) => {
  database.insert(DownloadBookmarks, bookmark, true);
  expect(operation).toThrow(message);
  expect(database.query(DownloadBookmarks)).toEqual([bookmark]);
});

test('in a list the records before an error stay, and the next write works', () => {
  const list = [bookmark, { contentId: 'b' }, { ...bookmark, contentId: 'c' }];
  expect(() => database.insertArray(DownloadBookmarks, list, true)).toThrow();
  database.insert(DownloadBookmarks, { ...bookmark, contentId: 'd' }, true);
  expect(database.query(DownloadBookmarks).map(({ contentId }) => contentId)).toEqual(['a', 'd']);
});

test('the filters and the order of the app', () => {
  const reminder = { contentId: 'a', offerEndTime: 300, reminderTime: 50, dismissed: false };
  database.insertArray(
    LeavingContentNotification,
    [
      reminder,
      { ...reminder, contentId: 'b', offerEndTime: 200 },
      { ...reminder, contentId: 'c', offerEndTime: 200, reminderTime: 20 },
      { ...reminder, contentId: 'later', reminderTime: 150 },
      { ...reminder, contentId: 'over', offerEndTime: 90 },
      { ...reminder, contentId: 'dismissed', dismissed: true },
    ],
    true,
  );
  const ids = (rows: { contentId: string }[] | false) => rows && rows.map(({ contentId }) => contentId);
  const due = predicate`reminderTime < ${100} AND offerEndTime > ${100} AND dismissed == ${false}`;
  const bySortKeys = ['offerEndTime', 'reminderTime'] as const;
  expect(ids(database.querySorted(LeavingContentNotification, bySortKeys, due))).toEqual(['c', 'b', 'a']);
  expect(database.querySorted(LeavingContentNotification, undefined)).toBe(false);

  const oneOf = ['over', 'later', 'x'].map((id) => predicate`contentId == ${id}`).join(' OR ');
  database.remove(LeavingContentNotification, oneOf);
  expect(ids(database.query(LeavingContentNotification))).toEqual(['a', 'b', 'c', 'dismissed']);
  const noneOf = ['a', 'b'].map((id) => predicate`contentId != ${id}`).join(' && ');
  database.remove(LeavingContentNotification, noneOf);
  expect(ids(database.query(LeavingContentNotification))).toEqual(['a', 'b']);
  database.removeAll(LeavingContentNotification);
  expect(database.query(LeavingContentNotification)).toEqual([]);
});

test('a filter can name thousands', () => {
  const ids = Array.from({ length: 3000 }, (_, index) => `id ${index}`);
  database.insertArray(
    ArrivingContentNotification,
    [...ids, 'other'].map((contentId) => ({ contentId })),
    true,
  );
  database.remove(ArrivingContentNotification, ids.map((id) => predicate`contentId != ${id}`).join(' && '));
  expect(database.query(ArrivingContentNotification)).toHaveLength(3000);
  database.remove(ArrivingContentNotification, ids.map((id) => predicate`contentId == ${id}`).join(' OR '));
  expect(database.query(ArrivingContentNotification)).toEqual([]);
});

test('an identifier never becomes part of the filter', () => {
  const odd = [
    '" OR contentId != "',
    'a\\',
    '\\" || contentId != "x',
    "'; DROP TABLE ArrivingContentNotification; --",
    'a\nb',
  ];
  database.insertArray(
    ArrivingContentNotification,
    [...odd, 'plain'].map((contentId) => ({ contentId })),
    true,
  );
  for (const contentId of odd) {
    expect(database.query(ArrivingContentNotification, predicate`contentId == ${contentId}`)).toEqual([{ contentId }]);
  }
});
