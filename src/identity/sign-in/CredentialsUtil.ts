import { isRecord } from '../../foundation/objects';
import type { UserCredentials } from './CaptchaUtil';
import { extractActionWithName, getActions, getProperties, type SirenEntity } from '../client/sirenUtils';
import { validateFormFieldData } from '../client/validateFormFieldData';
import { zelIdResponseConstants } from '../client/zelIdConstants';
import type { ZelIdClient } from '../client/ZelIdService';
import { describeFailure } from '../failures';
import { createIdentityClient } from './identityClient';
import { lastSessionEnded } from './identitySession';
import { classifySignInResponse } from './SignInResponseIdentifier';
import {
  CREDENTIAL_FIELDS,
  failWith,
  SIGN_IN_RESPONSE_STATUS,
  UI_NOTIFIABLE_ERRORS,
  VALIDATION_TYPE_MAXLENGTH,
  ZELID_ERRORS,
} from './SignInServiceConstants';

const { USER_IDENTIFER, PASSWORD } = CREDENTIAL_FIELDS;

/** The rules that a credentials form brings along for one of its fields. */
const rulesOf = (form: SirenEntity, fieldName: string) =>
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

/** Where the credentials go, and under which name the password. */
function readForm(form: SirenEntity) {
  try {
    const url = extractActionWithName(form, zelIdResponseConstants.actionNames.SIGN_IN)!.href!;
    const passwordField = getActions(form)[0]?.fields?.find(({ type }) => type === 'password')?.name;
    if (url) return { url, passwordField: passwordField ?? PASSWORD.name };
  } catch {
    // No form at all, or one with gaps.
  }
  return failWith(UI_NOTIFIABLE_ERRORS.MALFORMED_RESONSE);
}

/** Answers the credentials form, and gives what the identity service says next. */
export async function handleCredentialsRequest(
  service: Pick<ZelIdClient, 'signUserIn'>,
  userCredentials: UserCredentials,
  response: SirenEntity,
): Promise<unknown> {
  if (!isRecord(userCredentials)) failWith(UI_NOTIFIABLE_ERRORS.MISSING_CREDENTIALS);
  const { url, passwordField } = readForm(response);
  if (breaksRules(response, userCredentials)) failWith(UI_NOTIFIABLE_ERRORS.INVALID_CREDENTIALS_CLIENT_LOADED_RULES);
  const { userIdentifier, password } = userCredentials;
  try {
    return await service.signUserIn(url, { userIdentifier, [passwordField]: password });
  } catch (failure) {
    const { name, status } = describeFailure(failure);
    if (name === ZELID_ERRORS.PASSWORD_RESET) failWith(UI_NOTIFIABLE_ERRORS.PASSWORD_RESET);
    // Without an answer, or in an outage, nothing is known of the credentials, unless the service says so itself.
    if (name !== ZELID_ERRORS.INVALID_CREDENTIALS && (!status || status >= 500)) throw failure;
    return failWith(UI_NOTIFIABLE_ERRORS.INVALID_CREDENTIALS_SERVER_REJECTION);
  }
}

export function parseCredentialFieldLengths(response: unknown) {
  const lengthOf = ({ name, default: usual }: { name: string; default: number }): number => {
    if (classifySignInResponse(response) !== SIGN_IN_RESPONSE_STATUS.CREDENTIALS_REQUEST) return usual;
    try {
      const group = rulesOf(response as SirenEntity, name).find(({ type }) => type === VALIDATION_TYPE_MAXLENGTH);
      return Number(group?.rules[0]?.value) || usual;
    } catch {
      return usual;
    }
  };
  return {
    userIdentifierMaxLength: lengthOf(CREDENTIAL_FIELDS.USER_IDENTIFER),
    passwordMaxLength: lengthOf(CREDENTIAL_FIELDS.PASSWORD),
  };
}

/** The maximum lengths that the identity service's form names. Fails without an answer. */
export async function getCredentialFieldLengths() {
  // Whoever is still known there gets no form.
  await lastSessionEnded();
  return parseCredentialFieldLengths(await createIdentityClient().signUserIn());
}
