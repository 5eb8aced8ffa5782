import { Features, isFeatureEnabled } from '../foundation/documents/featureToggles';
import { attempt } from '../foundation/logObject';
import type { AppScreens } from '../host/appContract';
import type { HostScreen } from '../host/contract';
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
/** @public Ends all these subscriptions. */
export const clearSignInSuccessListeners = (): void => void (listeners = []);

/** iOS: tells the host that somebody is signed in, which leaves the onboarding for the app. */
export const onSuccessfulSignIn = (): void => host.RNSignInCommunicator.onSignInSuccess();

/** Leaves the onboarding for the app, on either platform, and for the page that somebody was on his way to. */
export function enterApp({ destination, origin = null, section }: AppScreens['StartupStack'] = {}): void {
  if (isIOS()) return onSuccessfulSignIn();
  if (isFeatureEnabled(Features.SIGN_IN_UPFRONT)) return host.RNInitialisation.launchApp(true, null, null);
  ViewHelper.finishWithFlag(true);
  if (destination) ViewHelper.startScreen(destination as HostScreen, origin, { section });
}
