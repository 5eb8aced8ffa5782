import { SoundQualityPreferenceConstants } from '../foundation/storage/Preferences';
import { slice } from './slice';

const { SOUND_QUALITY } = SoundQualityPreferenceConstants;

export const UserProfileActionTypes = {
  GLOBAL_BOOKMARKING_OPT_OUT: 'userProfileAction/GLOBAL_BOOKMARKING_OPT_OUT',
  DOWNLOAD_BITRATE: 'userProfileAction/DOWNLOAD_BITRATE',
  SOUND_QUALITY: 'userProfileAction/SOUND_QUALITY',
  CLEAR: 'userProfileAction/CLEAR',
} as const;
export const segmentationActions = { SEGMENT_LOADED: 'SEGMENT_LOADED', SEGMENT_CLEARED: 'SEGMENT_CLEARED' } as const;

export type UserProfileState = Readonly<{
  globalBookmarkingOptOut: boolean;
  downloadBitrate: 'bitrateHigh' | 'bitrateStandard' | 'bitrateLow';
  soundQuality: (typeof SOUND_QUALITY)[keyof typeof SOUND_QUALITY];
  /** The audience segment. */
  segment: string;
}>;
const initialState: UserProfileState = {
  globalBookmarkingOptOut: false,
  downloadBitrate: 'bitrateStandard',
  soundQuality: SOUND_QUALITY.STEREO,
  segment: 'default',
};

type Body<Name extends keyof UserProfileState> = { body: Pick<UserProfileState, Name> };

export const userProfile = slice(initialState, {
  [UserProfileActionTypes.GLOBAL_BOOKMARKING_OPT_OUT]: (_, { body }: Body<'globalBookmarkingOptOut'>) => body,
  [UserProfileActionTypes.DOWNLOAD_BITRATE]: (_, { body }: Body<'downloadBitrate'>) => body,
  [UserProfileActionTypes.SOUND_QUALITY]: (_, { body }: Body<'soundQuality'>) => body,
  [UserProfileActionTypes.CLEAR]: initialState,
  [segmentationActions.SEGMENT_LOADED]: (_, { payload }: { payload: string }) => ({ segment: payload }),
  [segmentationActions.SEGMENT_CLEARED]: { segment: initialState.segment },
});

export const setGlobalBookmarkingFlag = (globalBookmarkingOptOut: boolean) => ({
  type: UserProfileActionTypes.GLOBAL_BOOKMARKING_OPT_OUT,
  body: { globalBookmarkingOptOut },
});
/** @public For a screen that shows the quality of downloads from the state. */
export const setDownloadBitrate = (downloadBitrate: UserProfileState['downloadBitrate']) => ({
  type: UserProfileActionTypes.DOWNLOAD_BITRATE,
  body: { downloadBitrate },
});
/** @public For a screen that shows the quality of cast sound from the state. */
export const setSoundQualityPreferences = (soundQuality: UserProfileState['soundQuality']) => ({
  type: UserProfileActionTypes.SOUND_QUALITY,
  body: { soundQuality },
});
/** @public Forgets the opt-outs without the rest of the state. */
export const clearUserProfilePreferences = () => ({ type: UserProfileActionTypes.CLEAR });
export const segmentLoaded = (segment: string) => ({ type: segmentationActions.SEGMENT_LOADED, payload: segment });
export const segmentCleared = () => ({ type: segmentationActions.SEGMENT_CLEARED });
