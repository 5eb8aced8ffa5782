import {
  buildOttHeaders,
  type OttHeaderValues,
  prefixHeaders,
  resetScenarioHeaders,
  setScenarioHeaders,
  updateUserTokenFromResponse,
} from './headers';

const agentParts = { proposition: 'QOR', device: 'MOBILE', platform: 'IOS' };

test.each<[string, OttHeaderValues, object]>([
  ['gives nothing for nothing', { provider: '', territory: null, language: undefined }, {}],
  [
    'replaces a custom header of the same name, in its place',
    { provider: 'new', customHeaders: { 'X-ZelOTT-Provider': 'old', Accept: 'a', 'x-zelott-provider': 'other' } },
    { 'X-ZelOTT-Provider': 'new', Accept: 'a', 'x-zelott-provider': 'other' },
  ],
  [
    'keeps its own order',
    { userToken: 't', device: 'MOBILE', acceptContentType: 'j', contentType: 'j', territory: 'GB', provider: 'P' },
    {
      'X-ZelOTT-Provider': 'P',
      'X-ZelOTT-Territory': 'GB',
      'X-ZelOTT-Device': 'MOBILE',
      'X-ZelOTT-UserToken': 't',
      'Content-Type': 'j',
      Accept: 'j',
    },
  ],
  ['sends a "no" to COPPA', { coppa: false }, { 'X-ZelOTT-COPPA': false }],
  ['sends the pre-playout flag', { isPrefetch: true }, { 'X-ZelOTT-PrePlayout': true }],
  ['takes no text for that flag', { isPrefetch: 'true' }, {}],
  ['takes a given agent', { agent: 'me', addOttAgentHeader: false }, { 'X-ZelOTT-Agent': 'me' }],
  ['needs all parts to make an agent', { addOttAgentHeader: true, device: 'TV' }, { 'X-ZelOTT-Device': 'TV' }],
  [
    'makes an agent',
    { addOttAgentHeader: true, ...agentParts },
    {
      'X-ZelOTT-Agent': 'qor.mobile.ios',
      'X-ZelOTT-Proposition': 'QOR',
      'X-ZelOTT-Platform': 'IOS',
      'X-ZelOTT-Device': 'MOBILE',
    },
  ],
])('%s', (_, values, expected) => {
  expect(Object.entries(buildOttHeaders(values))).toEqual(Object.entries(expected));
});

test('the scenario goes into every map until it is reset', () => {
  const scenario = () => buildOttHeaders({ customHeaders: { 'X-Scenario': 'own' } })['X-Scenario'];
  setScenarioHeaders(['a', 'b']);
  expect(scenario()).toBe('a, b');
  setScenarioHeaders();
  expect(scenario()).toBe('own');
  setScenarioHeaders('c');
  expect(scenario()).toBe('c');
  resetScenarioHeaders();
  expect(scenario()).toBe('own');
});

test.each([
  ['a renewed token', { 'x-zelott-usertoken': 'new' }, ['new']],
  ['the token that was sent', { 'X-ZelOTT-UserToken': 'sent' }, []],
  ['no token', {}, []],
  ['no headers', undefined, []],
])('a response with %s', async (_, headers, expected) => {
  const stored: string[] = [];
  const storeToken = (token: string) => Promise.resolve(stored.push(token));
  const response = { headers };
  expect(await updateUserTokenFromResponse({ storeToken }, 'sent')(response)).toBe(response);
  expect(stored).toEqual(expected);
});

test('prefixes the headers that are there', () => {
  const headers = { territory: 'GB', device: undefined, platform: null };
  expect(Object.entries(prefixHeaders(headers))).toEqual([
    ['x-zelott-territory', 'GB'],
    ['x-zelott-platform', null],
  ]);
});
