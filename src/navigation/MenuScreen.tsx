import { useEffect, useEffectEvent, useRef } from 'react';
import { Image, type LayoutRectangle, ScrollView, useWindowDimensions, View } from 'react-native';
import { SafeAreaView } from 'react-native-safe-area-context';
import { useDispatch } from 'react-redux';
import { Colors } from '../ui/Colors';
import { inBackground } from '../foundation/logObject';
import type { AppScreens } from '../host/appContract';
import { OrientationWrapper } from '../host/device';
import { isAndroid } from '../host/platform';
import { type AppDispatch, useAppSelector } from '../state/store';
import { Images } from '../ui/Images';
import { openOnce } from '../ui/openOnce';
import { TEST_ID } from '../ui/testIds';
import { changeSelectedMenuIndex, changeSelectedSubMenuIndex, fetchMenu, selectSettingsItem } from './MenuActions';
import { getStyles, SHADE } from './MenuStyles';
import { SettingsContainer } from './SettingsContainer';
import { MenuItemsView } from './MenuItemsView';

/** The drawer that the host shows beside its own screens. */
export function MenuScreen({ queuedDeeplink = false }: AppScreens['MenuScreen']) {
  const dispatch = useDispatch<AppDispatch>();
  const { menus, settings } = useAppSelector((state) => state.menu);
  const arrivingContentBadgeVisible = useAppSelector((state) => state.continueWatching.arrivingContentBadgeVisible);
  const styles = getStyles(useAppSelector((state) => state.screenDimensions.isWidthWide));
  const { height } = useWindowDimensions();
  const list = useRef<ScrollView>(null);
  /** What of the list is in sight. */
  const sight = useRef({ top: 0, height: 0 });

  /** Scrolls as far as needed, and keeps the section's own row in sight. */
  function showSubmenus({ y, height }: LayoutRectangle) {
    const { top, height: room } = sight.current;
    if (room === 0) return;
    const furthest = y - styles.topMenuItemContainer.height;
    const next = Math.min(furthest, Math.max(top, y + height + SHADE - room));
    if (next !== top) list.current?.scrollTo({ y: next });
  }

  const loadMenu = useEffectEvent(() => {
    // On iOS the link that is waiting loads the menu, and selects in it.
    if (isAndroid() || !queuedDeeplink) inBackground(dispatch(fetchMenu(true, undefined, true)), 'menu');
  });
  useEffect(() => loadMenu(), []);

  if (!menus || !settings) return <View style={styles.drawerLayoutContainer} />;
  // The host of Android phones lets the drawer grow beyond the window.
  const maxHeight = isAndroid() && !OrientationWrapper.isTablet() ? height : undefined;
  return (
    <View style={[styles.drawerLayoutContainer, { maxHeight }]}>
      <SafeAreaView style={styles.safeAreaView}>
        <View style={styles.drawerLayout}>
          <View style={styles.logoContainer}>
            <Image source={Images.logo.menu} style={styles.logo} tintColor={Colors.NEUTRAL} testID={TEST_ID.NAV_LOGO} />
          </View>
          <ScrollView
            ref={list}
            onLayout={({ nativeEvent }) => (sight.current.height = nativeEvent.layout.height)}
            onScroll={({ nativeEvent }) => (sight.current.top = nativeEvent.contentOffset.y)}
            scrollEventThrottle={50}
            bounces={false}
            showsVerticalScrollIndicator={false}
            style={styles.scrollViewContainer}
            contentContainerStyle={styles.scrollViewContent}
          >
            <MenuItemsView
              data={menus}
              changeSelectedMenuIndex={(...selection) => dispatch(changeSelectedMenuIndex(...selection))}
              changeSelectedSubMenuIndex={(...selection) => dispatch(changeSelectedSubMenuIndex(...selection))}
              showSubmenus={showSubmenus}
              styles={styles}
            />
          </ScrollView>
          <SettingsContainer
            settings={settings}
            onSettingsItemSelected={(item) => openOnce(() => dispatch(selectSettingsItem(item)))}
            arrivingContentBadgeVisible={arrivingContentBadgeVisible}
            styles={styles}
          />
        </View>
      </SafeAreaView>
    </View>
  );
}
