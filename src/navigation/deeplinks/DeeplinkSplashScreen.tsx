import { useEffect, useEffectEvent, useRef } from 'react';
import { Image, StyleSheet, TouchableOpacity, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { useDispatch } from 'react-redux';
import { ConfigConstants } from '../../foundation/documents/ConfigConstants';
import { getConfigValue } from '../../foundation/documents/ConfigService';
import { TerritoryUtils } from '../../foundation/TerritoryUtils';
import { host } from '../../host/host';
import { getLabel } from '../../labels/getLabel';
import { clearDeeplinkData, type DeepLinkPlayoutData, hasArrived } from '../../state/deeplink';
import { getStore, useAppSelector } from '../../state/store';
import { AgeRatingBadge } from '../../ui/AgeRatingBadge';
import { ChannelImage } from '../../ui/ChannelImage';
import { Colors } from '../../ui/Colors';
import { FONT_BOLD } from '../../ui/fonts';
import { identified } from '../../ui/identified';
import { AspectRatios, Images } from '../../ui/Images';
import { ImageWithPlaceholder } from '../../ui/ImageWithPlaceholder';
import { SpinnerAnimationView, SpinnerConstants } from '../../ui/SpinnerAnimationView';
import { createStyles } from '../../ui/styles';
import { ZelText } from '../../ui/ZelText';
import { ZelRating } from './ZelRating';

const getStyles = createStyles(({ isTablet }) => {
  const logoWidth = isTablet ? 260 : 180;
  return {
    screen: { flex: 1, backgroundColor: Colors.GREY_01 },
    spinner: { ...StyleSheet.absoluteFill, alignItems: 'center', justifyContent: 'center' },
    bottom: {
      position: 'absolute',
      bottom: 0,
      left: 0,
      right: 0,
      flexDirection: 'row',
      flexWrap: 'wrap',
      alignItems: 'flex-end',
      justifyContent: 'flex-end',
      gap: 16,
    },
    // On a narrow screen they stand above the logo.
    facts: { flexGrow: 1, flexShrink: 1, flexBasis: 240, gap: 6 },
    row: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 8 },
    title: { flexShrink: 1, color: Colors.WHITE, fontFamily: FONT_BOLD, fontSize: isTablet ? 24 : 18 },
    fact: { color: Colors.WHITE, fontSize: 14 },
    channel: { height: 21, alignSelf: 'flex-start' },
    logo: { width: logoWidth, height: Math.floor(logoWidth / AspectRatios.logo.startup), resizeMode: 'contain' },
    cancel: { position: 'absolute' },
    cross: { width: 40, height: 40 },
  };
});

function Facts({ title, certificate, year, duration, rating, channelImageUrl }: DeepLinkPlayoutData) {
  const styles = getStyles();
  const name = (
    <ZelText style={styles.title} numberOfLines={3}>
      {title}
    </ZelText>
  );
  const colors = { bgColor: Colors.NEUTRAL_TINT_200, textColor: Colors.TERTIARY_500 };
  const badge = <AgeRatingBadge ageRating={certificate} size={16} fontSize={9} {...colors} />;
  return (
    <View style={styles.facts}>
      {channelImageUrl && (
        <ChannelImage imageSource={{ uri: channelImageUrl }} width={300} height={14} style={styles.channel} />
      )}
      {year ? (
        <>
          {name}
          <View style={styles.row}>
            {typeof rating === 'number' && <ZelRating rating={rating} maxRating={5} testID="deeplink-rating" />}
            <ZelText style={styles.fact}>{year}</ZelText>
            <ZelText style={styles.fact}>{duration}</ZelText>
            {badge}
          </View>
        </>
      ) : (
        <View style={[styles.row, { flexWrap: 'nowrap' }]}>
          {name}
          {badge}
        </View>
      )}
    </View>
  );
}

/** What the splash screen tells the host: go on, or don't. */
export const DeeplinkSplashCommunicator = {
  onSuccess: () => host.RNDeeplinkSplashCommunicator.onSuccess(),
  onCancel: (fetchComplete = false) => host.RNDeeplinkSplashCommunicator.onCancel(fetchComplete),
};

/** Shown while the host prepares the playback that a link asked for. */
export function DeeplinkSplashScreen() {
  const styles = getStyles();
  const insets = useSafeAreaInsets();
  const dispatch = useDispatch();
  const { data, fetchComplete } = useAppSelector((state) => state.deeplink);
  const isReady = useAppSelector((state) => hasArrived(state.deeplink));
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  const isCancelled = useRef(false);
  const firstShown = useRef<DeepLinkPlayoutData>(undefined);
  const played = useRef<DeepLinkPlayoutData>(undefined);

  function goOnLater() {
    clearTimeout(timer.current);
    // The picture can appear while the host is still closing the screen.
    if (isCancelled.current || played.current === data) return;
    const patience = getConfigValue(ConfigConstants.DEEPLINK_SPLASH_TIMEOUT) || 4000;
    timer.current = setTimeout(() => {
      played.current = data;
      DeeplinkSplashCommunicator.onSuccess();
    }, patience);
  }

  // The picture may be missing, fail or be late. When it appears in time, the time starts anew.
  const goOnWithoutPicture = useEffectEvent(goOnLater);
  useEffect(() => {
    if (!isReady) return;
    firstShown.current ??= data;
    goOnWithoutPicture();
    return () => clearTimeout(timer.current);
  }, [isReady, data]);

  useEffect(
    () => () => {
      // A newer link may have come while the host was closing the screen.
      if (getStore().getState().deeplink.data === firstShown.current) dispatch(clearDeeplinkData());
    },
    [dispatch],
  );

  function cancel() {
    // Else the title would still begin to play.
    isCancelled.current = true;
    clearTimeout(timer.current);
    DeeplinkSplashCommunicator.onCancel(fetchComplete);
  }

  const { backgroundUrl } = data;
  const margin = (inset: number) => inset + 16;
  return (
    <View style={styles.screen}>
      <ImageWithPlaceholder
        source={{ uri: backgroundUrl }}
        style={StyleSheet.absoluteFill}
        addGradient
        gradientColors={[Colors.TRANSPARENT, Colors.SECONDARY_300]}
        gradientStart={{ x: 0, y: 0.25 }}
        onImageLoaded={backgroundUrl?.startsWith('http') ? goOnLater : undefined}
      />
      <View style={styles.spinner} pointerEvents="none">
        <SpinnerAnimationView width={SpinnerConstants.WIDTH.FULL_SCREEN} layout={null} />
      </View>
      <View
        style={[
          styles.bottom,
          {
            paddingBottom: margin(insets.bottom),
            paddingLeft: margin(insets.left),
            paddingRight: margin(insets.right),
          },
        ]}
      >
        <Facts {...data} />
        <Image
          source={Images.logo.signin}
          style={styles.logo}
          tintColor={TerritoryUtils.select<string>({ DE: Colors.WHITE, default: Colors.PINK })}
        />
      </View>
      <TouchableOpacity
        style={[styles.cancel, { top: margin(insets.top), left: margin(insets.left) }]}
        hitSlop={8}
        onPress={cancel}
        accessibilityRole="button"
        {...identified('deeplink_x_button', getLabel('alert.cancel'))}
      >
        <Image source={Images.icons.cross} style={styles.cross} />
      </TouchableOpacity>
    </View>
  );
}
