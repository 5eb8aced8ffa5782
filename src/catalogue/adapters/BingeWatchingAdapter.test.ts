import { nodeOf, prepareAdapters } from '../../../test/catalogue';
import type { MainTitleInfo } from '../../host/records/catalogue';
import { adaptBingeWatchingCollection, getMainTitleInfoForTrailer } from './BingeWatchingAdapter';
import type { MainTitleEntry } from '../nodes';

beforeEach(() => prepareAdapters());

test('after a title comes its next episode, else trailers of others, else nothing', async () => {
  expect(await adaptBingeWatchingCollection(nodeOf('harbour-street-s1e1', '(next,t_recs)'))).toMatchObject({
    type: 'ASSET/EPISODE',
    title: 'Low Water',
  });
  expect(await adaptBingeWatchingCollection(nodeOf('salt-and-cedar', '(next,t_recs)'))).toMatchObject({
    trailers: expect.arrayContaining([
      expect.objectContaining({
        title: 'Third Violin: Trailer',
        contentId: 'third-violin-teaser-hd',
        videoType: 'preview',
        mainTitleInfo: expect.objectContaining({
          contentId: 'third-violin-hd',
          isAssetInTheWatchlist: false,
        }) as object,
      }),
    ]) as unknown[],
  });
  expect(await adaptBingeWatchingCollection({ type: 'ASSET/PROGRAMME' })).toEqual({});
});

const whole: MainTitleEntry = {
  formats: { HD: { contentId: 'film' } },
  programmeUuid: 'film-uuid',
  seriesUuid: 'series-uuid',
  providerSeriesId: 'series',
  linkedEpisodes: [{ contentId: 'episode', providerVariantId: 'variant' }],
};

test.each<[string, MainTitleEntry, MainTitleInfo]>([
  ['a film', whole, { contentId: 'film', uuid: 'film-uuid', providerSeriesId: null }],
  [
    'an episode, which the watchlist knows by its series',
    { ...whole, formats: { SD: { contentId: 'film' } } },
    { contentId: 'episode', providerVariantId: 'variant', uuid: 'series-uuid' },
  ],
  [
    'a series',
    { ...whole, formats: null, linkedEpisodes: [] },
    { contentId: null, providerSeriesId: 'series', uuid: 'series-uuid' },
  ],
])('a trailer leads to %s', async (_, entry, expected) => {
  const trailer = { type: 'ASSET/SHORTFORM/TEASER', attributes: { mainTitleInfo: [entry] } };
  expect(await getMainTitleInfoForTrailer(trailer)).toMatchObject(expected);
});

test('a trailer that names no title leads nowhere', async () => {
  expect(await getMainTitleInfoForTrailer({ type: 'ASSET/SHORTFORM/TEASER' })).toEqual({});
});
