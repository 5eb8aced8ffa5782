import { AppState, Dimensions, type EmitterSubscription, type NativeEventSubscription } from 'react-native';
import { inBackground } from '../foundation/logObject';
import { getServerEpochTime } from '../foundation/time/TimeService';
import { OrientationWrapper } from '../host/device';
import { eventsOf } from '../host/events';
import { isAndroid, isIOS } from '../host/platform';
import { refreshUserDetails } from '../identity/profile/accountDetails';
import { rokuCasting } from '../roku/rokuCasting';
import { fetchContinueWatchingIfNotFresh } from '../mytv/ContinueWatchingActions';
import { fetchWatchlistForNative } from '../mytv/MyTvActions';
import { appStateChanged, AppStateConstants } from '../state/app';
import { updateOrientation, updateSizeClass } from '../state/screenDimensions';
import { nativeInitialisationFinish, nativeInitialisationStart } from '../state/startupServiceStatus';
import { getStore } from '../state/store';

export const getSizeClassForAndroid = (width: number, height: number) => ({
  isWidthWide: OrientationWrapper.isTablet(),
  isHeightTall: height > width,
});

let dimensions: EmitterSubscription | undefined;

/** On iOS the host itself reports the size class. */
export function attachDimensionsListener(): void {
  dimensions?.remove();
  dimensions = Dimensions.addEventListener('change', ({ window: { width, height } }) => {
    getStore().dispatch(updateOrientation(height, width, width > height));
    if (isAndroid()) getStore().dispatch(updateSizeClass(getSizeClassForAndroid(width, height)));
  });
}

let appState: NativeEventSubscription | undefined;

let hostIsBack: EmitterSubscription | undefined;

function refreshLists(): void {
  const store = getStore();
  inBackground(store.dispatch(fetchContinueWatchingIfNotFresh()), 'continue watching');
  // The host's home page shows it, and nobody else would ask again.
  if (store.getState().myTv.watchlist.error) inBackground(fetchWatchlistForNative(), 'watchlist');
}

/** On Android the host first says that it is ready again. */
function refreshListsOnReturn(): void {
  if (isIOS()) return refreshLists();
  hostIsBack?.remove();
  hostIsBack = eventsOf('RNInitialisation').addListener('APP_INITIALISED', refreshLists);
}

let catchUpOnReturn: (() => Promise<void>) | undefined;

/** Called again without `catchUp`, it keeps the last one. */
export function attachAppStateListener(catchUp = catchUpOnReturn): void {
  catchUpOnReturn = catchUp;
  appState?.remove();
  hostIsBack?.remove();
  appState = AppState.addEventListener('change', (state) => {
    getStore().dispatch(appStateChanged(state));
    rokuCasting.onAppStateChanged(state);
    if (state !== AppStateConstants.ACTIVE) return;
    // The device's clock may have been set meanwhile: with the old correction, signed requests would be refused.
    inBackground(getServerEpochTime(), 'server time');
    inBackground(catchUp?.(), 'back in the app');
    // A pass may have been bought elsewhere.
    inBackground(refreshUserDetails(), 'entitlements');
    refreshListsOnReturn();
  });
}

let hostEvents: EmitterSubscription[] = [];

/** The host sends each of its events once, so what it said holds for later runs too. */
export function attachNativeInitialisationListener(): void {
  hostEvents.forEach((subscription) => subscription.remove());
  hostEvents = [];
  const events = eventsOf('RNInitialisation');
  const once = (
    name: 'NativeInitialisationStarted' | 'NativeInitialisationFinished',
    action: typeof nativeInitialisationStart | typeof nativeInitialisationFinish,
  ) => {
    const subscription = events.addListener(name, () => {
      subscription.remove();
      getStore().dispatch(action());
    });
    hostEvents.push(subscription);
  };
  if (isAndroid()) getStore().dispatch(nativeInitialisationFinish());
  if (isIOS()) once('NativeInitialisationStarted', nativeInitialisationStart);
  once('NativeInitialisationFinished', nativeInitialisationFinish);
}
