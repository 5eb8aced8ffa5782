import { memo } from 'react';
import { Image, View } from 'react-native';
import { trackLinkClick } from '../commerce/tracking/InAppPurchaseTrackingUtil';
import { getLabel, getLabelOr, hasLabel } from '../labels/getLabel';
import type { PromotionPassRecord } from '../state/promotions';
import { Colors } from '../ui/Colors';
import { FONT_BOLD } from '../ui/fonts';
import { Images } from '../ui/Images';
import { createStyles } from '../ui/styles';
import { ZelButton } from '../ui/ZelButton';
import { ZelText } from '../ui/ZelText';
import { getCardStyle, getLargestScale } from './getCardStyle';

type Props = { isLandscape: boolean; screenWidth: number; pass?: PromotionPassRecord; onPress?: () => void };

/** How high the card is, beside its width. */
const CELL_ASPECT_RATIO_TABLET = 0.92;
const CELL_ASPECT_RATIO_PHONE = 0.72;

const getStyles = createStyles(({ isTablet }, isLandscape: boolean, screenWidth: number) => {
  const card = getCardStyle(screenWidth, isLandscape);
  const iconSize = isTablet ? 48 : 40;
  return {
    card: {
      ...card,
      // A phone held sideways has room for a lower card only.
      minHeight:
        isLandscape && !isTablet
          ? undefined
          : card.width * (isTablet ? CELL_ASPECT_RATIO_TABLET : CELL_ASPECT_RATIO_PHONE),
      paddingVertical: isTablet ? 78 : 32,
      justifyContent: 'center',
    },
    icon: { width: iconSize, height: iconSize, resizeMode: 'contain' },
    info: {
      width: 266,
      maxWidth: '100%',
      marginTop: 8,
      marginBottom: isTablet ? 36 : 16,
      color: Colors.WHITE,
      fontSize: isTablet ? 26 : 21,
      textAlign: 'center',
    },
    bold: { fontFamily: FONT_BOLD },
    button: { width: 220, borderRadius: 8, backgroundColor: Colors.PRIMARY_300 },
  };
});

/** Advertises the add-on among the passes. */
export const KavorPassItem = memo(function KavorPassItem({ isLandscape, screenWidth, pass, onPress }: Props) {
  const styles = getStyles(isLandscape, screenWidth);
  function press() {
    trackLinkClick('learn-more-hd-upsell', pass?.category, 'my-account', pass);
    onPress?.();
  }
  return (
    <View style={styles.card}>
      <Image source={Images.icon.universal.kavor} style={styles.icon} />
      <ZelText style={styles.info} maxFontSizeMultiplier={getLargestScale(isLandscape)}>
        {hasLabel('iap.kavor.info.start') ? (
          <>
            {`${getLabel('iap.kavor.info.start')} `}
            <ZelText style={styles.bold}>{getLabel('iap.kavor.info.hd')}</ZelText>
            {` ${getLabel('iap.kavor.info.and')} `}
            <ZelText style={styles.bold}>{getLabel('iap.kavor.info.surround')}</ZelText>
          </>
        ) : (
          getLabel('apple_pass.tagline.ft.new_to_kavor')
        )}
      </ZelText>
      <ZelButton
        enabled
        message={getLabelOr('iap.kavor.button', 'myaccount.more_info_header')}
        onPress={press}
        fontStyle={FONT_BOLD}
        style={styles.button}
      />
    </View>
  );
});
