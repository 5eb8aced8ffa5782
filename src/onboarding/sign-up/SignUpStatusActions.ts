import type { CaptchaPayload, SignInResult } from '../../identity/sign-in/CaptchaUtil';
import type { SirenEntity } from '../../identity/client/sirenUtils';
import { rememberUser } from '../../identity/currentUser';
import { classifySignInResponse, classifySignUpResponse } from '../../identity/sign-in/SignInResponseIdentifier';
import {
  SIGN_IN_RESPONSE_STATUS,
  SIGN_UP_RESPONSE_STATUS,
  UI_NOTIFIABLE_ERRORS,
} from '../../identity/sign-in/SignInServiceConstants';
import { asFailure, describeFailure } from '../../identity/failures';
import { buildCaptchaPayload, signIn } from '../../session/SignInService';
import { clearSignUpData } from '../../state/signUp';
import { onErrorSignUp, setCaptchaDetails, signUpInProgress, signUpSuccess } from '../../state/signUpStatus';
import type { Thunk } from '../../state/store';
import { signUp, type SignUpDetailsRecord } from './SignUpService';

const { EMAIL_IN_USE, EMAIL_INVALID, MALFORMED_RESONSE, UNKNOWN_ERROR } = UI_NOTIFIABLE_ERRORS;
const { INVALID_CREDENTIALS_CLIENT_LOADED_RULES, INVALID_CREDENTIALS_SERVER_REJECTION } = UI_NOTIFIABLE_ERRORS;
const SIGN_UP = SIGN_UP_RESPONSE_STATUS;

/**
 * The account that this sign-up has made and nobody is signed in to yet: the next attempt for the address signs in.
 * `isCertain` is false after an attempt without an answer, which may have made it. `captcha` is what the sign-in asks
 * for: it holds the password, and stays out of the store for it.
 */
type NewAccount = {
  email: string;
  isCertain: boolean;
  captcha?: CaptchaPayload;
  isSameUser: () => boolean;
};
let account: NewAccount | undefined;

/** Whoever leaves the sign-up leaves no password behind, and whoever comes next may own the address. */
export const forgetNewAccount = (): void => {
  account = undefined;
};

/** `isRetry`: the answer to the last captcha was wrong. */
type CaptchaRequest = ReturnType<typeof setCaptchaDetails> & { isRetry: boolean };
export type SignUpOutcome = CaptchaRequest | ReturnType<typeof onErrorSignUp>;

async function askFor(captcha: Promise<CaptchaPayload | undefined>, isRetry: boolean): Promise<SignUpOutcome> {
  const payload = await captcha.catch(() => undefined);
  if (!payload) return onErrorSignUp(MALFORMED_RESONSE);
  if (account) account.captcha = payload;
  return { ...setCaptchaDetails(payload), isRetry };
}

/** Whether a request may have been carried out all the same: no answer came, or a gateway has waited for one in vain. */
function isUnanswered(failure: unknown): boolean {
  const { status } = describeFailure(failure);
  return !status || status === 502 || status === 504;
}

/** Gives what stands in the way, if anything. */
async function createAccount(details: SignUpDetailsRecord): Promise<SignUpOutcome | undefined> {
  const { email } = details;
  const remember = (isCertain: boolean) => {
    account = { email, isCertain, isSameUser: rememberUser() };
  };
  try {
    const status = classifySignUpResponse(await signUp(details));
    if (status === SIGN_UP.FAILURE) return onErrorSignUp(UNKNOWN_ERROR);
    // What isn't a record can be an answer that was cut off.
    remember(status === SIGN_UP.SUCCESS);
    return status === SIGN_UP.SUCCESS ? undefined : onErrorSignUp(MALFORMED_RESONSE);
  } catch (failure) {
    const status = classifySignUpResponse(failure);
    if (status === SIGN_UP.CAPTCHA) {
      const form = asFailure(failure).response?.body as SirenEntity;
      return askFor(buildCaptchaPayload(null, form), details.captchaId !== null);
    }
    if (status === SIGN_UP.EMAIL_IN_USE) {
      if (account?.email !== email) return onErrorSignUp(EMAIL_IN_USE);
      remember(true);
      return undefined;
    }
    if (status === SIGN_UP.EMAIL_INVALID) return onErrorSignUp(EMAIL_INVALID);
    if (isUnanswered(failure)) remember(false);
    return onErrorSignUp(MALFORMED_RESONSE);
  }
}

/** As `createAccount`. */
async function signInToAccount(details: SignUpDetailsRecord): Promise<SignUpOutcome | undefined> {
  const { email, password, captcha } = details;
  const credentials = { userIdentifier: email, password };
  // The answer goes on with the very sign-in that asked: not with another password, nor from the account's creation.
  const pending = account?.captcha;
  const answer = captcha !== null && pending?.userCredentials?.password === password && pending.captchaRequest;
  if (account) account.captcha = undefined;
  try {
    const { status, payload }: SignInResult = answer ? await answer(captcha) : await signIn(credentials);
    if (status === SIGN_IN_RESPONSE_STATUS.SUCCESS) return undefined;
    return await askFor(Promise.resolve(payload), false);
  } catch (failure) {
    if (classifySignInResponse(failure) === SIGN_IN_RESPONSE_STATUS.CAPTCHA_REQUEST) {
      return askFor(buildCaptchaPayload(credentials, failure as SirenEntity), Boolean(answer));
    }
    // With another password than the account was created with, only the sign-in screen leads on.
    const isRefused =
      failure === INVALID_CREDENTIALS_SERVER_REJECTION || failure === INVALID_CREDENTIALS_CLIENT_LOADED_RULES;
    return onErrorSignUp(isRefused ? EMAIL_IN_USE : MALFORMED_RESONSE);
  } finally {
    // The attempt itself counts as another user.
    if (account) account.isSameUser = rememberUser();
  }
}

/**
 * Creates the account and signs in to it. Never fails. Gives the action that asks for a captcha or tells of the error;
 * nothing once the user is signed in.
 */
export const signUpUser =
  (details: SignUpDetailsRecord): Thunk<Promise<SignUpOutcome | undefined>> =>
  async (dispatch) => {
    dispatch(signUpInProgress());
    if (!account?.isSameUser()) forgetNewAccount();
    const isCreated = account?.isCertain && account.email === details.email;
    const refusal = isCreated ? undefined : await createAccount(details);
    const outcome = refusal ?? (await signInToAccount(details));
    if (outcome) return dispatch(outcome);
    forgetNewAccount();
    // The sign-in has read the address until now.
    dispatch(signUpSuccess());
    dispatch(clearSignUpData());
    return undefined;
  };

/** Puts another captcha in place of the one asked for. Fails where there is none to be had; the old one stays then. */
export const refreshCaptcha = (): Thunk<Promise<void>> => async (dispatch, getState) => {
  const refresh = getState().signUpStatus.refreshCaptcha;
  if (!refresh) throw new Error('No captcha is asked for');
  const captcha = (await refresh()) as CaptchaPayload;
  if (account) account.captcha = captcha;
  dispatch(setCaptchaDetails(captcha));
};
