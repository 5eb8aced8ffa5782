import { NativeModules } from 'react-native';
import { onHostCall } from '../../simulator/nativeModules';
import { changeUser } from '../identity/currentUser';
import { UnhandledServiceResponseError } from '../ott';
import { answering, reply } from './reply';

const answers: unknown[][] = [];
onHostCall(({ method, args }) => answers.push([method, ...args]));
beforeEach(() => {
  answers.length = 0;
});

const fail = (failure: unknown) => () => Promise.reject(failure as Error);
const invalidToken = {
  message: expect.stringMatching(/./) as string,
  statusCode: 400,
  errorCode: 'OVP_00200',
  shouldShowAlert: true,
};

test.each<[string, () => unknown, unknown[]]>([
  ['a value', () => Promise.resolve(true), ['receivedData', 'r1', { result: true }]],
  ['nothing', () => Promise.resolve(), ['receivedData', 'r1', {}]],
  ['a text as failure', fail('CID PARAMETERS MISSING'), ['receivedError', 'r1', null]],
  ['no failure value', fail(undefined), ['receivedError', 'r1', null]],
  [
    'a message of the server',
    fail({ error: { statusCode: 500 }, responseText: { message: 'Try later' } }),
    ['receivedError', 'r1', expect.objectContaining({ message: 'Try later', error: { statusCode: 500 } })],
  ],
  [
    'a description and a code',
    fail({ error: { statusCode: 404 }, responseText: { description: 'No such page', errorCode: 'Q1' } }),
    ['receivedError', 'r1', { statusCode: 404, message: 'No such page', errorCode: 'Q1' }],
  ],
  [
    'the status of an error that holds the answer',
    fail(new UnhandledServiceResponseError({ status: 503, headers: {}, body: { errorCode: 'Q2' }, requestURL: '' })),
    ['receivedError', 'r1', { statusCode: 503, errorCode: 'Q2' }],
  ],
  [
    'an invalid sign-in token',
    fail({ error: { statusCode: 400 }, responseText: { errorCode: 'OVP_00200' } }),
    ['receivedError', 'r1', expect.objectContaining(invalidToken)],
  ],
  [
    'no sign-out for whoever has signed in since the token was refused',
    () => {
      changeUser();
      return fail({ error: { statusCode: 400 }, responseText: { errorCode: 'OVP_00200' } })();
    },
    ['receivedError', 'r1', expect.not.objectContaining({ shouldShowAlert: true })],
  ],
  [
    'a full watchlist',
    fail(Object.assign(new Error('full'), { name: 'SmartListFullError' })),
    ['receivedError', 'r1', expect.objectContaining({ errorCode: 'SMARTLIST_FULL', shouldShowAlert: false })],
  ],
  [
    'a watchlist that is full by the code of the service',
    fail({
      error: { statusCode: 409 },
      responseText: { code: 'WATCHLIST_FULL', description: 'Your list is full', errorCode: 'W1' },
    }),
    [
      'receivedError',
      'r1',
      expect.objectContaining({
        message: 'Your list is full',
        errorCode: 'W1',
        statusCode: 409,
        shouldShowAlert: false,
      }),
    ],
  ],
])('answers once with %s', async (_, work, answer) => {
  await reply('r1', work);
  expect(answers).toEqual([answer]);
});

test('work that fails before it has a promise is answered too', async () => {
  await reply('r1', () => {
    throw new Error('not ready');
  });
  expect(answers).toEqual([['receivedError', 'r1', null]]);
});

test('an answer that the host cannot take, such as one nested too deeply, becomes a refusal', async () => {
  const receivedError = jest.fn();
  const receivedData = () => {
    throw new RangeError('Maximum call stack size exceeded');
  };
  jest.replaceProperty(NativeModules, 'RNRequestDispatcher', { receivedData, receivedError });
  jest.spyOn(console, 'warn').mockReturnValue();
  await reply('r1', () => ({}));
  expect(receivedError.mock.calls).toEqual([['r1', null]]);
  jest.restoreAllMocks();
});

test('what was read for one user is read anew for the next; a change is made once', async () => {
  let reader = 'Ann';
  const work = jest.fn(async () => {
    const result = reader;
    if (reader === 'Ann') {
      await Promise.resolve();
      changeUser();
      reader = 'Bo';
    }
    return result;
  });
  type Requests = { getList(): string; addToList(): string };
  const { getList, addToList } = answering<Requests>({ getList: work, addToList: work }, ['addToList']);
  await getList('r1');
  reader = 'Ann';
  work.mockClear();
  await addToList('r2');
  expect(answers).toEqual([
    ['receivedData', 'r1', { result: 'Bo' }],
    ['receivedData', 'r2', { result: 'Ann' }],
  ]);
  expect(work).toHaveBeenCalledTimes(1);
});

test('no header or raw answer crosses the bridge', async () => {
  const response = { status: 401, headers: { 'X-ZelOTT-UserToken': 'secret' }, body: { userToken: 'secret' } };
  await reply('r1', fail(Object.assign(new Error('refused'), { response, headers: { a: 'secret' }, cause: response })));
  expect(JSON.stringify(answers)).not.toContain('secret');
});
