import type { ComponentType } from 'react';
import type { AppModule, AppModules, AppScreens } from '../host/appContract';
import { isAndroid } from '../host/platform';
import { JSConfigModule } from '../bridge/JSConfigModule';
import { JSDeepLinkModule } from '../bridge/JSDeepLinkModule';
import { JSDimensionsModule } from '../bridge/JSDimensionsModule';
import { JSDispatcherModule } from '../bridge/JSDispatcherModule';
import { JSInAppNotificationModule } from '../bridge/JSInAppNotificationModule';
import { JSInAppPurchaseModule } from '../bridge/JSInAppPurchaseModule';
import { JSInitialisationModule } from '../bridge/JSInitialisationModule';
import { JSMenuCommunicator } from '../bridge/JSMenuCommunicator';
import { JSMyTvModule } from '../bridge/JSMyTvModule';
import { JSOVPModule } from '../bridge/JSOVPModule';
import { JSParentalPinModule } from '../bridge/JSParentalPinModule';
import { JSPlayerModule } from '../bridge/JSPlayerModule';
import { JSRealmModule } from '../bridge/JSRealmModule';
import { JSReduxModule } from '../bridge/JSReduxModule';
import { JSRokuModule } from '../bridge/JSRokuModule';
import { JSSignInModule } from '../bridge/JSSignInModule';
import { JSSignOutModule } from '../bridge/JSSignOutModule';
import { JSSizeClass } from '../bridge/JSSizeClass';
import { JSTimeServiceModule } from '../bridge/JSTimeServiceModule';
import { JSUpdateCacheStreamPositionModule } from '../bridge/JSUpdateCacheStreamPositionModule';
import { withTestHeaders } from '../debug/withTestHeaders';
import { MyTvScreen } from '../mytv-screens/MyTvScreen';
import { DeeplinkSplashScreen } from '../navigation/deeplinks/DeeplinkSplashScreen';
import { MenuScreen } from '../navigation/MenuScreen';
import { ContentLeavingNotificationView } from '../notifications/reminders/leaving-soon/ContentLeavingNotificationView';
import { InProductNotificationModal } from '../notifications/push/InProductNotificationModal';
import { PushOnboardingScreen } from '../notifications/PushOnboardingScreen';
import { DebugSettingsScreen } from '../debug/DebugSettingsScreen';
import { StartupController } from '../onboarding/StartupController';
import { StartupStack } from '../onboarding/StartupStack';
import { InAppPurchaseScreen } from '../passes/InAppPurchaseScreen';
import { ReloadableReduxComponent } from '../startup/ReduxComponent';
import { MvpdLinkContainer } from '../tv-provider/MvpdLinkContainer';

/** A unit loads when the host first asks for it, so loading the app costs the same however many there are. */
type Unit<T> = () => T;
/** The methods are a module's own: the static methods of a class would not be found. */
type Registrations = { [Name in keyof AppModules]: { module: Unit<AppModule<Name>> } } & {
  [Name in keyof AppScreens]: { screen: Unit<ComponentType<AppScreens[Name]>> };
};

/** All that the host can ask for by name, in the order of registration. */
export const registrations: Registrations = {
  JSRokuModule: { module: () => JSRokuModule },
  MvpdLinkContainer: { screen: () => ReloadableReduxComponent(MvpdLinkContainer) },
  MenuScreen: { screen: () => ReloadableReduxComponent(withTestHeaders(MenuScreen)) },
  InProductNotificationModal: { screen: () => ReloadableReduxComponent(InProductNotificationModal) },
  DebugSettingsScreen: { screen: () => DebugSettingsScreen },
  JSMyTvModule: { module: () => JSMyTvModule },
  MyTvScreen: { screen: () => ReloadableReduxComponent(MyTvScreen) },
  JSDispatcherModule: { module: () => JSDispatcherModule },
  JSTimeServiceModule: { module: () => JSTimeServiceModule },
  JSReduxModule: { module: () => JSReduxModule },
  SenderReduxModule: { module: () => JSReduxModule },
  JSRealmModule: { module: () => JSRealmModule },
  JSInitialisationModule: { module: () => JSInitialisationModule },
  JSConfigModule: { module: () => JSConfigModule },
  JSUpdateCacheStreamPositionModule: { module: () => JSUpdateCacheStreamPositionModule },
  JSDimensionsModule: { module: () => JSDimensionsModule },
  JSInAppNotificationModule: { module: () => JSInAppNotificationModule },
  ContentLeavingNotificationView: { screen: () => ReloadableReduxComponent(ContentLeavingNotificationView) },
  // On iOS the frame around every screen has the store already.
  StartupStack: {
    screen: () =>
      isAndroid() ? ReloadableReduxComponent(withTestHeaders(StartupStack)) : withTestHeaders(StartupStack),
  },
  StartupAnimation: { screen: () => ReloadableReduxComponent(withTestHeaders(StartupController), isAndroid()) },
  JSPlayerModule: { module: () => JSPlayerModule },
  // A reserved name, without methods.
  JSChromecastModule: { module: () => ({}) },
  JSMenuCommunicator: { module: () => JSMenuCommunicator },
  JSSizeClass: { module: () => JSSizeClass },
  PushOnboardingScreen: { screen: () => PushOnboardingScreen },
  InAppPurchaseScreen: { screen: () => ReloadableReduxComponent(InAppPurchaseScreen) },
  JSParentalPinModule: { module: () => JSParentalPinModule },
  DeeplinkSplashScreen: { screen: () => ReloadableReduxComponent(DeeplinkSplashScreen) },
  JSOVPModule: { module: () => JSOVPModule },
  JSInAppPurchaseModule: { module: () => JSInAppPurchaseModule },
  JSSignOutModule: { module: () => JSSignOutModule },
  JSDeepLinkModule: { module: () => JSDeepLinkModule },
  JSSignInModule: { module: () => JSSignInModule },
};
