import { simulateDevice } from '../../test/device';
import { myTvData } from '../catalogue/myTvData';
import { getHexoConfig } from '../foundation/documents/HexoConfigService';
import { UserCredentialsStorage } from '../foundation/storage/UserCredentialsStorage';
import type { KidsRail } from '../host/records/catalogue';
import { initialise } from '../startup/StartupService';
import { fetchMenuSuccess, type MenuData } from '../state/menu';
import { getStore } from '../state/store';
import { JSDispatcherModule } from './JSDispatcherModule';

const device = simulateDevice();
beforeEach(async () => {
  await initialise();
});

const endpointOf = (id: string) => `${getHexoConfig().HEXO_NODE_URL}/${id}`;

const showMenu = (...menus: object[]) => getStore().dispatch(fetchMenuSuccess({ menus } as unknown as MenuData, 0));

async function answerTo(request: unknown): Promise<unknown> {
  await request;
  const [, answer] = device.callsOf('RNRequestDispatcher.receivedData').pop() ?? [];
  return (answer as { result: unknown } | undefined)?.result;
}
const getRails = async () => (await answerTo(JSDispatcherModule.getKidsRails('1'))) as KidsRail[] | undefined;
const idsOf = (rails?: KidsRail[]) => rails?.map(({ categoryId, collections }) => [categoryId, collections?.length]);

test('the rails are those of the first kids page that a menu named', async () => {
  showMenu({ alias: 'Home', type: 'MENU/ITEM', endpoint: endpointOf('home') });
  expect(await getRails()).toBeUndefined();
  expect(device.callsOf('RNRequestDispatcher.receivedError')).toEqual([['1', null]]);

  showMenu(
    { alias: 'Home', type: 'MENU/ITEM', endpoint: endpointOf('home') },
    { alias: 'Kids', type: 'MENU/ITEM', endpoint: null, submenus: [{ endpoint: endpointOf('kids') }] },
  );
  const rails = await getRails();
  expect(idsOf(rails)).toEqual([
    ['kids_now_next_later', undefined],
    ['kids-sea', 2],
    ['kids-bedtime', 2],
  ]);
  expect(rails?.[1]?.collections?.[0]).toHaveProperty('posterUrl');
  expect(rails?.[1]?.collections?.[0]).not.toHaveProperty('isAvailable');

  showMenu({ sectionNavigation: 'KIDS', type: 'MENU/ITEM', endpoint: endpointOf('sports') });
  expect(await getRails()).toEqual(rails);

  // Who is signed in has favourites, unless they can't be had.
  await UserCredentialsStorage.setValue('1', 'token');
  const getKidsFavourites = jest.spyOn(myTvData, 'getKidsFavourites');
  getKidsFavourites.mockResolvedValueOnce({ shows: [{ type: 'CATALOGUE/SERIES', attributes: { title: 'Otto' } }] });
  expect((await getRails())?.[0]).toMatchObject({ categoryId: 'kids_favourites', collections: [{ title: 'Otto' }] });
  getKidsFavourites.mockRejectedValueOnce(new Error());
  expect(await getRails()).toEqual(rails);
});

test('a programme has the page of a series with one episode', async () => {
  const { getContentForKidsDetails } = JSDispatcherModule;
  const title = 'The Kite Post';
  const page = await answerTo(getContentForKidsDetails('1', endpointOf('the-kite-post'), 'ASSET/PROGRAMME', false));
  expect(page).toMatchObject({
    type: 'CATALOGUE/SERIES',
    title,
    seasons: [{ seasonNumber: 1, type: 'CATALOGUE/SEASON', episodes: [{ type: 'ASSET/EPISODE', title }] }],
  });
  await getContentForKidsDetails('2', '', 'ASSET/PROGRAMME', false);
  expect(device.callsOf('RNRequestDispatcher.receivedError')).toEqual([['2', null]]);
});
