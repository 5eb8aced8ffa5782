/*
 * Holds the state of the captcha dialog and sends its answers. A caller passes a captcha to show,
 * and a submitted answer goes to the captchaRequest of the current payload. Success goes to
 * onResult; failure is sorted by handleCaptchaError, which puts a new captcha in place or shows an
 * error.
 */
import { useState } from 'react';
import { Analytics } from '../../foundation/analytics/Analytics';
import { AnalyticsConstants } from '../../foundation/analytics/AnalyticsConstants';
import type { SirenEntity } from '../../identity/client/sirenUtils';
import type { CaptchaPayload, SignInResult } from '../../identity/sign-in/CaptchaUtil';
import { showErrorMessage } from '../../identity/sign-in/showErrorMessage';
import { classifySignInResponse } from '../../identity/sign-in/SignInResponseIdentifier';
import { SIGN_IN_RESPONSE_STATUS, UI_NOTIFIABLE_ERRORS } from '../../identity/sign-in/SignInServiceConstants';
import { getLabel } from '../../labels/getLabel';
import { buildCaptchaPayload } from '../../session/SignInService';
import { alert } from '../../ui/AlertUtil';
import { useSingleFlight } from '../useSingleFlight';
import { trackSignIn } from './signInTracking';

const { ERRORS, TRACK_ACTIONS } = AnalyticsConstants;
const { MALFORMED_CAPTCHA_RESPONSE, INVALID_CREDENTIALS_CLIENT_LOADED_RULES } = UI_NOTIFIABLE_ERRORS;
const { CAPTCHA_REQUEST, CREDENTIALS_REQUEST } = SIGN_IN_RESPONSE_STATUS;

/** The captcha that a sign-in asks for. `onResult` gets what the sign-in says to its answer: that can be the next captcha. */
export function useSignInCaptcha(onResult: (result: SignInResult) => void) {
  const [payload, setPayload] = useState<CaptchaPayload>();
  const [isVisible, setIsVisible] = useState(false);
  // Answers and refreshes both run through this one, so its flag covers either. Only answers also
  // run through answerOnce, which is how isAnswered tells an answer under way from a mere refresh.
  const [loadingCaptchaResponse, attempt] = useSingleFlight();
  const [isAnswered, answerOnce] = useSingleFlight();
  // The payload stays, so hiding alone doesn't discard the captcha.
  const hide = () => setIsVisible(false);

  // A failure that carries a new captcha keeps the dialog open. Any other is shown as an error,
  // with hide handed along; rejected credentials get the message of their own instead of the raw
  // failure.
  async function handleCaptchaError(failure: unknown) {
    const status = classifySignInResponse(failure);
    if (status === CAPTCHA_REQUEST) {
      trackSignIn(TRACK_ACTIONS.LOGIN_CAPTCHA_ERROR, true, { errors: ERRORS.INVALID_CAPTCHA });
      try {
        // The next captcha comes from the failure, but the credentials come from the payload it
        // replaces.
        setPayload(await buildCaptchaPayload(payload?.userCredentials, failure as SirenEntity));
      } catch (error) {
        // The old payload is still set here, and the dialog stays as it is.
        return showErrorMessage(error);
      }
      const { errorCode, errorMsg = '' } = INVALID_CREDENTIALS_CLIENT_LOADED_RULES;
      return alert(getLabel('captcha.invalid'), getLabel('captcha.try_again'), [getLabel('captcha.ok')], false, () =>
        Analytics.trackInfoError(errorCode, errorMsg),
      );
    }
    const mustStartAnew = status === CREDENTIALS_REQUEST;
    if (mustStartAnew) trackSignIn(TRACK_ACTIONS.LOGIN_ERROR, true, { errors: ERRORS.INVALID_CAPTCHA_LOGIN });
    showErrorMessage(mustStartAnew ? INVALID_CREDENTIALS_CLIENT_LOADED_RULES : failure, hide);
  }

  async function authenticateCaptcha(answer: string) {
    // Without a request function there is nothing to send the answer with, so onResult isn't
    // called.
    if (!payload?.captchaRequest) return showErrorMessage(MALFORMED_CAPTCHA_RESPONSE);
    try {
      // As onResult is called within the try, an error it throws at once is handled like a failed
      // answer.
      onResult(await payload.captchaRequest(answer));
    } catch (failure) {
      await handleCaptchaError(failure);
    }
  }

  return {
    payload,
    isVisible,
    loadingCaptchaResponse,
    /** The answer may be signing somebody in. */
    isAnswered,
    show(captcha: CaptchaPayload) {
      setPayload(captcha);
      setIsVisible(true);
    },
    hide,
    onCaptchaSubmitPress: (answer: string) => attempt(() => answerOnce(() => authenticateCaptcha(answer))),
    /** A captcha that can't be had leaves the old one. */
    refreshCaptcha: () =>
      void attempt(async () => payload && setPayload(await payload.refreshCaptcha())).catch(() => undefined),
  };
}
