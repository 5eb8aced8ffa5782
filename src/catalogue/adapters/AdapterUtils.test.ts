import { prepareAdapters } from '../../../test/catalogue';
import { setUserDetails } from '../../state/userDetails';
import { getStore } from '../../state/store';
import {
  constructShortDescription,
  filterCertificate,
  getChannelLogoImages,
  getContentId,
  getEpisodePlayerTitle,
  getEpisodeTitle,
  getFloat,
  getGenreList,
  getImages,
  getStringFromNumber,
  getSubGenreList,
  shouldShowPremiumBadgeForContent,
} from './AdapterUtils';
import { elevateVideoQualityData, type NodeAttributes } from '../nodes';

beforeEach(() => prepareAdapters());

const programme = (attributes: NodeAttributes) => ({ type: 'ASSET/PROGRAMME', attributes });

test('a poster is the picture that the rail asks for, else the poster, else the upright one', () => {
  const pictures = (...types: string[]) =>
    programme({ images: types.map((type, index) => ({ type, url: `${type}${index}` })) });
  const all = pictures('poster', 'portrait', 'landscape', 'landscape');
  expect(getImages(all, 'landscape').posterUrl).toBe('landscape3');
  expect(getImages(all, 'square').posterUrl).toBe('poster0');
  expect(getImages(programme({ images: [{ url: 'untyped' } as never, ...all.attributes.images!] })).posterUrl).toBe(
    'poster0',
  );
  expect(getImages(pictures('midsize', 'portrait'))).toEqual({
    posterUrl: 'portrait1',
    midsizeUrl: 'midsize0',
    backgroundUrl: null,
    portraitUrl: 'portrait1',
    landscapeUrl: null,
  });
});

test('logos come from the channel, else from the node itself, and keep the places for their size', () => {
  const logo = (type: string, key: string) => ({ type, template: '/{key}/{width}/{key}', key });
  const own = [logo('Light', 'own'), logo('Dark', 'own')];
  const defaults = { channelLogoHeightPercentage: 0.12, channelLogoPDPHeightPercentage: 0.33 };
  expect(getChannelLogoImages(programme({ channel: { logo: [], logoHeightPercentage: 0 }, logo: own }))).toEqual({
    ...defaults,
    channelImageUrl: '/own/{width}/{key}',
    channelImageUrlAlt: '/own/{width}/{key}',
  });
  expect(
    getChannelLogoImages(programme({ channel: { logo: [logo('Dark', 'c$&')], logoHeightPercentage: 20 }, logo: own })),
  ).toEqual({
    ...defaults,
    channelLogoHeightPercentage: 0.2,
    channelImageUrl: null,
    channelImageUrlAlt: '/c$&/{width}/{key}',
  });
});

test('genres are named once, in their order', () => {
  const genreList = ['Drama', 'Crime', 'Drama'].map((name) => ({ genre: [name, 'Other'] }));
  expect(getGenreList(programme({ genreList }))).toEqual({ genreList: 'Drama, Crime' });
  expect(getSubGenreList(programme({ genreList }))).toEqual({ subGenreList: '' });
});

test.each([
  [' 15 ', '15'],
  ['UnRated', null],
  ['--', null],
  ['  ', null],
  [undefined, null],
])('certificate %p is shown as %p', (ottCertificate, shown) => {
  expect(filterCertificate(programme({ ottCertificate }))).toBe(shown);
});

test('values as numbers and as texts', () => {
  expect([' 3.9/5', 4, 'x', null, undefined].map(getFloat)).toEqual([3.9, 4, null, null, null]);
  expect([2019, '2019', NaN, true, null].map(getStringFromNumber)).toEqual(['2019', '2019', null, null, null]);
});

test.each<[string | null, Parameters<typeof getContentId>[0]]>([
  ['own', { attributes: { contentId: 'own' }, formats: { HD: { contentId: 'hd' } } }],
  ['hd', { attributes: {}, formats: { SD: { contentId: 'sd' }, HD: { contentId: 'hd' } } }],
  ['unknown', { formats: { UNKNOWN: { contentId: 'unknown' } } }],
  [null, { formats: { HD: {}, SD: { contentId: 'sd' } } }],
])('the content identifier %p', (contentId, node) => expect(getContentId(node)).toBe(contentId));

test("an episode's titles name what is known of it", () => {
  expect(getEpisodeTitle('Harbour Street', 2, 5)).toBe('Harbour Street: S2 Ep5');
  expect(getEpisodeTitle('Harbour Street', 0, 5)).toBe('Harbour Street: Ep5');
  expect(getEpisodeTitle('Harbour Street', 2, null)).toBe('Harbour Street: S2');
  expect(getEpisodeTitle('Harbour Street', null, 0)).toBe('');
  expect(getEpisodeTitle(null, 2, 5)).toBe('');
  const episode = { seriesName: 'Harbour Street', seasonNumber: 2, title: 'Low Water' };
  expect(getEpisodePlayerTitle(programme(episode))).toBe('Harbour Street S2, Low Water');
  expect(getEpisodePlayerTitle(programme({ ...episode, seasonNumber: null }))).toBe('Harbour Street, Low Water');
});

test('where an episode without a description names its season and number', async () => {
  const episode = (mediaType: string) =>
    elevateVideoQualityData(
      programme({ seasonNumber: 2, episodeNumber: 0, formats: { HD: { availability: { mediaType } } } }),
    );
  expect(constructShortDescription(episode('VOD'))).toBeNull();
  expect(constructShortDescription(episode('CUTV'))).toBe('Season 2, Episode 0');
  await prepareAdapters({ territory: 'DE' });
  expect(constructShortDescription(episode('VOD'))).toBe('Staffel 2, Episode 0');
  expect(constructShortDescription(programme({ shortDescription: 'Neu', episodeNumber: 1 }))).toBe('Neu');
});

test('only viewers who pay nothing see which content is for paying ones', () => {
  const badges = () =>
    [['D2C'], ['D2C', 'FREE'], null].map((contentSegments) => shouldShowPremiumBadgeForContent({ contentSegments }));
  expect(badges()).toEqual([true, false, false]);
  getStore().dispatch(setUserDetails({ segmentation: { content: [{ name: 'D2C' }] } }));
  expect(badges()).toEqual([false, false, false]);
});
