import { useContext, useState } from 'react';
import { InAppPurchaseContext } from '../commerce/appStore/InAppPurchaseContext';
import { InAppPurchaseProvider } from '../commerce/appStore/InAppPurchaseProvider';
import { Features, isFeatureEnabled } from '../foundation/documents/featureToggles';
import { StartupLoading } from './StartupLoading';
import { StartupStack } from './StartupStack';

/** When the host shows this screen, the switches aren't read yet: what stands around it can't know of the sign-up. */
function PurchasingStack() {
  const isSurrounded = useContext(InAppPurchaseContext).purchaseProduct !== null;
  const [needsProvider] = useState(() => !isSurrounded && isFeatureEnabled(Features.SIGN_UP_SCREEN));
  if (!needsProvider) return <StartupStack />;
  return (
    <InAppPurchaseProvider>
      <StartupStack />
    </InAppPurchaseProvider>
  );
}

/** The spinner until the app has started, then the way in. Android shows that as a screen of its own. */
export function StartupController() {
  const [isLoading, setIsLoading] = useState(true);
  return isLoading ? <StartupLoading showSignIn={() => setIsLoading(false)} /> : <PurchasingStack />;
}
