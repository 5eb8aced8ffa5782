import { type RouteProp, useNavigation, useRoute } from '@react-navigation/native';
import { useEffect, useState } from 'react';
import { Animated, useAnimatedValue, useWindowDimensions, View, type ViewStyle } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { PageName, trackNextClickAction } from '../commerce/tracking/SignUpTrackingUtil';
import { navigateTo, type Navigation } from '../navigation/navigateTo';
import type { PromotionPassRecord } from '../state/promotions';
import type { SelectedProductRecord } from '../state/storeKit';
import { useAppSelector } from '../state/store';
import { Colors } from '../ui/Colors';
import { FastImageBackground, filling } from '../ui/FastImageBackground';
import { LARGEST_TEXT_SCALE } from '../ui/fonts';
import { Gradient } from '../ui/Gradient';
import { createStyles } from '../ui/styles';
import { ChannelInformation } from './ChannelInformation';
import { PassDetailsCloseButton } from './PassDetailsCloseButton';
import type { CardRecord, Frame } from './PassSelectionListItem';
import { CARD_WIDTH, SinglePass } from './SinglePass';

const FLIGHT_DURATION = 300;
const FADE_IN_DURATION = 600;
const TRANSITION_IN_DELAY = 300;
const FADE_OUT_DURATION = 400;
const TRANSITION_OUT_DELAY = 100;
const HEADER_IMAGE_ASPECT_RATIO = 0.5625;

type Parameters = {
  /** The category's card, and those of its passes to show. */
  item: CardRecord;
  passes: readonly PromotionPassRecord[];
  /** Where its picture stood in the list. */
  frame?: Frame;
};

/** The least room beside a card in which a word of the channel's texts isn't broken, in letters of the usual size. */
const CHANNEL_WIDTH = 90;

const getStyles = createStyles(
  (_, width: number, headerHeight: number, notch: number, isLandscape: boolean, textScale: number) => ({
    screen: { flex: 1, backgroundColor: Colors.SECONDARY_200 },
    page: { ...filling, backgroundColor: Colors.SECONDARY_200 },
    header: { position: 'absolute', top: 0, left: 0, width, height: headerHeight },
    channel: {
      position: 'absolute',
      right: isLandscape ? width / 2 + CARD_WIDTH / 2 + 10 : 26 + notch,
      bottom: 16,
      left: (isLandscape ? 10 : 26) + notch,
      display: isLandscape && (width - CARD_WIDTH) / 2 - 20 - notch < CHANNEL_WIDTH * textScale ? 'none' : 'flex',
    },
    // A phone held sideways has no room for them below the picture.
    cards: { flexGrow: 1, alignItems: 'center', paddingTop: isLandscape ? 15 : headerHeight + 15 },
    card: { marginBottom: 24 },
  }),
);

/** The transformation that puts a picture from its own place on the screen into another. */
function getFlight(from: Frame, to: Frame) {
  return {
    translateX: from.x + from.width / 2 - (to.x + to.width / 2),
    translateY: from.y + from.height / 2 - (to.y + to.height / 2),
    scale: from.width / to.width,
  };
}

const pictureOf = ({ imageUrl }: CardRecord) => ({ uri: imageUrl, cache: 'force-cache' }) as const;
const channelLogo = { width: 60, height: 19 };

/** The picture of the category, with its channel. */
const PassDetailsHeader = ({ item, channelStyle }: { item: CardRecord; channelStyle: ViewStyle }) => (
  <>
    <FastImageBackground source={pictureOf(item)} style={filling} />
    <Gradient colors={[Colors.TRANSPARENT, Colors.SECONDARY_200]} style={filling} />
    <ChannelInformation
      channelLogoUrl={item.channelLogoUrl}
      channelTitle={item.widgetTitle}
      channelDescription={item.widgetDescription}
      channelLogoStyle={channelLogo}
      containerStyle={channelStyle}
    />
  </>
);

/** The passes of one category, on phones. The picture of its card flies into the header, and the page fades in over it. */
export function PassDetailsScreen() {
  const navigation = useNavigation<Navigation>();
  const { item, passes, frame } = useRoute<RouteProp<{ PassDetails: Parameters }>>().params;
  const hasAccount = useAppSelector((state) => state.signUpStatus.success);
  const { width, height, fontScale } = useWindowDimensions();
  const headerHeight = Math.min(width * HEADER_IMAGE_ASPECT_RATIO, height * 0.6);
  const { left, right } = useSafeAreaInsets();
  const isLandscape = width > height;
  const styles = getStyles(
    width,
    headerHeight,
    Math.max(left, right),
    isLandscape,
    Math.min(fontScale, LARGEST_TEXT_SCALE),
  );
  const opacity = useAnimatedValue(0);
  const flight = useAnimatedValue(frame ? 0 : 1);
  const scrollY = useAnimatedValue(0);
  const [start] = useState(() => frame && getFlight(frame, { x: 0, y: 0, width, height: headerHeight }));

  useEffect(() => {
    Animated.parallel([
      Animated.timing(flight, { toValue: 1, duration: FLIGHT_DURATION, useNativeDriver: true }),
      Animated.timing(opacity, {
        toValue: 1,
        duration: FADE_IN_DURATION,
        delay: TRANSITION_IN_DELAY,
        useNativeDriver: true,
      }),
    ]).start();
  }, [flight, opacity]);

  function navigateBack() {
    const [duration, delay] = [FADE_OUT_DURATION, TRANSITION_OUT_DELAY];
    Animated.timing(opacity, { toValue: 0, duration, delay, useNativeDriver: true }).start();
    navigation.goBack();
  }

  function onPurchasePressed(product: SelectedProductRecord) {
    // With an account, the screen below buys what was selected.
    if (hasAccount) return navigateBack();
    trackNextClickAction(PageName.PassDetailsScreen, product.buttonText?.toLowerCase(), product);
    navigateTo(navigation, 'CreateAccount');
  }

  const from = (value: number, end: number) => flight.interpolate({ inputRange: [0, 1], outputRange: [value, end] });
  return (
    <View style={styles.screen}>
      {start && (
        <Animated.Image
          source={pictureOf(item)}
          style={[
            styles.header,
            {
              transform: [
                { translateX: from(start.translateX, 0) },
                { translateY: from(start.translateY, 0) },
                { scale: from(start.scale, 1) },
              ],
            },
          ]}
        />
      )}
      <Animated.View style={[styles.page, { opacity }]}>
        <Animated.View
          style={[
            styles.header,
            {
              opacity: scrollY.interpolate({
                inputRange: [0, headerHeight],
                outputRange: [1, 0],
                extrapolate: 'clamp',
              }),
            },
          ]}
        >
          <PassDetailsHeader item={item} channelStyle={styles.channel} />
        </Animated.View>
        {/* The cards slide over the picture. */}
        <Animated.ScrollView
          contentContainerStyle={styles.cards}
          showsVerticalScrollIndicator={false}
          scrollEventThrottle={10}
          onScroll={Animated.event([{ nativeEvent: { contentOffset: { y: scrollY } } }], { useNativeDriver: true })}
        >
          {passes.map((pass) => (
            <SinglePass
              key={pass.id}
              passData={pass}
              isPortrait={!isLandscape}
              onPurchasePressed={onPurchasePressed}
              style={styles.card}
            />
          ))}
        </Animated.ScrollView>
        <PassDetailsCloseButton onPress={navigateBack} windowWidth={width} />
      </Animated.View>
    </View>
  );
}
