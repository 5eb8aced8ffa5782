import { registerServices, serve } from '../../../test/services';
import { getCurrentEpoch, getCurrentInstantIso8601, getTimeWithTimezoneOffset, isAheadOfServer } from './DateUtil';
import { OttTimeService } from '../../ott';
import { ServiceLocator, ServiceTokens } from '../ServiceLocator';
import { initialise } from './TimeService';

const answer = (epoch: unknown) => ({ timestamp: { epoch, timezone: '', iso: '' }, geoip: { 'country-code': 'GB' } });

test("the service's clock corrects the device's, also after a second start-up, until a newer answer", async () => {
  jest.useFakeTimers({ now: 1_700_000_120_400 });
  ServiceLocator.reset();
  expect(getCurrentEpoch()).toBe(1_700_000_120);

  registerServices();
  serve({ '8080': answer(1_700_000_000) });
  expect(await initialise()).toMatchObject({ epochTime: 1_700_000_000, locale: 'GB' });
  expect(getCurrentEpoch()).toBe(1_700_000_000);
  expect(getCurrentInstantIso8601()).toBe('2023-11-14T22:13:20.000Z');

  registerServices();
  for (const failure of [{}, { '8080': answer('soon') }]) {
    serve(failure);
    expect(await initialise()).toBe(1_700_000_000);
  }

  serve({ '8080': answer(1_700_000_060) });
  expect((await getTimeWithTimezoneOffset()).unix()).toBe(1_700_000_000);
  expect((await getTimeWithTimezoneOffset(true)).unix()).toBe(1_700_000_060);
});

test('a start without a connection goes by the difference that the last answer has shown', async () => {
  jest.useFakeTimers({ now: 1_700_003_600_000 });
  const start = () => {
    OttTimeService.createInstance({ request: ServiceLocator(ServiceTokens.REQUEST).buildGet() });
    registerServices();
    return initialise();
  };
  serve({ '8080': answer(1_700_000_000) });
  await start();
  serve({});
  jest.advanceTimersByTime(60_000);
  expect(await start()).toBe(1_700_000_060);
  expect(ServiceLocator(ServiceTokens.TIME).isTold()).toBe(false);
  expect(isAheadOfServer(1_800_000_000_000)).toBe(false);
});
