import { pageContext } from '../PageContext';

/** "1h 30m", "2 hours" or "45 mins" for a number of minutes; null for none. */
export function getDurationStringFromRuntime(runtime: unknown, page = pageContext()): string | null {
  if (typeof runtime !== 'number') return null;
  const { label, hasShortDurations } = page;
  const minutes = runtime % 60;
  const hours = (runtime - minutes) / 60;
  const shortHours = (count?: number) => `${hours}${label('pdp.duration.hour.short', count)}`;
  const shortMinutes = (count?: number) => `${minutes}${label('pdp.duration.minute.short', count)}`;
  if (hours && minutes) return `${shortHours()} ${shortMinutes()}`;
  if (hours) return hasShortDurations ? shortHours(hours) : `${hours} ${label('pdp.duration.hour.long.v2', hours)}`;
  if (minutes)
    return hasShortDurations ? shortMinutes(minutes) : `${minutes} ${label('pdp.duration.minute.medium.v2', minutes)}`;
  return null;
}

export const getDurationSecondsFromMilliseconds = (milliseconds: unknown): number | null =>
  typeof milliseconds === 'number' ? Math.round(milliseconds / 1000) : null;
