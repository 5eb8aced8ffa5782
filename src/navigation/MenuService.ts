import { requestMenu } from '../catalogue/client/HexoService';
import { AsyncStorageWrapper, STORAGE_KEY } from '../foundation/storage/AsyncStorageWrapper';
import { inBackground, logObject } from '../foundation/logObject';
import { isConnected } from '../foundation/NetworkUtil';
import type { AccountMenuItem, MenuData } from '../state/menu';
import { adaptMenu } from './MenuAdapter';

const { ACCOUNT_MENU, LAST_SELECTED_MENU_INDEX, QORTV_MENU_CACHE } = STORAGE_KEY;

/** The menu, from the stored copy when the service can't be reached. Only a document that was of use is kept. */
export async function getMenu(): Promise<MenuData> {
  let failure: unknown = new Error('There is no menu');
  // Without a connection there is nothing to wait for.
  const answer = isConnected() && (await requestMenu().catch((error: unknown) => void (failure = error)));
  const menu = adaptMenu(answer || (await AsyncStorageWrapper.getItem(QORTV_MENU_CACHE)));
  if (!menu) throw failure;
  if (answer) inBackground(AsyncStorageWrapper.setItem(QORTV_MENU_CACHE, answer), 'copy of the menu');
  return menu;
}

export const persistAccountMenu = (items: readonly AccountMenuItem[]) =>
  AsyncStorageWrapper.setItem(ACCOUNT_MENU, items);

export const persistSelectedMenuIndex = (index: number) => AsyncStorageWrapper.setItem(LAST_SELECTED_MENU_INDEX, index);
export const resetSelectedMenuIndex = () => persistSelectedMenuIndex(0);
export const loadSelectedMenuIndex = async (): Promise<number> =>
  (await AsyncStorageWrapper.getItem<number>(LAST_SELECTED_MENU_INDEX).catch((error) =>
    logObject(error, 'last selected section'),
  )) || 0;
