import { getNestedPropOrNull, isRecord } from '../../foundation/objects';
import type { SirenEntity } from '../client/sirenUtils';
import { zelIdResponseConstants } from '../client/zelIdConstants';
import {
  SIGN_IN_RESPONSE_STATUS,
  SIGN_UP_RESPONSE_STATUS,
  type SignInResponseStatus,
  type SignUpResponseStatus,
  TERMS_AND_CONDITIONS_LINK_TYPE,
} from './SignInServiceConstants';

const { classNames } = zelIdResponseConstants;

const STATUS_OF_CLASS = new Map<unknown, SignInResponseStatus>([
  [classNames.SIGN_IN, SIGN_IN_RESPONSE_STATUS.CREDENTIALS_REQUEST],
  [classNames.SECURITY_CHECK, SIGN_IN_RESPONSE_STATUS.CAPTCHA_REQUEST],
]);

/** What an answer asks for; a failed request's answer counts as well. */
export function classifySignInResponse(response: unknown): SignInResponseStatus {
  if (!isRecord(response)) return SIGN_IN_RESPONSE_STATUS.UNKNOWN;
  if (Object.hasOwn(response, 'oauth')) return SIGN_IN_RESPONSE_STATUS.SUCCESS;
  const { class: own, links } = response as SirenEntity;
  const next = getNestedPropOrNull(response, ['response', 'body', 'class', 0]) ?? own?.[0];
  const asksForTerms = next === classNames.LINK && links?.[0]?.id === TERMS_AND_CONDITIONS_LINK_TYPE;
  if (asksForTerms) return SIGN_IN_RESPONSE_STATUS.TERMS_AND_CONDITIONS_REQUEST;
  return STATUS_OF_CLASS.get(next) ?? SIGN_IN_RESPONSE_STATUS.UNKNOWN;
}

const STATUS_OF_EMAIL_ERROR = new Map<unknown, SignUpResponseStatus>([
  [classNames.EMAIL_INVALID, SIGN_UP_RESPONSE_STATUS.EMAIL_INVALID],
  [classNames.EMAIL_TAKEN, SIGN_UP_RESPONSE_STATUS.EMAIL_IN_USE],
]);

/** -1 for a value that isn't a record. */
export function classifySignUpResponse(result: unknown): SignUpResponseStatus | -1 {
  if (!isRecord(result)) return SIGN_IN_RESPONSE_STATUS.UNKNOWN;
  if ((result as SirenEntity).class?.[0] === classNames.SUCCESS) return SIGN_UP_RESPONSE_STATUS.SUCCESS;
  const error = getNestedPropOrNull(result, 'response.body.properties.errors.fieldErrors.0');
  const { target, code } = (error ?? {}) as { target?: string; code?: string };
  if (target === classNames.CAPTCHA) return SIGN_UP_RESPONSE_STATUS.CAPTCHA;
  const ofEmail = target === classNames.EMAIL ? STATUS_OF_EMAIL_ERROR.get(code) : undefined;
  return ofEmail ?? SIGN_UP_RESPONSE_STATUS.FAILURE;
}
