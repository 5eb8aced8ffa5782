import { simulateDevice } from '../../../test/device';
import type { CatalogueProductRecord } from '../../state/products';
import { trackError, trackQorTvError } from './InAppPurchaseErrorUtils';
import { trackErrorState, trackLinkClick, trackLoadState, trackPurchaseState } from './InAppPurchaseTrackingUtil';
import * as SignUp from './SignUpTrackingUtil';

const device = simulateDevice();
const pass = { staticId: 'SPORTS', priceData: { price: 9.99, duration: 'P1M' } };
const SPORTS = ';SPORTS;1;9.99;;eVar78=P1M';
const KAVOR = ';KAVOR;1;5.00;;eVar78=';

const product = (static_id: string, price: string, duration?: string) =>
  ({ static_id, item_type: 'MONTHLY_SUBSCRIPTION', price: [{ recurring: price }], duration: [duration] }) as never;
const sports: CatalogueProductRecord = product('SPORTS', '9.99', 'P1M');
const kavor: CatalogueProductRecord = product('KAVOR', '5');

test.each<[report: () => void, variables: Record<string, string> | undefined]>([
  [() => trackLoadState('SPORTS', 'buy-pass', null), undefined],
  [
    () => trackLoadState('SPORTS', 'buy-pass', pass),
    { pName: 'qortv:watch:sports:passes:buy-pass', '&&products': SPORTS },
  ],
  [() => trackLoadState('sports', undefined, pass), { pName: 'qortv:watch:sports:passes:' }],
  [() => trackErrorState('ok'), { pName: 'qortv:watch::passes', errormessage: 'iap|error|ok' }],
  [() => trackLinkClick('skip', null, 'kavor-upsell', pass), { linkDetails: 'kavor-upsell|||skip|click' }],
  [
    () => trackPurchaseState(sports, kavor),
    { subSection1: 'passes', purchase: '1', '&&products': `${SPORTS},${KAVOR}` },
  ],
  [() => trackPurchaseState(), { subSection1: 'passes' }],
  [() => trackPurchaseState(null, kavor), { pName: 'qortv:watch:my_account:passes', '&&products': KAVOR }],

  [() => SignUp.trackLoadState('name', null), undefined],
  [
    () => SignUp.trackLoadState('name', pass, { scCheckout: '1' }),
    { pName: 'qortv:sign up:create account:name', scCheckout: '1' },
  ],
  [
    () => SignUp.trackNextClickAction('choosePass', 'sports'),
    { linkDetails: 'signup|sales||sports|click', pageType: 'sign up' },
  ],
  [() => SignUp.trackNextClickAction('passDetails', undefined), { linkDetails: 'signup|sales|||click' }],
  [
    () => SignUp.trackPassDetailsLoadState('sports', [pass]),
    { pName: 'qortv:sign up:choose pass:sports', prodView: '1' },
  ],
  [() => SignUp.trackPassDetailsLoadState('sports', []), undefined],
  [() => SignUp.trackPassDetailsLoadState('sports', null), undefined],
  [() => SignUp.trackCreateAccountClicked(pass, { name: 'successful' }), { registrationComplete: 'event18' }],
  [
    () => SignUp.trackCreateAccountClicked(pass, { name: 'error', errorCode: 'warning' }),
    { errors: 'warning|200|account not created' },
  ],
  [() => SignUp.trackCreateAccountClicked(pass), { errors: 'technical|200|account not created' }],
])('%s', (report, variables) => {
  report();
  const reports = device.calls.filter(({ module }) => module === 'RNAnalytics').map(({ args }) => args.at(-1));
  expect(reports).toEqual(variables ? [expect.objectContaining(variables)] : []);
});

test('a failure is reported by what tells it apart, and nothing else of it', () => {
  const failure = Object.assign(new Error('No token'), { code: 'OVP_1', headers: { token: 'secret' } });
  Object.assign(failure, { itself: failure });
  trackError({ code: 0, message: 'StoreKitError' });
  trackQorTvError({ code: 'COM_1', message: 'PassesPurchaseBasket', data: failure });
  for (const data of [{ step: 1 }, 0, false]) trackError({ message: 'Step', code: 7, data });
  expect(device.callsOf('RNAnalytics.trackInfoError')).toEqual([
    [0, 'AppleBilling|StoreKitError|-1|'],
    [0, 'QorTVBilling|PassesPurchaseBasket|COM_1|{"name":"Error","message":"No token","code":"OVP_1"}'],
    [0, 'AppleBilling|Step|7|{"step":1}'],
    [0, 'AppleBilling|Step|7|0'],
    [0, 'AppleBilling|Step|7|false'],
  ]);
});
