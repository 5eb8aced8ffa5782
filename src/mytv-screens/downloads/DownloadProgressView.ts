import type { HostViews } from '../../host/contract';
import { hostView } from '../../host/views';

export type DownloadProgress = Pick<HostViews['RNDownloadProgressView'], 'state' | 'progress' | 'mode' | 'controlType'>;

/** The host draws how far a download is. */
export const DownloadProgressView = hostView('RNDownloadProgressView');
