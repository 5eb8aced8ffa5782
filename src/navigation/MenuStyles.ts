import type { ImageStyle, TextStyle, ViewStyle } from 'react-native';
import { isIOS } from '../host/platform';
import { Colors } from '../ui/Colors';
import { TerritoryUtils } from '../foundation/TerritoryUtils';
import { FONT_LIGHT, FONT_REGULAR } from '../ui/fonts';
import { createStyles } from '../ui/styles';

/** Selected rows are inset by this much, on grounds with round corners. Their texts stay in line with the others. */
const INSET = 8;
const RADIUS = 8;
const LOGO_AREA = 110;
/** Of a closed section's submenus. */
const HIDDEN_ITEM_HEIGHT = 1;
/** The height of the shade above the bar at the foot, under which the list runs. */
export const SHADE = 24;

/** What differs by country: Germany's logo has another size on wide screens. */
export const computeTheme = (isWidthWide: boolean) => ({
  drawerBackground: Colors.SECONDARY_300,
  text: Colors.WHITE,
  subMenuText: Colors.SOLID_WHITE,
  selectedSubMenuText: Colors.NEUTRAL,
  selectedTopMenuText: Colors.NEUTRAL,
  logo: TerritoryUtils.select({
    default: { width: 129, height: 30 },
    DE: isWidthWide ? { width: 125, height: 29 } : { width: 117, height: 27 },
  }),
});

/** The drawer's styles, for one kind of screen. */
export function menuStyleValues(isWidthWide: boolean) {
  const theme = computeTheme(isWidthWide);
  const ground = { flex: 1, backgroundColor: theme.drawerBackground };
  const label: TextStyle = { flexShrink: 1, color: theme.text, fontFamily: FONT_REGULAR, fontSize: 16 };
  // The badge stands beside the label, within the entry.
  // Higher only for a text of three lines.
  const bottomBarView = { flexDirection: 'row', alignItems: 'center', minHeight: 28, flexShrink: 1 } as const;
  return {
    drawerLayoutContainer: ground,
    safeAreaView: ground,
    drawerLayout: ground,
    logoContainer: {
      position: 'absolute',
      top: 0,
      width: '100%',
      height: LOGO_AREA,
      alignItems: 'center',
      justifyContent: 'center',
    },
    logo: { marginTop: isIOS() ? 20 : 0, ...theme.logo, resizeMode: 'contain' },
    scrollViewContainer: { marginTop: isIOS() ? 92 : 96, marginBottom: 50 },
    /** So that the last item can be scrolled out from under the bar, also one of two rows, and its shade. */
    scrollViewContent: { paddingBottom: 50 + SHADE },

    topMenuItemContainer: {
      flexDirection: 'row',
      alignItems: 'center',
      height: 45,
      marginHorizontal: INSET,
      paddingHorizontal: 20 - INSET,
      borderRadius: RADIUS,
    },
    topMenuIcon: { width: 24, height: 24, marginRight: 10, resizeMode: 'contain', opacity: 0.7 },
    topMenuIconSelected: { opacity: 1 },
    topMenuText: {
      flex: 1,
      color: theme.text,
      fontFamily: FONT_LIGHT,
      fontSize: isIOS() ? 24.5 : 24,
    },
    topMenuTextSelected: { color: theme.selectedTopMenuText },
    topMenuItemChevron: { marginLeft: 10 },
    topMenuItemChevronExpanded: { opacity: 0.6, transform: [{ rotate: '180deg' }] },
    topMenuItemNavigateArrow: { transform: [{ rotate: '270deg' }] },

    subMenuBlock: { height: HIDDEN_ITEM_HEIGHT, marginHorizontal: INSET, borderRadius: RADIUS, overflow: 'hidden' },
    subMenuBlockExpanded: { backgroundColor: Colors.SECONDARY_200 },
    subMenuItemContainer: {
      height: isIOS() ? 40 : 45,
      justifyContent: 'center',
      paddingLeft: 40 - INSET,
      paddingRight: 20 - INSET,
      borderRadius: RADIUS,
    },
    subMenuText: { color: theme.subMenuText, fontFamily: FONT_REGULAR, fontSize: 16 },
    subMenuTextSelected: { color: theme.selectedSubMenuText },

    bottomBarContainer: {
      position: 'absolute',
      bottom: 0,
      width: '100%',
      height: 60,
      paddingHorizontal: 20,
      flexDirection: 'row',
      alignItems: 'center',
      justifyContent: 'space-between',
      backgroundColor: Colors.SECONDARY_300,
    },
    bottomBarStacked: { height: 100, flexWrap: 'wrap', alignContent: 'center', rowGap: 8 },
    bottomBarFullRow: { ...bottomBarView, width: '100%' },
    bottomBarShade: { position: 'absolute', top: -SHADE, left: 0, right: 0, height: SHADE },
    bottomBarLeftView: { ...bottomBarView, paddingRight: 24 },
    // The label stands in line with the titles above.
    bottomBarLeftIcon: { width: 20, height: 20, marginLeft: 4, marginRight: 10 },
    /** Three entries have no room for icons, nor for the longest of their texts in full size. */
    bottomBarNoIcon: { width: 0, height: 0 },
    /** Its text takes two lines rather than run into the next. */
    bottomBarNarrowView: { ...bottomBarView, maxWidth: 130, paddingRight: 10 },
    bottomBarSmallLabel: { ...label, fontSize: 13 },
    bottomBarLeftLabel: label,
    bottomBarRightView: { ...bottomBarView, marginLeft: 'auto' },
    bottomBarRightIcon: { width: 26, height: 26, marginRight: 10, resizeMode: 'contain' },
    bottomBarRightLabel: label,
    badge: { position: 'absolute', right: 6, bottom: 8 },
  } satisfies Record<string, ViewStyle | TextStyle | ImageStyle>;
}

export const getStyles = createStyles((_, isWidthWide: boolean) => menuStyleValues(isWidthWide));

export type MenuStyles = ReturnType<typeof getStyles>;
