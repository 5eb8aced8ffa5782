import { slice } from './slice';

/** @public For a service that follows the purchases of one product here. */
export const AppleStoreActionTypes = {
  CONFIRM_PURCHASE: 'appleStore/CONFIRM_PURCHASE',
  TRANSACTION_PURCHASING: 'appleStore/TRANSACTION_PURCHASING',
  TRANSACTION_PURCHASED: 'appleStore/TRANSACTION_PURCHASED',
  TRANSACTION_RESTORED: 'appleStore/TRANSACTION_RESTORED',
  VALIDATED_RECEIPT: 'appleStore/VALIDATED_RECEIPT',
  TRANSACTION_DEFERRED: 'appleStore/TRANSACTION_DEFERRED',
  TRANSACTION_FAILED: 'appleStore/TRANSACTION_FAILED',
  TRANSACTION_RESTORE_FAILED: 'appleStore/TRANSACTION_RESTORE_FAILED',
  TRANSACTION_CLEAR: 'appleStore/TRANSACTION_CLEAR',
} as const;

type PurchaseFailure = Readonly<{ userCancelled?: boolean }>;
export type AppleStoreState = Readonly<{
  purchasing: boolean;
  purchased: boolean;
  deferred: boolean;
  product: object | null;
  error: PurchaseFailure | null;
}>;
const initialState: AppleStoreState = {
  purchasing: false,
  purchased: false,
  deferred: false,
  product: null,
  error: null,
};

const fail = (_: AppleStoreState, { error = null }: { error?: PurchaseFailure | null }) => ({
  purchasing: false,
  error: error?.userCancelled ? null : error,
});

/** The host may read these fields. Nothing in the app changes them: it follows its purchases in the slice "storeKit". */
export const appleStore = slice(initialState, {
  [AppleStoreActionTypes.CONFIRM_PURCHASE]: (_, { product }: { product: object }) => ({ ...initialState, product }),
  [AppleStoreActionTypes.TRANSACTION_PURCHASING]: { purchasing: true },
  [AppleStoreActionTypes.TRANSACTION_PURCHASED]: { deferred: false },
  [AppleStoreActionTypes.TRANSACTION_RESTORED]: { purchasing: true },
  [AppleStoreActionTypes.VALIDATED_RECEIPT]: (_, { error = null }: { error?: PurchaseFailure | null }) => ({
    purchasing: false,
    deferred: false,
    purchased: error === null,
    error,
  }),
  [AppleStoreActionTypes.TRANSACTION_DEFERRED]: { deferred: true },
  [AppleStoreActionTypes.TRANSACTION_FAILED]: fail,
  [AppleStoreActionTypes.TRANSACTION_RESTORE_FAILED]: fail,
  [AppleStoreActionTypes.TRANSACTION_CLEAR]: initialState,
});
