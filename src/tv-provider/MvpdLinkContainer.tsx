import { useState } from 'react';
import { Pressable, View } from 'react-native';
import { useDispatch } from 'react-redux';
import { Features, isFeatureEnabled } from '../foundation/documents/featureToggles';
import { inBackground } from '../foundation/logObject';
import { giveHostTime } from '../foundation/patience';
import { UserCredentialsStorage } from '../foundation/storage/UserCredentialsStorage';
import { replacePlaceholders } from '../foundation/texts';
import type { AppScreens } from '../host/appContract';
import { host } from '../host/host';
import { setCustomer } from '../identity/profile/UserDetailsActions';
import { getLabel, type LabelKey } from '../labels/getLabel';
import { type AppDispatch, useAppSelector } from '../state/store';
import { CUSTOMER_TYPE_MVPD } from '../state/userDetails';
import { Colors } from '../ui/Colors';
import { Modal } from '../ui/Modal';
import { identified } from '../ui/identified';
import { openOnce } from '../ui/openOnce';
import { ZelText } from '../ui/ZelText';
import { MvpdNavigationContainer, showLinkError } from './MvpdNavigationContainer';
import { getUnlinkStyles } from './MvpdStyles';

type Props = AppScreens['MvpdLinkContainer'] & { largestScale?: number };

/** Links the account to a pay-TV provider, or ends the link. */
export function MvpdLinkContainer({ testID, containerStyle, iconStyle, labelStyle, largestScale = 1.2 }: Props) {
  const dispatch = useDispatch<AppDispatch>();
  const { type, provider } = useAppSelector((state) => state.userDetails.customer);
  const mvpdLinked = type === CUSTOMER_TYPE_MVPD;
  const [modal, setModal] = useState<'link' | 'unlink' | null>(null);
  const close = () => setModal(null);

  async function mvpdPressed(): Promise<void> {
    if (mvpdLinked) return setModal('unlink');
    // The link is kept with an account: nobody else is sent to sign in with a provider.
    const isSignedIn = await giveHostTime(UserCredentialsStorage.isSignedIn, 'link to a TV provider');
    if (isSignedIn === false) openOnce(showLinkError);
    else setModal('link');
  }

  function unlinkMvpd(): void {
    inBackground(dispatch(setCustomer(null)), 'end of the link to a TV provider');
    host.RNMenuCommunicator.closeNavigationMenu();
    close();
  }

  return (
    <>
      <Pressable style={containerStyle} hitSlop={16} onPress={() => void mvpdPressed()} accessibilityRole="button">
        {isFeatureEnabled(Features.MENU_ICONS) && <View style={iconStyle} />}
        <ZelText
          maxFontSizeMultiplier={largestScale}
          style={[{ color: Colors.WHITE }, labelStyle]}
          {...identified(testID)}
        >
          {mvpdLinked
            ? replacePlaceholders(getLabel('mvpd.unlink'), { PROVIDER: provider?.name })
            : getLabel('mvpd.link')}
        </ZelText>
      </Pressable>
      {modal === 'unlink' && <UnlinkDialog onCancel={close} onConfirm={unlinkMvpd} />}
      {modal === 'link' && <MvpdNavigationContainer onRequestClose={close} />}
    </>
  );
}

export function UnlinkDialog({ onCancel, onConfirm }: { onCancel: () => void; onConfirm: () => void }) {
  const styles = getUnlinkStyles();
  const button = (key: LabelKey, onPress: () => void) => (
    <Pressable onPress={onPress} hitSlop={12} accessibilityRole="button">
      <ZelText style={styles.button}>{getLabel(key)}</ZelText>
    </Pressable>
  );
  return (
    <Modal transparent animationType="fade" onRequestClose={onCancel}>
      <Pressable style={styles.background} onPress={onCancel} accessible={false} tabIndex={-1}>
        {/* Takes the taps beside its buttons. */}
        <Pressable style={styles.card} accessible={false} tabIndex={-1}>
          <ZelText style={styles.title} accessibilityRole="header">
            {getLabel('mvpd.unlink.confirmation.title')}
          </ZelText>
          <ZelText style={styles.message}>{getLabel('mvpd.unlink.confirmation.message')}</ZelText>
          <View style={styles.buttons}>
            {button('mvpd.cancel', onCancel)}
            {button('mvpd.ok', onConfirm)}
          </View>
        </Pressable>
      </Pressable>
    </Modal>
  );
}
