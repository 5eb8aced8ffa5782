import type { AppModule } from '../host/appContract';
import { host } from '../host/host';
import { isIOS } from '../host/platform';
import { getStore } from '../state/store';

export const JSPlayerModule: AppModule<'JSPlayerModule'> = {
  isContentInBookmarks(contentId) {
    if (!isIOS()) return;
    const { assets } = getStore().getState().continueWatching;
    host.RNPlayer.contentIsInBookmarks(assets.some((asset) => asset.contentId === contentId));
  },
};
