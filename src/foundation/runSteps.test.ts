import { DeviceEventEmitter } from 'react-native';
import { PATIENCE } from './patience';
import { runSteps, type StepGroup } from './runSteps';

const log = jest.spyOn(console, 'warn').mockImplementation(() => undefined);
let done: string[];
beforeEach(() => {
  jest.useFakeTimers();
  log.mockClear();
  done = [];
});
afterEach(() => jest.useRealTimers());

const step = (name: string) => ({ name, run: () => void done.push(name) });
const silent = { name: 'silent', run: () => new Promise(() => undefined) };
const LIMIT = 30_000;

/** The outcome after so many milliseconds, and what was done by then. */
async function after(milliseconds: number, steps: StepGroup) {
  let outcome = 'under way';
  runSteps(steps, undefined, LIMIT).then(
    () => (outcome = 'ended'),
    () => (outcome = 'failed'),
  );
  await jest.advanceTimersByTimeAsync(milliseconds);
  return [outcome, ...done];
}

test('what the rest can do without is given up soon, by its name', async () => {
  const steps = [{ ...silent, isOptional: true } as const, step('next')];
  expect(await after(PATIENCE.standIn - 1, steps)).toEqual(['under way']);
  await jest.advanceTimersByTimeAsync(1);
  expect(done).toEqual(['next']);
  expect(log.mock.lastCall).toEqual(['Failure', 'silent', { name: 'No result in time' }]);
});

test('what is needed ends the sequence, and nothing of it goes on later', async () => {
  const late = { name: 'late', run: () => new Promise((resolve) => setTimeout(resolve, LIMIT - 1)) };
  const later = { name: 'later', run: () => new Promise((resolve) => setTimeout(resolve, 2)) };
  const together = [silent, [late, later, step('too late')]];
  expect(await after(LIMIT, [{ together }, step('next')])).toEqual(['failed']);
  await jest.advanceTimersByTimeAsync(LIMIT);
  expect(done).toEqual([]);
});

test('the time runs only while somebody has the app before him, and nothing of the system over it', async () => {
  const moveApp = (state: string) => DeviceEventEmitter.emit('appStateDidChange', { app_state: state });
  await after(PATIENCE.standIn - 1, [{ ...silent, isOptional: true }, step('next')]);
  moveApp('inactive');
  await jest.advanceTimersByTimeAsync(LIMIT);
  moveApp('active');
  await jest.advanceTimersByTimeAsync(PATIENCE.standIn - 1);
  expect(done).toEqual([]);
  await jest.advanceTimersByTimeAsync(1);
  expect(done).toEqual(['next']);
});
