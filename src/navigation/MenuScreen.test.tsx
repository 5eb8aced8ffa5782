import { act, fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import { simulateDevice } from '../../test/device';
import { JSDispatcherModule } from '../bridge/JSDispatcherModule';
import { Root } from '../entry/Root';
import { AsyncStorageWrapper, STORAGE_KEY } from '../foundation/storage/AsyncStorageWrapper';
import { initialise } from '../startup/StartupService';
import { setArrivingContentBadgeVisibility } from '../state/continueWatching';
import { selectKidsMenu } from '../state/menu';
import { getStore } from '../state/store';
import { MenuScreen } from './MenuScreen';

const device = simulateDevice();
const selections = () =>
  device.callsOf('RNMenuCommunicator.onMenuItemSelected') as [{ alias: string; submenu: object }][];
const clicks = () => device.callsOf('RNAnalytics.trackAction').map(([, , variables]) => variables);

async function open(queuedDeeplink?: boolean) {
  render(<MenuScreen queuedDeeplink={queuedDeeplink} />, { wrapper: Root });
  await screen.findByText('Movies');
}

beforeEach(async () => {
  await initialise();
});

test('a tap opens a section, another one its submenu; the host hears of each once', async () => {
  await open();
  await waitFor(() => expect(selections()).toHaveLength(2));
  device.calls.length = 0;

  expect(screen.queryByRole('button', { name: 'Collections' })).toBeNull();
  fireEvent.press(screen.getByText('Movies'));
  screen.getByRole('button', { name: 'Movies', expanded: true });
  fireEvent.press(screen.getByRole('button', { name: 'Collections' }));
  screen.getByRole('button', { name: 'Collections', selected: true });

  expect(selections()).toMatchObject([
    [{ alias: 'Movies', submenu: { alias: 'Highlights' }, closeDrawer: false }],
    [{ alias: 'Movies', submenu: { alias: 'Collections' }, closeDrawer: true }],
  ]);
  const linkDetails = (origin: string) => ({ pageType: 'home', linkDetails: `left-nav|${origin}||movies|click` });
  expect(clicks()).toEqual([linkDetails('details'), linkDetails('home')]);

  fireEvent.press(screen.getByText('Sports'));
  fireEvent.press(screen.getByText('Home'));
  expect(clicks().slice(2)).toEqual([{ pageType: 'home', linkDetails: 'left-nav|details||home|click' }]);
  expect(device.callsOf('RNMenuCommunicator.closeNavigationMenu')).toHaveLength(2);
});

test('a drawer that appears keeps what is open, and a tap on an open section leads to its first page', async () => {
  await JSDispatcherModule.handleDeepLink('link', 'talvo://go/query/content_id/salt-and-cedar-sd');
  await JSDispatcherModule.updateSelectedMenuOnDeepLink('menu', { sectionNavigation: 'MOVIES' });
  device.calls.length = 0;
  await open();
  fireEvent.press(await screen.findByRole('button', { name: 'Collections' }));
  screen.unmount();
  await open();
  await act(device.settle);
  expect(selections()).toMatchObject([[{ alias: 'Movies', submenu: { alias: 'Collections' } }]]);
  screen.getByRole('button', { name: 'Collections', selected: true });

  fireEvent.press(screen.getByText('Movies'));
  expect(selections()[1]).toMatchObject([{ alias: 'Movies', submenu: { alias: 'Highlights' } }]);
  screen.getByRole('button', { name: 'Highlights', selected: true });
});

test.each([
  ['a link', () => JSDispatcherModule.handleDeepLink('link', 'talvo://go/query/content_id/salt-and-cedar-sd')],
  [
    'a tap',
    async () => {
      await open();
      fireEvent.press(screen.getByText('Sports'));
      screen.unmount();
    },
  ],
  ["the host's way to the kids section", async () => getStore().dispatch(selectKidsMenu())],
])('a drawer that appears after %s takes nobody home', async (_, leaveHome) => {
  await leaveHome();
  await device.settle();
  device.calls.length = 0;
  await open();
  await act(device.settle);
  expect(selections()).toEqual([]);
});

test('the link that waits on iOS loads the menu itself; the bar opens My Account', async () => {
  device.requests.clear();
  await open(true);
  fireEvent.press(screen.getByText('My Account'));
  expect(device.requests.size).toBe(0);
  expect(device.callsOf('RNMenuCommunicator.onSettingItemSelected')).toMatchObject([[{ identifier: 'my_account' }]]);
});

test('where the home page is switched off, the app begins with the section last shown, and the drawer has no "Home"', async () => {
  device.choose({ features: '-homepagePhone' });
  await AsyncStorageWrapper.setItem(STORAGE_KEY.LAST_SELECTED_MENU_INDEX, 2);
  await initialise();
  expect(selections().at(-1)).toMatchObject([{ alias: 'Sports' }]);
  await open();
  expect(screen.queryByText('Home')).toBeNull();
});

test('a screen reader hears of the dot for new episodes', async () => {
  await open();
  act(() => void getStore().dispatch(setArrivingContentBadgeVisibility(true)));
  screen.getByRole('button', { name: 'My TV, New episode available' });
});
