import { onHostCall } from '../../../simulator/nativeModules';
import { Analytics } from './Analytics';
import {
  addAdobeTrackingToUserCredentials,
  addBrazeProfileIdToUserCredentials,
  addConvivaProfileIdToUserCredentials,
  addMParticleProfileIdToUserCredentials,
  addYoSpaceIdToUserCredentials,
  buildLinkDetails,
  getProductsContextData,
} from './TrackingUtil';

function hostCalls(work: () => void): unknown[][] {
  const calls: unknown[][] = [];
  const stop = onHostCall(({ method, args }) => calls.push([method, ...args]));
  work();
  stop();
  return calls;
}

const keepIdentifiers = (obfuscatedids: object) => () => {
  const publicProfile = { body: { profile: { id: { obfuscatedids } } } };
  addAdobeTrackingToUserCredentials('');
  addMParticleProfileIdToUserCredentials(publicProfile);
  addConvivaProfileIdToUserCredentials(publicProfile);
  addBrazeProfileIdToUserCredentials(publicProfile);
  addYoSpaceIdToUserCredentials(publicProfile);
};

test('identifiers of partners are kept; only the advertising one goes when the profile has none', () => {
  const profile = {
    mparticle: { profileid: 'm' },
    conviva: { partyid: 'c' },
    braze: { partyid: 'b' },
    yospace: { partyid: 'y' },
  };
  expect(hostCalls(keepIdentifiers(profile))).toEqual([
    ['addMParticleProfileId', 'm'],
    ['addConvivaProfileId', 'c'],
    ['addBrazeProfileId', 'b'],
    ['addYoSpaceId', 'y'],
  ]);
  expect(hostCalls(keepIdentifiers({ braze: { partyid: '' } }))).toEqual([['removeYoSpaceId']]);
});

test('a screen view without variables sends null; iOS has no last state to drop', () => {
  expect(
    hostCalls(() => {
      Analytics.trackState([]);
      Analytics.popLastState();
    }),
  ).toEqual([['trackState', [], null]]);
});

test.each<[string, unknown, unknown]>([
  [
    'a pass',
    getProductsContextData({ staticId: 'P1', priceData: { price: 5, duration: 'P1M' } }),
    ';P1;1;5.00;;eVar78=P1M',
  ],
  ['passes without anything', getProductsContextData([{}, { priceData: { price: 0 } }]), ';;;;;eVar78=,;;;;;eVar78='],
])('the products text of %s', (_, data, text) => expect(data).toEqual({ '&&products': text }));

test('no passes, and an empty field among the link details', () => {
  expect(getProductsContextData(null)).toBeUndefined();
  expect(buildLinkDetails('login', 'login', '', 'submit', 'click')).toBe('login|login||submit|click');
});
