// One of the video platform's clients that the app itself doesn't use: the host books downloads.
import { ArgumentError } from '../ott';
import { type Operations, operationsUnder, serviceOf } from './client';
import { mediaTypeOf } from './OVPConstants';

export const downloadsConstants = {
  INITIATE_TRANSACTION_CONTENT_TYPE: mediaTypeOf('initiatetransaction'),
  UPDATE_TRANSACTION_CONTENT_TYPE: mediaTypeOf('updatetransaction'),
  TRANSACTION_CONTENT_TYPE: mediaTypeOf('transactions'),
  EMPTY_CONTENT_TYPE: '',
  TRANSACTION_STATUS: { CANCELLED: 'CANCELLED', FINALISED: 'FINALISED' },
} as const;
const {
  INITIATE_TRANSACTION_CONTENT_TYPE,
  UPDATE_TRANSACTION_CONTENT_TYPE,
  TRANSACTION_CONTENT_TYPE,
  EMPTY_CONTENT_TYPE,
  TRANSACTION_STATUS,
} = downloadsConstants;

const downloads = operationsUnder('/download');

function required(name: string, value: unknown): void {
  if (!value) throw new ArgumentError(`Expected parameter ${name} to be defined instead got ${String(value)}`);
}

const transaction = (method: string, transactionId: string, media: string, status?: string) => {
  required('transactionId', transactionId);
  return downloads(`${method} /transactions/${encodeURIComponent(transactionId)}`, media, {
    body: status === undefined ? undefined : { status },
    hide: ['/transactions/', 'transactionId'],
  });
};

/** The platform's account of which content is being downloaded to which device. */
const operations = {
  initiateDownload(device: object, contentId?: string, providerVariantId?: string) {
    required('device', device);
    return downloads('POST /transactions', INITIATE_TRANSACTION_CONTENT_TYPE, {
      body: { contentId, providerVariantId, device },
    });
  },
  cancelDownload: (id: string) => transaction('PUT', id, UPDATE_TRANSACTION_CONTENT_TYPE, TRANSACTION_STATUS.CANCELLED),
  deleteDownload: (id: string) => transaction('DELETE', id, EMPTY_CONTENT_TYPE),
  getDownloadTransactions(transactionStatus: string, numberOfDaysSinceModified?: number) {
    required('transactionStatus', transactionStatus);
    const days = numberOfDaysSinceModified ? `&numberOfDaysSinceModified=${numberOfDaysSinceModified}` : '';
    return downloads(
      `GET /transactions?status=${encodeURIComponent(transactionStatus)}${days}`,
      TRANSACTION_CONTENT_TYPE,
    );
  },
  finalisedDownload: (id: string) =>
    transaction('PUT', id, UPDATE_TRANSACTION_CONTENT_TYPE, TRANSACTION_STATUS.FINALISED),
} satisfies Operations;

export const DownloadsService = serviceOf('DownloadService', 'downloads', operations);
