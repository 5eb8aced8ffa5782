import { ClassificationConstants } from '../../foundation/constants/ClassificationConstants';
import { Features, isFeatureEnabled } from '../../foundation/documents/featureToggles';
import type { DownloadRecord } from '../../state/downloads';
import { getStore } from '../../state/store';

/** Whether the user wants no resume positions kept. */
export const hasOptedOutOfBookmarking = (): boolean =>
  getStore().getState().userProfile.globalBookmarkingOptOut && isFeatureEnabled(Features.GLOBAL_BOOKMARKING_OPT_OUT);

/** The watched share, from 0 to 1, of a programme of so many minutes at a position in seconds. */
export function getProgress(
  durationMinutes: number | null | undefined,
  streamPosition: number | null | undefined,
): number {
  if (!durationMinutes || !streamPosition || hasOptedOutOfBookmarking()) return 0;
  return Math.min(Math.max(streamPosition / (durationMinutes * 60), 0), 1);
}

// When a title counts as finished: once its credits run

/** Where the credits of a title without a marker begin, in seconds before its end. */
export const CreditsStartMarkerConstants = {
  CreditsStartMarkerFallback: { MOVIES: 180, ENTERTAINMENT: 30, KIDS: 10 },
} as const;

export function getFallbackStartOfCredits(classification: string | null | undefined): number {
  const { MOVIES, ENTERTAINMENT, KIDS } = CreditsStartMarkerConstants.CreditsStartMarkerFallback;
  if (classification === ClassificationConstants.MOVIES) return MOVIES;
  if (classification === ClassificationConstants.KIDS) return KIDS;
  const isEntertainment =
    classification === ClassificationConstants.ENTERTAINMENT || classification === ClassificationConstants.TVSERIES;
  return isEntertainment ? ENTERTAINMENT : 0;
}

/** Seconds, from a marker in milliseconds and a running time in minutes. */
export function evaluateStartOfCredits(
  startOfCredits: number | null | undefined,
  duration: number | null | undefined,
  classification: string | null | undefined,
): number {
  if (startOfCredits && startOfCredits > 0) return startOfCredits / 1000;
  return Math.max((duration ?? 0) * 60 - getFallbackStartOfCredits(classification), 0);
}

type Download = Partial<Pick<DownloadRecord, 'classification' | 'duration' | 'streamPosition' | 'startOfCredits'>>;

/** Where a tap on a download starts it, in seconds. A film that was watched into its credits counts as not begun. */
export function getResumePosition({ classification, streamPosition = 0, startOfCredits }: Download): number {
  const isFinished =
    classification === ClassificationConstants.MOVIES && Boolean(startOfCredits) && streamPosition > startOfCredits!;
  return isFinished ? 0 : streamPosition;
}

export const getProgressFromDownloadedAsset = (download: Download): number =>
  getProgress(download.duration, getResumePosition(download));
