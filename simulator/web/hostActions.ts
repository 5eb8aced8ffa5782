import type { HostModules } from '../../src/host/contract';
import { findDownload } from '../downloads';
import { sendEvent } from '../hostEvents';
import { readSettings, writeSettings } from '../settings';
import { alert } from './alert';
import { call } from './app';
import { openLink, playLinked } from './links';
import { deleteMode, openMyTv } from './myTv';
import { hostPages, screens } from './screens';
import { toast } from './toast';

type Action<F> = F extends (...args: infer Args) => unknown ? (...args: Args) => unknown : never;
type Actions = { [M in keyof HostModules]?: { [F in keyof HostModules[M]]?: Action<HostModules[M][F]> } };

const parameters = new URLSearchParams(location.search);
const settings = readSettings(parameters);
/** The screen that the page's address names, in place of what the app asks for. */
const chosen = parameters.get('screen');
const link = parameters.get('link');
const properties = JSON.parse(parameters.get('properties') || '{}') as object;

const closeAppScreen = () => screens.close((name) => !hostPages.has(name));

/** Wide and tall as the system means it: only a phone held sideways isn't tall. */
export function reportSizeClass(): void {
  const isWidthWide = settings.device === 'tablet';
  call('JSSizeClass', 'receiveSizeClass', { isWidthWide, isHeightTall: isWidthWide || innerHeight > innerWidth });
}

/** The sign-in screen launches the app again when somebody has signed in. Other new starts leave the screens alone. */
function launchApp(signInFirst: boolean): void {
  screens.launch(signInFirst);
  reportSizeClass();
  const top = screens.top();
  const isStarting = !top || top === 'StartupAnimation';
  const asked = (isStarting && chosen) || screens.first();
  // On iOS the animation turns into the sign-in screens itself.
  const turns = settings.os === 'ios' && top === 'StartupAnimation' && asked === 'StartupStack' && !chosen;
  if ((isStarting || top === 'StartupStack') && asked !== top && !turns) {
    screens.show(asked, asked === chosen ? properties : {});
  }
  sendEvent('RNInitialisation', 'NativeInitialisationFinished');
  if (isStarting && link) void openLink(link);
}

/** A new process, without the user whom the address signs in. */
function relaunchAppToSignInScreen(): void {
  const scene = settings.scene.filter((name) => name !== 'signed-in');
  const address = writeSettings({ ...settings, scene });
  address.set('screen', 'StartupStack');
  location.replace(`?${address}`);
}

/**
 * What the host does when the app calls it, by module and method. Calls without a row here are only taken note of, or
 * answered by the modules in nativeModules.ts.
 */
export const hostActions: Actions = {
  RNDeeplinkSplashCommunicator: { onSuccess: playLinked, onCancel: closeAppScreen },
  RNInAppPurchase: {
    onPurchaseSuccess: ({ passName }) => toast(`You’ve got ${passName}.`),
    showAlert: ({ title, message, actionLabel }) => alert(title, message, [{ text: actionLabel }]),
    onPurchaseError: () => alert('The purchase has failed', 'Nothing was charged, or it will be yours soon.'),
    dismiss: closeAppScreen,
  },
  RNInitialisation: {
    saveConfiguration: () => settings.os === 'ios' && sendEvent('RNInitialisation', 'NativeInitialisationStarted'),
    launchApp,
    prepareForReinitialise: screens.drawAnew,
    openDebugSettings: () => screens.open('DebugSettingsScreen'),
  },
  RNMenuCommunicator: {
    closeNavigationMenu: screens.closeDrawer,
    onSettingItemSelected(item) {
      screens.closeDrawer();
      if (item.identifier === 'my_tv') openMyTv();
      else screens.open('account', item);
    },
  },
  RNCustomAlert: {
    displayAlert: ({ title, message, buttons }, callback) =>
      alert(
        title,
        message,
        buttons.map(({ title: text }, index) => ({
          text,
          onPress: () => callback(index, false),
        })),
      ),
  },
  RNLeavingContent: {
    notificationAvailableToShow: () => screens.open('ContentLeavingNotificationView'),
    notificationDismissed: () => screens.close((name) => name === 'ContentLeavingNotificationView'),
    navigateToPdpFromNotification: (asset) => screens.open('pdp', asset),
    playAssetFromNotification: (asset) => screens.openForUser('player', asset),
  },
  RNMyTv: {
    adjustPopoverHeight: (height) => document.body.style.setProperty('--popover', `${height}px`),
    openFullScreen(initialRoute) {
      closeAppScreen();
      screens.open('MyTvScreen', { initialRoute });
    },
    presentPdp: (item) => screens.open('pdp', item),
  },
  RNPlayer: { play: (item) => screens.openForUser('player', item) },
  RNDownloads: {
    playDownload(downloadId, streamPosition) {
      const download = findDownload(downloadId);
      screens.open('player', { ...download, durationMinutes: download?.duration, streamPosition });
    },
    didSelectDownload: (downloadId) => screens.open('pdp', { ...findDownload(downloadId) }),
    toggleDownloadUiState: deleteMode.toggle,
    exitDeleteMode: deleteMode.end,
  },
  RNSignInCommunicator: { onSignInSuccess: closeAppScreen },
  RNSettingCommunicator: { onSignOutSuccess: () => screens.show(screens.first()) },
  RNSignOutHandler: {
    signOutWithError: ({ message }: { message?: string }) =>
      alert('', message, [{ text: 'OK', onPress: () => void call('JSSignOutModule', 'signOut') }]),
    signOutFailedWithError: (error) => alert('', error?.message),
  },
  RNPushOnboarding: { accept: closeAppScreen, deny: closeAppScreen },
  RNViewHelper: {
    startActivity: (name, _previous, data) => screens.open(name, data ?? {}),
    finishActivity: closeAppScreen,
    finishWithFlag: closeAppScreen,
    finishWithFlaggedObject: closeAppScreen,
    relaunchAppToSignInScreen,
    startWebView: (url) => screens.open('web', { url }),
  },
};
