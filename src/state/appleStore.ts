import { slice } from './slice';

export type AppleStoreState = Readonly<{
  purchasing: boolean;
  purchased: boolean;
  deferred: boolean;
  product: object | null;
  error: object | null;
}>;

/** The host may read these fields. Nothing changes them: the app follows its purchases in the slice "storeKit". */
export const appleStore = slice<AppleStoreState, Record<never, never>>(
  { purchasing: false, purchased: false, deferred: false, product: null, error: null },
  {},
);
