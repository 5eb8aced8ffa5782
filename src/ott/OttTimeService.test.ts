import { OttTimeService } from './OttTimeService';
import type { Answer } from './request';

const SERVER_TIME = 1_700_000_000;
const config = { endpoints: { timeService: 'https://time.example' } };
const good = {
  timestamp: { epoch: SERVER_TIME, timezone: 'Europe/London', iso: '2023-11-14T22:13:20Z' },
  geoip: { 'country-code': 'GB' },
};

/** A service on a device whose clock is 100 seconds ahead, and that gets these answers, the last one again and again. */
function serviceWith(answers: { status?: number; body: unknown }[]) {
  jest.useFakeTimers({ now: (SERVER_TIME + 100) * 1000 });
  const request = jest.fn<Promise<Answer>, [string]>();
  for (const { status = 200, body } of answers) {
    const answer = { status, body, headers: {}, requestURL: '' };
    request.mockResolvedValue(answer).mockResolvedValueOnce(answer);
  }
  const service = OttTimeService.createInstance({ request, defaultEndpoint: 'https://init.example' });
  return { service, request };
}
afterEach(() => jest.useRealTimers());

test('corrects the device clock by the last answer', async () => {
  const { service } = serviceWith([{ body: good }]);
  expect(service.getEpochTimeFromOffset()).toBe(SERVER_TIME + 100);
  expect(await service.getEpochTimeAndLocale(config)).toEqual({
    epochTime: SERVER_TIME,
    locale: 'GB',
    timezone: 'Europe/London',
    iso: good.timestamp.iso,
  });
  jest.advanceTimersByTime(5000);
  expect(service.getEpochTimeFromOffset()).toBe(SERVER_TIME + 5);
});

test.each([
  ['takes a second to the server', 0, 1],
  ['is asked late in a second', 700, 0],
])('an answer that a sleeping device reads late leaves the clock right if it %s', async (_, waited, answered) => {
  const { service, request } = serviceWith([{ body: good }]);
  await service.getEpochTime(config);
  jest.advanceTimersByTime(waited);
  const body = { ...good, timestamp: { ...good.timestamp, epoch: SERVER_TIME + answered } };
  request.mockImplementationOnce(async () => {
    jest.advanceTimersByTime(1_800_000);
    return { status: 200, body, headers: {}, requestURL: '' };
  });
  await service.getEpochTime(config);
  expect(service.getEpochTimeFromOffset()).toBe(SERVER_TIME + Math.round(1800 + waited / 1000));
});

test.each([
  ['an error status', { status: 500, body: good }, 'Status 500'],
  ['no body', { body: null }, 'missing response body'],
  ['no country', { body: { timestamp: { epoch: 5 } } }, 'incomplete response body'],
  ['no number', { body: { ...good, timestamp: { epoch: 'soon' } } }, 'incomplete response body'],
  ['an empty time', { body: { ...good, timestamp: { epoch: null } } }, 'incomplete response body'],
])('an answer with %s leaves the clock alone', async (_, answer, message) => {
  const { service } = serviceWith([{ body: good }, answer]);
  await service.getLocale(config);
  await expect(service.getEpochTime(config)).rejects.toThrow(message);
  expect(service.getEpochTimeFromOffset()).toBe(SERVER_TIME);
});

test('asks for the time zone once, and at the default address without another', async () => {
  const { service, request } = serviceWith([{ body: { ...good, timestamp: { ...good.timestamp, epoch: '5' } } }]);
  expect(await service.getTimezone()).toBe('Europe/London');
  await service.getTimezone();
  expect(request.mock.calls).toEqual([['https://init.example', { statusCodeCheck: false }]]);
  await service.getTimezone(config, true);
  expect(request).toHaveBeenCalledTimes(2);
  expect(service.getEpochTimeFromOffset()).toBe(5);
});
