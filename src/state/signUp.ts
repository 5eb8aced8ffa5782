import { slice } from './slice';

export const SignUpActionTypes = {
  FIRST_NAME: 'signUp/SET_FIRST_NAME',
  LAST_NAME: 'signUp/SET_LAST_NAME',
  EMAIL_ADDRESS: 'signUp/SET_EMAIL_ADDRESS',
  CONFIRMED_EMAIL: 'signUp/CONFIRMED_EMAIL',
  ADDRESS: 'signUp/ADDRESS',
  PASSWORD: 'signUp/PASSWORD',
  TERMS_AND_CONDITIONS: 'signUp/SET_TERMS_AND_CONDITIONS',
  EMAIL_OPT_IN_PREFERENCE: 'signUp/SET_EMAIL_OPT_IN_PREFERENCE',
  VALIDATION: 'signUp/VALIDATION',
  CLEAR_SIGN_UP_DATA: 'signUp/CLEAR_SIGN_UP_DATA',
} as const;

type Validation = Readonly<
  Partial<Record<'nameScreen' | 'emailScreen' | 'confirmEmailScreen' | 'addressScreen', boolean>>
>;
export type SignUpState = Readonly<{
  loading: boolean;
  firstName: string;
  lastName: string;
  email: string;
  confirmedEmail: boolean;
  password: string;
  postcode: string;
  houseNumber: string;
  termsAgreement: boolean;
  emailOptInPreference: boolean;
  /** The screens whose answers keep to the rules. */
  validation: Validation;
}>;
const initialState: SignUpState = {
  loading: false,
  firstName: '',
  lastName: '',
  email: '',
  confirmedEmail: false,
  password: '',
  postcode: '',
  houseNumber: '',
  termsAgreement: false,
  emailOptInPreference: true,
  validation: { nameScreen: false, emailScreen: false, confirmEmailScreen: false, addressScreen: false },
};

type Answer<Name extends keyof SignUpState> = Pick<SignUpState, Name>;

export const signUp = slice(initialState, {
  [SignUpActionTypes.FIRST_NAME]: (_, { firstName }: Answer<'firstName'>) => ({ firstName }),
  [SignUpActionTypes.LAST_NAME]: (_, { lastName }: Answer<'lastName'>) => ({ lastName }),
  [SignUpActionTypes.EMAIL_ADDRESS]: (_, { email }: Answer<'email'>) => ({ email }),
  [SignUpActionTypes.CONFIRMED_EMAIL]: (_, { confirmedEmail }: Answer<'confirmedEmail'>) => ({ confirmedEmail }),
  [SignUpActionTypes.ADDRESS]: (_, { postcode, houseNumber }: Answer<'postcode' | 'houseNumber'>) => ({
    postcode,
    houseNumber,
  }),
  [SignUpActionTypes.PASSWORD]: (_, { password }: Answer<'password'>) => ({ password }),
  [SignUpActionTypes.TERMS_AND_CONDITIONS]: (_, { termsAgreement }: Answer<'termsAgreement'>) => ({ termsAgreement }),
  [SignUpActionTypes.EMAIL_OPT_IN_PREFERENCE]: (_, { emailOptInPreference }: Answer<'emailOptInPreference'>) => ({
    emailOptInPreference,
  }),
  [SignUpActionTypes.VALIDATION]: (_, { validation }: Answer<'validation'>) => ({ validation }),
  [SignUpActionTypes.CLEAR_SIGN_UP_DATA]: initialState,
});

export const setFirstName = (firstName: string) => ({ type: SignUpActionTypes.FIRST_NAME, firstName });
export const setLastName = (lastName: string) => ({ type: SignUpActionTypes.LAST_NAME, lastName });
export const setEmailAddress = (email: string) => ({ type: SignUpActionTypes.EMAIL_ADDRESS, email });
export const setEmailAsConfirmed = (confirmedEmail: boolean) => ({
  type: SignUpActionTypes.CONFIRMED_EMAIL,
  confirmedEmail,
});
export const setAddress = ({ postcode, houseNumber }: Answer<'postcode' | 'houseNumber'>) => ({
  type: SignUpActionTypes.ADDRESS,
  postcode,
  houseNumber,
});
export const setPassword = (password: string) => ({ type: SignUpActionTypes.PASSWORD, password });
export const setTermsAndConditionsAgreement = (termsAgreement: boolean) => ({
  type: SignUpActionTypes.TERMS_AND_CONDITIONS,
  termsAgreement,
});
export const setEmailOptInPreference = (emailOptInPreference: boolean) => ({
  type: SignUpActionTypes.EMAIL_OPT_IN_PREFERENCE,
  emailOptInPreference,
});
export const setValidation = (validation: Validation) => ({ type: SignUpActionTypes.VALIDATION, validation });
export const clearSignUpData = () => ({ type: SignUpActionTypes.CLEAR_SIGN_UP_DATA });
