import type { PropsWithChildren } from 'react';
import { InAppPurchaseContext } from './InAppPurchaseContext';
import { useStoreKit } from './useStoreKit';

export const InAppPurchaseProvider = ({ children }: PropsWithChildren) => (
  <InAppPurchaseContext value={useStoreKit()}>{children}</InAppPurchaseContext>
);
