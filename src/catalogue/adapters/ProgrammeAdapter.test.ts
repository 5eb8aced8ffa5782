import type { ProgrammeRecord } from '../../host/records/catalogue';
import { nodeOf, prepareAdapters } from '../../../test/catalogue';
import type { NodeAttributes, StreamFormat } from '../nodes';
import { adaptProgramme } from './ProgrammeAdapter';

beforeEach(() => prepareAdapters());

const adapt = (attributes: NodeAttributes) => adaptProgramme({ type: 'ASSET/PROGRAMME', id: 'a', attributes });

test('a film has all that its page and the player need', () => {
  expect(adaptProgramme(nodeOf('salt-and-cedar', '(recs,shortforms)'))).toMatchObject({
    type: 'ASSET/PROGRAMME',
    endpoint: expect.stringMatching(/\/nodes\/salt-and-cedar$/) as string,
    contentId: 'salt-and-cedar-sd',
    title: 'Salt and Cedar',
    playerTitle: 'Salt and Cedar',
    cast: 'Maren Holt, Tobias Achebe, Lucia Ferrandi',
    duration: '1h 58m',
    durationSeconds: 7080,
    startOfCredits: 6867.6,
    year: '2021',
    rating: 4.4,
    hasSubtitles: true,
    downloadable: true,
    pdpPosterImageOrientation: 'portrait',
    recommendations: expect.arrayContaining([
      expect.objectContaining({ title: 'Third Violin', duration: '2h 6m', seasonsAsString: null }),
    ]) as [],
    shortforms: [{ videoType: 'preview' }, { videoType: 'clip' }],
  });
});

const format = (contentId: string): StreamFormat => ({
  contentId,
  availability: { available: true, streamable: true, downloadable: false, availableDevices: [] },
});

test.each<[string, NodeAttributes['formats'], Partial<ProgrammeRecord>, string[]]>([
  [
    'both streams: the SD one counts',
    { SD: format('sd'), HD: format('hd') },
    { contentId: 'sd', isAvailable: true, isStreamable: true, isDownloadable: false, availableDevices: [] },
    ['SD', 'HD'],
  ],
  ['only HD', { HD: format('hd') }, { contentId: 'hd', isAvailable: true, downloadable: false }, ['HD']],
  ['a stream of unknown quality', { UNKNOWN: format('x'), HD: format('hd') }, { contentId: 'x' }, ['HD']],
  ['an SD stream without a content identifier', { SD: {}, HD: format('hd') }, { contentId: null }, ['SD', 'HD']],
  ['no stream', null, { contentId: null, isAvailable: false, availabilityInfo: 'Not available' }, []],
])('%s', (_, formats, expected, streams) => {
  const record = adapt({ formats });
  expect(record).toMatchObject(expected);
  expect(record.deviceAvailability.map(({ type }) => type)).toEqual(streams);
  expect('isStreamable' in record).toBe(streams.includes('SD'));
});

test('what the service leaves out, or sends empty, is null', () => {
  expect(adapt({ cast: [], providerVariantId: '', closedCaptioned: 'false', year: null })).toMatchObject({
    cast: null,
    director: null,
    providerVariantId: null,
    year: null,
    title: null,
    duration: null,
    hasSubtitles: false,
    privacyRestrictions: [],
    recommendations: [],
    shortforms: [],
  });
  expect(adapt({ closedCaptioned: 'true' }).hasSubtitles).toBe(true);
});

test('recommendations and short videos that the host could not open are left out', () => {
  const node = (id: string, attributes: NodeAttributes) => ({ id, type: 'ASSET/SHORTFORM/CLIP', attributes });
  const related = [
    node('1', { title: 'One', sectionNavigation: 'MOVIES' }),
    node('2', { title: 'Two' }),
    node('3', { sectionNavigation: 'MOVIES' }),
  ];
  const relationships = { recs: { data: related }, shortforms: { data: related } };
  const { recommendations, shortforms } = adaptProgramme({ type: 'ASSET/PROGRAMME', relationships });
  expect(recommendations.map(({ title }) => title)).toEqual(['One']);
  expect(shortforms.map(({ title }) => title)).toEqual(['One', 'Two']);
});
