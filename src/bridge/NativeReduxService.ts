import { shallowEqual } from 'react-redux';
import { logObject } from '../foundation/logObject';
import { getPropertyFromObject } from '../foundation/objects';
import type { SelectedState } from '../host/appContract';
import type { SelectorPublication, SubscriptionReceipt } from '../host/contract';
import { host } from '../host/host';
import { getStore, type RootState } from '../state/store';
import { getRegisteredSelectors } from './NativeReduxSelectorRegistry';

/** All subscriptions with the same selector and parameters: one computation and one publication serves them. */
type Group = { selector: (state: RootState) => unknown; published: unknown; ids: number[] };

function createService() {
  const groups = new Map<string, Group>();
  let lastId = 0;

  function publishChanges() {
    const state = getStore().getState();
    const changes: SelectorPublication[] = [];
    for (const group of groups.values()) {
      const result = group.selector(state);
      // Nearly always the same: most changes are of no interest to the host.
      if (result === group.published || shallowEqual(group.published, result)) continue;
      group.published = result;
      changes.push({ subscriptionIdList: [...group.ids], state: result });
    }
    if (changes.length === 0) return;
    try {
      host.RNRedux.publish(changes.sort((a, b) => a.subscriptionIdList[0]! - b.subscriptionIdList[0]!));
    } catch (error) {
      // It would reach whoever has changed the store, and keep the other followers from hearing of it.
      logObject(error, 'state for the host');
    }
  }

  return {
    end: getStore().subscribe(publishChanges),

    subscribe(key: keyof SelectedState, parameters?: unknown): SubscriptionReceipt {
      const createSelector = getPropertyFromObject(getRegisteredSelectors(), key);
      if (!createSelector) {
        const message = `Selector '${key}' doesn't exist. Add it to NativeReduxSelectorRegistry.`;
        // Of an error, the log has the name only.
        throw Object.assign(new Error(message), { name: `No selector ${key}` });
      }
      const groupKey = `${key}(${JSON.stringify(parameters) ?? ''})`;
      const selector = groups.get(groupKey)?.selector ?? createSelector(parameters);
      const initialState = selector(getStore().getState());
      const group = groups.get(groupKey) ?? { selector, published: initialState, ids: [] };
      groups.set(groupKey, group);
      group.ids.push(++lastId);
      return { subscriptionId: lastId, initialState };
    },

    unsubscribe(subscriptionId: number) {
      for (const [key, group] of groups) {
        group.ids = group.ids.filter((id) => id !== subscriptionId);
        if (group.ids.length === 0) groups.delete(key);
      }
    },
  };
}

let instance: ReturnType<typeof createService> | undefined;

/** The host's subscriptions to the store, from its first call until it ends them all. */
export const NativeReduxService = {
  getInstance: () => (instance ??= createService()),
  clearInstance() {
    instance?.end();
    instance = undefined;
  },
};
