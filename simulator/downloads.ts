/*
 * Simulates the host's download manager on top of persistent storage, with one record per download
 * under its downloadId. A title enters as QUEUED, each call of advanceDownloads moves the running
 * transfers on and tells the app, and the manager's methods change or remove records in between.
 * All of them read the storage afresh, so there is no second copy of the state to keep in step.
 */
import type { HostDownload, HostModules } from '../src/host/contract';
import { sendEvent } from './hostEvents';
import { storagePlace } from './storage';

const place = storagePlace('downloads');
const all = () => place.keys().map((id) => place.get(id) as HostDownload);

/** Adds a download, or brings it to another state. */
export const keepDownload = (download: HostDownload) => place.set(download.downloadId, download);

/**
 * Lays the given fields over the stored record and leaves the rest. Pausing at 40 therefore keeps
 * 40, and after resuming the next step gives 45. The app gets no event from here, just the settled
 * promise.
 */
function change(downloadId: string, fields: Partial<HostDownload>): Promise<unknown> {
  const download = place.get(downloadId) as HostDownload | null;
  // An unknown id is refused; otherwise the spread would store a fragment without a downloadId.
  if (!download) return Promise.reject(new Error('There is no such download'));
  return Promise.resolve(keepDownload({ ...download, ...fields }));
}

export const findDownload = (downloadId: string) => place.get(downloadId) as HostDownload | null;

/**
 * The three added names are the catalogue's own for what the record keeps as episode, season and
 * duration.
 */
type Title = Partial<Record<keyof HostDownload | 'episodeNumber' | 'seasonNumber' | 'durationMinutes', unknown>>;

/** Begins to download a title that the catalogue has described. */
export function startDownload(title: Title): void {
  // Absent and null texts become empty strings, absent and null numbers undefined. The casts check
  // nothing at run time.
  const text = (name: keyof Title) => (title[name] as string | null | undefined) ?? '';
  const number = (name: keyof Title) => (title[name] as number | null | undefined) ?? undefined;
  const duration = number('durationMinutes');
  // The id comes from contentId, so starting the same title again replaces its record and begins
  // at 0. The size is made up from the length: 118 minutes give 1416 MB, an unknown length counts
  // as 30 minutes and gives 360 MB.
  keepDownload({
    downloadId: `download-${text('contentId')}`,
    contentId: text('contentId'),
    identifier: text('identifier'),
    title: text('title'),
    seriesName: text('seriesName') || undefined,
    season: number('seasonNumber'),
    episode: number('episodeNumber'),
    classification: text('classification'),
    certificate: text('certificate'),
    channelName: text('channelName'),
    availabilityInfo: text('availabilityInfo'),
    channelImageUrlAlt: text('channelImageUrlAlt'),
    landscapeUrl: text('landscapeUrl'),
    startOfCredits: number('startOfCredits'),
    duration,
    fileSize: `${(duration ?? 30) * 12} MB`,
    startTime: Date.now(),
    status: 'QUEUED',
    progress: 0,
  });
}

/** One step of every transfer under way, of which the app is told. Without a connection they fail. */
export function advanceDownloads(isOnline: boolean): void {
  for (const download of all()) {
    const { downloadId, status, progress = 0 } = download;
    // Paused, failed and completed downloads stay untouched until resumeDownload or retryDownload
    // queues them again.
    if (status !== 'QUEUED' && status !== 'DOWNLOADING') continue;
    // From 0 the twentieth step reaches 100; the cap keeps odd starting values from passing it.
    const next = Math.min(progress + 5, 100);
    // The connection is checked first, so even the step that would reach 100 fails when offline.
    const changed = {
      status: !isOnline ? 'FAILED' : next === 100 ? 'COMPLETED' : 'DOWNLOADING',
      progress: next,
    } as const;
    keepDownload({ ...download, ...changed });
    // Sent after storing, so that an app which asks for the downloads on this event finds the new
    // state.
    sendEvent('RNDownloads', 'downloadUpdate', { downloadId, ...changed });
  }
}

const remove = (downloadIds: string[]) => Promise.resolve(downloadIds.forEach(place.remove));
const noted = () => Promise.resolve(null);
const isForKids = ({ classification }: HostDownload) => classification === 'KIDS';

/** The simulated host's downloads, which outlive the page. */
export const downloadManager: HostModules['RNDownloads'] = {
  getAllDownloads: async () => ({ downloads: all(), hasKidsDownloads: all().some(isForKids) }),
  // The empty array makes flatMap drop records without a contentId, rather than list undefined.
  getAllContentIds: async () => all().flatMap(({ contentId }) => contentId ?? []),
  hasDownloads: async () => all().length > 0,
  deleteDownload: (downloadId) => remove([downloadId]),
  deleteAllDownloads: () => remove(place.keys()),
  // Ids of stored children's downloads are filtered out even if the caller names them; the other
  // ids go on to be removed.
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
  // Nothing to register here: events go out through sendEvent, whether or not these were called.
  addListener: () => undefined,
  removeListeners: () => undefined,
};
