import { logObject } from '../foundation/logObject';
import { isRecord } from '../foundation/objects';
import type { AppModule } from '../host/appContract';
import { host } from '../host/host';
import { refusalOf } from '../identity/failures';
import { handleDeepLink } from '../navigation/deeplinks/DeepLinkingService';

export const JSDeepLinkModule: AppModule<'JSDeepLinkModule'> = {
  async handleDeepLink(url) {
    try {
      host.RNDeepLink.onHandleDeepLinkSuccess(await handleDeepLink(url));
    } catch (failure) {
      logObject(failure, 'link');
      host.RNDeepLink.onHandleDeepLinkError(isRecord(failure) ? refusalOf(failure) : null);
    }
  },
};
