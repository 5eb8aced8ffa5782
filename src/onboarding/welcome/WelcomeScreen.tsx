import { useNavigation } from '@react-navigation/native';
import { useContext, useEffect, useState } from 'react';
import { Image, View } from 'react-native';
import { SafeAreaView } from 'react-native-safe-area-context';
import { InAppPurchaseContext } from '../../commerce/appStore/InAppPurchaseContext';
import { Analytics } from '../../foundation/analytics/Analytics';
import { AnalyticsConstants } from '../../foundation/analytics/AnalyticsConstants';
import { logObject } from '../../foundation/logObject';
import { getAccessibilityLabel, getLabel } from '../../labels/getLabel';
import { Colors } from '../../ui/Colors';
import { FastImageBackground, filling } from '../../ui/FastImageBackground';
import { FONT_BOLD } from '../../ui/fonts';
import { Gradient } from '../../ui/Gradient';
import { identified } from '../../ui/identified';
import { Images } from '../../ui/Images';
import { NavigationBackHandler } from '../../ui/NavigationBackHandler';
import { createStyles } from '../../ui/styles';
import { ZelButton } from '../../ui/ZelButton';
import { ImmersiveComponent } from './ImmersiveComponent';
import { fetchImmersive } from './ImmersiveService';
import { navigateTo, type Navigation } from '../../navigation/navigateTo';

const WELCOME = 'welcome';

const getStyles = createStyles(({ isTablet }) => ({
  screen: { flex: 1, backgroundColor: Colors.SECONDARY_200 },
  safeArea: { flex: 1 },
  flexContainer: { flex: 1, justifyContent: 'space-between', marginHorizontal: 32, marginTop: 80 },
  logo: { width: '100%', height: isTablet ? 60 : 51, resizeMode: 'contain' },
  buttonContainer: { flexDirection: 'row', justifyContent: 'center', gap: 24 },
  /** They share what a small window has. */
  buttonWrapper: { flexShrink: 1, width: isTablet ? 200 : 144 },
  button: { flexGrow: 1, borderRadius: 6, backgroundColor: Colors.PRIMARY_300 },
  metaDataContainer: { height: '18%' },
}));

/** The first picture: a film, the name, and the way in for those who are new and those who aren't. */
export function WelcomeScreen() {
  const navigation = useNavigation<Navigation>();
  const [media, setMedia] = useState<Partial<Awaited<ReturnType<typeof fetchImmersive>>>>({});
  const { purchaseProduct } = useContext(InAppPurchaseContext);
  const styles = getStyles();

  useEffect(() => {
    const sections = [{ sectionType: AnalyticsConstants.SECTION_TYPES.SITE_SECTION, sectionValue: WELCOME }];
    Analytics.trackState(sections, { subSection0: WELCOME, pageType: WELCOME });
    fetchImmersive().then(setMedia, (error: unknown) => logObject(error, 'welcome film'));
  }, []);

  return (
    <NavigationBackHandler navigation={navigation}>
      <FastImageBackground source={Images.signin.background} style={styles.screen}>
        <ImmersiveComponent
          backgroundVideoUrl={media.immersiveVideoUrl}
          immersiveFallbackImageUrl={media.immersiveFallbackImageUrl}
        />
        {/* The logo and the buttons are read over any film. */}
        <Gradient style={filling} colors={[Colors.BLACK_60, Colors.TRANSPARENT, Colors.TRANSPARENT, Colors.BLACK_60]} />
        <SafeAreaView style={styles.safeArea}>
          <View style={styles.flexContainer}>
            <Image
              source={Images.logo.signin}
              style={styles.logo}
              tintColor={Colors.NEUTRAL}
              accessible
              accessibilityLabel={getAccessibilityLabel('accessibility.qortv.logo')}
            />
            <View style={styles.buttonContainer}>
              <ZelButton
                enabled
                message={getLabel('signup.join')}
                // Where no pass can be bought, the account comes at once.
                onPress={() => navigateTo(navigation, purchaseProduct ? 'Passes' : 'CreateAccount')}
                fontStyle={FONT_BOLD}
                buttonWrapperStyle={styles.buttonWrapper}
                style={styles.button}
                {...identified('join_now_button')}
              />
              <ZelButton
                enabled
                message={getLabel('signin.title')}
                onPress={() => navigateTo(navigation, 'SignIn')}
                fontStyle={FONT_BOLD}
                buttonWrapperStyle={styles.buttonWrapper}
                style={styles.button}
                {...identified('sign_in_button')}
              />
            </View>
          </View>
          <View style={styles.metaDataContainer} />
        </SafeAreaView>
      </FastImageBackground>
    </NavigationBackHandler>
  );
}
