import { getLabelOr, type LabelKey } from '../../labels/getLabel';

/** What the identity service's answer to a sign-in asks for. */
export const SIGN_IN_RESPONSE_STATUS = {
  UNKNOWN: -1,
  SUCCESS: 0,
  CREDENTIALS_REQUEST: 1,
  CAPTCHA_REQUEST: 2,
  TERMS_AND_CONDITIONS_REQUEST: 3,
  /** Reserved. */
  RESET_PASSWORD_REQUIRED: 4,
} as const;
export type SignInResponseStatus = (typeof SIGN_IN_RESPONSE_STATUS)[keyof typeof SIGN_IN_RESPONSE_STATUS];

export const SIGN_UP_RESPONSE_STATUS = {
  SUCCESS: 0,
  CAPTCHA: 1,
  EMAIL_IN_USE: 2,
  FAILURE: 3,
  EMAIL_INVALID: 4,
} as const;
export type SignUpResponseStatus = (typeof SIGN_UP_RESPONSE_STATUS)[keyof typeof SIGN_UP_RESPONSE_STATUS];

/** A failure that the user is told of. Its texts are looked up at each reading: it is older than the labels. */
export type UiNotifiableError = Readonly<{ errorCode: number; errorTitle?: string; errorMsg?: string }>;

type Texts = Partial<Record<'errorTitle' | 'errorMsg', LabelKey>>;

/** `standIns` serve the countries that lack a text. */
function notifiable(errorCode: number, texts: Texts = {}, standIns = texts): UiNotifiableError {
  const getters = Object.entries(texts).map(([field, key]) => [
    field,
    { get: () => getLabelOr(key, standIns[field as keyof Texts]!), enumerable: true },
  ]);
  return Object.freeze(Object.defineProperties({ errorCode }, Object.fromEntries(getters) as PropertyDescriptorMap));
}

const credentials = {
  errorTitle: 'signin.errors.credentials_title',
  errorMsg: 'signin.errors.credentials_message',
} as const;
const SIGN_IN_TITLE = 'signin.errors.sign_in_error_alert_title';

/** All failures of signing in, out and up. They are told apart by identity. */
export const UI_NOTIFIABLE_ERRORS = Object.freeze({
  UNKNOWN_ERROR: notifiable(0, { errorMsg: 'signin.errors.unknown_error' }),
  MALFORMED_RESONSE: notifiable(1, { errorMsg: 'signin.errors.malformed_resonse' }),
  MISSING_CREDENTIALS: notifiable(2, credentials),
  INVALID_CREDENTIALS_CLIENT_LOADED_RULES: notifiable(3, credentials),
  INVALID_CREDENTIALS_SERVER_REJECTION: notifiable(4, credentials),
  OAUTH_STORE_MISSING: notifiable(5, { errorMsg: 'signin.errors.oauth_store_missing' }),
  SIGN_OUT_ERROR: notifiable(6, { errorMsg: 'signin.errors.sign_out_error' }),
  MALFORMED_CAPTCHA_RESPONSE: notifiable(7, { errorMsg: 'signin.errors.malformed_captcha_response' }),
  INVALID_TERRITORY: notifiable(8, { errorTitle: SIGN_IN_TITLE, errorMsg: 'signin.errors.invalid_territory' }),
  TERMS_AND_CONDITIONS_REQUIRED: notifiable(9, {
    errorTitle: SIGN_IN_TITLE,
    errorMsg: 'signin.errors.tems_and_conditions_required',
  }),
  NO_NETWORK: notifiable(10, {
    errorTitle: 'signin.errors.no_network_alert_title',
    errorMsg: 'signin.errors.no_network_alert_message',
  }),
  EMAIL_IN_USE: notifiable(11),
  EMAIL_INVALID: notifiable(12, { errorTitle: 'email.email.invalid' }),
  // Only Germany has texts for it. Elsewhere the user hears of wrong details, and asks for a new password by himself.
  PASSWORD_RESET: notifiable(
    13,
    {
      errorTitle: 'signin.errors.password_reset_required_title',
      errorMsg: 'signin.errors.password_reset_required_message',
    },
    credentials,
  ),
});

/** Ends the work with a failure that the user is told of. */
export function failWith(error: UiNotifiableError): never {
  // A record, not an `Error`: it crosses to the host as it is.
  throw error as unknown;
}

/** The fields of the credentials form, with the lengths that hold when the form names none. */
export const CREDENTIAL_FIELDS = {
  USER_IDENTIFER: { name: 'userIdentifier', default: 100 },
  PASSWORD: { name: 'password', default: 32 },
} as const;

/** Stands for a user in the mock environment only. */
export const TEMPORARY_GUEST_TOKEN = { IDENTIFIER: 'guest', TOKEN: '907' } as const;

export const VALIDATION_TYPE_MAXLENGTH = 'maxlength';
export const CAPTCHA_TYPE_IMAGE = 'captchaImage';
export const CAPTCHA_TYPE_AUDIO = 'captchaAudio';
export const TERMS_AND_CONDITIONS_LINK_TYPE = 'servicetsandcs';
/** The names of the identity service's refusals. */
export const ZELID_ERRORS = {
  INVALID_CAPTCHA: 'InvalidCaptchaError',
  INVALID_CREDENTIALS: 'InvalidCredentialsError',
  PASSWORD_RESET: 'PasswordResetError',
} as const;
