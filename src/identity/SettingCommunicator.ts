import type { PassRecord } from '../host/records/passes';
import { host } from '../host/host';
import { isIOS } from '../host/platform';

// What the host's settings screens hear of the user.

export const onSignOutStarted = (): void => host.RNSettingCommunicator.onSignOutStarted();

export const onSuccessfulSignOutFromSettings = (): void => host.RNSettingCommunicator.onSignOutSuccess();

/** iOS: a shortcut on the home screen, for the first pass that has one. */
export function addDynamicShortcutItem(passList: readonly PassRecord[] | null | undefined): void {
  const item = passList?.find(({ dynamicShortcutItem }) => dynamicShortcutItem)?.dynamicShortcutItem;
  if (item && isIOS()) host.RNSettingCommunicator.addDynamicShortcutItem(item);
}
