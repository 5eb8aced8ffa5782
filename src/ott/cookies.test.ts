import { Browser, Cookies } from './cookies';
import { transformJsonObjectToFormData } from './formData';

test.each<[string, string | undefined, object]>([
  ['a=1; b=2; ab=3', undefined, { a: '1', b: '2', ab: '3' }],
  ['a=1; b=2; ab=3', 'a', { a: '1', ab: '3' }],
  ['a=1=2; b; a=3;', undefined, { a: '3', b: undefined }],
  ['', undefined, {}],
])('reads %j with the filter %j', (cookie, keyFilter, cookies) => {
  Browser.setWindow({ document: { cookie } });
  expect(Cookies.getAllCookies(keyFilter)).toEqual(cookies);
});

test('writes into the window that stands in', () => {
  Browser.resetFakeWindow();
  Cookies.set('a', '1');
  Cookies.set('b', '2');
  Cookies.set('a', '3');
  expect(Cookies.get('a')).toBe('3');
  Cookies.set('a', 'dG9rZW4==');
  expect(Cookies.get('a')).toBe('dG9rZW4==');
  Cookies.remove('a');
  expect(Cookies.getAllKeys()).toEqual(['b']);
});

test('a form is encoded as forms are', () => {
  const form = { user: 'a+b@c.de', 'pass word': "l'été & (~!*)", empty: '', absent: undefined };
  const body = transformJsonObjectToFormData(form);
  expect(body).toBe('user=a%2Bb%40c.de&pass+word=l%27%C3%A9t%C3%A9+%26+%28%7E%21*%29&empty=');
  expect(new URLSearchParams(body).get('pass word')).toBe(form['pass word']);
});
