import { inBackground, logObject } from '../foundation/logObject';
import { open, type StepGroup } from '../foundation/steps';
import { isAndroid } from '../host/platform';
import { fetchParentalControlSettings } from '../identity/ParentalControlActions';
import { clearSegment } from '../identity/SegmentationService';
import { setCustomer } from '../identity/UserDetailsActions';
import { getAndUpdateUserDetails } from '../identity/UserDetailsService';
import { handleUserProfile, initialiseSegmentationIdWithToken } from '../identity/UserProfileService';
import { startLightstreamer } from '../notifications/InAppNotificationService';
import { getStore } from '../state/store';
import { emitSignInSuccess } from './SignInEventEmitter';

/** Nobody stays out because the audience segment can't be had. */
export async function loadAudienceSegment(token: string): Promise<void> {
  try {
    await initialiseSegmentationIdWithToken(token);
  } catch (error) {
    logObject(error, 'audience segment');
    clearSegment();
  }
}

/** What follows once the sign-in token is stored. A failure of a step is that of the sign-in. */
export const signInSteps = (token: string, userIdentifier: string): readonly StepGroup[] => [
  { name: 'profile', run: () => handleUserProfile(token, userIdentifier) },
  { name: 'persona, account details, entitlements', run: getAndUpdateUserDetails },
  open('commerce account', 'commerce'),
  { name: 'audience segment', run: () => loadAudienceSegment(token) },
  // The user is in; the rest is not waited for.
  { name: 'customer record', run: () => inBackground(getStore().dispatch(setCustomer({ type: null })), 'customer') },
  { name: 'push channel', run: () => inBackground(startLightstreamer(), 'push channel') },
  open('payment queue', 'commerce'),
  open('watchlist, continue watching', 'mytv'),
  { name: 'parental control settings', run: () => void getStore().dispatch(fetchParentalControlSettings()) },
  { name: 'sign-in event', run: () => isAndroid() && emitSignInSuccess() },
];
