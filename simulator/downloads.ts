import type { HostDownload, HostModules } from '../src/host/contract';
import { storagePlace } from './storage';

const place = storagePlace('downloads');
const all = () => place.keys().map((id) => place.get(id) as HostDownload);

/** Adds a download, or brings it to another state. */
export const keepDownload = (download: HostDownload) => place.set(download.downloadId, download);

function change(downloadId: string, fields: Partial<HostDownload>): Promise<unknown> {
  const download = place.get(downloadId) as HostDownload | null;
  if (!download) return Promise.reject(new Error('There is no such download'));
  return Promise.resolve(keepDownload({ ...download, ...fields }));
}

const remove = (downloadIds: string[]) => Promise.resolve(downloadIds.forEach(place.remove));
const noted = () => Promise.resolve(null);
const isForKids = ({ classification }: HostDownload) => classification === 'KIDS';

/** The simulated host's downloads, which outlive the page. */
export const downloadManager: HostModules['RNDownloads'] = {
  getAllDownloads: async () => ({ downloads: all(), hasKidsDownloads: all().some(isForKids) }),
  getAllContentIds: async () => all().flatMap(({ contentId }) => contentId ?? []),
  hasDownloads: async () => all().length > 0,
  deleteDownload: (downloadId) => remove([downloadId]),
  deleteAllDownloads: () => remove(place.keys()),
  deleteNonKidsDownloads: (downloadIds) =>
    remove(downloadIds.filter((id) => !all().some((download) => download.downloadId === id && isForKids(download)))),
  pauseDownload: (downloadId) => change(downloadId, { status: 'PAUSED' }),
  resumeDownload: (downloadId) => change(downloadId, { status: 'QUEUED' }),
  cancelDownload: (downloadId) => remove([downloadId]),
  retryDownload: (downloadId) => change(downloadId, { status: 'QUEUED', progress: 0 }),
  playDownload: noted,
  toggleDownloadUiState: noted,
  exitDeleteMode: noted,
  resetDownloadUiState: noted,
  didSelectDownload: noted,
  onDownloadsRendered: noted,
  addListener: () => undefined,
  removeListeners: () => undefined,
};
