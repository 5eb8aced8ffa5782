import { type Answer, defaultStatusCodeCheck, OttError } from '../../ott';
import type { SirenEntity, SirenProperties } from './sirenUtils';
import { type apiIdentifierConstants, zelIdErrorConstants } from './zelIdConstants';

/** A refusal of the identity service. Callers tell them apart by `name`, and find the next form in the answer. */
const zelIdError = (className: string) =>
  class extends OttError {
    override name = className;
    response: Answer;

    constructor(response: Answer) {
      super(response);
      this.response = response;
    }
  };

export const InvalidCredentialsError = zelIdError('InvalidCredentialsError');
export const InvalidCaptchaError = zelIdError('InvalidCaptchaError');
export const PasswordResetError = zelIdError('PasswordResetError');
/** @public For the service's other clients: this one gives each failure its status. */
export const ServerErrorResponseWithoutCodeError = zelIdError('ServerErrorResponseWithoutCodeError');

const ERROR_OF_CODE = new Map([
  ['invalid.credentials', InvalidCredentialsError],
  ['captcha.invalid', InvalidCaptchaError],
  ['password.reset.required', PasswordResetError],
]);

/** Of the first errors that the body names; one about the whole form comes before one about a field. */
export function getErrorClass({ body }: Pick<Answer, 'body'>) {
  const { categoryErrors, fieldErrors } = (body as SirenEntity | null)?.properties?.errors ?? {};
  const classOf = (errors: typeof fieldErrors) => ERROR_OF_CODE.get(errors?.[0]?.code ?? '');
  return classOf(categoryErrors) ?? classOf(fieldErrors);
}

/** Hands the answer back, or throws. The service refuses with a status of success too. */
export function checkResponseForError(response: Answer): Answer {
  const ErrorClass = getErrorClass(response);
  if (ErrorClass) throw new ErrorClass(response);
  return defaultStatusCodeCheck(response);
}

/** The label key that tells of a failed call. */
export function getErrorFromResponse(identifier: keyof typeof apiIdentifierConstants, error: unknown) {
  const labels = zelIdErrorConstants[identifier];
  const { statusCode } = (error as { response?: { body?: { statusCode?: number } } }).response?.body ?? {};
  return (statusCode === undefined ? undefined : labels[statusCode]) ?? labels.default;
}

/** The sign-in token of a success answer: a value of its own, or part of an address. */
export function adaptOauthToken({ access_token: token, href }: SirenProperties): string | null {
  if (token) return token;
  const [, ...rest] = (href ?? '').split('access_token=');
  return rest.join('').split('&')[0] || null;
}
