import { registerServices, serve } from '../../../test/services';
import { getCurrentEpoch, getCurrentInstantIso8601, getTimeWithTimezoneOffset } from './DateUtil';
import { ServiceLocator } from '../ServiceLocator';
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
