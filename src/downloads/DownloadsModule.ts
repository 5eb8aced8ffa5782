import { host } from '../host/host';

/** The host's download manager, which holds the true list of downloads. */
export const DownloadsModule = {
  getAllDownloads: async () => host.RNDownloads.getAllDownloads(),
  getAllContentIds: async () => host.RNDownloads.getAllContentIds(),
  hasDownloads: async () => host.RNDownloads.hasDownloads(),
  deleteAllDownloads: async () => host.RNDownloads.deleteAllDownloads(),
  deleteNonKidsDownloads: async (downloadIds: string[]) => host.RNDownloads.deleteNonKidsDownloads(downloadIds),
  deleteDownload: async (downloadId: string) => host.RNDownloads.deleteDownload(downloadId),
  pauseDownload: async (downloadId: string) => host.RNDownloads.pauseDownload(downloadId),
  resumeDownload: async (downloadId: string) => host.RNDownloads.resumeDownload(downloadId),
  cancelDownload: async (downloadId: string) => host.RNDownloads.cancelDownload(downloadId),
  retryDownload: async (downloadId: string) => host.RNDownloads.retryDownload(downloadId),
  play: async (downloadId: string, streamPosition: number) => host.RNDownloads.playDownload(downloadId, streamPosition),
  toggleDownloadUiState: async () => host.RNDownloads.toggleDownloadUiState(),
  exitDeleteMode: async () => host.RNDownloads.exitDeleteMode(),
  resetDownloadUiState: async () => host.RNDownloads.resetDownloadUiState(),
  didSelectDownload: async (downloadId: string) => host.RNDownloads.didSelectDownload(downloadId),
  downloadsRendered: async () => host.RNDownloads.onDownloadsRendered(),
};
