import { orStandIn, startPatience } from './patience';

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

/** An answer or a failure, after so many seconds. */
const after = (seconds: number, answer: string | Error) =>
  new Promise<string>((resolve, reject) =>
    setTimeout(() => (typeof answer === 'string' ? resolve(answer) : reject(answer)), seconds * 1000),
  );
const copy = async () => 'copy';
const none = async () => null;

/** What comes of the work, and after how many seconds. */
async function outcomeOf(work: () => Promise<unknown>): Promise<unknown> {
  const start = Date.now();
  const seconds = () => (Date.now() - start) / 1000;
  const outcome = work().then(
    (result) => [result, seconds()],
    ({ message }: Error) => [message, seconds()],
  );
  await jest.runAllTimersAsync();
  return outcome;
}

test.each<[string, () => Promise<unknown>, outcome: [unknown, seconds: number]]>([
  ['an answer in time', () => orStandIn(after(1, 'answer'), copy), ['answer', 1]],
  ['a failure', () => orStandIn(after(1, new Error('down')), copy), ['copy', 1]],
  ['a failure without a stand-in', () => orStandIn(after(1, new Error('down')), none), ['down', 1]],
  ['silence', () => orStandIn(after(10, new Error('silent')), copy), ['copy', 3]],
  ['a late answer without a stand-in', () => orStandIn(after(5, 'answer'), none), ['answer', 5]],
  [
    'two silent servers, one after the other',
    async () => {
      const shared = startPatience();
      return [await orStandIn(after(9, ''), copy, shared), await orStandIn(after(9, ''), copy, shared)];
    },
    [['copy', 'copy'], 3],
  ],
])('%s', async (_, work, outcome) => expect(await outcomeOf(work)).toEqual(outcome));
