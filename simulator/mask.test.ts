import { masked, maskedBody, maskedUrl } from './mask';

test.each<[string, unknown, unknown]>([
  [
    'headers, however they are written',
    masked({ 'x-zelott-usertoken': 'a', Authorization: 'b', 'x-zel-signature': 'c', accept: 'd' }),
    { 'x-zelott-usertoken': '•••', Authorization: '•••', 'x-zel-signature': '•••', accept: 'd' },
  ],
  [
    'PINs, but not words that hold the letters',
    masked({ pin: 1234, hashedPIN: 'a', shopping: 'b', pinterest: 'c' }),
    { pin: '•••', hashedPIN: '•••', shopping: 'b', pinterest: 'c' },
  ],
  [
    'all that lies below a secret name',
    masked([{ id: 'a', list: ['b'] }, null], 'RNUserCredentialStorage'),
    [{ id: '•••', list: ['•••'] }, null],
  ],
  ['JSON bodies', maskedBody('{"user":{"name":"Ada","password":"x"}}'), { user: { name: 'Ada', password: '•••' } }],
  ['forms', maskedBody('name=Ada&password=x%26y'), 'name=Ada&password=•••'],
  ['addresses', maskedUrl('https://id.example/a?oauth_token=x&page=2'), 'https://id.example/a?oauth_token=•••&page=2'],
])('hides secrets in %s', (_, shown, expected) => expect(shown).toEqual(expected));
