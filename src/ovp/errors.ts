import { type Answer, OttError, UnhandledServiceResponseError } from '../ott';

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

export type OvpErrorMapEntry = readonly [
  httpStatus: number,
  ovpErrorCode: string,
  errorClass: ReturnType<typeof ovpError>,
];

/** Throws the error of the first entry whose status and code are those of the answer. */
export function throwOvpErrors(response: Answer, errorMap: readonly OvpErrorMapEntry[]): void {
  const { errorCode, description } = (response.body ?? {}) as { errorCode?: string; description?: string };
  const entry = errorMap.find(([status, code]) => status === response.status && code === errorCode);
  if (entry) throw new entry[2](description || null, { cause: response, code: errorCode });
}
