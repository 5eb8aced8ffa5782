import * as answers from '../../state/signUp';
import * as status from '../../state/signUpStatus';
import type { AppAction, Thunk } from '../../state/store';

const awaitable =
  <Values extends unknown[]>(create: (...values: Values) => AppAction) =>
  (...values: Values): Thunk<Promise<void>> =>
  async (dispatch) =>
    void dispatch(create(...values));

/** @public The actions of a sign-up for callers that wait until one is carried out. Our own screens read the state. */
export const SignUpActions = {
  setFirstName: awaitable(answers.setFirstName),
  setLastName: awaitable(answers.setLastName),
  setEmailAddress: awaitable(answers.setEmailAddress),
  setEmailAsConfirmed: awaitable(answers.setEmailAsConfirmed),
  setAddress: awaitable(answers.setAddress),
  setPassword: awaitable(answers.setPassword),
  setTermsAndConditionsAgreement: awaitable(answers.setTermsAndConditionsAgreement),
  setEmailOptInPreference: awaitable(answers.setEmailOptInPreference),
  setValidation: awaitable(answers.setValidation),
  clearSignUpData: (): Thunk => (dispatch) => void dispatch(answers.clearSignUpData()),
  resetSignupErrors: awaitable(status.resetSignupErrors),
  resetSignupStatusState: awaitable(status.resetSignupStatusState),
};
