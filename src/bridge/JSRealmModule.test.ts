import { loadSqlite } from '../../simulator/libraries/op-sqlite';
import { onHostCall } from '../../simulator/nativeModules';
import { RealmDatabaseService } from '../foundation/storage/database/RealmDatabaseService';
import { JSRealmModule } from './JSRealmModule';

const answers: unknown[] = [];
onHostCall(({ module, method, args }) => module === 'RNRealm' && answers.push([method, ...args]));

test('the host keeps, finds and deletes rows, and hears why it can not', async () => {
  await loadSqlite();
  RealmDatabaseService.initialise();
  const table = 'ArrivingContentNotification';
  const row = { contentId: 'series "A"' };
  JSRealmModule.insert('1', row, table);
  JSRealmModule.insert('2', null, table);
  JSRealmModule.query('3', '', table);
  JSRealmModule.delete('4', 'contentId == "series \\"A\\""', table);
  JSRealmModule.query('5', '', table);
  JSRealmModule.query('6', 'DROP TABLE', table);
  JSRealmModule.insert('7', row, 'Nothing' as typeof table);
  expect(answers).toEqual([
    ['didInsert', '1', row, table],
    ['didInsert', '2', null, table],
    ['didFetch', '3', [row], table],
    ['didDelete', '4', table],
    ['didFetch', '5', [], table],
    ['didFail', '6', expect.objectContaining({ message: 'Unreadable predicate at character 0' }), table],
    ['didFail', '7', expect.objectContaining({ message: 'Unknown table Nothing' }), 'Nothing'],
  ]);
});
