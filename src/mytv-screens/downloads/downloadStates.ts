import { getPropertyFromObject } from '../../foundation/objects';
import { ControlTypes, type DownloadStatus, DownloadUiStateTypes } from '../../host/contract';
import type { LabelKey } from '../../labels/getLabel';
import type { DownloadRecord } from '../../state/downloads';
import type { DownloadProgress } from './DownloadProgressView';

type DownloadState = Pick<DownloadProgress, 'state' | 'controlType'> & {
  label?: LabelKey;
  /** What a tap on the picture does. */
  tap?: keyof typeof tapLabels;
};

export const tapLabels = {
  play: 'accessibility.play.icon',
  pause: 'accessibility.pause.icon',
  resume: 'action.resume.download',
  retry: 'alert.try_again',
} as const satisfies Record<string, LabelKey>;

const { DOWNLOADING, QUEUED, PAUSED, FAILED, COMPLETED } = DownloadUiStateTypes;
const { PAUSE_BUTTON, STOP_BUTTON } = ControlTypes;
const failed = { state: FAILED, controlType: STOP_BUTTON, label: 'downloads.status.failed', tap: 'retry' } as const;

const states: Record<DownloadStatus, DownloadState> = {
  DOWNLOADING: {
    state: DOWNLOADING,
    controlType: PAUSE_BUTTON,
    label: 'downloads.status.downloading',
    tap: 'pause',
  },
  QUEUED: { state: QUEUED, controlType: PAUSE_BUTTON, label: 'downloads.status.queued', tap: 'pause' },
  BOOKING: { state: DOWNLOADING, controlType: PAUSE_BUTTON, label: 'downloads.status.queued', tap: 'pause' },
  PAUSED: { state: PAUSED, controlType: PAUSE_BUTTON, label: 'downloads.status.paused', tap: 'resume' },
  FAILED: failed,
  BOOKING_FAILED: failed,
  COMPLETED: { state: COMPLETED, tap: 'play' },
};
const unknown: DownloadState = { state: DOWNLOADING, controlType: PAUSE_BUTTON };

/** The host may have states of its own. */
export const getDownloadState = ({ status }: Pick<DownloadRecord, 'status'>): DownloadState =>
  getPropertyFromObject(states, status ?? '') ?? unknown;
