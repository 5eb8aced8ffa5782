import type { AppModule } from '../host/appContract';
import { host } from '../host/host';
import { plainFailure } from '../identity/failures';
import { handleDeepLink } from '../navigation/deeplinks/DeepLinkingService';

export const JSDeepLinkModule: AppModule<'JSDeepLinkModule'> = {
  handleDeepLink: (url) =>
    handleDeepLink(url).then(
      (object) => host.RNDeepLink.onHandleDeepLinkSuccess(object),
      (error: unknown) => host.RNDeepLink.onHandleDeepLinkError(plainFailure(error)),
    ),
};
