/*
 * Builds the table of the routes under "/ovp", with "GET /charges" beside them. Two lists pair an
 * operation with its media type and an answering function, and the loops at the end wrap each pair
 * in the checks for signature, media type and user token before adding it to the exported table.
 * What is bought changes state behind the shop's functions, while most other operations just echo
 * their input. The loops run while the module loads, so the table is complete before a handler
 * copies its entries.
 */
import { createHash } from 'node:crypto';
import { Answer, type BackendRequest, type Routes } from '../router';
import { asking, exchangeToken, forUsers, signed, type User } from './platform';
import { availableProducts, getCharges, holdsKavor, order, PIN, priceBasket, processTransactions } from './shop';

/**
 * The HD segment follows the user's current passes, so an order that adds the KAVOR pass shows up
 * in the next answer without a new sign-in.
 */
const userDetails = (_: BackendRequest, user: User) => ({
  entitlements: [{ name: 'ENTERTAINMENT', indicativeContentSegments: ['ENTERTAINMENT'] }],
  segmentation: { account: holdsKavor(user) ? [{ name: 'HD' }] : [], content: [{ name: 'D2C' }] },
});

/** The digest is that of the PIN for the kind of device that asks. */
const parentalControl = ({ headers }: BackendRequest) => ({
  rating: '15',
  hashedPin: createHash('sha256')
    .update(`${headers['x-zelott-device']}${headers['x-zelott-platform']}${PIN}`)
    .digest('base64'),
});

/** The first form of stream that the device can play. */
function playout({ body, origin }: BackendRequest) {
  // Takes out the device and the PIN, so that neither is echoed. Whatever else the body holds
  // names the thing to play and goes back to the client as it came.
  const { device, parentalControlPin, ...asset } = body as {
    device: { capabilities: object[] };
    parentalControlPin?: string;
  };
  // The client's own order of capabilities decides the format. An empty list leaves nothing to
  // pick and leads to the 400 below.
  const [format] = device.capabilities;
  if (!format) return new Answer(400, { errorCode: 'OVP_00009', description: 'The device can play no stream.' });
  // Only a PIN that was sent is compared. A request that leaves it out goes on to the stream.
  if (parentalControlPin !== undefined && parentalControlPin !== PIN) {
    return new Answer(403, { errorCode: 'OVP_00020', description: 'The parental PIN is wrong.' });
  }
  return { ...asset, asset: { format, endpoints: [{ url: `${origin}/streams/simulated.m3u8`, cdn: 'SIMULATED' }] } };
}

/** For all that the platform only keeps or looks up: it answers with what it was told. */
const told = ({ params, query, body }: BackendRequest) => ({
  ...params,
  ...Object.fromEntries(query),
  ...(typeof body === 'object' && body),
});

/**
 * The second part is handed the user that forUsers found for the token, so these functions needn't
 * look at the headers for it.
 */
type Operation = [media: string, answer: (request: BackendRequest, user: User) => unknown];

/** With its media type, or the platform's word for one. */
const forUser: Record<string, Operation> = {
  'GET /auth/users/me': ['userinfo', userDetails],
  'GET /auth/users/me/parental-control': ['parental-control', parentalControl],

  'POST /commerce/bridge/order': ['purchase', order],
  'GET /commerce/bridge/user/paymentpin/pinrequired': [
    'pinrequired',
    ({ scene }) => ({ pinRequired: scene.has('payment-pin') }),
  ],
  'POST /commerce/payments-manager/user/paymentpin/enable': ['enablepin', told],
  'PUT /commerce/payments-manager/user/paymentpin/disable': ['disablepin', told],
  'POST /commerce/payments-manager/user/paymentpin/reset': ['resetpin', told],
  'GET /commerce/bridge/user/paymentaccounts': ['paymentaccounts', told],
  'GET /tqxhn/login/paymentaccounts': ['paymentaccounts', told],
  'POST /commerce/payments-manager/user/paymentaccount': ['paymentaccount', told],
  'DELETE /commerce/payments-manager/user/paymentaccounts': ['paymentaccounts', told],
  'GET /commerce/payments-manager/entitlements': ['entitlements', told],
  'GET /commerce/payments-manager/subscriptions/latest': ['latestsubscriptions', told],
  'POST /commerce/payments-manager/cancelrenewal': ['cancelrenewal', told],
  'POST /commerce/payments-manager/reinstatesubscription': ['reinstate', told],
  'GET /commerce/payments-manager/orderhistory': ['orderhistory', told],

  'POST /partners/purchases-gateway/api/processTransactions': ['application/json', processTransactions],
  'PUT /commerce/account-manager/account': ['account-manager', told],
  'GET /commerce/account-manager/account': ['account-manager', told],
  'PUT /commerce/account-manager/account/parental-control': ['account-manager', told],
  'GET /commerce/account-manager/account/parental-control': ['account-manager', told],
  'POST /commerce/account-manager/account/cancellation-offers/subscriptionType/:subscriptionType': [
    'account-manager',
    told,
  ],
  'GET /commerce/credit-manager/balance': ['credit-manager-balance', told],

  'GET /dcm/devices': ['getdevices', told],
  'GET /dcm/account/status': ['deviceregistrationstatus', told],
  'DELETE /dcm/devices/:deviceId': ['removedevice', told],
  'PUT /dcm/devices/:deviceId': ['updatedevice', told],
  'POST /dcm/devices': ['adddevice', told],

  'POST /download/transactions': ['initiatetransaction', told],
  'PUT /download/transactions/:transactionId': ['updatetransaction', told],
  'DELETE /download/transactions/:transactionId': ['', told],
  'GET /download/transactions': ['transactions', told],

  'POST /video/playouts/event': ['playevent', playout],
  'POST /video/playouts/live': ['playlive', playout],
  'POST /video/playouts/vod': ['playvod', playout],
  'PUT /video/heartbeat': ['heartbeat', told],
  'PUT /video/stop': ['stopstream', told],
};

/** Also without a user token. */
const forEverybody: Record<string, [media: string, answer: (request: BackendRequest, user?: User) => unknown]> = {
  'POST /commerce/bridge/availableproducts': ['getproducts', availableProducts],
  'POST /commerce/bridge/charges': ['charges', priceBasket],
  'GET /commerce/bridge/voucher/:voucherCode': ['voucherdetails', told],
  'GET /postal-address/schema/:territory': ['account-data-checker', told],
  'POST /postal-address': ['account-data-checker', told],
};

/**
 * A short word is put into the vendor pattern: "userinfo" becomes
 * "application/vnd.userinfo.v1+json". A text with a slash, such as "application/json", is a full
 * media type already and stays as it is, as does an empty one.
 */
const mediaType = (media: string) => (media === '' || media.includes('/') ? media : `application/vnd.${media}.v1+json`);
/**
 * A text pattern replaces only the first slash, which is the one that begins the path: "GET
 * /auth/users/me" becomes "GET /ovp/auth/users/me".
 */
const route = (operation: string) => operation.replace('/', '/ovp/');

/**
 * These three don't fit the loops below: the charges are read without any check, the token
 * exchange can't ask for the user token that it is there to issue, and trailers are checked for
 * their media type alone.
 */
export const ovp: Routes = {
  'GET /charges': getCharges,
  [route('POST /auth/tokens')]: signed(asking(mediaType('tokens'), exchangeToken)),
  // Trailers come without a signature too.
  [route('POST /video/playouts/shortform')]: asking(mediaType('trailer-vod'), playout),
};
// The outermost check runs first, so a wrong signature gives 403 before a wrong media type gives
// 406, and a bad user token gives 401 last. As forUsers stands innermost, a request that fails one
// of the first two checks doesn't count as a use of its token.
for (const [operation, [media, answer]] of Object.entries(forUser)) {
  ovp[route(operation)] = signed(asking(mediaType(media), forUsers(answer)));
}
// A token is optional here, but one that is sent has to be valid: forUsers refuses an unknown one
// instead of treating its sender as a guest. Without the header the function runs with no user,
// which is why its user parameter may be undefined.
for (const [operation, [media, answer]] of Object.entries(forEverybody)) {
  const forOneUser = forUsers(answer);
  ovp[route(operation)] = signed(
    asking(mediaType(media), (request) =>
      request.headers['x-zelott-usertoken'] ? forOneUser(request) : answer(request),
    ),
  );
}
