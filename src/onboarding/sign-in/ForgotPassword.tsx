import { useState } from 'react';
import { ConfigConstants } from '../../foundation/documents/ConfigConstants';
import { getConfigValue } from '../../foundation/documents/ConfigService';
import { getLabel } from '../../labels/getLabel';
import { getLinkStyles } from '../../ui/linkStyles';
import { TextLink } from '../../ui/TextLink';
import { isAllowedAddress } from './isAllowedAddress';
import { ModalWebView } from '../web-pages/ModalWebView';

/** Leaves of the page what belongs to the password. Where one of the elements is missing, those after it stay. */
const PAGE_SCRIPT = `setTimeout(function () {
  var first = function (name) { return document.getElementsByClassName(name)[0].style; };
  first('header-container').visibility = 'hidden';
  first('footer-view').visibility = 'hidden';
  first('forgotten-password-container').padding = 0;
}, 0);
true;`;

const getAddress = () => getConfigValue(ConfigConstants.FORGOT_PASSWORD_LINK) ?? '';

const isAllowed = (url?: string) =>
  url !== undefined &&
  isAllowedAddress(url, [getConfigValue(ConfigConstants.FORGOTTEN_PASSWORD_ALLOWED_URLS) ?? []].flat(), getAddress());

/** Calls `close` when what begins to load isn't a page for a forgotten password. */
export function onLoadStart(event: { nativeEvent?: { url?: string } } | undefined, close: () => void): void {
  if (!isAllowed(event?.nativeEvent?.url)) close();
}

/** The link to the page for a forgotten password. Whatever leads away from that page closes it. */
export function ForgotPassword({ loadingSignInResponse }: { loadingSignInResponse: boolean }) {
  const [visible, setVisible] = useState(false);
  const address = getAddress();
  const close = () => setVisible(false);
  return (
    <>
      <TextLink
        text={getLabel(loadingSignInResponse ? 'signin.authenticating' : 'signin.forgot')}
        textStyle={getLinkStyles().linkText}
        testID={loadingSignInResponse ? undefined : 'forgotten_details_link'}
        accessibilityRole="button"
        disabled={loadingSignInResponse || !address}
        onPress={() => setVisible(true)}
      />
      {address !== '' && (
        <ModalWebView
          visible={visible}
          animationType="slide"
          onClose={close}
          source={{ uri: address }}
          injectedJavaScript={PAGE_SCRIPT}
          onShouldStartLoadWithRequest={({ url, isTopFrame }) => {
            // What a page shows within itself is its own affair.
            if (isTopFrame === false || isAllowed(url)) return true;
            close();
            return false;
          }}
          // Android doesn't ask before the first page, nor before one that a server redirects to.
          onLoadStart={(event) => onLoadStart(event, close)}
        />
      )}
    </>
  );
}
