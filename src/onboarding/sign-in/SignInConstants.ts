export const SignInConstants = {
  fieldType: { EMAIL: 'email', PASSWORD: 'password' },
  /** Parts of the screen's height. Android phones have a fixed number of points. */
  keyboardVerticalOffsetMultiplier: { TABLET: 0.16, PHONE: 0.263, ANDROID: 100 },
} as const;
