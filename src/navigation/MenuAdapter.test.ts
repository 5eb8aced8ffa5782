import { registerServices, serve } from '../../test/services';
import { initialise } from '../foundation/documents/ConfigService';
import { adaptMenu } from './MenuAdapter';

const hexo = { root: 'https://cms.test', node: { path: '/nodes' }, widget: { path: '/widgets?v=2' } };

async function start(switches: object = { featuredSports: true, tvGuide: true }) {
  const sectionNavigations = { SPORTS: { watchLiveGridLayout: 'LIST' } };
  serve({
    'config.json': { hexo },
    'features.json': { none: false, ...switches },
    'stylesheet.json': { sectionNavigations },
  });
  registerServices();
  await initialise();
}
beforeEach(() => start());

const node = (type: string, alias: string, items: unknown = [], attributes = {}) => ({
  id: `id-${alias}`,
  type: `MENU/${type}`,
  attributes: { alias, ...attributes },
  relationships: { items: { data: items } },
});
const documentOf = (...items: object[]) => node('ROOT', 'ROOT', [node('GROUP', 'MAIN', items)]);
const adaptItem = async (item: object) => (await adaptMenu(documentOf(item)))?.menus[0];
const page = { id: 'page-1', type: 'CATALOGUE/GROUP' };
const endpoint = 'https://cms.test/nodes/page-1';

test.each([
  ['nothing', null],
  ['a document without a list', { relationships: { items: { data: {} } } }],
  ['a document without a main menu', node('ROOT', 'ROOT', [node('GROUP', 'ACCOUNT', [node('ITEM', 'Movies')])])],
  ['an empty main menu', documentOf()],
])('%s is no menu', async (_, document) => expect(await adaptMenu(document)).toBeNull());

test.each<[string, object, object]>([
  ['an item has the address of its page', node('ITEM', 'Movies', [page]), { endpoint, submenus: null }],
  ['so has a link', node('LINK', 'Offers', [page]), { endpoint, submenus: null }],
  [
    'a submenu has one for each entry',
    node('SUB_MENU', 'Movies', [node('ITEM', 'Highlights', [page])]),
    { endpoint: null, submenus: [{ identifier: 'id-Highlights', alias: 'Highlights', endpoint }] },
  ],
  ['a submenu without entries', node('SUB_MENU', 'Movies'), { endpoint: null, submenus: [] }],
  [
    'only the text "true" shows an item',
    node('ITEM', 'Movies', [], { showWhenLoggedIn: 'true', showWhenLoggedOut: true }),
    { showWhenLoggedIn: true, showWhenLoggedOut: false },
  ],
  [
    'kids, of any type, is one page under the name of that page',
    node('ITEM', 'Kids', [node('ITEM', 'Start', [{ ...page, attributes: { alias: 'Kids Home' } }], { title: 'Kids' })]),
    { endpoint: null, submenus: [{ identifier: 'page-1', alias: 'Kids Home', title: 'Kids', endpoint }] },
  ],
  ['kids without a page', node('SUB_MENU', 'Kids'), { submenus: [{ identifier: null, title: null, endpoint: null }] }],
  [
    'a live page, and no other, has the layout of its section',
    node(
      'SUB_MENU',
      'Sports',
      ['Watch Live', 'Highlights'].map((alias) => node('ITEM', alias, [], { sectionNavigation: 'SPORTS' })),
    ),
    { submenus: [{ template: 'LIST' }, expect.not.objectContaining({ template: 'LIST' })] },
  ],
])('%s', async (_, item, expected) => expect(await adaptItem(item)).toMatchObject(expected));

test('a switch takes its submenu out of the first sports item alone', async () => {
  await start({ featuredSports: false, tvGuide: true });
  const sports = node('SUB_MENU', 'Sports', [node('ITEM', 'sportsFeatured'), node('ITEM', 'TV Guide')]);
  const menus = (await adaptMenu(documentOf(sports, sports)))?.menus;
  expect(menus?.map(({ submenus }) => submenus?.map(({ alias }) => alias))).toEqual([
    ['TV Guide'],
    ['sportsFeatured', 'TV Guide'],
  ]);
});

test('My Account has its entries with their pages, and the version', async () => {
  const widget = (slug: string, type = 'ITEM') =>
    node('ITEM', slug, [{ id: slug, type: `MENU/${type}`, attributes: { slug: `/${slug}` } }], { title: slug });
  const account = node('GROUP', 'ACCOUNT', [
    node('SUB_MENU', 'My Account', [
      node('SUB_MENU', 'Help', [widget('help', 'SUB_MENU')]),
      node('SUB_MENU', 'Legal', [widget('terms', 'LINK'), widget('privacy')]),
      node('ITEM', 'Privacy', [widget('privacy')]),
      node('ITEM', 'About'),
    ]),
  ]);
  const document = node('ROOT', 'ROOT', [node('GROUP', 'MAIN', [node('ITEM', 'Movies')]), account]);
  expect((await adaptMenu(document))?.settings.myaccount.items).toEqual([
    {
      title: null,
      subtitle: null,
      type: 'ListWithEndpoint',
      endpoint: 'https://cms.test/widgets?v=2/help&contentprop=content',
    },
    {
      title: null,
      subtitle: null,
      type: 'List',
      endpoint: null,
      submenus: {
        type: 'List',
        items: [
          { title: 'terms', type: 'WebPageLink', endpoint: 'https://cms.test/widgets?v=2/terms' },
          { title: 'privacy', type: 'WebPageHtml', endpoint: 'https://cms.test/widgets?v=2/privacy' },
        ],
      },
    },
    {
      title: null,
      subtitle: null,
      type: 'WebPageHtml',
      endpoint: null,
      submenus: {
        type: 'List',
        items: [{ title: 'privacy', type: 'WebPageHtml', endpoint: 'https://cms.test/widgets?v=2/privacy' }],
      },
    },
    { title: null, subtitle: '38.0.0 (1)', type: 'WebPageHtml', endpoint: null, submenus: { type: 'List', items: [] } },
  ]);
});
