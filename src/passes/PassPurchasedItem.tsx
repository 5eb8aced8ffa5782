import { Image, TouchableOpacity, View } from 'react-native';
import { getLabelOr } from '../labels/getLabel';
import { enterApp } from '../session/SignInCommunicator';
import { Colors } from '../ui/Colors';
import { FONT_BOLD } from '../ui/fonts';
import { identified } from '../ui/identified';
import { Images } from '../ui/Images';
import { createStyles } from '../ui/styles';
import { ZelText } from '../ui/ZelText';
import { getCardStyle } from './getCardStyle';

type Props = { name: string; ticketUrl?: string | null; isLandscape: boolean; screenWidth: number };

const getStyles = createStyles(({ isTablet }, isLandscape: boolean, screenWidth: number) => {
  const card = getCardStyle(screenWidth, isLandscape);
  const isSideways = isLandscape && !isTablet;
  return {
    card: {
      ...card,
      height: isSideways ? undefined : card.width * (isTablet ? 0.92 : 0.87),
      justifyContent: 'center',
    },
    ticket: { width: 220, height: 124 },
    tick: { position: 'absolute', top: -15, right: -15, width: 36, height: 36 },
    button: {
      width: 220,
      minHeight: 44,
      marginTop: isTablet ? 63 : isSideways ? 16 : 40,
      alignItems: 'center',
      justifyContent: 'center',
      borderRadius: 8,
      backgroundColor: Colors.PRIMARY_300,
    },
    text: { color: Colors.WHITE, fontFamily: FONT_BOLD, fontSize: 16 },
  };
});

/** A category in which the user has just bought a pass. It leads into the app. */
export function PassPurchasedItem({ name, ticketUrl, isLandscape, screenWidth }: Props) {
  const styles = getStyles(isLandscape, screenWidth);
  const action = getLabelOr('pass.start.watching', 'trailers.watch_now');
  return (
    <TouchableOpacity
      activeOpacity={0.8}
      style={styles.card}
      onPress={() => enterApp()}
      accessibilityRole="button"
      // Its name is seen on the ticket alone.
      accessibilityLabel={`${name}, ${action}`}
    >
      <View>
        <Image source={ticketUrl ? { uri: ticketUrl } : undefined} style={styles.ticket} {...identified('ticket')} />
        <Image source={Images.signup.tick} style={styles.tick} />
      </View>
      <View style={styles.button}>
        <ZelText style={styles.text}>{action}</ZelText>
      </View>
    </TouchableOpacity>
  );
}
