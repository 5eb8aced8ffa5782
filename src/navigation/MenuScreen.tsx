import { useEffect, useEffectEvent } from 'react';
import { Image, ScrollView, useWindowDimensions, View } from 'react-native';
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
import { getStyles } from './MenuStyles';
import { SettingsContainer } from './SettingsContainer';
import { MenuItemsView } from './MenuItemsView';

/** The drawer that the host shows beside its own screens. */
export function MenuScreen({ queuedDeeplink = false }: AppScreens['MenuScreen']) {
  const dispatch = useDispatch<AppDispatch>();
  const { menus, settings } = useAppSelector((state) => state.menu);
  const arrivingContentBadgeVisible = useAppSelector((state) => state.continueWatching.arrivingContentBadgeVisible);
  const styles = getStyles(useAppSelector((state) => state.screenDimensions.isWidthWide));
  const { height } = useWindowDimensions();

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
            bounces={false}
            showsVerticalScrollIndicator={false}
            style={styles.scrollViewContainer}
            contentContainerStyle={styles.scrollViewContent}
          >
            <MenuItemsView
              data={menus}
              changeSelectedMenuIndex={(...selection) => dispatch(changeSelectedMenuIndex(...selection))}
              changeSelectedSubMenuIndex={(...selection) => dispatch(changeSelectedSubMenuIndex(...selection))}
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
