import { createIdentityClient } from '../../identity/sign-in/identityClient';

/** What the identity service takes for a new account. */
export type SignUpDetailsRecord = Readonly<{
  title: 'Other';
  firstName: string;
  lastName: string;
  email: string;
  confirmEmail: string;
  password: string;
  confirmPassword: string;
  terms: boolean;
  captchaId: string | null;
  captcha: string | null;
  postcode: string;
  houseNumber: string;
  marketingConsent: boolean;
  emailMarketing: boolean;
}>;

/** Under this name the identity service makes accounts that hold for all services of the maker. */
const ACCOUNTS = 'international';

/** Asks for a new account. Fields without a value are sent empty. */
export const signUp = (details: SignUpDetailsRecord): Promise<unknown> =>
  createIdentityClient(undefined, undefined, ACCOUNTS).createUserProfile({
    ...details,
    captchaId: details.captchaId ?? '',
    captcha: details.captcha ?? '',
  });
