import { registerServices, serve } from '../../../test/services';
import { initialise } from '../../foundation/documents/ConfigService';
import {
  constructVqlOptions,
  getCollectionGroupVql,
  getContentNodeVql,
  getPromotionsVql,
  getPromotionsVqlFromBusinessIds,
  getTrendingNowVql,
} from './VQLUtil';

async function start(switches: object, document: object = {}) {
  serve({
    'config.json': { hexo: {}, ...document },
    'features.json': { none: false, ...switches },
    'stylesheet.json': {},
  });
  registerServices({ environment: 'internal', build: 'release' });
  await initialise();
}

test.each([
  [{ take: 1, skip: 0, sort: '', all: false, from: null }, 'take=1,skip=0'],
  [{}, ''],
  [undefined, ''],
])('the options %p read "%s"', (options, expected) => expect(constructVqlOptions(options)).toBe(expected));

test.each([
  [
    { partners: ['A', 'B'], saleable: true, itemTypes: ['X', 'Y'] },
    '(items%5Bwhere=(partner=A%7CB,saleable=true,itemType=X%7CY)%5D',
  ],
  [{ partners: [], itemTypes: ['X'] }, '(items%5Bwhere=(partner=,saleable=false,itemType=X)%5D'],
  [{ saleable: true, itemTypes: ['X'] }, '(items%5Bwhere=(saleable=true,itemType=X)%5D'],
])('promotions for %j', (filter, expected) =>
  expect(getPromotionsVql(filter)).toBe(`/promotions?represent=${expected}(inapppurchase(images),mypasses,widgets))`),
);

test('only the identifiers of businesses are escaped', () =>
  expect(getPromotionsVqlFromBusinessIds(['a b', 'c'])).toBe('(items[where=(businessId=a%20b%7Cc)])&all=true'));

test.each([
  [true, 's1', '?represent=(segment=s1)(items%5Btake=2%5D)'],
  [true, undefined, '?represent=(items%5Btake=2%5D)'],
  [false, 's1', '?represent=(items%5Btake=2%5D)'],
])('the home page with segmentation %p for segment %s', async (segmentation, segment, expected) => {
  await start({ segmentation }, { homepageFilter: '(items[take=2])', trendingNowFilter: '(items|x)' });
  expect(getCollectionGroupVql(segment)).toBe(expected);
  expect(getTrendingNowVql()).toBe('&represent=(items%7Cx)');
});

test.each([
  ['CATALOGUE/SERIES', true, '(items(items,next_items),recs,shortforms,next_items(next_items))'],
  ['CATALOGUE/SERIES', false, '(items(items),recs,shortforms)'],
  ['ASSET/PROGRAMME', true, '(items,recs,shortforms)'],
  ['ASSET/EPISODE', true, '(items(items),recs)'],
  [undefined, true, '(items(items),recs)'],
])('the detail page of %s, next episode %p', async (type, nextEpisode, expected) => {
  await start({ nextEpisode });
  expect(getContentNodeVql(type)).toBe(`?represent=${expected}`);
});
