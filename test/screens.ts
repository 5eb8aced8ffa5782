import { act, userEvent } from '@testing-library/react-native';
import { loadSqlite } from '../simulator/libraries/op-sqlite';
import { type HostCall, onHostCall } from '../simulator/nativeModules';
import { RealmDatabaseService } from '../src/foundation/storage/database/RealmDatabaseService';
import { prepareAdapters } from './catalogue';

/** Time passes, and the screen follows. */
export const wait = (milliseconds = 0) => act(() => jest.advanceTimersByTimeAsync(milliseconds));

/** Presses what a finger meets. `fireEvent` also finds the handler of a component around it. */
export const user = userEvent.setup({ advanceTimers: jest.advanceTimersByTime });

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
