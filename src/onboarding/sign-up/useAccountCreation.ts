import { useNavigation } from '@react-navigation/native';
import { useRef, useState } from 'react';
import { useDispatch } from 'react-redux';
import { trackCreateAccountClicked } from '../../commerce/tracking/SignUpTrackingUtil';
import { UI_NOTIFIABLE_ERRORS, type UiNotifiableError } from '../../identity/sign-in/SignInServiceConstants';
import { getLabel, hasLabel, type LabelKey } from '../../labels/getLabel';
import { type Navigation, resetTo } from '../../navigation/navigateTo';
import { setTermsAndConditionsAgreement, type SignUpState } from '../../state/signUp';
import { type AppDispatch, useAppSelector } from '../../state/store';
import { alert } from '../../ui/AlertUtil';
import { announce } from '../../ui/announce';
import { useBackWaits } from '../../ui/useBackWaits';
import { useSingleFlight } from '../useSingleFlight';
import type { SignUpDetailsRecord } from './SignUpService';
import { refreshCaptcha, type SignUpOutcome, signUpUser } from './SignUpStatusActions';

const { EMAIL_IN_USE, EMAIL_INVALID } = UI_NOTIFIABLE_ERRORS;

const toRecord = (
  answers: SignUpState,
  wantsOffers: boolean,
  captchaId: string | null,
  captcha: string | null,
): SignUpDetailsRecord => ({
  title: 'Other',
  firstName: answers.firstName,
  lastName: answers.lastName,
  email: answers.email,
  confirmEmail: answers.email,
  password: answers.password,
  confirmPassword: answers.password,
  terms: true,
  captchaId,
  captcha,
  postcode: answers.postcode,
  houseNumber: answers.houseNumber,
  marketingConsent: wantsOffers,
  emailMarketing: wantsOffers,
});

/** The texts that tell why there is no account; the second of two leads to the sign-in. */
export function reasonsFor(error: UiNotifiableError): readonly LabelKey[] {
  if (error === EMAIL_IN_USE) return ['signup.email_error.label', 'signup.email_error.hyperlink'];
  if (error === EMAIL_INVALID) return ['email.email.invalid'];
  // Not every country has its own.
  return [hasLabel('signup.terms.create.account.error') ? 'signup.terms.create.account.error' : 'unexpected.error'];
}

/** Creates the account from what was answered so far, and leads on from it. `onRefused` hears of each refusal. */
export function useAccountCreation(onRefused: (reasons: readonly LabelKey[]) => void) {
  const navigation = useNavigation<Navigation>();
  const dispatch = useDispatch<AppDispatch>();
  const answers = useAppSelector((state) => state.signUp);
  const { captchaId, error: lastError } = useAppSelector((state) => state.signUpStatus);
  const selectedProduct = useAppSelector((state) => state.storeKit.selectedProduct);
  const [isBusy, attempt] = useSingleFlight();
  const [isCreating, create] = useSingleFlight();
  useBackWaits(isCreating);
  // Whoever wasn't asked hasn't agreed. A text that comes later asks nobody who sees the page already.
  const [asksForConsent] = useState(() => hasLabel('signup.terms.email.opt_in_preference'));
  const lastCaptchaAnswer = useRef<string | null>(null);

  function leadOn(outcome?: SignUpOutcome) {
    if (!outcome) {
      trackCreateAccountClicked(selectedProduct, { name: 'successful' });
      resetTo(navigation, 'Registration');
    } else if ('error' in outcome) {
      const { error } = outcome;
      const isReported = lastError !== null || error === EMAIL_IN_USE || error === EMAIL_INVALID;
      if (!isReported) trackCreateAccountClicked(selectedProduct, { name: 'error', errorCode: 'warning' });
      onRefused(reasonsFor(error));
    } else if (outcome.isRetry) {
      alert(getLabel('captcha.invalid'), getLabel('captcha.try_again'), [getLabel('captcha.ok')]);
    } else {
      // It takes the place of what was read before.
      announce(getLabel('securitycheck.preamble'));
    }
  }

  return {
    /** Whether there is a text to ask with for the consent to offers by e-mail. */
    asksForConsent,
    isBusy,
    /** With the answer to a captcha, if one was asked for. */
    createAccount: (captchaAnswer = lastCaptchaAnswer.current) =>
      attempt(() =>
        create(async () => {
          lastCaptchaAnswer.current = captchaAnswer;
          dispatch(setTermsAndConditionsAgreement(true));
          const wantsOffers = asksForConsent && answers.emailOptInPreference;
          leadOn(await dispatch(signUpUser(toRecord(answers, wantsOffers, captchaId, captchaAnswer))));
        }),
      ),
    /** A captcha that can't be had leaves the old one. */
    replaceCaptcha: () => void attempt(() => dispatch(refreshCaptcha())).catch(() => undefined),
  };
}
