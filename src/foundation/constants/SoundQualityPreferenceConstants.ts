export const SoundQualityPreferenceConstants = {
  SOUND_QUALITY: { STEREO: 'AAC', DOLBY_DIGITAL: 'EAC3' },
  /** The chosen quality follows directly. */
  CHROMECAST_CUSTOM_MESSAGE_KEY: 'setAudioCodec:',
} as const;
