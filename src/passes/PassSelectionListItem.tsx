import { memo, useRef } from 'react';
import { TouchableOpacity, View } from 'react-native';
import type { CategoryPromotionRecord } from '../state/promotions';
import { Colors } from '../ui/Colors';
import { FastImageBackground, filling } from '../ui/FastImageBackground';
import { FONT_BOLD } from '../ui/fonts';
import { Gradient } from '../ui/Gradient';
import { identified } from '../ui/identified';
import { createStyles } from '../ui/styles';
import { ZelText } from '../ui/ZelText';
import { getCardStyle, getLargestScale } from './getCardStyle';
import { ChannelInformation } from './ChannelInformation';

/** Where a picture stands on the screen. */
export type Frame = Readonly<{ x: number; y: number; width: number; height: number }>;

/** A category as its card shows it, and the details after it. */
export type CardRecord = Pick<
  CategoryPromotionRecord,
  'sectionNavigation' | 'passList' | 'channelLogoUrl' | 'widgetTitle' | 'widgetDescription'
> &
  Readonly<{
    imageUrl: string;
    name: string;
    subText: string | null;
    /** Its place in the list, in which something else comes first. */
    index: number;
  }>;

export const describeCard = (promotion: CategoryPromotionRecord, index: number): CardRecord => ({
  imageUrl: promotion.promoImageUrl,
  index,
  sectionNavigation: promotion.sectionNavigation,
  name: promotion.promotionName,
  subText: promotion.subtitle,
  passList: promotion.passList,
  channelLogoUrl: promotion.channelLogoUrl,
  widgetTitle: promotion.widgetTitle,
  widgetDescription: promotion.widgetDescription,
});

type Props = {
  passData: CardRecord;
  isLandscape: boolean;
  screenWidth: number;
  /** With the place of the picture, from which it goes on to the details. */
  onPress: (passData: CardRecord, index: number, frame?: Frame) => void;
};

const getStyles = createStyles(({ isTablet }, isLandscape: boolean, screenWidth: number) => {
  const card = getCardStyle(screenWidth, isLandscape);
  const minHeight = card.width * (isTablet ? 0.92 : 0.87);
  const isSideways = isLandscape && !isTablet;
  const imageHeight = card.width * 0.5625;
  return {
    card: {
      ...card,
      minHeight: isSideways ? undefined : minHeight,
      flexShrink: 0,
    },
    image: {
      width: card.width,
      // On a phone held sideways it takes what the texts leave.
      ...(isSideways ? { flex: 1 } : { height: imageHeight }),
      borderTopLeftRadius: 20,
      borderTopRightRadius: 20,
      overflow: 'hidden',
    },
    gradient: { position: 'absolute', right: 0, bottom: 0, left: 0, height: 120 },
    channel: {
      position: 'absolute',
      bottom: 5,
      left: 10,
      right: 10,
      // The picture may be too low for the logo above the texts.
      ...(isSideways && { flexDirection: 'row', alignItems: 'center', gap: 10 }),
    },
    channelLogo: { width: 82, height: 28 },
    name: {
      width: 220,
      height: 44,
      marginTop: isTablet ? 115 - (minHeight - imageHeight) * 0.55 : 10,
      alignItems: 'center',
      justifyContent: 'center',
      borderRadius: isTablet ? 8 : 6,
      backgroundColor: Colors.PRIMARY_300,
    },
    nameText: { paddingHorizontal: 8, color: Colors.WHITE, fontFamily: FONT_BOLD, fontSize: 16, textAlign: 'center' },
    subtitle: {
      width: isTablet ? '61%' : '75%',
      marginBottom: isTablet ? 12 : 5,
      paddingVertical: isSideways ? 4 : 10,
      color: Colors.WHITE,
      fontSize: 15,
      lineHeight: 24,
      textAlign: 'center',
    },
  };
});

/** A category of passes on sale. */
export const PassSelectionListItem = memo(function PassSelectionListItem({
  passData,
  isLandscape,
  screenWidth,
  onPress,
}: Props) {
  const picture = useRef<View>(null);
  const styles = getStyles(isLandscape, screenWidth);
  const { sectionNavigation, imageUrl, name, subText, index } = passData;
  const id = (suffix: string) => identified(`${sectionNavigation}_pass_selection_${suffix}`);

  function press() {
    if (!picture.current) return onPress(passData, index);
    picture.current.measureInWindow((x, y, width, height) => onPress(passData, index, { x, y, width, height }));
  }

  return (
    <TouchableOpacity activeOpacity={0.8} style={styles.card} onPress={press} accessibilityRole="button">
      <View ref={picture} collapsable={false} style={styles.image} {...id('image')}>
        <FastImageBackground source={{ uri: imageUrl, cache: 'force-cache' }} style={filling} />
        <Gradient colors={[Colors.TRANSPARENT, Colors.TERTIARY_200]} style={styles.gradient} />
        <ChannelInformation
          channelLogoUrl={passData.channelLogoUrl}
          channelTitle={passData.widgetTitle}
          channelDescription={passData.widgetDescription}
          channelLogoStyle={styles.channelLogo}
          containerStyle={styles.channel}
        />
      </View>
      <View style={styles.name} {...id('button')}>
        <ZelText numberOfLines={1} adjustsFontSizeToFit style={styles.nameText}>
          {name}
        </ZelText>
      </View>
      <ZelText style={styles.subtitle} maxFontSizeMultiplier={getLargestScale(isLandscape)} {...id('subtitle')}>
        {subText}
      </ZelText>
    </TouchableOpacity>
  );
});
