import { downloadsReceived } from '../downloads/DownloadsActions';
import { toggleFeature } from '../foundation/documents/featureToggles';
import { logObject } from '../foundation/logObject';
import { getNestedPropOrNull } from '../foundation/objects';
import type { AppModule, StateActions } from '../host/appContract';
import { host } from '../host/host';
import { fetchParentalControlSettings } from '../identity/parental-control/ParentalControlActions';
import { deleteDownloadSuccess, deleteModeToggled } from '../state/downloads';
import { type AppDispatch, getStore } from '../state/store';
import { updateLiveAssetProgress } from '../catalogue/live/liveRows';
import { NativeReduxService } from './NativeReduxService';

type StoreAction = Parameters<AppDispatch>[0];
type Actions = { [Name in keyof StateActions]: (data: StateActions[Name]) => StoreAction | undefined };

/** What the host may do to the state. Where an entry gives no action, nothing changes. */
const actionMappings: Actions = {
  toggleFeature: (data) =>
    data?.feature && typeof data.bool === 'boolean' ? toggleFeature(data.feature, data.bool) : undefined,
  toggleDelete: deleteModeToggled,
  updateDownloads: downloadsReceived,
  removeDownloadByContentId({ contentId }) {
    const download = getStore()
      .getState()
      .downloads.assets.find((asset) => asset.contentId === contentId);
    return download && deleteDownloadSuccess(download.downloadId);
  },
  fetchParentalControlSettings,
  fetchLiveAssets: () => updateLiveAssetProgress(),
  unsubscribeFromHomePage() {
    NativeReduxService.clearInstance();
    return undefined;
  },
};

/** The host's door to the application state: read it, change it by named actions, follow it. */
export const JSReduxModule: AppModule<'JSReduxModule'> = {
  async performAction(name, data) {
    if (!Object.hasOwn(actionMappings, name)) return logObject({ name: 'unknown' }, `action ${name}`);
    try {
      const action = actionMappings[name](data as never);
      if (action) await getStore().dispatch(action);
    } catch (error) {
      logObject(error, `action ${name}`);
    }
  },
  getState: (path) => host.RNRedux.sendStateToNative(getNestedPropOrNull(getStore().getState(), path)),
  async subscribe(requestId, selector, parameters) {
    host.RNRedux.onSubscribed(requestId, NativeReduxService.getInstance().subscribe(selector, parameters));
  },
  unsubscribe: (subscriptionId) => NativeReduxService.getInstance().unsubscribe(subscriptionId),
};
