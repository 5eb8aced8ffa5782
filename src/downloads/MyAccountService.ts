import { ConfigConstants } from '../foundation/documents/ConfigConstants';
import { AsyncStorageWrapper, STORAGE_KEY } from '../foundation/storage/AsyncStorageWrapper';
import { Preferences, SoundQualityPreferenceConstants } from '../foundation/storage/Preferences';
import { UserCredentialsStorage } from '../foundation/storage/UserCredentialsStorage';
import { host } from '../host/host';

const { USER_DOWNLOAD_PREFERENCES, USER_SOUND_QUALITY_PREFERENCES } = STORAGE_KEY;
const { SERVER, VALID_SERVERS, TERRITORY, LANGUAGE } = STORAGE_KEY;

// The quality of downloads

export const loadUserDownloadPreferences = () => Preferences.getStringValue(USER_DOWNLOAD_PREFERENCES);

export const persistUserDownloadPreferences = async (downloadQualityKey?: string | null): Promise<void> =>
  Preferences.setString(USER_DOWNLOAD_PREFERENCES, downloadQualityKey || ConfigConstants.QUALITY_KEY.STANDARD);

/** A choice once made stays. */
export async function initialiseDownloadPreferences(): Promise<void> {
  const chosen = await loadUserDownloadPreferences().catch(() => null);
  if (!chosen) await persistUserDownloadPreferences();
}

export const clearUserDownloadPreferences = (): void =>
  Preferences.setString(USER_DOWNLOAD_PREFERENCES, ConfigConstants.QUALITY_KEY.STANDARD);

// The sound of what is cast

export const loadUserSoundQualityPreferences = () => Preferences.getStringValue(USER_SOUND_QUALITY_PREFERENCES);

/** Keeps the choice, one of `SoundQualityPreferenceConstants`, and tells the cast receiver. */
export async function persistSoundQualityPreferences(soundQuality: string): Promise<void> {
  Preferences.setString(USER_SOUND_QUALITY_PREFERENCES, soundQuality);
  host.RNChromecast.sendMessage(SoundQualityPreferenceConstants.CHROMECAST_CUSTOM_MESSAGE_KEY + soundQuality);
}

/** @public Gives the choice once made, which stays. Where there is none it is stereo, and the cast receiver hears of it. */
export async function initialiseSoundQualityPreferences(): Promise<string | undefined> {
  const chosen = await loadUserSoundQualityPreferences().catch(() => null);
  if (!chosen) await clearUserSoundQualityPreferences();
  return chosen ?? undefined;
}

export const clearUserSoundQualityPreferences = (): Promise<void> =>
  persistSoundQualityPreferences(SoundQualityPreferenceConstants.SOUND_QUALITY.STEREO);

// What a page of settings shows

/** @public The chosen server, those there are, and the territory, each by its storage key. */
export const getServerSettings = () => AsyncStorageWrapper.multiGet([SERVER, VALID_SERVERS, TERRITORY]);

/** @public The language that was chosen last. */
export const getLanguageSettings = () => AsyncStorageWrapper.getItem(LANGUAGE);

/** @public The name under which the user's orders go out. */
export const getProfileAlias = () => UserCredentialsStorage.getProfileAlias();
