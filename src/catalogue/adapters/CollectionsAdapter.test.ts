import { nodeOf, prepareAdapters } from '../../../test/catalogue';
import { adaptAsset, adaptCollections, adaptPlaylist } from './CollectionsAdapter';
import type { CmsNode, NodeAttributes } from '../nodes';
import { isChildNodeTypeSupportedForNodeType, isOneOrMoreChildNodeTypeSupportedForNodeType } from './nodeTypes';
import { adaptTrendingNow } from './TrendingNowAdapter';

beforeEach(() => prepareAdapters());

const node = (type: string, attributes: NodeAttributes = {}, items: CmsNode[] = []): CmsNode => ({
  id: type,
  type,
  attributes,
  relationships: { items: { data: items } },
});
const rail = (attributes: NodeAttributes, ...items: CmsNode[]) => node('CATALOGUE/COLLECTION', attributes, items);
const playlist = (...items: CmsNode[]) => rail({ renderHint: { autoplay: true } }, ...items);

test('each kind of item gets its own record, in the order of the rail', () => {
  const items = adaptCollections(nodeOf('first-looks', '(items(items))'));
  expect(items).toMatchObject([
    { type: 'PLAYLIST', title: 'All trailers', items: [{ videoType: 'preview' }, {}, {}] },
    { type: 'ASSET/SHORTFORM/CLIP', videoType: 'clip' },
    { type: 'ASSET/EPISODE', title: 'Harbour Street', seasonNumber: 2, episodeNumber: 3 },
  ]);
});

test('a rail shows only what the app and its configuration know', () => {
  const types = ['ASSET/PROGRAMME', 'CATALOGUE/GROUP', 'ASSET/SHORTFORM/CLIP', 'ASSET/SHORTFORM/PRESS', 'ASSET/MOVIE'];
  const items = adaptCollections(rail({}, ...types.map((type) => node(type))));
  expect(items?.map((item) => item?.type)).toEqual(['ASSET/PROGRAMME', 'ASSET/SHORTFORM/CLIP']);
  expect(adaptCollections(rail({}, node('CATALOGUE/GROUP')))).toBeNull();
  expect(isChildNodeTypeSupportedForNodeType('ASSET/PROGRAMME', 'toString')).toBe(false);
  expect(isOneOrMoreChildNodeTypeSupportedForNodeType(['ASSET/PROGRAMME'], 'toString')).toBe(false);
});

test('a tile takes its orientation, child types and restrictions from its rail', () => {
  const images = ['portrait', 'landscape'].map((type) => ({ type, url: type }));
  const tile = node('CATALOGUE/SERIES', {
    images,
    programmeUuid: '',
    seriesUuid: 'uuid',
    privacyRestrictions: ['b', 'a'],
  });
  const childNodeTypes = ['CATALOGUE/SERIES'];
  expect(adaptCollections(rail({ childNodeTypes, privacyRestrictions: ['a', 'c'] }, tile))).toMatchObject([
    { posterUrl: 'landscape', childNodeTypes, privacyRestrictions: ['b', 'a', 'c'], uuid: 'uuid' },
  ]);
  expect(adaptCollections(rail({ sectionNavigation: 'MOVIES' }, tile))).toMatchObject([{ posterUrl: 'portrait' }]);
  expect(adaptAsset(tile)).toMatchObject({ posterUrl: 'portrait', privacyRestrictions: ['b', 'a'] });
});

test('a live event says when it may be asked for again', () => {
  expect(adaptCollections(nodeOf('events', '(items)'))).toMatchObject([{ type: 'ASSET/SLE', eventStage: 'UPCOMING' }]);
});

test('an empty playlist keeps its place, and lends no pictures to the one around it', () => {
  const film = node('ASSET/PROGRAMME', { images: [{ type: 'landscape', url: 'film' }] });
  const empty = playlist(node('CATALOGUE/GROUP'));
  expect(adaptPlaylist(playlist(empty, film))).toMatchObject({
    landscapeUrl: 'film',
    items: [null, { title: null }],
  });
  expect(adaptPlaylist(playlist(empty))).toMatchObject({ landscapeUrl: null, items: [null] });
  expect(adaptPlaylist(empty)).toBeNull();
});

test('a title that can not be read costs the rail only that title', () => {
  const warn = jest.spyOn(console, 'warn').mockReturnValue();
  const broken = node('ASSET/PROGRAMME', {
    get genres(): never {
      throw new Error('unreadable');
    },
  });
  expect(adaptCollections(rail({}, broken, node('ASSET/EPISODE')))).toMatchObject([{ type: 'ASSET/EPISODE' }]);
  expect(adaptCollections(rail({}, broken))).toBeNull();
  expect(warn).toHaveBeenCalledTimes(2);
});

test('trending rails, with null for one that has nothing to show', () => {
  const group = node('CATALOGUE/GROUP', {}, [
    node('CATALOGUE/LINK'),
    rail({ title: 'Films' }, node('ASSET/PROGRAMME')),
    rail({}, node('CATALOGUE/GROUP')),
  ]);
  expect(adaptTrendingNow(group)).toMatchObject([{ type: 'TRENDING', title: 'Films', items: [{}] }, null]);
});
