import { requestMenu } from '../catalogue/client/HexoService';
import { AsyncStorageWrapper, STORAGE_KEY } from '../foundation/storage/AsyncStorageWrapper';
import { inBackground } from '../foundation/logObject';
import { isConnected } from '../foundation/NetworkUtil';
import { orStandIn, type Patience } from '../foundation/patience';
import type { MenuData } from '../state/menu';
import { adaptMenu } from './MenuAdapter';

const { ACCOUNT_MENU, LAST_SELECTED_MENU_INDEX, QORTV_MENU_CACHE } = STORAGE_KEY;

/** What the menu is made of. Start-up asks for it before there are the texts that the menu also needs. */
export function requestMenuDocument(): Promise<unknown> {
  // Without a connection there is nothing to wait for.
  const document = isConnected() ? requestMenu() : Promise.reject(new Error('Offline'));
  // A failure is for whoever makes the menu, later.
  document.catch(() => undefined);
  return document;
}

/** Only a document that was of use is kept. */
async function makeMenu(document: Promise<unknown>): Promise<MenuData> {
  const answer = await document;
  const menu = await adaptMenu(answer);
  if (!menu) throw new Error('There is no menu');
  inBackground(AsyncStorageWrapper.setItem(QORTV_MENU_CACHE, answer), 'copy of the menu');
  return menu;
}

/** From the stored copy when the service can't be reached, or answers something else. */
export const getMenu = (document = requestMenuDocument(), patience?: Patience): Promise<MenuData> => {
  const getCopy = async () => adaptMenu(await AsyncStorageWrapper.getItem(QORTV_MENU_CACHE));
  return orStandIn(makeMenu(document), getCopy, patience);
};

export const persistSelectedMenuIndex = (index: number) => AsyncStorageWrapper.setItem(LAST_SELECTED_MENU_INDEX, index);
/** @public The next start without a home page begins with the first section. */
export const resetSelectedMenuIndex = () => persistSelectedMenuIndex(0);
export const loadSelectedMenuIndex = async (): Promise<number> =>
  (await AsyncStorageWrapper.getItem<number>(LAST_SELECTED_MENU_INDEX)) || 0;

export const persistAccountMenu = (menu: unknown): Promise<void> => AsyncStorageWrapper.setItem(ACCOUNT_MENU, menu);

/** @public The entries of the account pages, as the last menu had them. */
export const loadAccountMenu = () => AsyncStorageWrapper.getItem(ACCOUNT_MENU);
