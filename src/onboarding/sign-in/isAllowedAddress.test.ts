/*
 * Pins down which addresses isAllowedAddress lets through, one row for each case: the address, the
 * allowed entries and the verdict. The first table gives no configured page, so its entries are
 * judged by scheme, host, port and path alone. The second gives one, on whose own site an entry
 * may match any part of the address, its query included.
 */
import { isAllowedAddress } from './isAllowedAddress';

/**
 * Serves both as the address opened and as an entry of the list.
 */
const PAGE = 'https://qortv.example/forgotten-password';

// Hosts are compared with a dot put before each: ".id.qortv.example" ends with ".qortv.example",
// while ".notqortv.example" and ".qortv.example.evil.test" do not. An entry without a host, such
// as "/forgotten-password", is looked for in the address without its query and fragment, and case
// counts.
test.each<[string, string[], boolean]>([
  [PAGE, [], false],
  [PAGE, [''], true],
  ['about:blank', [''], true],
  [PAGE, [PAGE], true],
  [`${PAGE}/sent?mail=a@b.c#top`, [PAGE], true],
  [PAGE, ['https://other.example', 'qortv.example'], true],
  [PAGE, ['/forgotten-password'], true],
  [PAGE, ['/Forgotten-Password'], false],
  ['https://qortv.example/help', [PAGE], false],
  ['https://id.qortv.example/forgotten-password', [PAGE], true],
  ['https://id.qortv.example/', ['qortv.example'], true],
  ['http://qortv.example/forgotten-password', [PAGE], false],
  ['https://qortv.example:8443/forgotten-password', [PAGE], false],
  // What only looks like the allowed host.
  ['https://evil.test/?next=https://qortv.example/forgotten-password', [PAGE, 'qortv.example'], false],
  ['https://evil.test/#/forgotten-password', ['/forgotten-password'], false],
  ['https://evil.test/qortv.example', ['qortv.example'], false],
  ['https://qortv.example.evil.test/forgotten-password', [PAGE, 'qortv.example'], false],
  ['https://notqortv.example/forgotten-password', [PAGE, 'qortv.example'], false],
  ['https://qortv.example@evil.test/forgotten-password', [PAGE, 'qortv.example'], false],
  ['javascript:alert("qortv.example")', ['qortv.example'], false],
])('%s with %j: %s', (url, allowed, isAllowed) => expect(isAllowedAddress(url, allowed)).toBe(isAllowed));

/** "forgotten-password.html" could be a host as well. */
test.each<[string, string, boolean]>([
  ['https://qortv.example/forgotten-password.html', 'forgotten-password.html', true],
  ['https://qortv.example/sent?from=forgotten-password.html', 'forgotten-password.html', true],
  ['https://qortv.example/sent', 'forgotten-password.html', false],
  ['http://qortv.example/forgotten-password.html', 'forgotten-password.html', false],
  ['https://evil.test/forgotten-password.html', 'forgotten-password.html', false],
  ['https://qortv.example@evil.test/forgotten-password.html', 'forgotten-password.html', false],
])('beside the configured page, %s with %s: %s', (url, entry, isAllowed) =>
  expect(isAllowedAddress(url, [entry], 'https://qortv.example/forgotten-password.html?app')).toBe(isAllowed),
);
