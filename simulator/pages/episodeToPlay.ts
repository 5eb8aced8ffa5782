import type { EpisodeRecord, SeasonRecord } from '../../src/host/records/catalogue';

/** The episode that somebody is in the middle of, or the next one; else the first that is out. */
export function episodeToPlay(seasons: readonly SeasonRecord[]): EpisodeRecord | undefined {
  const episodes = seasons.flatMap((season) => season.episodes).filter(({ isAvailable }) => isAvailable);
  const last = episodes.findLastIndex(({ streamPosition }) => streamPosition);
  const isOver = (episodes[last]?.progress ?? 0) > 0.97;
  return episodes[isOver ? last + 1 : last] ?? episodes[0];
}
