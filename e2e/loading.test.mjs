import assert from 'node:assert/strict';
import { test } from 'node:test';
import { loadBundle } from './bundle.mjs';

const SCREENS = [
  'MvpdLinkContainer',
  'MenuScreen',
  'InProductNotificationModal',
  'DebugSettingsScreen',
  'MyTvScreen',
  'ContentLeavingNotificationView',
  'StartupStack',
  'StartupAnimation',
  'PushOnboardingScreen',
  'InAppPurchaseScreen',
  'DeeplinkSplashScreen',
];
const CALLABLE_MODULES = [
  'JSRokuModule',
  'JSMyTvModule',
  'JSDispatcherModule',
  'JSTimeServiceModule',
  'JSReduxModule',
  'SenderReduxModule',
  'JSRealmModule',
  'JSInitialisationModule',
  'JSConfigModule',
  'JSUpdateCacheStreamPositionModule',
  'JSDimensionsModule',
  'JSInAppNotificationModule',
  'JSPlayerModule',
  'JSChromecastModule',
  'JSMenuCommunicator',
  'JSSizeClass',
  'JSParentalPinModule',
  'JSOVPModule',
  'JSInAppPurchaseModule',
  'JSSignOutModule',
  'JSDeepLinkModule',
  'JSSignInModule',
];

/** While it loads. */
const READ_BY_REACT_NATIVE = ['NativePerformanceCxx', 'NativeReactNativeFeatureFlagsCxx', 'PlatformConstants'];

for (const os of ['ios', 'android']) {
  test(`loading the ${os} bundle registers every name once, in order, and touches nothing of the host`, () => {
    const { screens, callableModules, used } = loadBundle(os);
    assert.deepEqual(screens, SCREENS);
    assert.deepEqual(callableModules, CALLABLE_MODULES);
    assert.deepEqual(
      [...used].filter((name) => !READ_BY_REACT_NATIVE.includes(name)),
      [],
    );
  });

  test(`no call of the host can end the ${os} app, even before the start and without arguments`, async (t) => {
    const log = t.mock.method(console, 'warn', () => undefined);
    const { callableModules, methodsOf, call } = loadBundle(os);
    for (const module of callableModules.filter((name) => name !== 'JSInitialisationModule')) {
      for (const method of methodsOf(module)) call(module, method);
    }
    // A promise that failed unhandled would fail the test.
    await new Promise((resolve) => setTimeout(resolve, 50));
    assert.notEqual(log.mock.callCount(), 0);
  });
}
