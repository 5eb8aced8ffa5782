import { Features, isFeatureEnabled } from '../foundation/documents/featureToggles';
import { attempt } from '../foundation/logObject';
import { host } from '../host/host';
import { isIOS } from '../host/platform';
import { ViewHelper } from '../ui/ViewHelper';

let listeners: (() => void)[] = [];

/** Tells whoever follows it that somebody is signed in, once the work of the moment is done. */
export function emitSignInSuccess(): void {
  for (const tell of listeners) setTimeout(() => attempt(tell, 'sign-in listener'));
}
/** @public For what has to follow each sign-in, the host's own too. */
export const subscribeToSignInSuccess = (callback: () => void): void => void listeners.push(callback);
/** @public Nobody follows it any more. */
export const clearSignInSuccessListeners = (): void => void (listeners = []);

/** iOS: tells the host that somebody is signed in, which leaves the onboarding for the app. */
export const onSuccessfulSignIn = (): void => host.RNSignInCommunicator.onSignInSuccess();

/** Leaves the onboarding for the app, on either platform. */
export function enterApp(): void {
  if (isIOS()) onSuccessfulSignIn();
  else if (isFeatureEnabled(Features.SIGN_IN_UPFRONT)) host.RNInitialisation.launchApp(true, null, null);
  else ViewHelper.finishWithFlag(true);
}
