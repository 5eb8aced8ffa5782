import { forgetConnections, storeDatabases } from './libraries/op-sqlite';
import { copyStorage, restoreStorage } from './storage';

/** All that the device keeps at this moment. */
export function copyDevice(): string {
  storeDatabases();
  return copyStorage();
}

/** Puts the device back to that moment, for an app that is loaded next. */
export function restoreDevice(copy: string): void {
  forgetConnections();
  restoreStorage(copy);
}
