import { listOf } from '../foundation/arrays';
import type { AppModule } from '../host/appContract';
import { host } from '../host/host';
import { isIOS } from '../host/platform';
import { continueWatchingAssetsSelector } from '../state/continueWatching';
import { getStore } from '../state/store';

export const JSPlayerModule: AppModule<'JSPlayerModule'> = {
  isContentInBookmarks(contentId) {
    if (!isIOS()) return;
    const assets = listOf(continueWatchingAssetsSelector(getStore().getState()));
    host.RNPlayer.contentIsInBookmarks(assets.some((asset) => asset.contentId === contentId));
  },
};
