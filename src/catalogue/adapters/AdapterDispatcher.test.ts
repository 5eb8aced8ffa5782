import { prepareAdapters } from '../../../test/catalogue';
import { adaptCategoryItems, adaptNode } from './AdapterDispatcher';
import type { CmsNode, NodeAttributes } from '../nodes';

beforeEach(() => prepareAdapters());

const node = (type: string, items: CmsNode[] = [], attributes: NodeAttributes = {}): CmsNode => ({
  type,
  attributes,
  relationships: { items: { data: items } },
});
const rail = (title: string, autoplay = false) =>
  node('CATALOGUE/COLLECTION', [node('ASSET/PROGRAMME', [], { title })], { renderHint: { autoplay } });

test.each(['CATALOGUE/SEASON', 'ASSET/LINEAR', 'ASSET/SHORTFORM/SONG', 'asset/programme', 'constructor'])(
  'a node of type %s has no record of its own',
  (type) => expect(adaptNode(node(type))).toBeNull(),
);

test('a live tile keeps a place for each of its items', () => {
  const inner = node('CATALOGUE/LIVE_TILE', [node('ASSET/EPISODE')]);
  const types = ['ASSET/PROGRAMME', 'CATALOGUE/SEASON', 'ASSET/SHORTFORM/BLOOPER'];
  expect(adaptNode(node('CATALOGUE/LIVE_TILE', [...types.map((type) => node(type)), inner]))).toMatchObject([
    { type: 'ASSET/PROGRAMME' },
    null,
    { type: 'ASSET/SHORTFORM/BLOOPER' },
    [{ type: 'ASSET/EPISODE' }],
  ]);
  expect(adaptNode({ type: 'CATALOGUE/LIVE_TILE' })).toEqual([]);
});

test('a group shows its playlists, else its first rail, else nothing', async () => {
  const group = (...items: CmsNode[]) => adaptCategoryItems(node('CATALOGUE/GROUP', items));
  expect(await group(rail('a'), rail('b', true), rail('c', true))).toMatchObject([
    { type: 'PLAYLIST', items: [{ title: 'b' }] },
    { type: 'PLAYLIST', items: [{ title: 'c' }] },
  ]);
  expect(await group(node('CATALOGUE/LINK'), rail('a'), rail('b'))).toMatchObject([{ title: 'a' }]);
  expect(await group(node('CATALOGUE/LINK'))).toBeNull();
  expect(await adaptCategoryItems(rail('a'))).toMatchObject([{ title: 'a' }]);
});
