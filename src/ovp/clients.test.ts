import { simulateDevice } from '../../test/device';
import { registerServices } from '../../test/services';
import type { Settings } from '../../simulator/settings';
import { initialise } from '../foundation/documents/ConfigService';
import { createOVPTokenService } from './OvpService';
import { createSignedRequest, generateSignature } from '../foundation/requests/SignedRequestUtil';
import { describeFailure } from '../identity/failures';
import { AccountDataCheckerService } from './AccountDataCheckerService';
import { AccountManagerService } from './AccountManagerService';
import {
  createHeaders,
  extractBody,
  type Generation,
  makeTokenizedRequest,
  makeUnauthenticatedRequest,
  type TokenizedRequest,
  tokenizeRequest,
  unauthenticatedRequest,
} from './client';
import { CreditManagerService } from './CreditManagerService';
import { DeviceManagerService } from './DeviceManagerService';
import { DownloadsService } from './DownloadsService';
import { ParentalControlService } from './ParentalControlService';
import { PartnersManagerService } from './PartnersManagerService';
import { PaymentsManagerService } from './PaymentsManagerService';
import { PlaybackService } from './PlaybackService';
import { UserDetailsService } from './UserDetailsService';
import { VideoDeviceCapabilities } from './VideoDeviceCapabilities';

const device = simulateDevice();
const log = jest.fn();

const hostname = 'https://platform.example/ovp';
const playback = {
  getEventAsset: `${hostname}/video/playouts/event`,
  getLiveContent: `${hostname}/video/playouts/live`,
  getVODAsset: `${hostname}/video/playouts/vod`,
  getShortformAsset: `${hostname}/video/playouts/shortform`,
};
const market = { territory: 'GB', proposition: 'QORTV', provider: 'QOR' };
const payments = {
  ...market,
  device: 'MOBILE',
  platform: 'IOS',
  endpoints: { paymentsManager: { hostname, rateLimitedHostname: hostname } },
};

/** Every client, over the mock back end and the app's own signed requests. */
function createClients(generation: Generation = 'newer') {
  const request = createSignedRequest(generateSignature);
  const dependencies = {
    request,
    ovpTokenService: createOVPTokenService(null),
    generation,
    logger: { logResponseError: log },
  };
  const options = { ...market, deviceType: 'MOBILE', devicePlatform: 'IOS' };
  const auth = { hostname };
  const partnersManager = { hostname, path: '/partners/purchases-gateway' };
  const checker = { hostname, addressFields: '/postal-address/schema/', checkAddress: '/postal-address' };
  return {
    payments: PaymentsManagerService.createInstance(dependencies),
    partners: PartnersManagerService.createInstance(
      { ...options, device: 'MOBILE', endpoints: { partnersManager } },
      dependencies,
    ),
    users: UserDetailsService.createInstance({ ...options, endpoints: { auth } }, dependencies),
    parents: ParentalControlService.createInstance({ ...options, endpoints: { auth } }, dependencies),
    accounts: AccountManagerService.createInstance(
      { ...options, endpoints: { accountManagement: auth } },
      dependencies,
    ),
    credit: CreditManagerService.createInstance({ ...options, endpoints: { creditManager: auth } }, dependencies),
    devices: DeviceManagerService.createInstance({ ...options, endpoints: { dcm: auth } }, dependencies),
    addresses: AccountDataCheckerService.createInstance(
      { ...options, endpoints: { accountDataChecker: checker } },
      dependencies,
    ),
    downloads: DownloadsService.createInstance({ ...options, endpoints: { downloads: auth } }, dependencies),
    playback: PlaybackService.createInstance(
      { ...options, endpoints: { playback }, capabilities: [VideoDeviceCapabilities.NONE_HLS] },
      dependencies,
    ),
  };
}
type Clients = ReturnType<typeof createClients>;

beforeAll(async () => {
  device.choose();
  registerServices();
  await initialise();
});
beforeEach(async () => {
  log.mockClear();
  choose();
  await createOVPTokenService(null).clearTokenAndRequestNewOne();
  device.requests.clear();
});
const choose = ({ scene = [], ...others }: Partial<Settings> = {}) =>
  device.choose({ scene: ['signed-in', ...scene], ...others });

const basket = { products: [{ id: 'pass-sports-day', quantity: 1 }] };
const order = (payment: object = {}) => ({ ...basket, payment: { amountAuthorised: '11.98', ...payment } });
const film = { contentId: 'film', providerVariantId: 'variant' };
const address = { postcode: 'AB1 2CD' };
const playout = (asset: object) => ({
  status: 200,
  body: { ...asset, asset: { format: VideoDeviceCapabilities.NONE_HLS } },
});
const told = (record: object) => ({ status: 200, body: record });

/**
 * The back end answers only to the right method, path, media type and signature, and to a user's token where one is
 * needed. To most operations it answers with what it was told.
 */
const operations: [string, (clients: Clients) => Promise<unknown>, unknown][] = [
  ['getUserDetails', ({ users }) => users.getUserDetails(), { segmentation: { content: [{ name: 'D2C' }] } }],
  ['getParentalControls', ({ parents }) => parents.getParentalControls(), { rating: '15' }],
  [
    'processTransaction',
    ({ partners }) => partners.processTransaction({ transactions: [] }, 'ITUNES'),
    { status: 'PROCESSED' },
  ],

  [
    'getAvailableProducts',
    (c) => c.payments.getAvailableProducts(payments, {}),
    { body: { catalogue: { products: expect.any(Array) as object } } },
  ],
  [
    'unauthenticatedGetAvailableProducts',
    (c) => c.payments.unauthenticatedGetAvailableProducts(payments, {}),
    { body: { currentEntitlements: [] } },
  ],
  ['priceBasket', (c) => c.payments.priceBasket(payments, basket), { body: { currency: 'GBP' } }],
  [
    'authenticatedPriceBasket',
    (c) => c.payments.authenticatedPriceBasket(payments, basket),
    { body: { charge_totals: { total: { point_of_sale_amount: '11.98' } } } },
  ],
  [
    'purchaseBasket',
    (c) => c.payments.purchaseBasket(payments, order()),
    { body: { orderId: expect.any(String) as string } },
  ],
  ['getPINStatus', (c) => c.payments.getPINStatus(payments), 'PAYMENT_PIN_TURNED_OFF'],
  ['enablePIN', (c) => c.payments.enablePIN(payments, '1'), 'PAYMENT_PIN_TURNED_ON'],
  ['disablePIN', (c) => c.payments.disablePIN(payments, '1'), 'PAYMENT_PIN_TURNED_OFF'],
  ['resetPIN', (c) => c.payments.resetPIN(payments, '1'), told({ pin: '1' })],
  ['getPaymentAccounts', (c) => c.payments.getPaymentAccounts(payments), {}],
  ['getPaymentAccounts, rate limited', (c) => c.payments.getPaymentAccounts(payments, { rateLimited: true }), {}],
  ['postPaymentAccount', (c) => c.payments.postPaymentAccount(payments, { card: 1 }), { card: 1 }],
  ['deleteUserPaymentAccount', (c) => c.payments.deleteUserPaymentAccount(payments), told({})],
  [
    'getUnauthenticatedVoucherDetails',
    (c) => c.payments.getUnauthenticatedVoucherDetails(payments, 'A/B'),
    { voucherCode: 'A/B' },
  ],
  [
    'getAuthenticatedVoucherDetails',
    (c) => c.payments.getAuthenticatedVoucherDetails(payments, 'A/B'),
    { voucherCode: 'A/B' },
  ],
  ['getEntitlements', (c) => c.payments.getEntitlements(payments), {}],
  ['getSubscriptions', (c) => c.payments.getSubscriptions(payments), {}],
  ['cancelSubscription', (c) => c.payments.cancelSubscription(payments, 's1'), told({ subscriptionId: 's1' })],
  ['reinstateSubscription', (c) => c.payments.reinstateSubscription(payments, 's1'), told({ subscriptionId: 's1' })],
  [
    'getOrderHistory',
    (c) => c.payments.getOrderHistory(payments, '1 May', '2 May'),
    { startDate: '1 May', endDate: '2 May' },
  ],

  ['updateAccount', ({ accounts }) => accounts.updateAccount(address), { addresses: address }],
  ['createAccount', ({ accounts }) => accounts.createAccount(address), { addresses: address, trialsUsed: [] }],
  ['getAccountDetails', ({ accounts }) => accounts.getAccountDetails(), {}],
  ['updateParentalControl', ({ accounts }) => accounts.updateParentalControl('15', '1'), { rating: '15', pin: '1' }],
  ['disableParentalControl', ({ accounts }) => accounts.disableParentalControl('1'), { rating: 'OFF', pin: '1' }],
  ['getParentalControl', ({ accounts }) => accounts.getParentalControl(), {}],
  ['getCancellationOffer', ({ accounts }) => accounts.getCancellationOffer('A/B'), { subscriptionType: 'A/B' }],
  ['getUserCredit', ({ credit }) => credit.getUserCredit(), {}],

  ['getAllDevices', ({ devices }) => devices.getAllDevices(), {}],
  ['getDeviceRegistrationStatus', ({ devices }) => devices.getDeviceRegistrationStatus(), {}],
  ['removeDevice', ({ devices }) => devices.removeDevice('a/b c'), { deviceId: 'a/b c' }],
  [
    'updateDevice',
    ({ devices }) => devices.updateDevice('a/b', 'TV'),
    { deviceId: 'a/b', id: 'a/b', name: 'TV', type: 'MOBILE', platform: 'IOS' },
  ],
  [
    'addDevice',
    ({ devices }) => devices.addDevice('a', 'TV'),
    { id: 'a', name: 'TV', type: 'MOBILE', platform: 'IOS' },
  ],
  ['getAddressFields', ({ addresses }) => addresses.getAddressFields(), { territory: 'GB' }],
  ['checkAddress', ({ addresses }) => addresses.checkAddress(address), address],

  [
    'initiateDownload',
    ({ downloads }) => downloads.initiateDownload({ id: 'd' }, 'film'),
    { device: { id: 'd' }, contentId: 'film' },
  ],
  ['cancelDownload', ({ downloads }) => downloads.cancelDownload('t'), { transactionId: 't', status: 'CANCELLED' }],
  ['deleteDownload', ({ downloads }) => downloads.deleteDownload('t'), { transactionId: 't' }],
  [
    'getDownloadTransactions',
    ({ downloads }) => downloads.getDownloadTransactions('FINALISED', 30),
    { status: 'FINALISED', numberOfDaysSinceModified: '30' },
  ],
  [
    'finalisedDownload',
    ({ downloads }) => downloads.finalisedDownload('t'),
    { transactionId: 't', status: 'FINALISED' },
  ],

  ['getShortFormAsset', (c) => c.playback.getShortFormAsset(film), playout(film)],
  ['getVODAsset', (c) => c.playback.getVODAsset(film, '1234'), playout(film)],
  ['getEventAsset', (c) => c.playback.getEventAsset(film), playout(film)],
  [
    'getLiveContent',
    (c) => c.playback.getLiveContent('1', undefined, { id: 'p' }),
    playout({ serviceKey: '1', pass: { id: 'p' } }),
  ],
  ['sendHeartbeat', (c) => c.playback.sendHeartbeat(`${hostname}/video/heartbeat`, 7), told({ streamPosition: 7 })],
  ['stopStream', (c) => c.playback.stopStream(`${hostname}/video/stop`, 7), told({ streamPosition: 7 })],
];

test.each(operations)('%s', async (_, call, expected) => {
  const result = await call(createClients());
  if (typeof expected === 'object') expect(result).toMatchObject(expected as object);
  else expect(result).toBe(expected);
});

test.each<[Generation, string[]]>([
  [
    'newer',
    ['X-ZelOTT-Provider', 'X-ZelOTT-Territory', 'X-ZelOTT-Device', 'X-ZelOTT-UserToken', 'Accept', 'Content-Type'],
  ],
  [
    'older',
    ['Accept', 'Content-Type', 'x-zelott-territory', 'x-zelott-device', 'x-zelott-provider', 'x-zelott-userToken'],
  ],
])('the headers of the %s generation', (generation, names) => {
  const type = 'application/json';
  const values = { territory: 'GB', device: 'MOBILE', provider: 'QOR', userToken: 'token', country: undefined };
  expect(Object.keys(createHeaders({ contentType: type, accepts: type, ottHeaders: values }, generation))).toEqual(
    names,
  );
});

test("a client beside these sends with the user's token too, or without one", async () => {
  const request = jest.fn((requestURL: string) => Promise.resolve({ status: 200, headers: {}, body: 1, requestURL }));
  const values = { territory: 'GB' };
  const count = tokenizeRequest(
    request,
    createOVPTokenService(null),
    values,
    (endpoint, headers, token, timeouts, path, id: string) =>
      makeTokenizedRequest('', 'GET', `${endpoint}${path ?? '/usual'}/${id}`, headers, token, timeouts),
    'https://a.example',
  );
  expect(extractBody(await count('7'))).toBe(1);
  expect(request.mock.lastCall).toEqual([
    'https://a.example/usual/7',
    {
      method: 'GET',
      headers: { 'X-ZelOTT-Territory': 'GB', 'X-ZelOTT-UserToken': expect.any(String) as string, Accept: '' },
    },
  ]);
  const tell = unauthenticatedRequest(
    request,
    values,
    (endpoint, headers, timeouts, path, payload: object) =>
      makeUnauthenticatedRequest('a/b', 'POST', endpoint + path!, headers, timeouts, payload),
    'https://a.example',
    '/open',
    [1, 2],
  );
  await tell({});
  const headers = { 'X-ZelOTT-Territory': 'GB', Accept: 'a/b', 'Content-Type': 'a/b' };
  expect(request.mock.lastCall).toEqual([
    'https://a.example/open',
    { method: 'POST', headers, timeouts: [1, 2], body: '{}' },
  ]);
});

test.each<[string, object, string[]]>([
  ["a caller's own token service is given the token that came with an answer", {}, ['renewed']],
  ['one that reads the headers by itself is not', { updateOVPTokenFromHeaders: () => undefined }, []],
])('%s', async (_, own, expected) => {
  const stored: string[] = [];
  const ovpTokenService = {
    storeToken: async (token: string) => stored.push(token),
    tokenize:
      <Args extends unknown[]>(send: TokenizedRequest<Args>) =>
      (...args: Args) =>
        send('sent', ...args),
    ...own,
  };
  const request = async (requestURL: string) => ({
    status: 200,
    headers: { 'x-zelott-usertoken': 'renewed' },
    body: {},
    requestURL,
  });
  await PaymentsManagerService.createInstance({ request, ovpTokenService }).getEntitlements(payments);
  expect(stored).toEqual(expected);
});

test.each([new TypeError('No connection'), 'No connection'])(
  'the failure %p reaches the caller as it is, with a token and without',
  async (failure) => {
    const request = jest.fn().mockRejectedValue(failure);
    const client = PaymentsManagerService.createInstance({ request, ovpTokenService: createOVPTokenService(null) });
    await expect(client.authenticatedPriceBasket(payments, basket)).rejects.toBe(failure);
    await expect(client.priceBasket(payments, basket)).rejects.toBe(failure);
  },
);

type Failure = [call: (clients: Clients) => Promise<unknown>, name: string, failures: string[]];
const failures: Failure[] = [
  [(c) => c.payments.getAvailableProducts(payments, {}), 'OvpVoucherError', ['400 COM_60000']],
  [(c) => c.payments.priceBasket(payments, basket), 'OvpInvalidProviderAndTerritoryError', ['400 COM_00004']],
  [
    (c) => c.payments.authenticatedPriceBasket(payments, basket),
    'OvpVoucherError',
    ['400 COM_60001', '400 COM_60000', '400 COM_EXT_10000'],
  ],
  [(c) => c.payments.authenticatedPriceBasket(payments, basket), 'OvpAccountInconsistentError', ['500 COM_90003']],
  [(c) => c.payments.purchaseBasket(payments, order()), 'OvpPaymentError', ['400 COM_10000', '400 COM_10002']],
  [(c) => c.payments.purchaseBasket(payments, order()), 'CommerceCreditAmountUnavailable', ['400 COM_00028']],
  [(c) => c.payments.purchaseBasket(payments, order()), 'CommerceInvalidPaymentPINError', ['400 COM_00007']],
  [
    (c) => c.payments.purchaseBasket(payments, order()),
    'CommerceCustomerNotWithinHomeTerritoryError',
    ['403 COM_00023'],
  ],
  [
    (c) => c.payments.purchaseBasket(payments, order()),
    'UnhandledServiceResponseError',
    ['400 COM_40000 DROV_WARN_201', '403 COM_10000'],
  ],
  [(c) => c.payments.getPINStatus(payments), 'PaymentPinNotSetError', ['404 COM_00005', '200 COM_00005']],
  [(c) => c.payments.getPaymentAccounts(payments), 'OvpAccountNotFoundError', ['404 COM_00005', '400 COM_00005']],
  [(c) => c.payments.getPaymentAccounts(payments), 'OvpUserMustAcceptTerms', ['400 OVP_00026']],
  [
    (c) => c.payments.getAuthenticatedVoucherDetails(payments, 'A'),
    'OvpVoucherError',
    ['400 COM_60001', '500 COM_90001'],
  ],
  [({ accounts }) => accounts.getAccountDetails(), 'OvpUserMustAcceptTerms', ['400 OVP_00026']],
  [({ accounts }) => accounts.getAccountDetails(), 'OvpAddressRequiredError', ['400 OVP_02002']],
  [({ accounts }) => accounts.getAccountDetails(), 'OvpAccountNotFoundError', ['404 OVP_02000']],
  [({ accounts }) => accounts.getAccountDetails(), 'UnhandledServiceResponseError', ['400 OVP_02000']],
  [({ addresses }) => addresses.checkAddress({}), 'MERLAddressNotFoundError', ['404 MERL_10001']],
  [({ addresses }) => addresses.checkAddress({}), 'MERLAddressInvalidError', ['400 MERL_10002']],
  [({ credit }) => credit.getUserCredit(), 'CommerceHouseholdAccountNotFoundInCreditManagerError', ['404 CM_00005']],
  [({ partners }) => partners.processTransaction({}, 'ITUNES'), 'BFWProcessTransactionError', ['409 BFW_1']],
  [(c) => c.playback.getVODAsset(film), 'UnknownDeviceIdError', ['403 OVP_00311']],
  [({ users }) => users.getUserDetails(), 'UnhandledServiceResponseError', ['500 OVP_00100']],
];
test.each(failures.flatMap(([call, name, all]) => all.map((failure) => [failure, name, call] as const)))(
  '%s gives %s',
  async (failure, name, call) => {
    choose({ scene: ['failing'], failure });
    const [status, code, warningCode] = failure.split(' ');
    const error: unknown = await call(createClients()).catch((thrown: unknown) => thrown);
    expect(describeFailure(error)).toEqual({
      name,
      code,
      status: Number(status),
      description: 'The back end fails in this scene.',
      warnings: warningCode ? [{ warningCode }] : [],
    });
    expect(device.requests.size).toBe(1);
  },
);

test('the older generation knows no second host for payment accounts', async () => {
  for (const generation of ['newer', 'older'] as const) {
    await createClients(generation).payments.getPaymentAccounts(payments, { rateLimited: true });
  }
  const paths = [...device.requests].map(({ url }) => url.slice(hostname.length));
  expect(paths).toEqual(['/tqxhn/login/paymentaccounts', '/commerce/bridge/user/paymentaccounts']);
});

test('an address from elsewhere is asked as it is, also with a blank in it', async () => {
  const address = `${hostname}/video/stop?title=Third Violin`;
  await createClients().playback.stopStream(address, 1);
  expect([...device.requests].map(({ url }) => url)).toEqual([address]);
});

test('an order can need a PIN and 3-D Secure', async () => {
  choose({ scene: ['payment-pin', '3d-secure'] });
  const client = createClients('older').payments;
  expect(await client.getPINStatus(payments)).toBe('PAYMENT_PIN_TURNED_ON');
  await expect(client.purchaseBasket(payments, order())).rejects.toMatchObject({ code: 'COM_00007' });

  const challenge = await client
    .purchaseBasket(payments, order({ paymentPin: '1234' }))
    .catch((error: unknown) => error);
  expect(challenge).toMatchObject({ name: 'ThreeDSecureRequired', message: { reference: 'simulated-challenge' } });

  const paymentProtectionResult = { '3DSecureAuthorisationResult': {} };
  await client.purchaseBasket(payments, order({ paymentPin: '1234', paymentProtectionResult }));
  const { body } = await client.getAvailableProducts(payments, {});
  expect(body.currentEntitlements).toContainEqual(expect.objectContaining({ productId: 'pass-sports-day' }));
});

test.each<[string, (clients: Clients) => Promise<unknown>]>([
  ['/commerce/bridge/voucher/{voucherCode}', (c) => c.payments.getAuthenticatedVoucherDetails(payments, 'secret')],
  ['/dcm/devices/{deviceId}', ({ devices }) => devices.removeDevice('secret')],
  ['/download/transactions/{transactionId}', ({ downloads }) => downloads.deleteDownload('secret')],
  ['/postal-address/schema/{territory}', ({ addresses }) => addresses.getAddressFields('secret')],
])('logs and messages show %s', async (address, call) => {
  choose({ scene: ['failing'] });
  await expect(call(createClients())).rejects.toMatchObject({ message: `Status 500 from ${hostname}${address}` });
  expect(log.mock.calls).toEqual([[expect.objectContaining({ address: hostname + address })]]);
});

test('a wrong payment PIN is refused with a bare text, whatever the status', async () => {
  choose({ scene: ['failing'], failure: '200 COM_00007' });
  await expect(createClients().payments.enablePIN(payments, '1')).rejects.toBe('PAYMENT_PIN_INCORRECT');
});

test('only a plain true says that payments need a PIN', async () => {
  const { payments: client } = createClients();
  const send = globalThis.fetch;
  for (const text of ['{"pinRequired":"false"}', '']) {
    globalThis.fetch = () => Promise.resolve(new Response(text));
    expect(await client.getPINStatus(payments)).toBe('PAYMENT_PIN_TURNED_OFF');
  }
  globalThis.fetch = send;
  await expect(client.getPaymentAccounts(payments, null)).resolves.toBeDefined();
});

test('some answers come whatever their status', async () => {
  choose({ scene: ['failing'] });
  const { payments: client, playback: player } = createClients();
  const all = [client.cancelSubscription(payments, 's1'), player.stopStream(hostname + '/video/stop', 1)];
  expect(await Promise.all(all)).toMatchObject([{ status: 500 }, { status: 500 }]);
  await expect(player.sendHeartbeat(hostname + '/video/heartbeat', 1)).rejects.toMatchObject({
    error: { statusCode: 500 },
  });
});
