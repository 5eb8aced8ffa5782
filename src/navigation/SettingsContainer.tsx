import { useState } from 'react';
import {
  Image,
  type ImageStyle,
  Pressable,
  type TextStyle,
  View,
  type ViewStyle,
  useWindowDimensions,
} from 'react-native';
import { Colors } from '../ui/Colors';
import { Features, isFeatureEnabled } from '../foundation/documents/featureToggles';
import { OrientationWrapper } from '../host/device';
import type { SettingsItem } from '../host/records/menu';
import type { MenuSettings } from '../state/menu';
import { getLabel } from '../labels/getLabel';
import { MvpdLinkContainer } from '../tv-provider/MvpdLinkContainer';
import { BadgeView } from '../ui/BadgeView';
import { Gradient } from '../ui/Gradient';
import { isLow } from '../ui/isLow';
import { ZelText } from '../ui/ZelText';
import type { MenuStyles } from './MenuStyles';

type Props = {
  settings: MenuSettings;
  onSettingsItemSelected: (item: SettingsItem) => void;
  arrivingContentBadgeVisible: boolean;
  styles: MenuStyles;
};

/** How far large letters enlarge the bar's labels: the small ones then have the usual size. */
const LARGEST_BAR_SCALE = 1.25;
/** The narrowest drawers with room for texts of the usual size: beside My TV, and beside My Account's icon alone. */
const ROOMY_WIDTH = { phone: 298, tablet: 330 };
/** In a narrower one, three entries take two rows; two do so wherever there is no room to spare. */
const NARROW_WIDTH = 255;

/** The bar at the foot of the drawer. */
export function SettingsContainer({ settings, onSettingsItemSelected, arrivingContentBadgeVisible, styles }: Props) {
  const hasLink = isFeatureEnabled(Features.MVPD_ACCOUNT);
  const hasMyTv = !OrientationWrapper.isTablet() && isFeatureEnabled(Features.MY_TV);
  const isCrowded = hasLink && hasMyTv;
  const { height, fontScale } = useWindowDimensions();
  const [width, setWidth] = useState(ROOMY_WIDTH.tablet);
  // Phones held sideways have no height for a second row, nor for larger letters.
  const hasHeight = !isLow(height);
  const largestScale = hasHeight ? LARGEST_BAR_SCALE : 1;
  const space = width / Math.min(fontScale, largestScale);
  const isWide = space >= (hasMyTv ? ROOMY_WIDTH.phone : ROOMY_WIDTH.tablet);
  const isStacked = hasLink && hasHeight && (hasMyTv ? space < NARROW_WIDTH : !isWide);
  // Three entries share a narrow drawer only in small letters.
  const isTight = isCrowded && !isWide && !isStacked;
  const left = {
    containerStyle: styles.bottomBarLeftView,
    iconStyle: !isCrowded && isWide ? styles.bottomBarLeftIcon : styles.bottomBarNoIcon,
    labelStyle: isTight ? styles.bottomBarSmallLabel : styles.bottomBarLeftLabel,
    largestScale,
  };
  const link = {
    ...left,
    ...(isCrowded && { containerStyle: styles.bottomBarNarrowView, labelStyle: styles.bottomBarSmallLabel }),
    ...(isStacked && { containerStyle: styles.bottomBarFullRow }),
  };
  return (
    <View
      style={[styles.bottomBarContainer, isStacked && styles.bottomBarStacked]}
      onLayout={({ nativeEvent }) => setWidth(nativeEvent.layout.width)}
    >
      <Gradient colors={[Colors.CLEAR, Colors.SECONDARY_300]} style={styles.bottomBarShade} pointerEvents="none" />
      {hasLink && <MvpdLinkContainer {...link} testID="mvpd_menu" />}
      {hasMyTv && (
        <SettingsItemView
          {...left}
          settings={settings.mytv}
          badgeStyle={styles.badge}
          showBadge={arrivingContentBadgeVisible}
          testID="settings_menu"
          onSettingsItemSelected={onSettingsItemSelected}
        />
      )}
      <SettingsItemView
        settings={settings.myaccount}
        containerStyle={styles.bottomBarRightView}
        iconStyle={isCrowded ? styles.bottomBarNoIcon : styles.bottomBarRightIcon}
        labelStyle={isTight ? styles.bottomBarSmallLabel : styles.bottomBarRightLabel}
        largestScale={largestScale}
        testID="settings_menu"
        onSettingsItemSelected={onSettingsItemSelected}
      />
    </View>
  );
}

type ItemProps = {
  settings: SettingsItem;
  containerStyle?: ViewStyle;
  iconStyle?: ImageStyle;
  labelStyle?: TextStyle;
  largestScale?: number;
  badgeStyle?: ViewStyle;
  showBadge?: boolean;
  testID?: string;
  onSettingsItemSelected: (item: SettingsItem) => void;
};

/** One entry of the bar. Its label keeps its size and its line: the longer one beside it wraps. */
export const SettingsItemView = ({
  settings,
  showBadge = false,
  largestScale = LARGEST_BAR_SCALE,
  ...props
}: ItemProps) => (
  <Pressable
    style={[props.containerStyle, { flexShrink: 0 }]}
    hitSlop={16}
    onPress={() => props.onSettingsItemSelected(settings)}
    accessibilityRole="button"
    accessibilityLabel={showBadge ? `${settings.title}, ${getLabel('mytv.continue_watching.new_episode')}` : undefined}
  >
    {/* My TV has none: its place stays empty, and the label in line with the titles above. */}
    {isFeatureEnabled(Features.MENU_ICONS) && <Image source={settings.image} style={props.iconStyle} />}
    <ZelText
      numberOfLines={1}
      maxFontSizeMultiplier={largestScale}
      style={[props.labelStyle, { flexShrink: 0 }]}
      testID={props.testID}
    >
      {settings.title}
    </ZelText>
    {showBadge && <BadgeView style={props.badgeStyle} />}
  </Pressable>
);
