import { simulateDevice } from '../../test/device';
import { registerServices } from '../../test/services';
import type { Settings } from '../../simulator/settings';
import { initialise } from '../foundation/documents/ConfigService';
import { OttTokenStorage } from '../foundation/storage/OttTokenStorage';
import { JSDispatcherModule } from './JSDispatcherModule';
import { JSOVPModule } from './JSOVPModule';

const device = simulateDevice();

async function start(settings: Partial<Settings>) {
  device.choose(settings);
  registerServices(settings);
  await initialise();
}

test('each refresh of the host is answered with a token of its own', async () => {
  await start({ scene: ['signed-in'] });
  await Promise.all([JSOVPModule.refreshKPZ('r1'), JSOVPModule.refreshKPZ('r2')]);
  const answers = Object.fromEntries(device.callsOf('RNOVP.kpzRefreshDidComplete')) as Record<string, string>;
  expect(Object.keys(answers).sort()).toEqual(['r1', 'r2']);
  expect(answers.r1).not.toBe(answers.r2);
  expect(Object.values(answers)).toContain(await OttTokenStorage.getValue());
});

test('without a sign-in there is no token', async () => {
  await start({});
  await JSOVPModule.refreshKPZ('r1');
  expect(device.callsOf('RNOVP.kpzRefreshDidComplete')).toEqual([['r1', null]]);
});

test('a trailer plays for everybody', async () => {
  await start({});
  await JSDispatcherModule.getShortformVideoPlayoutDetails('r1', 'trailer-1');
  const result = expect.objectContaining({
    status: 200,
    body: expect.objectContaining({ contentId: 'trailer-1' }) as object,
  }) as object;
  expect(device.callsOf('RNRequestDispatcher.receivedData')).toEqual([['r1', { result }]]);
});

test('a trailer that is refused signs nobody out', async () => {
  await start({ scene: ['signed-in', 'failing'], failure: '400 OVP_00001', only: 'shortform' });
  await JSDispatcherModule.getShortformVideoPlayoutDetails('r1', 'trailer-1');
  const [[, failure]] = device.callsOf('RNRequestDispatcher.receivedError') as [[string, object]];
  expect(failure).toEqual({ statusCode: 400, message: expect.any(String) as string, errorCode: 'OVP_00001' });
});

test("a page of some network's own is no trailer", async () => {
  await start({ scene: ['failing'], failure: 'page', only: 'shortform' });
  await JSDispatcherModule.getShortformVideoPlayoutDetails('r1', 'trailer-1');
  expect(device.callsOf('RNRequestDispatcher.receivedError')).toEqual([['r1', { statusCode: 200 }]]);
});
