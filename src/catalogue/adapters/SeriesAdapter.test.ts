import { nodeOf, prepareAdapters } from '../../../test/catalogue';
import { adaptNextEpisode } from './EpisodeAdapter';
import type { CmsNode, NodeAttributes } from '../nodes';
import { adaptSeries } from './SeriesAdapter';

beforeEach(() => prepareAdapters());

test('a series has its seasons with their episodes, and the one still to come', () => {
  const series = adaptSeries(nodeOf('the-glass-valley', '(items(items,next_items),recs,shortforms)'));
  expect(series).toMatchObject({
    title: 'The Glass Valley',
    numberOfEpisodes: 3,
    seasonsAsString: '1 Season',
    episodesAsString: '3 Episodes',
    isAvailable: true,
    isStreamable: true,
    seasons: [
      {
        title: 'Season 1',
        episodes: [{ episodeNumber: 1 }, { episodeNumber: 2 }, { episodeNumber: 3 }],
        nextAvailableEpisode: { episodeNumber: 4, isAvailable: false },
      },
    ],
  });
  const [season] = series.seasons;
  expect(season?.episodes[1]).toMatchObject({
    title: 'The Ninth Hut',
    seriesName: 'The Glass Valley',
    episodeTitle: 'The Glass Valley: S1 Ep2',
    pdpEpisodeTitle: '2. The Ninth Hut',
    playerTitle: 'The Glass Valley S1, The Ninth Hut',
    contentId: 'the-glass-valley-s1e2-sd',
    duration: '48 mins',
  });
  const next = season?.nextAvailableEpisode;
  expect(next?.availabilityInfo).toMatch(/^Available \w+day$/);
  expect(next?.trackingAvailabilityInfo).toMatch(/^\d{4}_\d\d_\d\d$/);
  expect(next?.offerStartTime).toBeGreaterThan(Date.now());
});

const node = (type: string, attributes: NodeAttributes, items: CmsNode[] = [], next_items: CmsNode[] = []) => ({
  type,
  attributes,
  relationships: { items: { data: items }, next_items: { data: next_items } },
});
const episode = (episodeNumber?: number) => node('ASSET/EPISODE', { episodeNumber });
const season = (seasonNumber: number | undefined, ...content: [CmsNode[], CmsNode[]?]) =>
  node('CATALOGUE/SEASON', { seasonNumber }, ...content);

test('seasons and episodes stand by their numbers, without those that have nothing to show', () => {
  const { seasons } = adaptSeries(
    node(
      'CATALOGUE/SERIES',
      {},
      [
        season(10, [episode()]),
        season(2, [episode(10), episode(), episode(9), node('ASSET/PROGRAMME', {})]),
        season(3, []),
        node('CATALOGUE/COLLECTION', {}, [episode(1)]),
      ],
      [season(11, [], [episode(1)]), season(undefined, [episode(1)])],
    ),
  );
  expect(seasons.map(({ seasonNumber, title }) => [seasonNumber, title])).toEqual([
    [null, null],
    [2, 'Season 2'],
    [10, 'Season 10'],
    [11, 'Season 11'],
  ]);
  expect(seasons[1]?.episodes.map(({ episodeNumber }) => episodeNumber)).toEqual([null, 9, 10]);
});

test('an episode still to come without a date is not called available', () => {
  const { seasons } = adaptSeries(node('CATALOGUE/SERIES', {}, [season(1, [], [episode(1)])]));
  expect(seasons[0]?.nextAvailableEpisode?.availabilityInfo).toBe('Not available');
});

test('a series without a stream of its own goes by its counts', () => {
  const series = adaptSeries(node('CATALOGUE/SERIES', { availableSeasonCount: 2, availableEpisodeCount: 0 }));
  expect(series).toMatchObject({ isAvailable: false, seasonsAsString: '2 Seasons', episodesAsString: '0 Episodes' });
  expect(series).not.toHaveProperty('availabilityInfo');
});

test('the next episode is the first that follows', () => {
  expect(adaptNextEpisode(nodeOf('harbour-street-s1e3', '(next)'))?.title).toBe('Eight Bells');
  expect(adaptNextEpisode(nodeOf('salt-and-cedar', '(next)'))).toBeNull();
});
