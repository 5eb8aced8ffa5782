import { getUrlParts, splitUrl, Url } from './url';

const whole = {
  scheme: 'https',
  host: 'api.example',
  port: 8443,
  path: '/a/b',
  query: 'q=1?2',
  fragment: 'top#',
};

test.each([
  ['HTTPS://API.example:8443/a/b?q=1?2#top#', whole],
  ['https://api.example', { ...whole, port: null, path: '/', query: '', fragment: '' }],
  ['https://api.example?q', { ...whole, port: null, path: '/', query: 'q', fragment: '' }],
  ['http://[::1]:80/', { scheme: 'http', host: '[::1]', port: 80, path: '/', query: '', fragment: '' }],
  ['talvo://go/live', { scheme: 'talvo', host: 'go', port: null, path: '/live', query: '', fragment: '' }],
  [
    'https://evil.test/@login.example/',
    { ...whole, host: 'evil.test', port: null, path: '/@login.example/', query: '', fragment: '' },
  ],
  [
    'https://evil.test#@login.example/',
    { ...whole, host: 'evil.test', port: null, path: '/', query: '', fragment: '@login.example/' },
  ],
])('splits %s', (url, parts) => expect(splitUrl(url)).toEqual(parts));

test.each([
  'https://login.example@evil.test/',
  'https://login.example:pass@evil.test/',
  'https://evil.test\\@login.example/',
  'https://login.example\\.evil.test/',
  'https://login.example%2Eevil.test/',
  'https://login.example\n.evil.test/',
  ' https://login.example/',
  'https:///evil.test/',
  'https:/evil.test/',
  'https://host:port/',
  '//login.example/',
  'javascript:alert(1)',
  '',
])('refuses %j', (url) => expect(splitUrl(url)).toBeNull());

test.each([
  ['svc://h1/a/b', { protocol: 'svc', host: 'h1', path: 'a/b' }],
  ['https://h1:8080/a?b=1', { protocol: 'https', host: 'h1:8080', path: 'a?b=1' }],
  ['h1:8080/a', { protocol: '', host: 'h1:8080', path: 'a' }],
  ['https://h1', { protocol: 'https', host: 'h1', path: '' }],
  ['https://user@h1/', undefined],
])('gives the three parts of %s', (url, parts) => expect(getUrlParts(url)).toEqual(parts));

test('names the registered domain', () => {
  expect(['https://www.shop.example/', 'https://a.shop.co.uk/', 'https://shop.de'].map(Url.getRootDomain)).toEqual([
    'shop.example',
    'shop.co.uk',
    'shop.de',
  ]);
});
