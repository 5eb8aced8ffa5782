import { fetchHexoAudioAndSubtitleLanguageList } from '../catalogue/HexoLanguageService';
import { initialise as initialiseContent } from '../catalogue/client/HexoService';
import { getAllConfigValues, initialise as initialiseConfiguration } from '../foundation/documents/ConfigService';
import type { HexoConfigService } from '../foundation/documents/HexoConfigService';
import { AppConfig } from '../foundation/AppConfig';
import { ErrorConstants } from '../foundation/constants/ErrorConstants';
import { RealmDatabaseService } from '../foundation/storage/database/RealmDatabaseService';
import { Features, isFeatureEnabled } from '../foundation/documents/featureToggles';
import { InitialisationModule } from '../foundation/InitialisationModule';
import { initialise as initialiseLanguage } from '../foundation/documents/LanguageService';
import { attempt, inBackground } from '../foundation/logObject';
import { isConnected, networkStateListener, setInitialNetworkState, setNetworkState } from '../foundation/NetworkUtil';
import { comesInTime, giveHostTime } from '../foundation/patience';
import { Preferences } from '../foundation/storage/Preferences';
import { ServiceLocator, ServiceTokens } from '../foundation/ServiceLocator';
import { initialise as initialiseSettings } from '../foundation/documents/SettingsService';
import { getTimezone, initialise as initialiseTime } from '../foundation/time/TimeService';
import { UserCredentialsStorage } from '../foundation/storage/UserCredentialsStorage';
import { host } from '../host/host';
import { rememberUser } from '../identity/currentUser';
import { getKnownDeviceRecord, isSigningIn } from '../identity/deviceRecord';
import { doWithout, loading } from '../identity/doWithout';
import { forgetIdentitySession } from '../identity/sign-in/identitySession';
import { getLabel } from '../labels/getLabel';
import { getFallbackLabels, initialise as initialiseLabels } from '../labels/LabelService';
import { fetchMenu } from '../navigation/MenuActions';
import { exchangeBookmarks } from '../downloads/DownloadBookmarksActions';
import { restoreContentSegments } from '../identity/profile/accountDetails';
import { requestMenuDocument } from '../navigation/MenuService';
import { initialise as initialiseMyTv } from '../mytv/MyTVAPIService';
import { provideMyTvData } from '../mytv/provideMyTvData';
import { startLightstreamer } from '../notifications/push/InAppNotificationService';
import { rokuCasting } from '../roku/rokuCasting';
import { setArrivingContentBadgeVisibility } from '../state/continueWatching';
import { startupServiceFinish, startupServiceStart } from '../state/startupServiceStatus';
import { finishEarlierPurchases } from '../commerce/appStore/listenToStore';
import { loadPurchaseData } from '../commerce/commerceAccount';
import { isIOS } from '../host/platform';
import { getStore, resetStore } from '../state/store';
import { setupAutomationTestEnvironment } from './AutomationTestService';
import * as ChromecastService from './ChromecastService';
import { initialise as initialiseClientDependencies } from './CommonServiceDependencies';
import { setDateLocale } from './dateLocale';
import { attachAppStateListener, attachDimensionsListener, attachNativeInitialisationListener } from './listeners';
import { runSteps, type StepGroup } from '../foundation/runSteps';
import { endCutOffWork } from '../session/cutOffWork';
import {
  restoreAudienceSegment,
  restoreCustomer,
  restoreParentalControl,
  restorePersona,
  restoreUserData,
} from '../session/userSteps';
import { serviceFactories } from './ServicesFactory';

/** Undefined where the device can't tell at the moment, as before it is first unlocked. */
let isUserSignedIn: boolean | undefined;
/** Whether that still holds: a sign-in since then has loaded its user's data itself. */
let isSameUser = rememberUser();

function registerServices(): void {
  try {
    const last = ServiceLocator.reset();
    for (const [token, create] of serviceFactories) ServiceLocator.register(token, create(last.get(token)));
    // The host goes on asking for pages while the app starts again.
    const pages = last.get(ServiceTokens.HEXO_CONFIG) as HexoConfigService | undefined;
    if (pages) ServiceLocator.register(ServiceTokens.HEXO_CONFIG, pages);
    // Last, since it draws the open screens anew, and these need the services.
    resetStore({ keepsUser: true });
  } catch (cause) {
    const code = ErrorConstants.ErrorCodes.INITIALISATION;
    const message = `${getLabel('heartbeat.error_message')} ${code}`;
    throw Object.assign(new Error(message), { title: getLabel('alert.try_again'), code, cause });
  }
}

/** Where there is no room left for the tables, the app has to start all the same, if only to delete downloads. */
const openDatabase = (): void => attempt(() => RealmDatabaseService.initialise(), 'local database');

async function readWhetherSignedIn(): Promise<void> {
  const wasKnown = isUserSignedIn !== undefined;
  isSameUser = rememberUser();
  isUserSignedIn = await giveHostTime(UserCredentialsStorage.isSignedIn, 'signed in?');
  // The last run may have been closed in a sign-out. While a device is locked, it can say "nobody" of its owner, too; and
  // later on, the session can be that of somebody who reads a captcha.
  if (!wasKnown && isUserSignedIn === false && !getKnownDeviceRecord().owner) void forgetIdentitySession();
}

/** Without a connection the app is of use only to somebody who can have downloads. */
function refuseUselessOfflineStart(): void {
  if (!isConnected() && !(isUserSignedIn && isFeatureEnabled(Features.DOWNLOADS))) throw new Error('Offline');
}

function launchApp(): void {
  host.RNInitialisation.launchApp(isFeatureEnabled(Features.SIGN_IN_UPFRONT), null, null);
  inBackground(InitialisationModule.hideSpinner(), 'spinner');
}

async function restoreArrivingContentBadge(): Promise<void> {
  const visible = await Preferences.getBoolean(Preferences.Keys.NewMyTVNotification).catch(() => false);
  getStore().dispatch(setArrivingContentBadgeVisibility(visible));
}

const whenOnline = (run: () => unknown) => () => {
  if (isConnected()) return run();
  loading.isUnfinished = true;
};

let menuDocument: Promise<unknown> | undefined;

/** The start of the app, from the host's call of `initialise` to our call of `launchApp`. */
export const stepsToLaunch: StepGroup = [
  { name: 'build values', run: () => AppConfig.logUnknownBuildValues() },
  { name: 'services', run: registerServices },
  { name: 'automation environment', run: setupAutomationTestEnvironment },
  { name: 'date locale', run: setDateLocale },
  { name: "the user's lists for the catalogue", run: provideMyTvData },
  { name: 'screen size', run: attachDimensionsListener },
  { name: 'host initialisation', run: attachNativeInitialisationListener },
  { name: 'start mark', run: () => getStore().dispatch(startupServiceStart()) },
  { name: 'local database', run: openDatabase },
  { name: 'arriving-content badge', run: restoreArrivingContentBadge, isOptional: true },
  { name: 'stored labels', run: getFallbackLabels },
  { name: 'settings', run: initialiseSettings },
  {
    together: [
      { name: 'server time', run: initialiseTime },
      { name: 'configuration', run: initialiseConfiguration },
      { name: 'first network state', run: setInitialNetworkState, isOptional: true },
    ],
  },
  { name: 'configuration to the host', run: () => InitialisationModule.saveConfiguration(getAllConfigValues()) },
  { name: 'content service', run: initialiseContent },
  { name: 'what the last run was closed in', run: endCutOffWork },
  {
    together: [
      { name: 'network changes', run: () => networkStateListener(backOnlineTasks, rokuCasting.onConnectionChange) },
      { name: 'app state', run: () => attachAppStateListener(catchUp) },
      { name: 'audience segment, when online', run: (patience) => comesInTime(restoreAudienceSegment(), patience) },
      [
        { name: 'language', run: initialiseLanguage },
        { name: 'menu document, not waited for', run: () => void (menuDocument = requestMenuDocument()) },
        { name: 'labels', run: initialiseLabels, isOptional: true },
        { name: 'menu', run: (patience) => getStore().dispatch(fetchMenu(true, menuDocument, false, patience)) },
      ],
    ],
  },
  { name: 'signed in?', run: readWhetherSignedIn },
  { name: 'what the user may watch', run: () => isUserSignedIn && restoreContentSegments(), isOptional: true },
  { name: 'finish mark', run: () => getStore().dispatch(startupServiceFinish()) },
  { name: 'offline check', run: refuseUselessOfflineStart },
  { name: 'tracking permission', run: InitialisationModule.appTrackingPermission, isOptional: true },
  { name: 'cast receiver', run: ChromecastService.initialise, isOptional: true },
  {
    name: 'cast receiver to the host',
    run: ChromecastService.notifyNativeChromecastAppIdIsReadyToUse,
    isOptional: true,
  },
  { name: 'launch', run: launchApp },
];

/** The app is on the screen from here on. A failure still shows the alert, over the running app. */
const stepsAfterLaunch: StepGroup = [
  { name: 'client libraries', run: initialiseClientDependencies },
  { name: 'parental control settings and PIN attempts, not waited for', run: restoreParentalControl },
  { name: 'passes on sale, not waited for', run: () => inBackground(loadPurchaseData(), 'passes on sale') },
  { name: 'earlier purchases, not waited for', run: () => isIOS() && finishEarlierPurchases() },
  { name: 'My TV service', run: () => initialiseMyTv() },
  { name: 'customer record, or none', run: restoreCustomer },
  { name: 'connection type, not waited for', run: () => void setNetworkState() },
  // Only when online:
  {
    name: 'persona, not waited for',
    run: whenOnline(() => void restorePersona().catch((failure) => doWithout(failure, 'persona'))),
  },
  {
    name: "player's language lists, not waited for",
    run: whenOnline(() => inBackground(fetchHexoAudioAndSubtitleLanguageList(), 'player languages')),
  },
  { name: 'Roku discovery, not waited for', run: whenOnline(rokuCasting.discoverRokuDevices) },
  {
    together: [
      { name: "the user's data", run: whenOnline(restoreUserData) },
      { name: 'push channel', run: whenOnline(startLightstreamer) },
    ],
  },
  // While a device is locked, nothing of its user can be loaded: asked here, so that the next return to the app does it.
  { name: 'still signed in?', run: readWhetherSignedIn },
];

/** What follows the launch. `check` runs before each step and can end it. */
export async function finishStart(check?: () => void): Promise<void> {
  try {
    await runSteps(stepsAfterLaunch, check);
  } catch (error) {
    loading.isUnfinished = true;
    throw error;
  }
}

/** For each connection and each return to the app: loads what a start or a sign-in has had to do without. */
async function catchUp(): Promise<void> {
  // A start or a sign-in that is under way loads all of it anyway.
  if (!getStore().getState().startupServiceStatus.initialised || isSigningIn()) return;
  // A device that was still locked at the start couldn't tell who is signed in, nor delete what a sign-out had left.
  if (!isUserSignedIn && isSameUser()) {
    await endCutOffWork();
    await readWhetherSignedIn();
    loading.isUnfinished ||= Boolean(isUserSignedIn);
    // Also without a connection: he may have come back for a download.
    if (isUserSignedIn) restoreParentalControl();
  }
  if (!loading.isUnfinished || !isConnected()) return exchangeBookmarks();
  loading.isUnfinished = false;
  await comesInTime(restoreAudienceSegment());
  await finishStart();
}

/** What is made anew when testers have changed the headers. */
export const reinitialisationSteps: StepGroup = [
  { name: 'services', run: registerServices },
  { name: 'configuration', run: initialiseConfiguration },
  { name: 'language', run: initialiseLanguage },
  { name: 'labels', run: initialiseLabels, isOptional: true },
];

/** Run in this order whenever the device reports a connection. */
const backOnlineTasks: (() => unknown)[] = [
  // Until the server's time is known, requests are signed by the device's clock, and refused where that is wrong.
  getTimezone,
  catchUp,
];
