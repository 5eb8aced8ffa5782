import { Image, LayoutAnimation, Pressable, type StyleProp, type TextStyle, View } from 'react-native';
import { Colors } from '../ui/Colors';
import { Features, isFeatureEnabled } from '../foundation/documents/featureToggles';
import type { MenuItem, SubmenuItem } from '../host/records/menu';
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
        <Title style={[styles.topMenuText, isSelected && styles.topMenuTextSelected]} testID={TEST_ID.TOP_MENU}>
          {title}
        </Title>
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
              isShown={isExpanded}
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
  isShown: boolean;
  onPress: () => void;
  styles: MenuStyles;
};

const SubMenuItemView = ({ submenu, selectedGround, isShown, onPress, styles }: SubmenuProps) => (
  <Pressable
    style={[styles.subMenuItemContainer, submenu.isSelected && selectedGround]}
    onPress={onPress}
    // Keyboards pass over it while the section is closed.
    tabIndex={isShown ? 0 : -1}
    accessibilityRole="button"
    accessibilityState={{ selected: submenu.isSelected }}
  >
    <Title style={[styles.subMenuText, submenu.isSelected && styles.subMenuTextSelected]} testID={TEST_ID.SUB_MENU}>
      {submenu.title}
    </Title>
  </Pressable>
);

/** A title of more letters is long. */
const LONG_TITLE = 30;

type TitleProps = { children: string | null; style: StyleProp<TextStyle>; testID: string };

/** Rows have fixed heights: a title shrinks to their width. A long one, then too small to read, takes two lines. */
function Title({ children, style, testID }: TitleProps) {
  const isLong = (children?.length ?? 0) > LONG_TITLE;
  return (
    <ZelText
      numberOfLines={isLong ? 2 : 1}
      adjustsFontSizeToFit
      maxFontSizeMultiplier={isLong ? 1.1 : 1.3}
      style={[style, isLong && { fontSize: 16 }]}
      testID={testID}
    >
      {children}
    </ZelText>
  );
}
