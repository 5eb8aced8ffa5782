import { createServer, type IncomingHttpHeaders } from 'node:http';
import type { AddressInfo } from 'node:net';
import { headersToSend, RequestException, type RequestOptions, request } from './request';

type Received = { method: string | undefined; headers: IncomingHttpHeaders; body: string };
let received: Received;

/** Answers with the status and the body that the address asks for; "/never" gets no answer. */
const server = createServer((incoming, outgoing) => {
  const { pathname, searchParams } = new URL(incoming.url ?? '', 'http://localhost');
  let body = '';
  incoming.on('data', (chunk) => (body += chunk));
  incoming.on('end', () => {
    received = { method: incoming.method, headers: incoming.headers, body };
    if (pathname === '/never') return;
    if (pathname === '/half') return void outgoing.writeHead(200).write('{');
    outgoing.writeHead(Number(searchParams.get('status') ?? 200), { 'X-Answer': 'yes' });
    outgoing.end(searchParams.get('body'));
  });
});
let host: string;

beforeAll(async () => {
  await new Promise<void>((listening) => server.listen(0, '127.0.0.1', listening));
  host = `http://127.0.0.1:${(server.address() as AddressInfo).port}`;
});
afterEach(() => {
  jest.restoreAllMocks();
  jest.useRealTimers();
});
afterAll(() => {
  server.closeAllConnections();
  server.close();
});

test.each([
  ['parses JSON', '{"a":1}', { a: 1 }],
  ['leaves out the empty entries of lists', '{"a":[null,{"b":null,"c":[1,null]}]}', { a: [{ b: null, c: [1] }] }],
  ['leaves them out of spaced text', '{"a": [1, null]}', { a: [1] }],
  ['leaves them out of text in lines', '{\n  "a": [\n    null\n  ],\n  "b": null\n}', { a: [], b: null }],
  ['keeps other texts', '<html>', '<html>'],
  ['gives null for nothing', '', null],
])('%s', async (_, body, expected) => {
  const url = `${host}/?body=${encodeURIComponent(body)}`;
  const answer = await request(url);
  expect(answer).toEqual({
    status: 200,
    headers: expect.objectContaining({ 'x-answer': 'yes' }) as object,
    body: expected,
    requestURL: url,
  });
});

test('sends method, headers and body', async () => {
  await request(host, { method: 'PUT', headers: { 'X-Flag': false, 'X-None': null }, body: 'ä' });
  expect(received).toMatchObject({ method: 'PUT', headers: { 'x-flag': 'false' }, body: 'ä' });
  expect(received.headers).not.toHaveProperty('x-none');
});

const refusal = '?status=400&body={"errorCode":"OVP_00006"}';
const noAnswer = { error: { statusCode: 0 } };
test.each<[string, string, RequestOptions, object]>([
  ['an error status', refusal, {}, { error: { statusCode: 400 }, responseText: { errorCode: 'OVP_00006' } }],
  ['no answer within the last time-out', 'never', { timeouts: [9000, 50] }, noAnswer],
  ['half an answer', 'half', { timeouts: [50] }, noAnswer],
])('rejects with a record of data alone for %s', async (_, path, options, expected) => {
  const url = `${host}/${path}`;
  const failure: unknown = await request(url, options).catch((error: unknown) => error);
  expect(failure).toBeInstanceOf(RequestException);
  expect({ ...(failure as object) }).toStrictEqual({ ...expected, requestURL: url });
});

test.each<[RequestOptions, number]>([
  [{ method: 'GET' }, 10_000],
  [{ method: 'POST' }, 30_000],
  [{ method: 'POST', timeouts: [9000, 50] }, 50],
  // As a document of the service may name it.
  [{ timeouts: [0] }, 10_000],
])('gives up a request with %j after %i ms', async (given, limit) => {
  jest.useFakeTimers();
  jest.spyOn(globalThis, 'fetch').mockImplementation(
    (_, options) =>
      new Promise((_resolve, reject) => {
        options!.signal!.onabort = () => reject(new Error('Given up'));
      }),
  );
  const settled = jest.fn();
  request(host, given).catch(settled);
  await jest.advanceTimersByTimeAsync(limit - 1);
  expect(settled).not.toHaveBeenCalled();
  await jest.advanceTimersByTimeAsync(1);
  expect(settled).toHaveBeenCalled();
});

test('rejects when nobody listens', async () => {
  await expect(request('http://127.0.0.1:1/')).rejects.toMatchObject({ error: { statusCode: 0 } });
});

test('leaves the status to a caller who wants to check it', async () => {
  const answer = await request(`${host}/${refusal}`, { statusCodeCheck: false });
  expect(answer).toMatchObject({ status: 400, body: { errorCode: 'OVP_00006' } });
});

test('sends cookies only when asked to', async () => {
  const fetching = jest.spyOn(globalThis, 'fetch');
  await request(host);
  await request(host, { withCredentials: true });
  expect(fetching.mock.calls.map(([, options]) => options?.credentials)).toEqual(['omit', 'include']);
});

test.each([
  ['drops headers without a value', { a: null, b: undefined, c: '', d: 0 }, { c: '', d: '0' }],
  ['lets the last of two spellings count', { 'X-Token': 'old', 'x-token': 'new' }, { 'x-token': 'new' }],
  ['keeps a value that an empty spelling follows', { 'X-Token': 'old', 'x-token': null }, { 'X-Token': 'old' }],
  [
    'joins cache directives',
    { 'Cache-Control': 'max-age=0', 'Cache-control': 'no-store' },
    { 'Cache-control': 'max-age=0, no-store' },
  ],
])('%s', (_, headers, expected) => expect(headersToSend(headers)).toStrictEqual(expected));
