import { PageName } from '../../commerce/tracking/SignUpTrackingUtil';
import { withPlainApostrophes } from '../../foundation/texts';
import type { LabelKey } from '../../labels/getLabel';
import {
  setAddress,
  setEmailAddress,
  setEmailAsConfirmed,
  setFirstName,
  setLastName,
  setPassword,
  type SignUpState,
} from '../../state/signUp';
import type { AppAction } from '../../state/store';
import { type FormData, getValidationError } from './FormValidationUtil';
import type { RouteName } from '../../navigation/navigateTo';
import { SignInConstants } from '../sign-in/SignInConstants';
import type { SignUpField } from './SignUpTextInput';
import { validation } from './SignUpValidation';

/** What is typed, by the identifiers of the fields. */
export type Answers = Readonly<Record<string, string>>;

type StepField = Readonly<{
  id: string;
  type?: SignUpField['type'];
  /** Names the field for screen readers, and stands in it while it is empty. */
  label: LabelKey;
  hasPlaceholder?: boolean;
  /** What stands in the field when the step opens: what was stored under its identifier, unless told otherwise. */
  initial?: (stored: SignUpState) => string;
  /** What to hold against the rules of the sign-up form: the answer under its identifier, unless told otherwise. */
  formData?: (answers: Answers, stored: SignUpState) => FormData;
}>;

export type SignUpStep = Readonly<{
  title: LabelKey;
  titleTestID: string;
  fields: readonly StepField[];
  subText?: LabelKey;
  /** Tells in the store that the step was checked. A step without one keeps that to itself and always starts empty. */
  flag?: keyof SignUpState['validation'];
  store: (answers: Answers, stored: SignUpState) => AppAction[];
  next: (stored: SignUpState) => RouteName;
  /** Where the back button leads, if not to the step before. */
  back?: RouteName;
  /** The page in the reports, and what is reported when it is shown; some pages aren't. */
  page: string;
  shownWith?: Record<string, string> | null;
}>;

const { EMAIL, PASSWORD } = SignInConstants.fieldType;

/** The steps of the sign-up, by their routes. Nothing is sent before the terms, which follow them. */
export const signUpSteps = {
  Name: {
    title: 'name.title',
    titleTestID: 'first_name_title',
    fields: [
      { id: 'firstName', label: 'first_name.placeholder' },
      { id: 'lastName', label: 'last_name.placeholder' },
    ],
    flag: 'nameScreen',
    store: ({ firstName, lastName }) => [setFirstName(firstName!), setLastName(lastName!)],
    next: () => 'Address',
    back: 'Welcome',
    page: PageName.NameScreen,
    shownWith: { scCheckout: '1' },
  },
  Address: {
    title: 'address.title',
    titleTestID: 'address_title',
    fields: [
      { id: 'postcode', label: 'postcode.placeholder' },
      { id: 'houseNumber', label: 'houseNumber.placeholder' },
    ],
    flag: 'addressScreen',
    store: ({ postcode, houseNumber }) => [setAddress({ postcode: postcode!, houseNumber: houseNumber! })],
    next: ({ email }) => (email ? 'EmailConfirmation' : 'Email'),
    back: 'Name',
    page: PageName.AddressScreen,
  },
  Email: {
    title: 'email.title',
    titleTestID: 'email_title',
    fields: [{ id: 'email', type: EMAIL, label: 'email.placeholder' }],
    flag: 'emailScreen',
    store: ({ email }) => [setEmailAddress(email!)],
    next: () => 'EmailConfirmation',
    page: PageName.EmailScreen,
  },
  EmailConfirmation: {
    title: 'email.confirmation.title',
    titleTestID: 'confirm_email_title',
    fields: [
      { id: 'email', type: EMAIL, label: 'email.placeholder', hasPlaceholder: false },
      {
        id: 'emailConfirmed',
        type: EMAIL,
        label: 'email.confirmation.placeholder',
        initial: ({ email, confirmedEmail }) => (confirmedEmail ? email : ''),
        formData: ({ email, emailConfirmed }) => ({ confirmEmail: emailConfirmed!, email: email! }),
      },
    ],
    flag: 'confirmEmailScreen',
    store: ({ email }, stored) => [
      ...(email === stored.email ? [] : [setEmailAddress(email!)]),
      ...(stored.confirmedEmail ? [] : [setEmailAsConfirmed(true)]),
    ],
    next: () => 'Password',
    back: 'Address',
    page: PageName.EmailScreen,
    shownWith: null,
  },
  Password: {
    title: 'password.title',
    titleTestID: 'password_title',
    fields: [
      {
        id: 'password',
        type: PASSWORD,
        label: 'password.placeholder',
        initial: () => '',
        formData: ({ password }, { firstName, lastName, email }) => ({
          password: password!,
          firstName,
          lastName,
          email,
        }),
      },
    ],
    subText: 'password.requirements',
    store: ({ password }) => [setPassword(password!)],
    next: () => 'Terms',
    page: PageName.PasswordScreen,
  },
} as const satisfies Record<string, SignUpStep>;

export const initialAnswers = ({ fields }: SignUpStep, stored: SignUpState): Answers =>
  Object.fromEntries(
    fields.map(({ id, initial }) => [id, initial ? initial(stored) : (stored[id as keyof SignUpState] as string)]),
  );

/** The answers as the service takes them. A password stays as it was typed: that is how the sign-in sends it. */
export const tidyAnswers = ({ fields }: SignUpStep, answers: Answers): Answers =>
  Object.fromEntries(
    fields.map(({ id, type }) => {
      const text = answers[id]!;
      return [id, type === PASSWORD ? text : withPlainApostrophes(text).trim()];
    }),
  );

/** What is wrong with each field, and with the step as a whole; empty texts where nothing is. */
export type Failures = Readonly<{ fields: Readonly<Record<string, LabelKey | ''>>; form: LabelKey | '' }>;
export const noFailures: Failures = { fields: {}, form: '' };

export function checkAnswers(step: SignUpStep, answers: Answers, stored: SignUpState): Failures {
  return step.fields.reduce<Failures>(({ fields }, { id, formData }) => {
    const values = formData ? formData(answers, stored) : { [id]: answers[id]! };
    const { code = '', fieldSpecific = true } = getValidationError(values, validation);
    return fieldSpecific
      ? { fields: { ...fields, [id]: code }, form: '' }
      : { fields: { ...fields, [id]: '' }, form: code };
  }, noFailures);
}

/** What is wrong, from top to bottom. */
export const failuresIn = ({ fields, form }: Failures): LabelKey[] =>
  [form, ...Object.values(fields)].filter((code) => code !== '');
