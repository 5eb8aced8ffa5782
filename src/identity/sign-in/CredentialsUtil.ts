import { Analytics } from '../../foundation/analytics/Analytics';
import { AnalyticsConstants } from '../../foundation/analytics/AnalyticsConstants';
import { isRecord } from '../../foundation/objects';
import { getLabel } from '../../labels/getLabel';
import { alert } from '../../ui/AlertUtil';
import type { UserCredentials } from './CaptchaUtil';
import { extractActionWithName, getActions, getProperties, type SirenEntity } from '../client/sirenUtils';
import { validateFormFieldData } from '../client/validateFormFieldData';
import { zelIdResponseConstants } from '../client/zelIdConstants';
import type { ZelIdClient } from '../client/ZelIdService';
import { describeFailure } from '../failures';
import {
  CREDENTIAL_FIELDS,
  failWith,
  UI_NOTIFIABLE_ERRORS,
  type UiNotifiableError,
  ZELID_ERRORS,
} from './SignInServiceConstants';

const { USER_IDENTIFER, PASSWORD } = CREDENTIAL_FIELDS;

/** The rules that a credentials form brings along for one of its fields. */
export const rulesOf = (form: SirenEntity, fieldName: string) =>
  form.entities?.[0]?.entities?.map(getProperties).find(({ target }) => target === fieldName)?.validation ?? [];

/** A form whose rules can't be read has none. */
function breaksRules(form: SirenEntity, userCredentials: UserCredentials): boolean {
  try {
    return [USER_IDENTIFER.name, PASSWORD.name].some(
      (name) => validateFormFieldData(userCredentials[name], rulesOf(form, name), userCredentials).length > 0,
    );
  } catch {
    return false;
  }
}

/** Answers the credentials form, and gives what the identity service says next. */
export async function handleCredentialsRequest(
  service: Pick<ZelIdClient, 'signUserIn'>,
  userCredentials: UserCredentials,
  response: SirenEntity,
): Promise<unknown> {
  if (!isRecord(userCredentials)) failWith(UI_NOTIFIABLE_ERRORS.MISSING_CREDENTIALS);
  const url = extractActionWithName(response, zelIdResponseConstants.actionNames.SIGN_IN)?.href;
  if (!url) failWith(UI_NOTIFIABLE_ERRORS.MALFORMED_RESONSE);
  if (breaksRules(response, userCredentials)) failWith(UI_NOTIFIABLE_ERRORS.INVALID_CREDENTIALS_CLIENT_LOADED_RULES);
  const passwordField = getActions(response)[0]?.fields?.find(({ type }) => type === 'password')?.name;
  const { userIdentifier, password } = userCredentials;
  try {
    return await service.signUserIn(url, { userIdentifier, [passwordField ?? PASSWORD.name]: password });
  } catch (failure) {
    const { name, status } = describeFailure(failure);
    // Without an answer, or in an outage, nothing is known of the credentials.
    if (!status || status >= 500) throw failure;
    const { PASSWORD_RESET, INVALID_CREDENTIALS_SERVER_REJECTION } = UI_NOTIFIABLE_ERRORS;
    return failWith(name === ZELID_ERRORS.PASSWORD_RESET ? PASSWORD_RESET : INVALID_CREDENTIALS_SERVER_REJECTION);
  }
}

const { TRACK_ACTIONS, SECTION_TYPES, SCREEN_NAME, PAGE_TYPE, ERRORS } = AnalyticsConstants;

/** Tells of a failed sign-in. What has no message of its own is shown as an unknown error. */
export function showErrorMessage(error?: unknown, onUserDismiss?: () => void): void {
  const given = error as UiNotifiableError | null | undefined;
  const { errorCode, errorTitle, errorMsg } = given?.errorMsg ? given : UI_NOTIFIABLE_ERRORS.UNKNOWN_ERROR;
  const title = errorTitle || getLabel('unexpected.error');
  const message = errorMsg || getLabel('grid.error.recommendations.api_error');
  alert(title, message, [getLabel('alert.ok')], false, () => onUserDismiss?.());
  Analytics.trackInfoError(errorCode, errorMsg ?? '');
  Analytics.trackAction(
    TRACK_ACTIONS.LOGIN_ERROR,
    [
      { sectionType: SECTION_TYPES.SITE_SECTION, sectionValue: SCREEN_NAME.SIGN_IN },
      { sectionType: 'normal', sectionValue: 'sign in' },
    ],
    { pageType: PAGE_TYPE.LOGIN, errors: ERRORS.INVALID_LOGIN },
  );
}
