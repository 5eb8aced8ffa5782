import { asyncTimeoutWrapper, retry, shallowPromiseError } from './async';
import { EventHubService } from './EventHubService';

const never = () => new Promise<string>(() => {});
const fail = (message: string) => () => Promise.reject(new Error(message));

beforeEach(() => void jest.useFakeTimers());
afterEach(() => void jest.useRealTimers());

test('an operation that takes too long fails; one in time leaves no timer', async () => {
  const late = expect(asyncTimeoutWrapper(never, 100)()).rejects.toThrow('100 ms');
  await jest.advanceTimersByTimeAsync(100);
  await late;
  await expect(asyncTimeoutWrapper((text: string) => Promise.resolve(text), 100)('now')).resolves.toBe('now');
  expect(jest.getTimerCount()).toBe(0);
});

test('retry gives the first success, after attempts that fail or hang', async () => {
  const task = jest.fn().mockImplementationOnce(fail('first')).mockImplementationOnce(never).mockResolvedValue('third');
  const result = retry(task, { times: 5, interval: 1500, timeout: 1000 });
  await jest.advanceTimersByTimeAsync(1500 + 1000 + 1500);
  await expect(result).resolves.toBe('third');
  expect(task).toHaveBeenCalledTimes(3);
});

test('retry fails with the last failure', async () => {
  const task = jest.fn().mockImplementationOnce(fail('first')).mockImplementation(fail('last'));
  const result = expect(retry(task, { times: 2, interval: 10 })).rejects.toThrow('last');
  await jest.advanceTimersByTimeAsync(10);
  await result;
  expect(task).toHaveBeenCalledTimes(2);
});

test('a failure that counts as nothing', async () => {
  await expect(shallowPromiseError(fail('storage'))()).resolves.toBeUndefined();
});

test('the event hub reaches every listener of a topic until it leaves', () => {
  const hub = new EventHubService();
  const listener = jest.fn();
  hub.subscribe('toggled', () => {
    throw new Error();
  });
  const leave = hub.subscribe('toggled', listener);
  hub.publish('toggled', 'downloads', false);
  hub.publish('other', 1);
  leave();
  hub.publish('toggled', 'downloads', true);
  expect(listener.mock.calls).toEqual([['downloads', false]]);
});
