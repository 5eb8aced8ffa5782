import { Image, Pressable, ScrollView, useWindowDimensions, View } from 'react-native';
import { SafeAreaView } from 'react-native-safe-area-context';
import { Colors } from '../ui/Colors';
import { host } from '../host/host';
import { getLabel } from '../labels/getLabel';
import { FONT_REGULAR, LARGEST_TEXT_SCALE } from '../ui/fonts';
import { identified } from '../ui/identified';
import { Images } from '../ui/Images';
import { isLow } from '../ui/isLow';
import { createStyles } from '../ui/styles';
import { useLineBreaks } from '../ui/useLineBreaks';
import { ZelButton } from '../ui/ZelButton';
import { ZelText } from '../ui/ZelText';

/** Below these heights, the texts need some of the icon's room. */
const SMALL = { usual: 340, largeLetters: 600 };

const getStyles = createStyles(({ isTablet }, isLow: boolean, isTight: boolean) => ({
  screen: { flex: 1, backgroundColor: Colors.SECONDARY_200 },
  /** The badge sticks out above: the space keeps it in view where the screen has to scroll. */
  upperArea: {
    flexGrow: 1,
    flexDirection: isLow ? 'row' : 'column',
    alignItems: 'center',
    justifyContent: 'center',
    paddingVertical: isLow && isTight ? 12 : 24,
  },
  icon: { width: isTight ? 90 : 150, height: isTight ? 90 : 150, resizeMode: 'contain' },
  badge: { position: 'absolute', top: -21, right: -21, width: 48, height: 48 },
  texts: {
    width: isTablet ? 400 : isLow && isTight ? 360 : 300,
    ...(isLow ? { flexShrink: 1, marginLeft: isTight ? 40 : 60 } : { marginTop: isTight ? 10 : 30 }),
  },
  title: { marginBottom: isTight ? 8 : 20, color: Colors.WHITE, fontSize: isTablet ? 32 : 26, textAlign: 'center' },
  subtitle: { color: Colors.WHITE, fontSize: isTablet ? 15 : 14, textAlign: 'center' },
  buttons: { minHeight: 79, marginBottom: isTablet ? 48 : 28, alignItems: 'center' },
  accept: { width: 288, borderRadius: 30, backgroundColor: Colors.PRIMARY_300 },
  acceptText: { fontSize: 16 },
  deny: { marginTop: 18 },
  denyText: { color: Colors.WHITE, fontFamily: FONT_REGULAR, fontSize: 14, textAlign: 'center' },
}));

/** Explains notifications before the system asks for permission. What follows a choice is the host's. */
export function PushOnboardingScreen() {
  const { height, fontScale } = useWindowDimensions();
  const styles = getStyles(isLow(height), height < (fontScale > 1 ? SMALL.largeLetters : SMALL.usual));
  const breakLines = useLineBreaks();
  const largestScale = isLow(height) ? 1.2 : LARGEST_TEXT_SCALE;
  return (
    <SafeAreaView style={styles.screen}>
      <ScrollView contentContainerStyle={styles.upperArea}>
        <View>
          <Image source={Images.push.appIcon} style={styles.icon} />
          <Image source={Images.push.notificationBadge} style={styles.badge} />
        </View>
        <View style={styles.texts}>
          <ZelText style={styles.title} maxFontSizeMultiplier={largestScale} accessibilityRole="header">
            {getLabel('push_onboarding.title')}
          </ZelText>
          <ZelText style={styles.subtitle} maxFontSizeMultiplier={largestScale}>
            {breakLines(getLabel('push_onboarding.subtitle'))}
          </ZelText>
        </View>
      </ScrollView>
      <View style={styles.buttons}>
        <ZelButton
          enabled
          message={getLabel('push_onboarding.accept')}
          onPress={() => host.RNPushOnboarding.accept()}
          style={styles.accept}
          messageStyle={styles.acceptText}
          testID="accept_button"
        />
        <Pressable
          style={styles.deny}
          hitSlop={14}
          onPress={() => host.RNPushOnboarding.deny()}
          accessibilityRole="button"
          {...identified('deny_button')}
        >
          <ZelText style={styles.denyText}>{getLabel('push_onboarding.deny')}</ZelText>
        </Pressable>
      </View>
    </SafeAreaView>
  );
}
