/** The words of the identity service's hypermedia answers. */
export const zelIdResponseConstants = Object.freeze({
  CREATE_PROFILE: 'create-profile',
  entityTypes: Object.freeze({ CAPTCHA: 'captcha', ACTION_METADATA: 'actionMetadata', SIGN_IN: 'signin' }),
  actionNames: Object.freeze({
    SIGN_IN: 'signin',
    REQUEST_CAPTCHA: 'request-captcha',
    SECURITY_CHECK: 'securitycheck',
  }),
  classNames: Object.freeze({
    CAPTCHA: 'captcha',
    SIGN_IN: 'signin',
    SECURITY_CHECK: 'securitycheck',
    REDIRECT: 'redirect',
    SUCCESS: 'success',
    LINK: 'link',
    EMAIL: 'email',
    EMAIL_TAKEN: 'email.taken',
    EMAIL_INVALID: 'email.email.invalid',
  }),
  fieldNames: Object.freeze({ CAPTCHA_SESSION_ID: 'captchaSessionId' }),
  textPositions: Object.freeze({
    PREAMBLE: 'preamble',
    HEADER: 'header',
    FOOTER_PANEL: 'footerPanel',
    FORM_FOOTER: 'formFooter',
  }),
});

export const apiIdentifierConstants = {
  LOAD_SIGN_IN: 'LOAD_SIGN_IN',
  LOAD_SIGN_UP: 'LOAD_SIGN_UP',
  LOAD_CAPTCHA: 'LOAD_CAPTCHA',
  CREATE_PROFILE: 'CREATE_PROFILE',
  SIGN_IN: 'SIGN_IN',
  SIGN_OUT: 'SIGN_OUT',
  SIGN_UP: 'SIGN_UP',
} as const;

/** @public For callers that read the errors of an answer themselves. */
export const zelIdErrorCodeConstants = { INVALID_CAPTCHA: 'captcha.invalid' } as const;

type ErrorLabels = Readonly<{ default?: string; [statusCode: number]: string }>;

/** The label key for a failed call, by the status code in the body of its answer. */
export const zelIdErrorConstants: Readonly<Record<keyof typeof apiIdentifierConstants, ErrorLabels>> = {
  LOAD_SIGN_IN: {
    default: 'loadSignIn.defaultError',
    404: 'loadSignIn.notFound',
    500: 'loadSignIn.unavailable',
    0: 'loadSignIn.genericNetworkError',
  },
  LOAD_SIGN_UP: {
    default: 'loadSignUp.defaultError',
    404: 'loadSignUp.notFound',
    500: 'loadSignUp.unavailable',
    0: 'loadSignUp.genericNetworkError',
  },
  SIGN_IN: { default: 'signIn.defaultError' },
  SIGN_UP: { default: 'signUp.defaultError' },
  LOAD_CAPTCHA: { default: 'loadCaptcha.defaultError' },
  CREATE_PROFILE: {},
  SIGN_OUT: {},
};
