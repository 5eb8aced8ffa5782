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
import { ZelText } from '../ui/ZelText';
import type { MenuStyles } from './MenuStyles';

type Props = {
  settings: MenuSettings;
  onSettingsItemSelected: (item: SettingsItem) => void;
  arrivingContentBadgeVisible: boolean;
  styles: MenuStyles;
};

const LARGEST_BAR_SCALE = 1.2;
/** The narrowest device whose drawer has room for My TV's empty place, with texts of the usual size. */
const ROOMY_WIDTH = 350;

/** The bar at the foot of the drawer. */
export function SettingsContainer({ settings, onSettingsItemSelected, arrivingContentBadgeVisible, styles }: Props) {
  const hasLink = isFeatureEnabled(Features.MVPD_ACCOUNT);
  const hasMyTv = !OrientationWrapper.isTablet() && isFeatureEnabled(Features.MY_TV);
  const isCrowded = hasLink && hasMyTv;
  const { width, height, fontScale } = useWindowDimensions();
  // Held sideways, a phone has no wider drawer.
  const isWide = Math.min(width, height) / Math.min(fontScale, LARGEST_BAR_SCALE) >= ROOMY_WIDTH;
  // Three entries share a narrow drawer only in small letters.
  const isTight = isCrowded && !isWide;
  const left = {
    containerStyle: styles.bottomBarLeftView,
    iconStyle: !isCrowded && isWide ? styles.bottomBarLeftIcon : styles.bottomBarNoIcon,
    labelStyle: isTight ? styles.bottomBarSmallLabel : styles.bottomBarLeftLabel,
  };
  const narrow = { containerStyle: styles.bottomBarNarrowView, labelStyle: styles.bottomBarSmallLabel };
  return (
    <View style={styles.bottomBarContainer}>
      <Gradient colors={[Colors.CLEAR, Colors.SECONDARY_300]} style={styles.bottomBarShade} pointerEvents="none" />
      {hasLink && <MvpdLinkContainer {...left} {...(isCrowded && narrow)} testID="mvpd_menu" />}
      {hasMyTv && (
        <SettingsItemView
          {...left}
          item={settings.mytv}
          onPress={onSettingsItemSelected}
          badgeStyle={arrivingContentBadgeVisible && styles.badge}
        />
      )}
      <SettingsItemView
        item={settings.myaccount}
        onPress={onSettingsItemSelected}
        containerStyle={styles.bottomBarRightView}
        iconStyle={isCrowded ? styles.bottomBarNoIcon : styles.bottomBarRightIcon}
        labelStyle={isTight ? styles.bottomBarSmallLabel : styles.bottomBarRightLabel}
      />
    </View>
  );
}

type ItemProps = {
  item: SettingsItem;
  onPress: (item: SettingsItem) => void;
  containerStyle: ViewStyle;
  iconStyle: ImageStyle;
  labelStyle: TextStyle;
  /** Without it there is no badge. */
  badgeStyle?: ViewStyle | false;
};

const SettingsItemView = ({ item, onPress, containerStyle, iconStyle, labelStyle, badgeStyle }: ItemProps) => (
  <Pressable
    style={[containerStyle, { flexShrink: 0 }]}
    hitSlop={16}
    onPress={() => onPress(item)}
    accessibilityRole="button"
    accessibilityLabel={badgeStyle ? `${item.title}, ${getLabel('mytv.continue_watching.new_episode')}` : undefined}
  >
    {/* My TV has none: its place stays empty, and the label in line with the titles above. */}
    {isFeatureEnabled(Features.MENU_ICONS) && <Image source={item.image} style={iconStyle} />}
    <ZelText
      numberOfLines={1}
      adjustsFontSizeToFit
      maxFontSizeMultiplier={LARGEST_BAR_SCALE}
      style={labelStyle}
      testID="settings_menu"
    >
      {item.title}
    </ZelText>
    {badgeStyle && <BadgeView style={badgeStyle} />}
  </Pressable>
);
