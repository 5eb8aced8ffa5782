import type { CaptchaPayload, SignInResult } from '../../identity/sign-in/CaptchaUtil';
import type { SirenEntity } from '../../identity/client/sirenUtils';
import { classifySignInResponse, classifySignUpResponse } from '../../identity/sign-in/SignInResponseIdentifier';
import {
  SIGN_IN_RESPONSE_STATUS,
  SIGN_UP_RESPONSE_STATUS,
  UI_NOTIFIABLE_ERRORS,
  type UiNotifiableError,
} from '../../identity/sign-in/SignInServiceConstants';
import { asFailure } from '../../identity/failures';
import { buildCaptchaPayload, signIn } from '../../session/SignInService';
import { clearSignUpData } from '../../state/signUp';
import { onErrorSignUp, setCaptchaDetails, signUpInProgress, signUpSuccess } from '../../state/signUpStatus';
import type { Thunk } from '../../state/store';
import { signUp, type SignUpDetailsRecord } from './SignUpService';

const { EMAIL_IN_USE, EMAIL_INVALID, MALFORMED_RESONSE, UNKNOWN_ERROR } = UI_NOTIFIABLE_ERRORS;
const { INVALID_CREDENTIALS_CLIENT_LOADED_RULES, INVALID_CREDENTIALS_SERVER_REJECTION } = UI_NOTIFIABLE_ERRORS;
const SIGN_UP = SIGN_UP_RESPONSE_STATUS;

/**
 * The account that was created and not signed in to yet: the next attempt for it signs in. Where that asks for a
 * captcha, its answer goes on with the very same sign-in. It holds the password, and stays out of the store for it.
 */
let created: { email: string; captcha?: CaptchaPayload } | undefined;

/** The address whose last attempt had no clear answer. When it is in use by then, the account can be that attempt's. */
let unanswered: string | undefined;

/** Whoever leaves the sign-up leaves no password behind. */
export const forgetCaptcha = (): void => {
  if (created) created.captcha = undefined;
};

/** `isRetry`: the answer to the last captcha was wrong. */
type CaptchaRequest = { captcha: CaptchaPayload; isRetry: boolean };
export type SignUpOutcome = CaptchaRequest | { error: UiNotifiableError } | 'signed in';

async function askFor(captcha: Promise<CaptchaPayload | undefined>, isRetry: boolean): Promise<SignUpOutcome> {
  const payload = await captcha.catch(() => undefined);
  return payload ? { captcha: payload, isRetry } : { error: MALFORMED_RESONSE };
}

async function createAccount(details: SignUpDetailsRecord): Promise<SignUpOutcome | 'created'> {
  try {
    const status = classifySignUpResponse(await signUp(details));
    if (status === SIGN_UP.SUCCESS) return 'created';
    unanswered = details.email;
    return { error: status === SIGN_UP.FAILURE ? UNKNOWN_ERROR : MALFORMED_RESONSE };
  } catch (failure) {
    const status = classifySignUpResponse(failure);
    if (status === SIGN_UP.CAPTCHA) {
      const form = asFailure(failure).response?.body as SirenEntity;
      return askFor(buildCaptchaPayload(null, form), details.captchaId !== null);
    }
    if (status === SIGN_UP.EMAIL_IN_USE) return details.email === unanswered ? 'created' : { error: EMAIL_IN_USE };
    if (status === SIGN_UP.EMAIL_INVALID) return { error: EMAIL_INVALID };
    unanswered = details.email;
    return { error: MALFORMED_RESONSE };
  }
}

async function signInToAccount({ email, password, captcha }: SignUpDetailsRecord): Promise<SignUpOutcome> {
  const credentials = { userIdentifier: email, password };
  // A captcha of the account's creation says nothing here.
  const answer = captcha !== null && created?.captcha?.captchaRequest;
  try {
    const { status, payload }: SignInResult = answer ? await answer(captcha) : await signIn(credentials);
    if (status === SIGN_IN_RESPONSE_STATUS.SUCCESS) return 'signed in';
    return payload ? { captcha: payload, isRetry: false } : { error: MALFORMED_RESONSE };
  } catch (failure) {
    if (classifySignInResponse(failure) === SIGN_IN_RESPONSE_STATUS.CAPTCHA_REQUEST) {
      return askFor(buildCaptchaPayload(credentials, failure as SirenEntity), Boolean(answer));
    }
    // With another password than the account was created with, only the sign-in screen leads on.
    const isRefused =
      failure === INVALID_CREDENTIALS_SERVER_REJECTION || failure === INVALID_CREDENTIALS_CLIENT_LOADED_RULES;
    return { error: isRefused ? EMAIL_IN_USE : MALFORMED_RESONSE };
  }
}

/** Creates the account and signs in to it. Never fails. The store keeps the outcome, for whoever comes back. */
export const signUpUser =
  (details: SignUpDetailsRecord): Thunk<Promise<SignUpOutcome>> =>
  async (dispatch) => {
    dispatch(signUpInProgress());
    let outcome = created?.email === details.email ? 'created' : await createAccount(details);
    if (outcome === 'created') {
      if (created?.email !== details.email) created = { email: details.email };
      outcome = await signInToAccount(details);
      if (created) created.captcha = typeof outcome === 'object' && 'captcha' in outcome ? outcome.captcha : undefined;
    }
    if (outcome === 'signed in') {
      created = undefined;
      // The sign-in has read the address until now.
      dispatch(signUpSuccess());
      dispatch(clearSignUpData());
    } else if ('captcha' in outcome) {
      dispatch(setCaptchaDetails(outcome.captcha));
    } else {
      dispatch(onErrorSignUp(outcome.error));
    }
    return outcome;
  };

/** Puts another captcha in place of the one asked for. Fails where there is none to be had; the old one stays then. */
export const refreshCaptcha = (): Thunk<Promise<void>> => async (dispatch, getState) => {
  const refresh = getState().signUpStatus.refreshCaptcha;
  if (!refresh) throw new Error('No captcha is asked for');
  const captcha = (await refresh()) as CaptchaPayload;
  if (created?.captcha) created.captcha = captcha;
  dispatch(setCaptchaDetails(captcha));
};
