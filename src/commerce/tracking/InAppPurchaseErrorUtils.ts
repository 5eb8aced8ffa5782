import { Analytics } from '../../foundation/analytics/Analytics';
import { isValidArray } from '../../foundation/arrays';
import { attempt } from '../../foundation/logObject';
import { isObject } from '../../foundation/objects';
import { describeFailure } from '../../identity/failures';

/** A store receipt that the service did not accept. What was paid for is safe: it can be sent again. */
export class ValidateReceiptError extends Error {
  override name = 'ValidateReceiptError';
  retryable = true;
  code: string;
  data: string;

  constructor(code: string, data: string) {
    super('ValidateReceiptError');
    this.code = code;
    this.data = data;
  }
}

/** A pass was bought, but the user token doesn't tell of it yet. */
export class TokenRefreshError extends Error {
  override name = 'TokenRefreshError';
  code?: string | number;
  data: unknown;

  constructor(failure: unknown) {
    super('TokenRefreshError');
    this.code = describeFailure(failure).code;
    this.data = failure;
  }
}

type PurchaseError = { code?: string | number | null; message: string; data?: unknown };

const isFailure = (data: unknown) => isObject(data) && !isValidArray(data) && data.constructor !== Object;

/** Of a failure only what tells it apart: the whole could hold tokens, or what can't be written as JSON. */
function payloadOf(data: unknown): string {
  if (data === null || data === undefined) return '';
  if (!isFailure(data)) return typeof data === 'string' ? data : (attempt(() => JSON.stringify(data), 'report') ?? '');
  const { name, code, status, description } = describeFailure(data);
  const { message } = data as { message?: unknown };
  return JSON.stringify({
    name,
    message: typeof message === 'string' ? message : undefined,
    code,
    status,
    description,
  });
}

export function trackError({ code, message, data }: PurchaseError, feature = 'AppleBilling'): void {
  Analytics.trackInfoError(0, [feature, message, code || -1, payloadOf(data)].join('|'));
}

export const trackQorTvError = (error: PurchaseError): void => trackError(error, 'QorTVBilling');
