import { nodeOf, prepareAdapters } from '../../../test/catalogue';
import { AsyncStorageWrapper, STORAGE_KEY } from '../../foundation/storage/AsyncStorageWrapper';
import { adaptCategories } from './CategoriesAdapter';
import type { CmsNode, NodeAttributes } from '../nodes';

beforeEach(() => prepareAdapters());

const group = (attributes: NodeAttributes, ...items: CmsNode[]): CmsNode => ({
  type: 'CATALOGUE/GROUP',
  attributes,
  relationships: { items: { data: items } },
});
const child = (attributes: NodeAttributes, type = 'CATALOGUE/COLLECTION'): CmsNode => ({ type, attributes });
const titlesOf = async (node: CmsNode) => (await adaptCategories(node))?.categories.map(({ title }) => title);

test('a page lists its rails, the first as its hero', async () => {
  const page = await adaptCategories(nodeOf('movies', '(items)'));
  expect(page).toMatchObject({ createHero: true, categories: { length: 5 } });
  expect(page?.categories[0]).toMatchObject({
    identifier: 'slow-evenings',
    title: 'For slow evenings',
    promo: true,
    renderHint: 'portrait',
    itemsCount: 4,
    childNodeTypes: ['ASSET/PROGRAMME'],
  });
  expect(page?.categories[1]?.promo).toBe(false);
});

test('only configured links, and nothing that is no rail', async () => {
  const page = group(
    { herobanner: 'false' },
    child({ title: 'rail' }),
    child({ title: 'live', linkId: 'LIVE' }, 'CATALOGUE/LINK'),
    child({ title: 'plain link' }, 'CATALOGUE/LINK'),
    child({ title: 'unknown', linkId: 'ADVERT' }, 'CATALOGUE/LINK'),
    child({ title: 'film' }, 'ASSET/PROGRAMME'),
    { type: undefined as unknown as string },
    null as unknown as CmsNode,
  );
  expect(await titlesOf(page)).toEqual(['rail', 'live', 'plain link']);
  expect(await adaptCategories(group({}, child({}, 'ASSET/PROGRAMME')))).toBeNull();
});

test('personal rails are not for those who opted out', async () => {
  const page = group({ herobanner: 'true' }, child({ collectionId: 'personalised_ents_recs' }));
  expect(await adaptCategories(page)).toMatchObject({ categories: [{ promo: true }] });
  await AsyncStorageWrapper.setItem(STORAGE_KEY.PERSONALISED_RECS_OPT_OUT, true);
  expect(await adaptCategories(page)).toEqual({ createHero: true, categories: [] });
});
