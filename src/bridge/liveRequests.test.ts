import { simulateDevice } from '../../test/device';
import { getHexoConfig } from '../foundation/documents/HexoConfigService';
import { initialise } from '../startup/StartupService';
import { JSDispatcherModule } from './JSDispatcherModule';

const device = simulateDevice();

test('every request for live channels is answered', async () => {
  await initialise();
  const live = JSDispatcherModule;
  const root = getHexoConfig().HEXO_ROOT + getHexoConfig().HEXO_VERSION;
  const scheduleUrl = `${root}/schedule/4004/YYYYMMDD`;
  await live.getWatchLiveForSection('section', 'SPORTS');
  await live.getWatchLiveForClassification('classification', 'MOVIES');
  await live.getWatchLiveForServiceKey('key', '4004');
  await live.getWatchLiveChannel('channel', `${root}/now-next/4004`, 'SPORTS');
  await live.getWatchLiveNowListings('listings', 'SPORTS');
  await live.getChannelsForSection('channels', 'SPORTS');
  await live.getTVGuideForChannel('guide', scheduleUrl, 'SPORTS');
  await live.getWatchLiveForSection('none', 'NONE');
  await live.getTVGuideForChannel('no guide', `${root}/schedule/1/YYYYMMDD`, 'SPORTS');

  const onAir = { isNow: true, isPlayable: true };
  const arena = { channelName: 'Arena', now: onAir, next: { isNow: false } };
  const answers = device.callsOf('RNRequestDispatcher.receivedData') as [string, { result: object[] }][];
  expect(Object.fromEntries(answers.map(([id, { result }]) => [id, result]))).toMatchObject({
    section: [arena, { channelName: 'Arena Road' }],
    classification: [{ channelName: 'Lumen Cinema', now: onAir }],
    key: [arena],
    channel: [{ serviceKey: '4004', now: { ...onAir, classification: 'SPORTS' } }],
    listings: [{ ...onAir, channelName: 'Arena' }, onAir],
    channels: [{ channelName: 'Arena', promo: true, scheduleUrl, classification: 'SPORTS' }, { promo: true }],
    guide: expect.arrayContaining([expect.objectContaining({ isNow: true, serviceKey: '4004' })]) as object[],
  });
  expect(device.callsOf('RNRequestDispatcher.receivedError')).toEqual([
    ['none', null],
    ['no guide', expect.objectContaining({ statusCode: 404 })],
  ]);
});
