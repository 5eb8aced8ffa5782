import { type Answer, getErrorCode, OttError, UnhandledServiceResponseError } from '../ott';

const ovpError = (className: string) =>
  class extends OttError {
    override name = className;
  };

// Refusals of the platform. Their message is its description, and `cause` is the whole answer.
export const OvpAddressRequiredError = ovpError('OvpAddressRequiredError');
export const OvpAccountInconsistentError = ovpError('OvpAccountInconsistentError');
export const OvpAccountNotFoundError = ovpError('OvpAccountNotFoundError');
export const CommerceHouseholdAccountNotFoundInCreditManagerError = ovpError(
  'CommerceHouseholdAccountNotFoundInCreditManagerError',
);
export const CommerceCustomerNotWithinHomeTerritoryError = ovpError('CommerceCustomerNotWithinHomeTerritoryError');
export const OvpInvalidProviderAndTerritoryError = ovpError('OvpInvalidProviderAndTerritoryError');
export const CommerceCreditAmountUnavailable = ovpError('CommerceCreditAmountUnavailable');
export const OvpVoucherError = ovpError('OvpVoucherError');
export const OvpUserMustAcceptTerms = ovpError('OvpUserMustAcceptTerms');
export const OvpPaymentError = ovpError('OvpPaymentError');
export const MERLAddressNotFoundError = ovpError('MERLAddressNotFoundError');
export const CommerceInvalidPaymentPINError = ovpError('CommerceInvalidPaymentPINError');
export const MERLAddressInvalidError = ovpError('MERLAddressInvalidError');
export const UnknownDeviceIdError = ovpError('UnknownDeviceIdError');

/** Its message is the record that the payment's authorisation needs. */
export const ThreeDSecureRequired = ovpError('ThreeDSecureRequired');

// The user token. None of them has a code.
export const KPZTokenExpiredError = ovpError('KPZTokenExpiredError');
export const KPZTokenInvalidError = ovpError('KPZTokenInvalidError');
/** Nobody is signed in. */
export const KPZTokenMissingError = ovpError('KPZTokenMissingError');

export class PaymentPinNotSetError extends OttError {
  override name = 'PaymentPinNotSetError';
  response: Answer;

  constructor(response: Answer) {
    super();
    this.response = response;
  }
}

/** A store partner's purchase that the platform did not accept. */
export class BFWProcessTransactionError extends UnhandledServiceResponseError {
  override name = 'BFWProcessTransactionError';
}

export type OvpErrorMapEntry = Readonly<{
  httpStatus: number;
  ovpErrorCode: string;
  errorClass: ReturnType<typeof ovpError>;
}>;
/** A refusal of the platform, and the error that stands for it. */
export const refusal = (
  httpStatus: number,
  ovpErrorCode: string,
  errorClass: OvpErrorMapEntry['errorClass'],
): OvpErrorMapEntry => ({ httpStatus, ovpErrorCode, errorClass });

/** Of the first entry whose status and code are those of the answer. */
export const getErrorClassFromResponse = (response: Answer, errorMap: readonly OvpErrorMapEntry[]) =>
  errorMap.find(
    ({ httpStatus, ovpErrorCode }) => httpStatus === response.status && ovpErrorCode === getErrorCode(response),
  )?.errorClass;

export function getOvpErrorFromResponse(response: Answer, errorMap: readonly OvpErrorMapEntry[]): OttError | undefined {
  const ErrorClass = getErrorClassFromResponse(response, errorMap);
  const { description } = (response.body ?? {}) as { description?: string };
  return ErrorClass && new ErrorClass(description || null, { cause: response, code: getErrorCode(response) });
}

/** A step behind a request: throws the error that stands for the answer, or passes the answer on. */
export const throwOvpErrors =
  (errorMap: readonly OvpErrorMapEntry[]) =>
  <Response extends Answer>(response: Response): Response => {
    const error = getOvpErrorFromResponse(response, errorMap);
    if (error) throw error;
    return response;
  };

type FailedRequest = { error?: { statusCode?: number }; responseText?: unknown } | null | undefined;

/** @public For callers that send requests of their own: whether the platform has refused one with this code. */
export const isOvpErrorWithCode = (error: FailedRequest, code?: string): boolean =>
  (error?.responseText as { errorCode?: string } | null | undefined)?.errorCode === code;

/** @public For callers that send requests of their own: whether one was answered with this status. */
export const errorResponseHasHttpStatusCode = (failure: FailedRequest, httpStatus: number): boolean =>
  Boolean(failure?.error?.statusCode) && failure?.error?.statusCode === httpStatus;
