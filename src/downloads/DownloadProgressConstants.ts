/** The numbers that the host's progress view takes. */
export const DownloadUiStateTypes = {
  DEFAULT: 0,
  DOWNLOAD_REQUESTED: 1,
  QUEUED: 2,
  DOWNLOADING: 3,
  COMPLETED: 4,
  FAILED: 5,
  ERROR: 6,
  PAUSED: 7,
} as const;
export const ModeTypes = { DOWNLOAD: 0, DELETE: 1 } as const;
export const ControlTypes = { STOP_BUTTON: 0, PAUSE_BUTTON: 1 } as const;
