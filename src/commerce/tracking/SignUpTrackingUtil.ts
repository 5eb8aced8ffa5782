import { Analytics } from '../../foundation/analytics/Analytics';
import { AnalyticsConstants } from '../../foundation/analytics/AnalyticsConstants';
import { getProductsContextData, type TrackedPass } from '../../foundation/analytics/TrackingUtil';

/** The screens of signing up, as the reports name them. */
export const PageName = {
  EmailScreen: 'email',
  NameScreen: 'name',
  PasswordScreen: 'password',
  TermsAndConditionScreen: 'confirm',
  AddressScreen: 'address',
  PassSelectionScreen: 'choosePass',
  PassDetailsScreen: 'passDetails',
} as const;

type Passes = TrackedPass | readonly TrackedPass[] | null | undefined;
type Variables = Record<string, string>;

const CREATE_ACCOUNT = 'create account';
const CHOOSE_PASS = 'choose pass';

const pageOf = (subSection1: string, screen: string) => ({
  pName: `qortv:sign up:${subSection1}:${screen}`,
  siteSection: 'qortv:sign up',
});
const stateOf = (subSection1: string, screen: string) => ({
  ...pageOf(subSection1, screen),
  site: 'qortv',
  subSection0: 'sign up',
  subSection1,
});

const trackClick = (variables: Variables, passes: Passes, extraData?: Variables) =>
  Analytics.trackAction(AnalyticsConstants.TRACK_ACTIONS.LINK_CLICK, [], {
    ...variables,
    ...getProductsContextData(passes),
    ...extraData,
  });

export const trackNextClickAction = (screen: string, clickType: string | undefined, passes?: Passes): void =>
  trackClick(
    {
      ...pageOf(CREATE_ACCOUNT, screen),
      linkDetails: `signup|sales||${clickType ?? ''}|click`,
      pageType: 'sign up',
    },
    passes,
  );

type SignUpOutcome = { name: string; errorCode?: string | number };

export function trackCreateAccountClicked(pass: Passes, status?: SignUpOutcome | null): void {
  if (!pass) return;
  const reason = status?.name === 'error' ? status.errorCode : 'technical';
  const outcome: Variables =
    status?.name === 'successful'
      ? { registrationComplete: 'event18' }
      : { errors: `${reason}|200|account not created` };
  trackClick({ linkDetails: 'signup|sales||createAccount|click' }, pass, outcome);
}

export const trackAccountExistsClickAction = (): void =>
  Analytics.trackState([], stateOf(CREATE_ACCOUNT, 'hello again'));

export function trackLoadState(screen: string, selectedProduct: Passes, extraData?: Variables): void {
  if (!selectedProduct) return;
  const variables = { ...stateOf(CREATE_ACCOUNT, screen), ...getProductsContextData(selectedProduct), ...extraData };
  Analytics.trackState([], variables);
}

export function trackPassDetailsLoadState(screen: string, passes: Passes): void {
  if (!passes || [passes].flat().length === 0) return;
  Analytics.trackState([], { ...stateOf(CHOOSE_PASS, screen), prodView: '1', ...getProductsContextData(passes) });
}

/** An order that the app store has taken and the service has accepted. */
export function trackOrderConfirmedInItunes(pass: Passes): void {
  if (!pass) return;
  Analytics.trackState([], { purchase: '1', itunesPurchase: '1', ...getProductsContextData(pass) });
}
