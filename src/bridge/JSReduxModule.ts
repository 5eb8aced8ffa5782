import { downloadsReceived } from '../downloads/DownloadsActions';
import { toggleFeature } from '../foundation/documents/featureToggles';
import { getNestedPropOrNull } from '../foundation/objects';
import { host } from '../host/host';
import { fetchParentalControlSettings } from '../identity/parental-control/ParentalControlActions';
import { deleteDownloadSuccess, deleteModeToggled } from '../state/downloads';
import { type AppDispatch, getStore } from '../state/store';
import { updateLiveAssetProgress } from '../catalogue/live/liveRows';
import { NativeReduxService } from './NativeReduxService';

type StoreAction = Parameters<AppDispatch>[0];

/** What the host may do to the state. An action that gives nothing changes nothing. */
const actionMappings: Readonly<Record<string, (data: never) => StoreAction | undefined>> = {
  toggleFeature: (data?: { feature?: string; bool?: unknown }) =>
    data?.feature && typeof data.bool === 'boolean' ? toggleFeature(data.feature, data.bool) : undefined,
  toggleDelete: deleteModeToggled,
  updateDownloads: downloadsReceived,
  removeDownloadByContentId({ contentId }: { contentId: string }) {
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
export const JSReduxModule = {
  async performAction(actionName?: string, data?: unknown): Promise<void> {
    if (!actionName || !Object.hasOwn(actionMappings, actionName)) return;
    const action = actionMappings[actionName]!(data as never);
    if (action) await getStore().dispatch(action);
  },
  getState: (path: string) => host.RNRedux.sendStateToNative(getNestedPropOrNull(getStore().getState(), path)),
  async subscribe(requestId: string, selectorKey: string, parameters?: unknown): Promise<void> {
    host.RNRedux.onSubscribed(requestId, NativeReduxService.getInstance().subscribe(selectorKey, parameters));
  },
  unsubscribe: (subscriptionId: number) => NativeReduxService.getInstance().unsubscribe(subscriptionId),
};
