import { registerServices, serve } from '../../../test/services';
import { initialise as initialiseConfiguration } from '../../foundation/documents/ConfigService';
import * as HexoService from './HexoService';

const ROOT = 'https://cms.test/v3';
const path = (name: string) => ({ path: `/${name}` });
const hexo = {
  root: 'https://cms.test',
  version: '/v3',
  menu: path('menu'),
  node: path('nodes'),
  nodeByUuid: path('uuid'),
  nodeByContentId: path('content_id'),
  query: path('query'),
};

async function start(switches: object = {}, menuSectionNavigationFilter?: object) {
  const fetch = serve({
    'config.json': { hexo, menuSectionNavigationFilter },
    'features.json': { none: false, ...switches },
    'stylesheet.json': {},
  });
  registerServices({ environment: 'internal', build: 'release' });
  await initialiseConfiguration();
  HexoService.initialise();
  return async (ask: () => Promise<unknown>) => {
    await expect(ask()).rejects.toMatchObject({ error: { statusCode: 0 } });
    return fetch.mock.lastCall![0].replace(ROOT, '');
  };
}

test.each<[string, () => Promise<unknown>, string]>([
  ['an identifier', () => HexoService.requestNodeFromID('a'), '/nodes/a?represent=(items(items)%2Cnext)'],
  ['a UUID, with recommendations', () => HexoService.requestNodeFromUUID('a'), '/uuid/a?represent=(recs)'],
  ['a UUID alone', () => HexoService.requestNodeFromUuid('a'), '/uuid/a'],
  ['a content identifier', () => HexoService.requestNodeFromContentId('a'), '/content_id/a'],
  ['one with recommendations', () => HexoService.requestNodeFromContentId('a', true), '/content_id/a?represent=(recs)'],
  ['a query', () => HexoService.getNodeFromQueryPath('passes', '(items)'), '/query/passes?represent=(items)'],
])('asks for the node of %s', async (_, ask, expected) => {
  const addressOf = await start();
  await expect(addressOf(ask)).resolves.toBe(expected);
});

test.each([
  ['no filter', undefined, ''],
  ['one whose switch is off', { kids: 'KIDS' }, ''],
  ['one without a text', { movies: '' }, ''],
  ['one named after a group of switches', { downloads: 'DOWNLOADS' }, ''],
  ['several', { movies: 'MOVIES', kids: 'KIDS', sports: 'SPORTS' }, '?section_navigation=MOVIES%7CSPORTS'],
])('the menu with %s', async (_, filter, expected) => {
  const addressOf = await start({ kids: false, sports: true, downloads: { other: true } }, filter);
  await expect(addressOf(HexoService.requestMenu)).resolves.toBe(`/menu${expected}`);
});
