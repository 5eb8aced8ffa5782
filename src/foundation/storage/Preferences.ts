import type { PreferenceKey } from '../../host/contract';
import { host } from '../../host/host';

/** The host's preferences, which the host reads too. */
export const Preferences = {
  Keys: {
    NewMyTVNotification: 'NewMyTVNotification',
    HdEntitlement: 'HdEntitlement',
    KidsAutoplayOptOut: 'KidsAutoplayOptOut',
    GlobalBookmarkingOptOut: 'GlobalBookmarkingOptOut',
    ReducedQualityStreamingEnabled: 'reduced_quality_streaming',
    Language: 'PersonaStoreLanguage',
    SubtitleLanguage: 'PersonaStoreSubtitleLanguage',
    UseStageLabels: 'UseStageLabels',
    AppleAcquiredCustomer: 'AppleAcquiredCustomerV2',
    SegmentationId: 'SegmentationId',
  },

  setString: (key: PreferenceKey, value: string | null): void => host.RNPreferences.setString(value, key),
  setBoolean: (key: PreferenceKey, value: boolean): void => host.RNPreferences.setBoolean(key, value),
  setObject: (key: PreferenceKey, object: object): void => host.RNPreferences.setObject(object, key),
  getStringValue: (key: PreferenceKey) => host.RNPreferences.getString(key),
  getBoolean: (key: PreferenceKey) => host.RNPreferences.getBoolean(key),
  getValue: (key: PreferenceKey) => host.RNPreferences.getObject(key),
  removeValue: (key: PreferenceKey) => host.RNPreferences.remove(key),
  removeAll: (): void => host.RNPreferences.removeAll(),
} as const;
