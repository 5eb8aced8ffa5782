import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { AccessibilityInfo } from 'react-native';
import { nativeModules } from '../../../../simulator/nativeModules';
import { prepareScreens } from '../../../../test/screens';
import { Root } from '../../../entry/Root';
import { RealmDatabaseService } from '../../../foundation/storage/database/RealmDatabaseService';
import { AsyncStorageWrapper, STORAGE_KEY } from '../../../foundation/storage/AsyncStorageWrapper';
import type { LeavingSoonAsset } from '../../../host/records/myTv';
import { updateNotification } from '../../../state/leavingSoon';
import { forgetUser, getStore } from '../../../state/store';
import { ContentLeavingNotificationView } from './ContentLeavingNotificationView';
import { isLongView } from './ContentLeavingStyles';

const HOUR = 3_600_000;
const { calls } = prepareScreens();
afterEach(() => {
  nativeModules.RNDeviceConstants.isTablet = false;
});

async function open(hoursLeft: number) {
  RealmDatabaseService.removeAll('LeavingContentNotification');
  const offerEndTime = Date.now() + hoursLeft * HOUR;
  const reminder = { contentId: 'C1', offerEndTime, reminderTime: 0, dismissed: false };
  RealmDatabaseService.insert('LeavingContentNotification', reminder, true);
  const episode = { seriesName: 'Harbour Lights', seasonNumber: null, title: 'Low Water' };
  const asset = { ...reminder, ...episode, leavingSoonText: 'Leaving soon' } as LeavingSoonAsset;
  getStore().dispatch(updateNotification(asset));
  render(<ContentLeavingNotificationView />, { wrapper: Root });
  await act(() => jest.advanceTimersByTimeAsync(400));
}

const toldOfEnd = () => calls.filter(({ method }) => method === 'notificationDismissed').length;

test.each([
  { press: 'Play', option: 'clickToPlay', host: 'playAssetFromNotification', dismissed: true },
  { press: 'Leaving soon', option: 'clickToDetails', host: 'navigateToPdpFromNotification', dismissed: false },
  { press: 'Remind me later', option: 'RemindMeLater', host: undefined, dismissed: false },
  { press: 'No thanks', option: 'NoThanks', host: undefined, dismissed: true },
])('$press', async ({ press, option, host, dismissed }) => {
  await open(30);
  calls.length = 0;
  const button = press === 'Play' ? screen.getByLabelText(press) : screen.getByText(press);
  fireEvent.press(button);
  fireEvent.press(button);
  expect(calls.map(({ method }) => method)).toEqual(host ? ['trackAction', host] : ['trackAction']);
  expect(calls[0]!.args[1]).toContain(option);
  const [reminder] = RealmDatabaseService.query('LeavingContentNotification');
  expect(reminder!.dismissed).toBe(dismissed);
  expect(reminder!.reminderTime > 0).toBe(!dismissed);

  expect(toldOfEnd()).toBe(0);
  await act(() => jest.advanceTimersByTimeAsync(400));
  expect(toldOfEnd()).toBe(1);
  const time = await AsyncStorageWrapper.getItem(STORAGE_KEY.LAST_LEAVING_CONTENT_NOTIFICATION_UNIX_TIME);
  expect(time).toBeGreaterThan(0);
});

test('an episode outside a season has its title alone, and a screen reader tells of it', async () => {
  const announce = jest.spyOn(AccessibilityInfo, 'announceForAccessibilityWithOptions').mockClear();
  await open(30);
  expect(announce.mock.calls).toEqual([['Leaving soon, Harbour Lights, Low Water', { queue: true }]]);
  screen.getByText('Low Water');
});

test('after the last reminder there is none to put it off to; without an episode there is nothing', async () => {
  await open(0.1);
  expect(screen.queryByText('Remind me later')).toBeNull();
  act(() => void getStore().dispatch(updateNotification(null)));
  expect(screen.queryByText('No thanks')).toBeNull();
});

test('the host takes the banner away when its user has signed out, and is not told of one that it took away itself', async () => {
  await open(30);
  calls.length = 0;
  screen.unmount();
  expect(toldOfEnd()).toBe(0);
  await open(30);
  act(() => void getStore().dispatch(forgetUser()));
  expect(toldOfEnd()).toBe(1);
});

test.each([
  [768, false, true, true],
  [600, false, true, false],
  [600, true, true, true],
  [844, true, false, false],
])('%i wide, landscape %p, tablet %p: buttons beside the episode %p', (width, isLandscape, isTablet, isLong) => {
  nativeModules.RNDeviceConstants.isTablet = isTablet;
  expect(isLongView(width, isLandscape)).toBe(isLong);
});
