/*
 * Shows an alert for a failed sign-in and then reports the failure to analytics, once as an error
 * and once as a login action.
 */
import { Analytics } from '../../foundation/analytics/Analytics';
import { AnalyticsConstants } from '../../foundation/analytics/AnalyticsConstants';
import { getLabel } from '../../labels/getLabel';
import { alert } from '../../ui/AlertUtil';
import { UI_NOTIFIABLE_ERRORS, type UiNotifiableError } from './SignInServiceConstants';

const { TRACK_ACTIONS, SECTION_TYPES, SCREEN_NAME, PAGE_TYPE, ERRORS } = AnalyticsConstants;

/** Tells of a failed sign-in. What has no message of its own is shown as an unknown error. */
export function showErrorMessage(error?: unknown, onUserDismiss?: () => void): void {
  const given = error as UiNotifiableError | null | undefined;
  // The value counts only when its own errorMsg is filled; null, undefined or a plain Error falls
  // to UNKNOWN_ERROR as a whole, so code, title and message come from one source.
  const { errorCode, errorTitle, errorMsg } = given?.errorMsg ? given : UI_NOTIFIABLE_ERRORS.UNKNOWN_ERROR;
  const title = errorTitle || getLabel('unexpected.error');
  const message = errorMsg || getLabel('grid.error.recommendations.api_error');
  alert(title, message, [getLabel('alert.ok')], false, () => onUserDismiss?.());
  // Tracks the entry's own message, or an empty string, and not the label that the alert showed in
  // its place.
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
