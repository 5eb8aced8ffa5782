import { loadSqlite } from '../simulator/libraries/op-sqlite';
import { type HostCall, onHostCall } from '../simulator/nativeModules';
import { RealmDatabaseService } from '../src/foundation/storage/database/RealmDatabaseService';
import { prepareAdapters } from './catalogue';

/** For tests of screens over the store: texts, switches and a database are there, and time passes when told to. */
export function prepareScreens() {
  const calls: HostCall[] = [];
  beforeAll(async () => {
    await loadSqlite();
    RealmDatabaseService.initialise();
    await prepareAdapters();
    onHostCall((call) => calls.push(call));
    jest.useFakeTimers();
  });
  return {
    /** What the host was asked for. */
    calls,
    /** The arguments of every call of one host method. */
    callsOf: (name: string) => calls.filter(({ method }) => method === name).map(({ args }) => args),
  };
}
