import { useSyncExternalStore } from 'react';
import type { MenuSelectionMessage } from '../../src/host/contract';
import { onHostCall } from '../nativeModules';

/** What the drawer tells of the chosen section. */
export type Selection = Partial<MenuSelectionMessage>;

let selection: Selection = {};
const listeners = new Set<() => void>();

export function showSection(chosen: Selection): void {
  selection = chosen;
  listeners.forEach((listener) => listener());
}

onHostCall(({ method, args }) => {
  if (method === 'onMenuItemSelected') showSection(args[0] as Selection);
});

export const useSelection = () =>
  useSyncExternalStore(
    (listener) => {
      listeners.add(listener);
      return () => listeners.delete(listener);
    },
    () => selection,
  );
