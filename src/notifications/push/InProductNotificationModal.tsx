import { useEffect, useEffectEvent, useRef } from 'react';
import { Image, Pressable, ScrollView, useWindowDimensions, View } from 'react-native';
import { SafeAreaView } from 'react-native-safe-area-context';
import { ConfigConstants } from '../../foundation/documents/ConfigConstants';
import { getConfigValue } from '../../foundation/documents/ConfigService';
import { attempt, inBackground, logObject } from '../../foundation/logObject';
import { getNestedArray, getNestedPropOrNull, isRecord } from '../../foundation/objects';
import { TerritoryUtils } from '../../foundation/TerritoryUtils';
import type { IpnButton, IpnPayload } from '../../host/records/notices';
import { Colors } from '../../ui/Colors';
import { Modal } from '../../ui/Modal';
import { FONT_BOLD, FONT_LIGHT } from '../../ui/fonts';
import { Images } from '../../ui/Images';
import { createStyles } from '../../ui/styles';
import { ViewHelper } from '../../ui/ViewHelper';
import { ZelButton } from '../../ui/ZelButton';
import { ZelText } from '../../ui/ZelText';
import { sendMessageToLightstreamer } from './InAppNotificationService';
import { trackIPNInteraction, trackIPNShown } from './IpnTrackingUtil';
import { buildIpnCustomerActionObject } from './IpnUtil';

const ACTION_TYPE_REDIRECT = 'REDIRECT';
const ACTION_TYPE_NO_OP = 'NOOP';
const actionOf = ({ action }: IpnButton) => String(action).toUpperCase();
/** Anything can stand in a message. */
const isButton = (entry: unknown): entry is IpnButton =>
  isRecord(entry) && (entry.label == null || typeof entry.label === 'string');
const isKnown = (button: IpnButton) => [ACTION_TYPE_REDIRECT, ACTION_TYPE_NO_OP].includes(actionOf(button));

/** Screens lower than this, such as a phone's on its side, have room for the texts and the buttons alone. */
const TIGHT_SCREEN = 600;

const getStyles = createStyles(({ isTablet }, isTight: boolean) => {
  const circle = isTablet ? 170 : 140;
  const text = { color: Colors.BLUE_PRIMARY, fontFamily: FONT_LIGHT, textAlign: 'center' } as const;
  return {
    screen: { flex: 1 },
    layer: { flex: 1, alignItems: 'center', justifyContent: 'center' },
    card: {
      width: isTablet ? 650 : 320,
      maxWidth: '100%',
      minHeight: isTight ? 0 : isTablet ? 527 : 503,
      maxHeight: '100%',
      padding: 16,
      borderRadius: 14,
      backgroundColor: Colors.BACKGROUND_GREY,
    },
    /** A message that is too long for the screen scrolls over the buttons. */
    content: { flexGrow: 1, alignItems: 'center', justifyContent: 'space-evenly', gap: 12 },
    circle: {
      width: circle,
      height: circle,
      alignItems: 'center',
      justifyContent: 'center',
      borderRadius: circle / 2,
      backgroundColor: Colors.DARK_RED,
    },
    creditCard: { height: isTablet ? 92 : 70, resizeMode: 'contain' },
    title: { ...text, fontSize: isTablet ? 34 : 24 },
    body: { ...text, fontSize: isTablet ? 16 : 14 },
    buttons: {
      alignSelf: 'center',
      flexDirection: isTablet ? 'row' : 'column',
      flexWrap: 'wrap',
      justifyContent: 'center',
    },
    button: { width: isTablet ? 230 : 220, minHeight: isTablet ? 44 : 42, margin: 8 },
    primary: { backgroundColor: Colors.GREEN },
    primaryText: { color: Colors.BLUE_PRIMARY },
    secondary: { backgroundColor: Colors.GREY_BLUE_DARK },
  };
});

/** The web page behind a button, if the configuration knows one. */
function redirectAddress({ attributes }: IpnButton, { information }: IpnPayload): string | null {
  const address = getNestedPropOrNull<string>(
    getConfigValue(ConfigConstants.IN_PRODUCT_NOTIFICATIONS)?.actions,
    attributes?.key1 ?? '',
  );
  const campaign = encodeURIComponent(String(information?.acmCampaignId ?? null));
  return address && address + TerritoryUtils.select({ GB: `?IRCT=IPN_${campaign}`, default: '' });
}

/** Tells a user that a payment has failed. The host opens it with the message of the push channel as its properties. */
export function InProductNotificationModal(payload: IpnPayload) {
  const isTight = useWindowDimensions().height < TIGHT_SCREEN;
  const styles = getStyles(isTight);
  const { ipnTitle, ipnMessageBody } = payload.notification ?? {};
  const buttons = getNestedArray(payload, 'notification.buttons').filter(isButton);
  const hasWayOut = buttons.some(isKnown);

  const trackShown = useEffectEvent(() => inBackground(trackIPNShown(payload), 'tracking of a notice'));
  useEffect(() => trackShown(), []);

  const isAnswered = useRef(false);
  async function onDismiss(button?: IpnButton): Promise<void> {
    try {
      sendMessageToLightstreamer(await buildIpnCustomerActionObject(payload, button));
    } catch (error) {
      logObject(error, 'answer to a notice');
    }
    inBackground(trackIPNInteraction(payload, button), 'tracking of a notice');
    ViewHelper.finishWithFlag(true);
  }

  /** The first answer counts: a second one would close whatever the host shows next. */
  function answer(button?: IpnButton): void {
    if (isAnswered.current || (button && !isKnown(button))) return;
    isAnswered.current = true;
    const isRedirect = button && actionOf(button) === ACTION_TYPE_REDIRECT;
    // Whatever stands in the message, the notice closes.
    const address = isRedirect && attempt(() => redirectAddress(button, payload), 'page behind a notice');
    if (address) ViewHelper.startNativeWebView(address);
    void onDismiss(button);
  }

  return (
    <Modal transparent animationType="fade" onRequestClose={() => answer()}>
      {/* iOS has no back key: where no button leads out, any tap does. */}
      <Pressable
        style={styles.screen}
        onPress={hasWayOut ? undefined : () => answer()}
        accessible={!hasWayOut}
        accessibilityRole={hasWayOut ? undefined : 'button'}
        tabIndex={hasWayOut ? -1 : 0}
      >
        <SafeAreaView style={styles.layer}>
          <View style={styles.card}>
            <ScrollView contentContainerStyle={styles.content}>
              {!isTight && (
                <View style={styles.circle}>
                  <Image source={Images.ipn.paymentFailure.creditCard} style={styles.creditCard} />
                </View>
              )}
              <ZelText style={styles.title} accessibilityRole="header">
                {ipnTitle?.short}
              </ZelText>
              <ZelText style={styles.body}>{ipnMessageBody?.short}</ZelText>
            </ScrollView>
            <View style={styles.buttons}>
              {buttons.map((button, index) => (
                <ZelButton
                  key={index}
                  enabled
                  message={button.label}
                  fontStyle={FONT_BOLD}
                  onPress={() => answer(button)}
                  style={[styles.button, index === 0 ? styles.primary : styles.secondary]}
                  messageStyle={index === 0 && styles.primaryText}
                />
              ))}
            </View>
          </View>
        </SafeAreaView>
      </Pressable>
    </Modal>
  );
}
