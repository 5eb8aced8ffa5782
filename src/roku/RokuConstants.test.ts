import { launchPath, RokuConstants } from './RokuConstants';

test('the search is a whole message, which ends with an empty line', () => {
  expect(RokuConstants.QUERY_STRING).toBe(
    'M-SEARCH * HTTP/1.1\r\nHOST: 239.255.255.250:1900\r\nMAN: "ssdp:discover"\r\nST: roku:ecp\r\nMX: 5\r\n\r\n',
  );
});

test('what is launched cannot add a parameter to the command', () => {
  expect(launchPath('77', 'abc', 'VOD')).toBe('launch/77?contentId=abc&mediaType=VOD');
  expect(launchPath('77', 'a&b=c/d', 'VOD')).toBe('launch/77?contentId=a%26b%3Dc%2Fd&mediaType=VOD');
});
