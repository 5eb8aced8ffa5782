import { sendEvent } from '../../simulator/hostEvents';
import { nativeModules } from '../../simulator/nativeModules';
import { simulateDevice } from '../../test/device';
import { startServices } from '../../test/services';
import { finishEarlierPurchases } from '../commerce/appStore/listenToStore';
import { AppConfig } from '../foundation/AppConfig';
import { ServiceLocator } from '../foundation/ServiceLocator';
import { provideMyTvData } from '../mytv/provideMyTvData';
import { JSDispatcherModule } from './JSDispatcherModule';
import { JSInAppPurchaseModule } from './JSInAppPurchaseModule';
import { JSOVPModule } from './JSOVPModule';
import { JSReduxModule } from './JSReduxModule';
import { JSUpdateCacheStreamPositionModule } from './JSUpdateCacheStreamPositionModule';

const device = simulateDevice();
beforeEach(() => startServices(device));

function startWith(wrongValues: object): void {
  const values = { ...nativeModules.RNInitialisation };
  Object.assign(nativeModules.RNInitialisation, wrongValues);
  AppConfig.logUnknownBuildValues();
  Object.assign(nativeModules.RNInitialisation, values);
}

test.each<[string, () => unknown, string, object]>([
  ['an unknown territory', () => startWith({ territory: 'UK' }), 'unknown territory', { name: 'UK' }],
  ['a build number that is no text', () => startWith({ buildNumber: 7 }), 'unknown buildNumber', { name: '7' }],
  ['an unknown action', () => JSReduxModule.performAction('toString' as never), 'action toString', { name: 'unknown' }],
  [
    'a position in milliseconds',
    () => JSUpdateCacheStreamPositionModule.updateLocalCacheStreamPosition('third-violin-sd', 600_000),
    'stream position in seconds',
    { name: 'milliseconds' },
  ],
  [
    'an action without its data',
    () => JSReduxModule.performAction('removeDownloadByContentId'),
    'action removeDownloadByContentId',
    { name: 'TypeError' },
  ],
  [
    'a section in small letters',
    () => JSDispatcherModule.selectMenuItemBySectionNavigation('movies'),
    'section that the menu lacks',
    { name: 'movies' },
  ],
  [
    'a request for a page without its address',
    () => JSDispatcherModule.getContentForPdp('r1', null, false),
    'getContentForPdp',
    { name: 'no address' },
  ],
  [
    'a title to remove that has no UUID',
    () => JSDispatcherModule.removeFromWatchlist('r1', ''),
    'removeFromWatchlist',
    { name: 'no UUID', code: 'INVALID_OPERATION' },
  ],
  [
    'a web link that names no title',
    () => JSDispatcherModule.handleUniversalLink('r1', 'https://watch.qortv.example/film'),
    'handleUniversalLink',
    { name: 'CID PARAMETERS MISSING' },
  ],
  [
    'passes for an unknown kind of content',
    () => JSInAppPurchaseModule.getPassesByClassification('r1', 'FILMS'),
    'getPassesByClassification',
    { name: 'unknown classification FILMS' },
  ],
  ['kids rails without a menu', () => JSDispatcherModule.getKidsRails('r1'), 'getKidsRails', { name: 'nothing found' }],
  [
    'recommendations for nobody',
    () => {
      provideMyTvData();
      return JSDispatcherModule.getPersonalisedRecs('r1', 'MOVIES');
    },
    'getPersonalisedRecs',
    { name: 'KPZTokenMissingError' },
  ],
  ["nobody's user token", () => JSOVPModule.refreshKPZ('r1'), 'refreshKPZ', { name: 'KPZTokenMissingError' }],
  [
    'a request before the start',
    () => {
      ServiceLocator.reset();
      return JSDispatcherModule.getKidsRails('r1');
    },
    'getKidsRails',
    { name: 'asked before the start' },
  ],
  [
    'a purchase that names none',
    async () => {
      finishEarlierPurchases();
      sendEvent('RNZelStoreKit', 'purchased');
      await device.settle();
    },
    'RNZelStoreKit.purchased',
    { name: 'TypeError' },
  ],
])('of %s the log says what it was', async (_, act, what, entry) => {
  const warn = jest.spyOn(console, 'warn').mockReturnValue();
  await act();
  expect(warn.mock.calls).toEqual([['Failure', what, entry]]);
  warn.mockRestore();
});
