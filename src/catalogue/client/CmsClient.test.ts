import { isErrorDueToInvalidOAuthToken } from '../../identity/failures';
import { getEndpoint, ottCmsService } from './CmsClient';
import type { CmsNode } from '../nodes';

const URL = 'https://cms.test/nodes';
const film = (id: string): CmsNode => ({ id, type: 'ASSET/PROGRAMME', attributes: { title: id } });

/** A client whose service gives these answers by the end of the address; a number is an error's status. */
function createClient(answers: Record<string, unknown>) {
  const stored = new Map<string, unknown>();
  const request = jest.fn(async (requestURL: string) => {
    const end = Object.keys(answers).find((name) => requestURL.endsWith(name));
    if (end === undefined) throw Object.assign(new Error('No connection'), { error: { statusCode: 0 } });
    const answer = answers[end];
    return typeof answer === 'number'
      ? { status: answer, headers: {}, body: null, requestURL }
      : { status: 200, headers: {}, body: answer, requestURL };
  });
  const store = {
    getValue: jest.fn(async (key: string) => stored.get(key)),
    setValue: async (key: string, value: unknown) => void stored.set(key, value),
    removeValue: async (key: string) => void stored.delete(key),
    shouldUseFallbackWithoutRequest: jest.fn(async () => false),
  };
  return { client: ottCmsService.createInstance({ request, fallbackStore: store }), request, store, stored, answers };
}

test.each<[string, Parameters<typeof getEndpoint>, string]>([
  ['escapes values', [URL, 'abc', { represent: '(items(items),next)' }], `${URL}/abc?represent=(items(items)%2Cnext)`],
  ['keeps an identifier in its place', [URL, '../a?b=c#d'], `${URL}/..%2Fa%3Fb%3Dc%23d`],
  ['leaves out what has no value', [URL, '', { take: 0, all: false, sort: '', represent: undefined }], URL],
  ['keeps the order of parameters', [URL, undefined, { b: 1, a: 'x|y' }], `${URL}?b=1&a=x%7Cy`],
])('an address %s', (_, request, expected) => expect(getEndpoint(...request)).toBe(expected));

test('sends the values of the build, and the headers of the call over them', async () => {
  const { client, request } = createClient({ nodes: film('a') });
  const values = { provider: 'QOR', territory: 'DE', language: 'de', platform: null };
  await client.getNode({ url: URL }, values, { 'X-ZelOTT-Language': 'en' });
  expect(request).toHaveBeenCalledWith(URL, {
    headers: { 'X-ZelOTT-Territory': 'DE', 'X-ZelOTT-Language': 'en' },
    statusCodeCheck: false,
  });
});

test.each([
  ['fails', 503],
  ['answers with the login page of a network', '<html>Welcome!</html>'],
  ['answers nothing', null],
])('a node that was loaded once is given again when the service %s', async (_, trouble) => {
  const { client, answers } = createClient({ a: film('a') });
  await client.getNode({ url: URL, id: 'a' });
  answers.a = trouble;
  await expect(client.getNode({ url: URL, id: 'a' })).resolves.toEqual(film('a'));
  await expect(client.getNode({ url: URL, id: 'a', params: { represent: '(recs)' } })).rejects.toThrow('No connection');
});

test('a title that was taken down is not shown again, also not later', async () => {
  const { client, answers } = createClient({ a: film('a') });
  await client.getNode({ url: URL, id: 'a' });
  answers.a = 404;
  await expect(client.getNode({ url: URL, id: 'a' })).rejects.toMatchObject({ status: 404 });
  answers.a = 500;
  await expect(client.getNode({ url: URL, id: 'a' })).rejects.toMatchObject({ status: 500 });
});

test('a 401 is not taken for the end of the sign-in', async () => {
  const { client } = createClient({ a: 401 });
  const failure: unknown = await client.getNode({ url: URL, id: 'a' }).catch((error: unknown) => error);
  expect(failure).toMatchObject({ status: 401 });
  expect(isErrorDueToInvalidOAuthToken(failure)).toBe(false);
});

test('offline only the store is asked', async () => {
  const { client, store, stored, request } = createClient({});
  store.shouldUseFallbackWithoutRequest.mockResolvedValue(true);
  await expect(client.getNode({ url: URL })).rejects.toThrow('Value not found in fallback');
  stored.set(URL, film('a'));
  await expect(client.getNode({ url: URL })).resolves.toEqual(film('a'));
  store.getValue.mockRejectedValue(new Error('Disk'));
  await expect(client.getNode({ url: URL })).rejects.toThrow('Value not found in fallback');
  expect(request).not.toHaveBeenCalled();
});

test('cleanses a rail unless the whole node is wanted; the copy is always whole', async () => {
  const rail: CmsNode = {
    type: 'CATALOGUE/COLLECTION',
    attributes: {},
    relationships: { items: { data: [film('a'), { type: 'ASSET/PROGRAMME' }] }, recs: { data: [film('b')] } },
  };
  const { client, stored } = createClient({ nodes: rail });
  const cleansed = { ...rail, relationships: { items: { data: [film('a')] } } };
  await expect(client.getNode({ url: URL })).resolves.toEqual(cleansed);
  await expect(client.getNode({ url: URL, shouldReturnFullData: true })).resolves.toEqual(rail);
  expect(stored.get(URL)).toEqual(rail);
});

test('of several nodes, one that fails leaves its place empty', async () => {
  const { client } = createClient({ a: film('a'), b: 500, c: film('c') });
  const nodes = await client.getBatchOfNodes({ url: URL, ids: ['c', 'b', 'a'] });
  expect(nodes).toEqual([film('c'), undefined, film('a')]);
});

test('without a whole store nothing is kept', async () => {
  const request = jest.fn().mockRejectedValue(new Error('No connection'));
  const client = ottCmsService.createInstance({ request, fallbackStore: { getValue: jest.fn() } as never });
  await expect(client.getNode({ url: URL })).rejects.toThrow('No connection');
});

test.each([
  ['uuid/6449f128-d244-b616-187b-b9a1777a7822', 'uuid/{uuid}'],
  ['channels?serviceKey=4001,4002', 'channels?serviceKey={serviceKey}'],
  ['nodes?slug=/films/salt&all=true', 'nodes?slug={slug}&all=true'],
])('a failure for %s does not name it', async (address, masked) => {
  const { client } = createClient({ [address]: 500 });
  await expect(client.getNode({ url: `https://cms.test/v3/${address}` })).rejects.toThrow(
    `Status 500 from https://cms.test/v3/${masked}`,
  );
});
