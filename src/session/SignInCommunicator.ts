import { Features, isFeatureEnabled } from '../foundation/documents/featureToggles';
import { host } from '../host/host';
import { isIOS } from '../host/platform';
import { ViewHelper } from '../ui/ViewHelper';

/** iOS: tells the host that somebody is signed in, which leaves the onboarding for the app. */
export const onSuccessfulSignIn = (): void => host.RNSignInCommunicator.onSignInSuccess();

/** Leaves the onboarding for the app, on either platform. */
export function enterApp(): void {
  if (isIOS()) onSuccessfulSignIn();
  else if (isFeatureEnabled(Features.SIGN_IN_UPFRONT)) host.RNInitialisation.launchApp(true, null, null);
  else ViewHelper.finishWithFlag(true);
}
