import { prepareAdapters } from '../../test/catalogue';
import { serve } from '../../test/services';
import { PATIENCE } from '../foundation/patience';
import { UserCredentialsStorage } from '../foundation/storage/UserCredentialsStorage';
import { initialise } from './client/HexoService';
import { getCollectionPageRailsWithExtraData } from './ContentService';
import { myTvData } from './myTvData';

const NOW = Date.parse('2030-01-10T20:00:00Z');

test('a home page waits for live programmes; of lists that come late it shows what is known, and misses no title in them', async () => {
  jest.useFakeTimers({ now: NOW });
  await prepareAdapters();
  initialise();
  await UserCredentialsStorage.setValue('ada', 'token');
  const never = new Promise<never>(() => undefined);
  jest.spyOn(myTvData, 'getWatchlist').mockReturnValue(never);
  jest.spyOn(myTvData, 'getRailItems').mockReturnValue(never);
  jest.spyOn(myTvData, 'getKnownRailItems').mockReturnValue([{ title: 'Third Violin' }]);
  const rail = (linkId: string | null, ...data: object[]) => ({
    type: 'CATALOGUE/COLLECTION',
    attributes: { linkId },
    relationships: { items: { data } },
  });
  const film = { type: 'ASSET/PROGRAMME', attributes: { title: 'Quiet Orbit', programmeUuid: 'a' } };
  const event = { title: 'Arena Talk', startTimeEpoch: NOW / 1000, durationInSeconds: 3600 };
  const answer = serve({
    home: {
      type: 'CATALOGUE/GROUP',
      relationships: { items: { data: [rail('LIVE'), rail('WATCHLIST'), rail(null, film)] } },
    },
    '(now,next)': [{ attributes: { serviceKey: 1, nowAndNextApi: 'https://live.example/now' } }],
    '/now': { nowNext: [{ now: event }] },
  });
  globalThis.fetch = (async (url: string) => {
    if (url.endsWith('/now')) await new Promise((resolve) => setTimeout(resolve, 2 * PATIENCE.standIn));
    return answer(url);
  }) as typeof fetch;

  const page = getCollectionPageRailsWithExtraData('https://cms.example/home');
  await jest.advanceTimersByTimeAsync(2 * PATIENCE.standIn);
  const [live, watchlist, films] = (await page).map(({ data }) => data);
  expect(live).toMatchObject([{ title: 'Arena Talk' }]);
  expect(watchlist).toEqual([{ title: 'Third Violin' }]);
  expect(films).toMatchObject([{ title: 'Quiet Orbit' }]);
  expect(films![0]).not.toHaveProperty('isAssetInTheWatchlist');
});
