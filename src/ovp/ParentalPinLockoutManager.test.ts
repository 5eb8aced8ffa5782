import type { Answer } from '../ott';
import { ParentalPinLockoutManager } from './ParentalPinLockoutManager';

const answer = (status: number, errorCode?: string): Answer => ({
  status,
  headers: {},
  body: errorCode ? { errorCode } : null,
  requestURL: '',
});
const PLAYS = answer(200);
const WRONG_PIN = answer(403, 'OVP_00020');
const OTHER = answer(500);

let stored: Map<string, string>;
function create(config: object = {}) {
  const deviceStorage = {
    getItem: async (key: string) => stored.get(key),
    setItem: async (key: string, text: string) => stored.set(key, text),
    removeItem: async (key: string) => stored.delete(key),
  };
  const lockout = ParentalPinLockoutManager.createInstance({ entries: 3, duration: '60', deviceStorage, ...config });
  lockout.setUserId('ann');
  /** Gives the count of a failure and whether the user is locked out, or what an answer that passes has left. */
  const judge = async (given: Answer, pin?: string) => {
    try {
      expect(await lockout.requestWithParentalPinLockout(Promise.resolve(given), pin)).toBe(given);
      return Object.fromEntries(stored);
    } catch (error) {
      const { name, invalidParentalPinAttempts, response } = error as Record<string, unknown>;
      expect(response).toBe(given);
      return [invalidParentalPinAttempts, name === 'OVPErrorWithUserLockedOut'];
    }
  };
  return { lockout, judge };
}

beforeEach(() => {
  stored = new Map();
  jest.useFakeTimers({ now: 1_000_000 });
});
afterEach(() => jest.useRealTimers());

test('three wrong PINs lock the user out for a minute', async () => {
  const { judge } = create();
  expect(await judge(WRONG_PIN)).toEqual([1, false]);
  expect(await judge(WRONG_PIN)).toEqual([2, false]);
  expect(await judge(OTHER)).toEqual([2, false]);
  expect(await judge(WRONG_PIN)).toEqual([3, true]);
  jest.advanceTimersByTime(59_000);
  expect(await judge(WRONG_PIN)).toEqual([4, true]);
  expect(await judge(OTHER)).toEqual([4, true]);

  // A correct PIN passes, and changes nothing yet.
  const locked = { ann_invalidParentalPinAttempts: '4', ann_parentalPinLockoutTime: '1000000' };
  expect(await judge(PLAYS, '1234')).toEqual(locked);
  jest.advanceTimersByTime(1000);
  expect(await judge(WRONG_PIN)).toEqual([1, false]);
  expect(await judge(PLAYS)).toEqual({ ann_invalidParentalPinAttempts: '1' });
  expect(await judge(PLAYS, '1234')).toEqual({ ann_invalidParentalPinAttempts: '0' });
});

test('a clock that was years ahead locks nobody out for years once it is set right', async () => {
  const { lockout, judge } = create();
  for (let attempts = 1; attempts <= 3; attempts++) await judge(WRONG_PIN);
  expect(await lockout.isLockedOut()).toBe(true);
  jest.setSystemTime(900_000);
  expect(await judge(WRONG_PIN)).toEqual([1, false]);
});

test('users are counted apart, and a lock without a time never ends by itself', async () => {
  const { lockout, judge } = create();
  stored.set('ann_invalidParentalPinAttempts', '3');
  jest.advanceTimersByTime(1e9);
  expect(await lockout.isLockedOut()).toBe(true);
  lockout.setUserId('bo');
  expect(await judge(WRONG_PIN)).toEqual([1, false]);
  lockout.setUserId('ann');
  await lockout.resetPinAttempts();
  expect(await lockout.isLockedOut()).toBe(false);
});

test('needs a configuration, a user, and an answer', async () => {
  expect(() => create({ entries: 0 })).toThrow('Missing configuration');
  expect(() => ParentalPinLockoutManager.createInstance()).toThrow('Missing configuration');
  const { lockout } = create();
  const failure = new Error('No connection');
  await expect(lockout.requestWithParentalPinLockout(Promise.reject(failure), '1')).rejects.toBe(failure);
  lockout.setUserId('');
  await expect(lockout.requestWithParentalPinLockout(Promise.resolve(PLAYS), '1')).rejects.toThrow('User ID');
});
