import { simulateDevice } from '../../test/device';
import { myTvData } from '../catalogue/myTvData';
import { UserCredentialsStorage } from '../foundation/storage/UserCredentialsStorage';
import { initialise } from '../startup/StartupService';
import { JSDispatcherModule } from './JSDispatcherModule';

const device = simulateDevice();
const page = (id: string) => `https://cms.test/adapter-talvo/v3/nodes/${id}`;

type Tile = { title: string; uuid: string; isAssetInTheWatchlist: boolean };
type HomePage = { rails: { data: Tile[] }[] };

async function tilesOf(id: string): Promise<Tile[]> {
  device.calls.length = 0;
  await JSDispatcherModule.getCatalogCollections('7', page(id));
  const [[, { result }]] = device.callsOf('RNRequestDispatcher.receivedData') as [[string, { result: Tile[] }]];
  return result;
}

test('tiles say whether the title is in the watchlist of the signed-in user', async () => {
  await initialise();
  const [first] = await tilesOf('slow-evenings');
  const getWatchlist = jest
    .spyOn(myTvData, 'getWatchlist')
    .mockResolvedValue({ assets: [{ type: 'ASSET/PROGRAMME', attributes: { programmeUuid: first!.uuid } }] });
  const flags = async () => (await tilesOf('slow-evenings')).map((tile) => tile.isAssetInTheWatchlist);

  expect(await flags()).toEqual([false, false, false, false]);
  await UserCredentialsStorage.setValue('ada', 'token');
  expect(await flags()).toEqual([true, false, false, false]);

  await JSDispatcherModule.getCollectionPageRails('8', page('home'));
  const [, home] = device.callsOf('RNRequestDispatcher.receivedData').pop() as [string, { result: HomePage }];
  const marked = home.result.rails.flatMap(({ data }) => data).filter((tile) => tile?.isAssetInTheWatchlist);
  expect(marked.map(({ title }) => title)).toEqual([first!.title]);

  getWatchlist.mockRejectedValue(new Error('No connection'));
  expect(await flags()).toEqual([false, false, false, false]);
});

test('a live event names the page that adds it to the calendar', async () => {
  await initialise();
  const [event] = await tilesOf('sports-next');
  expect(event).toMatchObject({ sportsAddToCalendarUrl: expect.stringMatching(/calendar$/) as string });
});
