import type { ComponentType } from 'react';
import { StyleSheet, View } from 'react-native';
import type { MenuItem } from '../../src/host/records/menu';
import { MenuScreen } from '../../src/navigation/MenuScreen';
import { DeeplinkSplashScreen } from '../../src/navigation/deeplinks/DeeplinkSplashScreen';
import type { DeepLinkPlayoutData } from '../../src/state/deeplink';
import { InProductNotificationModal } from '../../src/notifications/push/InProductNotificationModal';
import { PushOnboardingScreen } from '../../src/notifications/PushOnboardingScreen';
import type { RootState } from '../../src/state/store';
import { paymentMessage } from '../paymentMessage';
import { AwayFromEdges, Sample, Samples } from './Samples';
import { WithState } from './WithState';

const styles = StyleSheet.create({
  row: { flexDirection: 'row', flexWrap: 'wrap', gap: 16 },
  drawer: { width: 300, height: 620 },
});

const Drawer = ({ change }: { change: (state: RootState) => Partial<RootState> }) => (
  <View style={styles.drawer}>
    <AwayFromEdges>
      <WithState change={change}>
        <MenuScreen />
      </WithState>
    </AwayFromEdges>
  </View>
);

const withMenus =
  (change: (item: MenuItem, index: number) => Partial<MenuItem>) =>
  ({ menu }: RootState) => ({
    menu: {
      ...menu,
      menus: menu.menus!.map((item, index) => ({ ...item, isSelected: false, ...change(item, index) })),
    },
  });

const expanded = ({ submenus }: MenuItem, chosen: number): Partial<MenuItem> => ({
  isExpanded: true,
  submenus: submenus?.map((submenu, index) => ({ ...submenu, isSelected: index === chosen })),
});

const LONG = 'Dokumentationen und Unterhaltung für die ganze Familie';

const Menu = () => (
  <Samples>
    <View style={styles.row}>
      <Sample name="New in My TV">
        <Drawer
          change={({ continueWatching }) => ({
            continueWatching: { ...continueWatching, arrivingContentBadgeVisible: true },
          })}
        />
      </Sample>
      <Sample name="Expanded, the second submenu selected">
        <Drawer change={withMenus((item, index) => (index === 1 ? expanded(item, 1) : {}))} />
      </Sample>
      <Sample name="An item's own colour">
        <Drawer change={withMenus((item, index) => (index === 2 ? { color: '#4F3797', ...expanded(item, 0) } : {}))} />
      </Sample>
      <Sample name="Long texts">
        <Drawer
          change={withMenus((item) => ({
            title: LONG,
            submenus: item.submenus?.map((submenu) => ({ ...submenu, title: LONG })),
            isExpanded: item.alias === 'Movies',
          }))}
        />
      </Sample>
      <Sample name="Before the menu is there">
        <Drawer change={({ menu }) => ({ menu: { ...menu, menus: null } })} />
      </Sample>
    </View>
  </Samples>
);

const picture = (name: string) => `${location.origin}/images/${name}`;

const SplashOf = ({ data }: { data: DeepLinkPlayoutData }) => (
  <WithState change={() => ({ deeplink: { data, fetchComplete: true } })}>
    <DeeplinkSplashScreen />
  </WithState>
);
const film: DeepLinkPlayoutData = {
  title: 'Eleven Minutes Late',
  certificate: '15',
  year: '2019',
  duration: '1 hour 34 minutes',
  rating: 3.5,
  backgroundUrl: picture('eleven-minutes-late/landscape/1600/900'),
};

export const navigation: Record<string, ComponentType> = {
  Menu,
  'Push pre-prompt': PushOnboardingScreen,
  'Payment notice': () => <InProductNotificationModal {...paymentMessage} />,
  'Payment notice, long': () => (
    <InProductNotificationModal
      {...paymentMessage}
      notification={{ ...paymentMessage.notification, ipnMessageBody: { short: `${LONG}. `.repeat(6) } }}
    />
  ),
  'Link splash': () => <SplashOf data={film} />,
  'Link splash, episode': () => <SplashOf data={{ title: `The Glass Valley S1, ${LONG}`, certificate: 'PG' }} />,
};
