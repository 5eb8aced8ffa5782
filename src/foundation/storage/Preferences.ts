import type { PreferenceKey } from '../../host/contract';
import { host } from '../../host/host';

/** Of the sound that is sent to a cast receiver. */
export const SoundQualityPreferenceConstants = {
  SOUND_QUALITY: { STEREO: 'AAC', DOLBY_DIGITAL: 'EAC3' },
  /** Begins the message to the receiver; the quality follows directly. */
  CHROMECAST_CUSTOM_MESSAGE_KEY: 'setAudioCodec:',
} as const;

/** The host's preferences, which the host reads too. */
export const Preferences = {
  Keys: {
    NewMyTVNotification: 'NewMyTVNotification',
    HdEntitlement: 'HdEntitlement',
    KidsAutoplayOptOut: 'KidsAutoplayOptOut',
    GlobalBookmarkingOptOut: 'GlobalBookmarkingOptOut',
    ReducedQualityStreamingEnabled: 'reduced_quality_streaming',
    /** Of the sound; the app's own language has the key "language". */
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
