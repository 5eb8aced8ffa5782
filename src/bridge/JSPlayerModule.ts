import { getNestedArray } from '../foundation/objects';
import type { AppModule } from '../host/appContract';
import { host } from '../host/host';
import { isIOS } from '../host/platform';
import type { MyTvAssetRecord } from '../host/records/myTv';
import { getStore } from '../state/store';

export const JSPlayerModule: AppModule<'JSPlayerModule'> = {
  isContentInBookmarks(contentId) {
    if (!isIOS()) return;
    const assets = getNestedArray<MyTvAssetRecord>(getStore().getState(), 'continueWatching.assets');
    host.RNPlayer.contentIsInBookmarks(assets.some((asset) => asset.contentId === contentId));
  },
};
