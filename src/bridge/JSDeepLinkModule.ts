import { host } from '../host/host';
import { plainFailure } from '../identity/failures';
import { handleDeepLink } from '../navigation/deeplinks/DeepLinkingService';

export const JSDeepLinkModule = {
  handleDeepLink: (url: string): Promise<void> =>
    handleDeepLink(url).then(
      (object) => host.RNDeepLink.onHandleDeepLinkSuccess(object),
      (error: unknown) => host.RNDeepLink.onHandleDeepLinkError(plainFailure(error)),
    ),
};
