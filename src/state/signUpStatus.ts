import type { Captcha } from '../host/contract';
import { slice } from './slice';

export const SignUpStatusActionTypes = {
  SIGN_UP_IN_PROGRESS: 'signUpStatus/SIGN_UP_IN_PROGRESS',
  SIGN_UP_SUCCESS: 'signUpStatus/SIGN_UP_SUCCESS',
  SIGN_UP_ERROR: 'signUpStatus/SIGN_UP_ERROR',
  CAPTCHA: 'signUpStatus/CAPTCHA',
  RESET_SIGN_UP_ERROR: 'signUpStatus/RESET_SIGN_UP_ERROR',
  RESET_INITIAL_STATE: 'signUpStatus/RESET_INITIAL_STATE',
} as const;

/** Of an account that is being created. */
type CaptchaDetails = Readonly<Pick<Captcha, 'captchaId' | 'captchaImageUrl' | 'captchaAudioUrl'>> &
  Readonly<{
    captchaValue?: string;
    /** Fetches another captcha for the same request. */
    refreshCaptcha: () => Promise<CaptchaDetails>;
  }>;
/** Screens tell these records apart by identity. */
type SignUpError = Readonly<{ errorCode: number; errorTitle?: string; errorMsg?: string }>;

export type SignUpStatusState = Readonly<{
  inProgress: boolean;
  success: boolean;
  error: SignUpError | null;
  captchaId: string | null;
  captchaUrl: string | null;
  captchaAudioUrl: string | null;
  refreshCaptcha: CaptchaDetails['refreshCaptcha'] | null;
}>;
const initialState: SignUpStatusState = {
  inProgress: false,
  success: false,
  error: null,
  captchaId: null,
  captchaUrl: null,
  captchaAudioUrl: null,
  refreshCaptcha: null,
};
const ended = { inProgress: false, captchaId: null, captchaUrl: null, captchaAudioUrl: null };

export const signUpStatus = slice(initialState, {
  [SignUpStatusActionTypes.SIGN_UP_IN_PROGRESS]: { inProgress: true },
  [SignUpStatusActionTypes.SIGN_UP_SUCCESS]: { ...ended, success: true },
  [SignUpStatusActionTypes.SIGN_UP_ERROR]: (_, { error }: { error: SignUpError }) => ({ ...ended, error }),
  [SignUpStatusActionTypes.CAPTCHA]: (_, { captcha }: { captcha: CaptchaDetails }) => ({
    captchaId: captcha.captchaId,
    captchaUrl: captcha.captchaImageUrl,
    captchaAudioUrl: captcha.captchaAudioUrl,
    refreshCaptcha: captcha.refreshCaptcha,
  }),
  [SignUpStatusActionTypes.RESET_SIGN_UP_ERROR]: { error: null },
  [SignUpStatusActionTypes.RESET_INITIAL_STATE]: initialState,
});

export const signUpInProgress = () => ({ type: SignUpStatusActionTypes.SIGN_UP_IN_PROGRESS });
export const signUpSuccess = () => ({ type: SignUpStatusActionTypes.SIGN_UP_SUCCESS });
export const onErrorSignUp = (error: SignUpError) => ({ type: SignUpStatusActionTypes.SIGN_UP_ERROR, error });
/** Of a sign-in's captcha, which carries the password, only this reaches the store. */
export const setCaptchaDetails = ({ captchaId, captchaImageUrl, captchaAudioUrl, refreshCaptcha }: CaptchaDetails) => ({
  type: SignUpStatusActionTypes.CAPTCHA,
  captcha: { captchaId, captchaImageUrl, captchaAudioUrl, refreshCaptcha },
});
export const resetSignupErrors = () => ({ type: SignUpStatusActionTypes.RESET_SIGN_UP_ERROR });
export const resetSignupStatusState = () => ({ type: SignUpStatusActionTypes.RESET_INITIAL_STATE });
