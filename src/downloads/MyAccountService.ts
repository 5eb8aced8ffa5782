import { ConfigConstants } from '../foundation/documents/ConfigConstants';
import { SoundQualityPreferenceConstants } from '../foundation/constants/SoundQualityPreferenceConstants';
import { AsyncStorageWrapper, STORAGE_KEY } from '../foundation/storage/AsyncStorageWrapper';
import { Preferences } from '../foundation/storage/Preferences';
import { UserCredentialsStorage } from '../foundation/storage/UserCredentialsStorage';
import { host } from '../host/host';

const { USER_DOWNLOAD_PREFERENCES, USER_SOUND_QUALITY_PREFERENCES, ACCOUNT_MENU } = STORAGE_KEY;
const { SERVER, VALID_SERVERS, TERRITORY, LANGUAGE } = STORAGE_KEY;
const { SOUND_QUALITY, CHROMECAST_CUSTOM_MESSAGE_KEY } = SoundQualityPreferenceConstants;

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

/** Tells the cast receiver too. */
export async function persistSoundQualityPreferences(soundQuality: string): Promise<void> {
  Preferences.setString(USER_SOUND_QUALITY_PREFERENCES, soundQuality);
  host.RNChromecast.sendMessage(CHROMECAST_CUSTOM_MESSAGE_KEY + soundQuality);
}

export async function initialiseSoundQualityPreferences(): Promise<string | undefined> {
  const chosen = await loadUserSoundQualityPreferences().catch(() => null);
  if (chosen) return chosen;
  await persistSoundQualityPreferences(SOUND_QUALITY.STEREO);
  return undefined;
}

export const clearUserSoundQualityPreferences = (): Promise<void> =>
  persistSoundQualityPreferences(SOUND_QUALITY.STEREO);

// What the account menu and the settings show

export const loadAccountMenu = () => AsyncStorageWrapper.getItem(ACCOUNT_MENU);
export const persistAccountMenu = (menu: unknown): Promise<void> => AsyncStorageWrapper.setItem(ACCOUNT_MENU, menu);
export const getServerSettings = () => AsyncStorageWrapper.multiGet([SERVER, VALID_SERVERS, TERRITORY]);
export const getLanguageSettings = () => AsyncStorageWrapper.getItem(LANGUAGE);
export const getProfileAlias = () => UserCredentialsStorage.getProfileAlias();
