// What the host's account pages read: the quality of downloads, and their own entries.
import { ConfigConstants } from '../foundation/documents/ConfigConstants';
import { AsyncStorageWrapper, STORAGE_KEY } from '../foundation/storage/AsyncStorageWrapper';
import { Preferences } from '../foundation/storage/Preferences';

const { USER_DOWNLOAD_PREFERENCES, ACCOUNT_MENU } = STORAGE_KEY;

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

/** For the host's account pages. */
export const persistAccountMenu = (menu: unknown): Promise<void> => AsyncStorageWrapper.setItem(ACCOUNT_MENU, menu);
