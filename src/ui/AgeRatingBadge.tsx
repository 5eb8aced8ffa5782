/*
 * Draws an age rating as text over a round disc, or puts it into words for an element that is read
 * as one with the badge. Both ways pass through isShown, which turns away a missing rating and
 * '--' and can ask the feature switch. A colour listed in the stylesheet document makes the disc
 * opaque here; the colour drawn is the caller's bgColor or a default.
 */
import { View } from 'react-native';
import { Colors } from './Colors';
import { ConfigConstants } from '../foundation/documents/ConfigConstants';
import { getConfigValue } from '../foundation/documents/ConfigService';
import { Features, isFeatureEnabled } from '../foundation/documents/featureToggles';
import { getPropertyFromObject } from '../foundation/objects';
import { getAccessibilityLabel, hasLabel } from '../labels/getLabel';
import { FONT_BOLD } from './fonts';
import { createStyles } from './styles';
import { ZelText } from './ZelText';

type Props = {
  ageRating?: string | null;
  size: number;
  fontSize: number;
  /** Of the disc, unless the stylesheet document lists a colour for the rating. */
  opacity?: number;
  /** Without them the badge stands in the flow. */
  positionStyles?: { bottom: number; right: number } | null;
  /**
   * True lets the feature switch hide the badge. Otherwise a real rating is shown whatever the
   * switch says.
   */
  featureSwitchable?: boolean;
  bgColor?: string | null;
  textColor?: string | null;
};

/**
 * The disc is a layer of its own beside the text, so its opacity doesn't make the rating fainter.
 */
const getStyles = createStyles(
  ({ isIOS }, size: number, fontSize: number, opacity: number, background?: string | null, text?: string | null) => ({
    container: { width: size, height: size, alignItems: 'center', justifyContent: 'center' },
    disc: {
      position: 'absolute',
      width: size,
      height: size,
      borderRadius: size / 2,
      backgroundColor: background ?? Colors.TERTIARY_500,
      opacity,
    },
    text: { paddingBottom: isIOS ? 0.5 : 0, color: text ?? Colors.WHITE, fontFamily: FONT_BOLD, fontSize },
  }),
);

/** What the stylesheet document lists for a rating. */
export const getAgeRatingBadgeColor = (ageRating?: string | null): string | null =>
  getPropertyFromObject(getConfigValue(ConfigConstants.STYLESHEET)?.ageRatingBadgeColors ?? {}, ageRating ?? '') ??
  null;

/**
 * An empty string counts as no rating. The switch is asked last, and only for a switchable badge.
 */
const isShown = (ageRating: string | null | undefined, featureSwitchable: boolean): ageRating is string =>
  Boolean(ageRating) && ageRating !== '--' && (!featureSwitchable || isFeatureEnabled(Features.AGE_RATING_BADGE));

/** The badge in words, for an element that a screen reader takes as one with it. */
export function getSpokenRating(ageRating?: string | null): string | undefined {
  // The switch always counts for the spoken form, whereas a drawn badge follows it only with
  // featureSwitchable.
  if (!isShown(ageRating, true)) return undefined;
  const key = 'accessibility.badge.age_rating';
  // Without a label to put the rating into, the bare rating is spoken.
  return hasLabel(key) ? getAccessibilityLabel(key)?.replace('%1$s', ageRating) : ageRating;
}

export function AgeRatingBadge({
  ageRating,
  size,
  fontSize,
  opacity = 1,
  positionStyles,
  featureSwitchable = false,
  bgColor,
  textColor,
}: Props) {
  if (!isShown(ageRating, featureSwitchable)) return null;
  const styles = getStyles(size, fontSize, getAgeRatingBadgeColor(ageRating) ? 1 : opacity, bgColor, textColor);
  return (
    <View style={[styles.container, positionStyles && { position: 'absolute', ...positionStyles }]}>
      <View style={styles.disc} />
      <ZelText allowFontScaling={false} style={styles.text} testID="ageRating">
        {ageRating}
      </ZelText>
    </View>
  );
}
