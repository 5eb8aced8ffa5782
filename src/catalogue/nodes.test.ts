import { MalformedDataError, ParsingDataError } from './client/errors';
import { autoCleanser, catalogueCollectionNodeCleanser, catalogueGroupNodeCleanser, type CmsNode } from './nodes';

const node = (type: string, data?: CmsNode[]): CmsNode => ({
  id: 'n',
  type,
  attributes: {},
  relationships: { items: { data }, recs: { data: [] } },
});
const rail = node('CATALOGUE/COLLECTION', []);
const film = node('ASSET/PROGRAMME');

test('a group keeps its rails and a rail its titles, and no other relation', async () => {
  const group = await autoCleanser(node('CATALOGUE/GROUP', [rail, film, node('CATALOGUE/LINK')]));
  expect(group).toEqual({ ...node('CATALOGUE/GROUP'), relationships: { items: { data: [rail] } } });
  const broken = [{ type: 'ASSET/PROGRAMME' }, null as unknown as CmsNode];
  const cleansed = await autoCleanser(node('CATALOGUE/COLLECTION', [film, ...broken]));
  expect(cleansed.relationships).toEqual({ items: { data: [film] } });
});

test('everything else passes as it is', async () => {
  const series = node('CATALOGUE/SERIES', [film]);
  expect(await autoCleanser(series)).toBe(series);
  const menu = [{ type: 'MENU/GROUP' }] as unknown as CmsNode;
  expect(await autoCleanser(menu)).toBe(menu);
});

test('a page that is none is refused, a group with its identifier', async () => {
  await expect(autoCleanser(node('CATALOGUE/GROUP'))).rejects.toThrow('invalid catalogue group node: {"id":"n"}');
  const refusal = autoCleanser(node('CATALOGUE/COLLECTION'));
  await expect(refusal).rejects.toBeInstanceOf(MalformedDataError);
  await expect(refusal).rejects.toMatchObject({ message: 'invalid catalogue collection node' });

  const unreadable = Object.defineProperty(node('CATALOGUE/GROUP'), 'relationships', {
    get() {
      throw new Error('no');
    },
  });
  await expect(autoCleanser(unreadable)).rejects.toBeInstanceOf(ParsingDataError);
  for (const cleanse of [catalogueGroupNodeCleanser, catalogueCollectionNodeCleanser]) {
    await expect(cleanse(null!)).rejects.toBeInstanceOf(ParsingDataError);
  }
});
