import { adaptKidsContentData } from './KidsAdapter';

test('a series shows kids only what can be watched now', () => {
  const [first, second] = [{ isAvailable: true }, { isAvailable: false }];
  const seasons = [
    { seasonNumber: 1, episodes: [second] },
    { seasonNumber: 2, episodes: [first, second], nextAvailableEpisode: second },
  ];
  expect(adaptKidsContentData({ type: 'CATALOGUE/SERIES', seasons })).toEqual({
    type: 'CATALOGUE/SERIES',
    seasons: [{ seasonNumber: 2, episodes: [first] }],
  });
});
