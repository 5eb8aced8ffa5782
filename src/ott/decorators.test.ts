import { jwtRequestDecorator, proxyRequestDecorator, simplifiedRequestDecorator } from './decorators';

const body = { errorCode: 'OVP_1' };

test.each<[string, unknown, unknown]>([
  ['a success', { status: 200, body, headers: {} }, { status: 200, body, headers: {} }],
  [
    'a refusal',
    { error: { statusCode: 404 }, responseText: body, requestURL: 'u' },
    { status: 404, body, requestURL: 'u' },
  ],
  ['a refusal without a status', { error: {}, responseText: body }, { status: undefined, body }],
])('simplifies %s, whether it resolves or rejects', async (_, outcome, answer) => {
  for (const request of [() => Promise.resolve(outcome), () => Promise.reject(outcome as Error)]) {
    expect(await simplifiedRequestDecorator({ request }).simplifiedRequest('u')).toStrictEqual(answer);
  }
});

test.each([[{ error: { statusCode: 0 } }], [{ error: { statusCode: -1 } }], [new Error('Broken')], [{}], [undefined]])(
  'rejects with %p, which is no answer',
  async (outcome) => {
    const { simplifiedRequest } = simplifiedRequestDecorator({ request: () => Promise.resolve(outcome) });
    await expect(simplifiedRequest('u')).rejects.toBe(outcome);
  },
);

test('the token goes into the headers that are there', async () => {
  const request = jest.fn(() => Promise.resolve());
  const { jwtRequest } = jwtRequestDecorator({ request, token: 't' });
  const options = { headers: {} };
  await jwtRequest('u', options, 3);
  await jwtRequest('u', {});
  await jwtRequestDecorator({ request }).jwtRequest('u', { headers: {} });
  expect(request.mock.calls).toEqual([
    ['u', { headers: { 'X-Zel-Jwt': 't' } }, 3],
    ['u', {}, undefined],
    ['u', { headers: {} }, undefined],
  ]);
  expect(options).toEqual({ headers: { 'X-Zel-Jwt': 't' } });
});

test.each([
  [
    'svc://h1/a/b?c=1',
    { method: 'PUT', headers: { a: 'b' }, body: '{"x":1}', timeouts: [1] },
    { hostname: 'svc://h1', path: '/a/b?c=1', method: 'PUT', headers: { a: 'b' }, payload: { x: 1 } },
  ],
  ['h1/a', { method: 'GET' }, { hostname: 'h1', path: '/a', method: 'GET' }],
])('packs %s for the relay', async (url, options, envelope) => {
  const request = jest.fn(() => Promise.resolve());
  const { proxyRequest } = proxyRequestDecorator({ request, proxyHostname: 'https://relay', proxyPath: '/p' });
  await proxyRequest(url, options);
  const headers = { 'Content-Type': 'application/json; charset=UTF-8' };
  expect(request.mock.calls).toEqual([
    ['https://relay/p', { method: 'POST', headers, body: JSON.stringify(envelope) }, undefined],
  ]);
  expect(() => proxyRequest(url, { body: 'no JSON' })).toThrow(SyntaxError);
});
