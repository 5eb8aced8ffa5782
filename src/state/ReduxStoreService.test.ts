import type { Store } from 'redux';
import { appleStore, AppleStoreActionTypes as types, type AppleStoreState } from './appleStore';
import { ReduxStoreService } from './ReduxStoreService';

type Dispatch = (action: object | ((dispatch: Dispatch, getState: () => object) => unknown)) => unknown;

test("a store of one's own has the foundation's slices, its own and asynchronous actions", () => {
  const count = (state = 0, { type }: { type: string }) => (type === 'ADD' ? state + 1 : state);
  const service = new ReduxStoreService<Store>({
    reducers: { count, appleStore: () => 'replaced' },
    initialState: { count: 5 },
  });
  const dispatch = service.getStore().dispatch as Dispatch;
  dispatch({ type: 'ADD' });
  expect(dispatch((_, getState) => getState())).toEqual({
    featureToggles: null,
    startupServiceStatus: { initialised: false, initialising: false, nativeInitialised: false },
    appleStore: 'replaced',
    count: 6,
  });
  expect(new ReduxStoreService<Store>().getStore()).not.toBe(service.getStore());
});

const initial = appleStore(undefined, { type: '' });
const failure = { userCancelled: false };

test.each<[string, NonNullable<typeof appleStore.known>[], Partial<AppleStoreState>]>([
  [
    'a receipt that holds ends the purchase',
    [{ type: types.TRANSACTION_PURCHASING }, { type: types.VALIDATED_RECEIPT, error: null }],
    { purchased: true },
  ],
  ['one that is refused leaves its reason', [{ type: types.VALIDATED_RECEIPT, error: failure }], { error: failure }],
  [
    'who changes his mind has met no failure',
    [
      { type: types.TRANSACTION_FAILED, error: failure },
      { type: types.TRANSACTION_FAILED, error: { userCancelled: true } },
    ],
    {},
  ],
  [
    'the next purchase begins anew',
    [
      { type: types.TRANSACTION_DEFERRED },
      { type: types.TRANSACTION_FAILED, error: failure },
      { type: types.CONFIRM_PURCHASE, product: {} },
    ],
    { product: {} },
  ],
])('%s', (_, actions, expected) => expect(actions.reduce(appleStore, initial)).toEqual({ ...initial, ...expected }));
