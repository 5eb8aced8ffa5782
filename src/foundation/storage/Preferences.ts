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

  setString: (key: string, value: string | null): void => host.RNPreferences.setString(value, key),
  setBoolean: (key: string, value: boolean): void => host.RNPreferences.setBoolean(key, value),
  setObject: (key: string, object: object): void => host.RNPreferences.setObject(object, key),
  getStringValue: (key: string) => host.RNPreferences.getString(key),
  getBoolean: (key: string) => host.RNPreferences.getBoolean(key),
  getValue: (key: string) => host.RNPreferences.getObject(key),
  removeValue: (key: string) => host.RNPreferences.remove(key),
  removeAll: (): void => host.RNPreferences.removeAll(),
} as const;
