import { type ReactNode, useState } from 'react';
import { SafeAreaProvider } from 'react-native-safe-area-context';
import { Provider } from 'react-redux';
import { InAppPurchaseProvider } from '../commerce/appStore/InAppPurchaseProvider';
import { Features, isFeatureEnabled } from '../foundation/documents/featureToggles';
import { ServiceLocator, ServiceTokens } from '../foundation/ServiceLocator';
import { isIOS } from '../host/platform';
import { getStore } from '../state/store';

/** Off until there is a configuration: the screens of the start are shown before. */
const canBuyPasses = () => ServiceLocator.has(ServiceTokens.CONFIG) && isFeatureEnabled(Features.SIGN_UP_SCREEN);

/** Stands around every screen that the host shows. On Android the screens bring the store themselves. */
export function Root({ children }: { children: ReactNode }) {
  // A screen keeps what it began with: another frame around it would lose all that was typed.
  const [hasPurchases] = useState(() => isIOS() && canBuyPasses());
  const screen = (
    <SafeAreaProvider>
      {hasPurchases ? <InAppPurchaseProvider>{children}</InAppPurchaseProvider> : children}
    </SafeAreaProvider>
  );
  return isIOS() ? <Provider store={getStore()}>{screen}</Provider> : screen;
}
