import {
  Image,
  LayoutAnimation,
  type LayoutRectangle,
  Pressable,
  type StyleProp,
  type TextStyle,
  View,
} from 'react-native';
import { Colors } from '../ui/Colors';
import { Features, isFeatureEnabled } from '../foundation/documents/featureToggles';
import type { MenuItem } from '../host/records/menu';
import { Images } from '../ui/Images';
import { TEST_ID } from '../ui/testIds';
import { ZelText } from '../ui/ZelText';
import type { MenuStyles } from './MenuStyles';
import { trackMenuSelection } from './NavMenuAnalyticsHelper';

type Selecting = {
  changeSelectedMenuIndex: (menu: MenuItem, index: number, hideDrawer: boolean) => void;
  changeSelectedSubMenuIndex: (menu: MenuItem, menuIndex: number, submenuIndex: number) => void;
  /** Told where the submenus of the open section lie in the list. */
  showSubmenus?: (place: LayoutRectangle) => void;
  styles: MenuStyles;
};

/** The sections of the drawer. */
export const MenuItemsView = ({ data, ...selecting }: { data: readonly MenuItem[] } & Selecting) =>
  data.map((item, index) => (
    <TopMenuItemView
      key={item.identifier}
      data={item}
      index={index}
      isSelected={item.isSelected}
      isExpanded={item.isExpanded}
      {...selecting}
    />
  ));

type Props = Selecting & { data: MenuItem; index: number; isSelected?: boolean; isExpanded?: boolean };

/** A top item of the drawer, over its submenus. */
export function TopMenuItemView({ data, index, isSelected = false, isExpanded = false, styles, ...selecting }: Props) {
  const { title, submenus } = data;
  const icon = data.imageUrl ? { uri: data.imageUrl } : data.image;
  const selectedColor = data.color ?? Colors.PRIMARY_300;

  function selectMenu() {
    LayoutAnimation.easeInEaseOut();
    trackMenuSelection(data);
    trackMenuSelection(data, { recordOrigin: true, checkDestinationIsTrackable: false });
    // With nothing more to choose from, the drawer closes.
    selecting.changeSelectedMenuIndex(data, index, !submenus?.length);
  }

  return (
    <>
      <Pressable
        style={[styles.topMenuItemContainer, isSelected && { backgroundColor: selectedColor }]}
        onPress={selectMenu}
        accessibilityRole="button"
        accessibilityState={submenus ? { expanded: isExpanded } : { selected: isSelected }}
      >
        {isFeatureEnabled(Features.MENU_ICONS) && (
          <Image source={icon} style={[styles.topMenuIcon, (isSelected || isExpanded) && styles.topMenuIconSelected]} />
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
          onLayout={({ nativeEvent }) => isExpanded && selecting.showSubmenus?.(nativeEvent.layout)}
        >
          {submenus.map((submenu, submenuIndex) => (
            <SubMenuItemView
              key={submenu.identifier}
              title={submenu.title}
              selectedColor={selectedColor}
              isSelected={submenu.isSelected}
              isShown={isExpanded}
              onPress={() => selecting.changeSelectedSubMenuIndex(data, index, submenuIndex)}
              styles={styles}
            />
          ))}
        </View>
      )}
    </>
  );
}

type SubmenuProps = {
  title: string | null;
  selectedColor: string;
  isSelected?: boolean;
  /** Without it the ground of the block shows. */
  subMenuBackgroundColor?: string;
  isShown?: boolean;
  onPress: () => void;
  styles: MenuStyles;
};

export const SubMenuItemView = ({
  title,
  selectedColor,
  isSelected = false,
  subMenuBackgroundColor,
  isShown = true,
  onPress,
  styles,
}: SubmenuProps) => (
  <Pressable
    style={[styles.subMenuItemContainer, { backgroundColor: isSelected ? selectedColor : subMenuBackgroundColor }]}
    onPress={onPress}
    // Keyboards pass over it while the section is closed.
    tabIndex={isShown ? 0 : -1}
    accessibilityRole="button"
    accessibilityState={{ selected: isSelected }}
  >
    <Title style={[styles.subMenuText, isSelected && styles.subMenuTextSelected]} testID={TEST_ID.SUB_MENU}>
      {title}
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
