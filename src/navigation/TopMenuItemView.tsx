import { Image, LayoutAnimation, Pressable, View } from 'react-native';
import { Colors } from '../foundation/Colors';
import { Features, isFeatureEnabled } from '../foundation/featureToggles';
import type { MenuItem, SubmenuItem } from '../state/menu';
import { Images } from '../ui/Images';
import { TEST_ID } from '../ui/testIds';
import { ZelText } from '../ui/ZelText';
import type { MenuStyles } from './MenuStyles';

type Props = {
  item: MenuItem;
  /** For an item without submenus, the drawer closes. */
  onPress: (hideDrawer: boolean) => void;
  onSubmenuPress: (index: number) => void;
  styles: MenuStyles;
};

const selectedGround = ({ color }: MenuItem) => ({ backgroundColor: color ?? Colors.PRIMARY_300 });

/** A top item of the drawer, over its submenus. */
export function TopMenuItemView({ item, onPress, onSubmenuPress, styles }: Props) {
  const { title, isSelected = false, isExpanded = false, submenus } = item;
  const icon = item.imageUrl ? { uri: item.imageUrl } : item.image;
  const isChosen = isSelected || isExpanded;
  return (
    <>
      <Pressable
        style={[styles.topMenuItemContainer, isSelected && selectedGround(item)]}
        onPress={() => {
          LayoutAnimation.easeInEaseOut();
          onPress(!submenus?.length);
        }}
        accessibilityRole="button"
        accessibilityState={submenus ? { expanded: isExpanded } : { selected: isSelected }}
      >
        {isFeatureEnabled(Features.MENU_ICONS) && (
          <Image source={icon} style={[styles.topMenuIcon, isChosen && styles.topMenuIconSelected]} />
        )}
        <ZelText
          numberOfLines={1}
          adjustsFontSizeToFit
          minimumFontScale={0.8}
          maxFontSizeMultiplier={1.3}
          style={[styles.topMenuText, isSelected && styles.topMenuTextSelected]}
          testID={TEST_ID.TOP_MENU}
        >
          {title}
        </ZelText>
        <Image
          source={Images.icon.universal.chevron}
          style={[
            styles.topMenuItemChevron,
            isExpanded && styles.topMenuItemChevronExpanded,
            !submenus && styles.topMenuItemNavigateArrow,
          ]}
        />
      </Pressable>
      {submenus && (
        <View
          style={[
            styles.subMenuBlock,
            isExpanded && styles.subMenuBlockExpanded,
            isExpanded && { height: submenus.length * styles.subMenuItemContainer.height },
          ]}
          aria-hidden={!isExpanded}
        >
          {submenus.map((submenu, index) => (
            <SubMenuItemView
              key={submenu.identifier}
              submenu={submenu}
              selectedGround={selectedGround(item)}
              onPress={() => onSubmenuPress(index)}
              styles={styles}
            />
          ))}
        </View>
      )}
    </>
  );
}

type SubmenuProps = {
  submenu: SubmenuItem;
  selectedGround: { backgroundColor: string };
  onPress: () => void;
  styles: MenuStyles;
};

const SubMenuItemView = ({ submenu: { title, isSelected }, selectedGround, onPress, styles }: SubmenuProps) => (
  <Pressable
    style={[styles.subMenuItemContainer, isSelected && selectedGround]}
    onPress={onPress}
    accessibilityRole="button"
    accessibilityState={{ selected: isSelected }}
  >
    <ZelText
      numberOfLines={1}
      adjustsFontSizeToFit
      minimumFontScale={0.8}
      style={[styles.subMenuText, isSelected && styles.subMenuTextSelected]}
      testID={TEST_ID.SUB_MENU}
    >
      {title}
    </ZelText>
  </Pressable>
);
