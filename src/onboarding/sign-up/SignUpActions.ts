/*
 * Gathers the setters and resets of the sign-up state in one object. Those passed through
 * awaitable can be awaited after dispatch; clearing the data can't.
 */
import { awaitable } from '../../state/awaitable';
import {
  clearSignUpData,
  setAddress,
  setEmailAddress,
  setEmailAsConfirmed,
  setEmailOptInPreference,
  setFirstName,
  setLastName,
  setPassword,
  setTermsAndConditionsAgreement,
  setValidation,
} from '../../state/signUp';
import { resetSignupErrors, resetSignupStatusState } from '../../state/signUpStatus';
import type { Thunk } from '../../state/store';

/** @public The actions of a sign-up, for other clients. */
export const SignUpActions = {
  ...awaitable({
    setFirstName,
    setLastName,
    setEmailAddress,
    setEmailAsConfirmed,
    setAddress,
    setPassword,
    setTermsAndConditionsAgreement,
    setEmailOptInPreference,
    setValidation,
    resetSignupErrors,
    resetSignupStatusState,
  }),
  // The inner call is the imported action creator, not this property, and void drops the result of
  // the dispatch.
  clearSignUpData: (): Thunk => (dispatch) => void dispatch(clearSignUpData()),
};
