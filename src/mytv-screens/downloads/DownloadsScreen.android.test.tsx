import { fireEvent, render, screen } from '@testing-library/react-native';
import { VirtualizedList } from 'react-native';
import { Provider } from 'react-redux';
import { keepDownload } from '../../../simulator/downloads';
import { nativeModules } from '../../../simulator/nativeModules';
import { prepareScreens, user, wait } from '../../../test/screens';
import { Root } from '../../entry/Root';
import type { MyTvAssetRecord } from '../../host/records/myTv';
import { changeUser } from '../../identity/currentUser';
import { fetchContinueWatchingSuccess } from '../../state/continueWatching';
import { getStore } from '../../state/store';
import { OPENING_MS } from '../../ui/openOnce';
import { MyTvScreen } from '../MyTvScreen';

const { calls, callsOf } = prepareScreens();

async function open() {
  keepDownload({
    downloadId: 'D1',
    classification: '',
    availabilityInfo: '',
    channelImageUrlAlt: '',
    landscapeUrl: '',
  });
  render(
    <Provider store={getStore()}>
      <MyTvScreen initialRoute="mytv.downloads" />
    </Provider>,
    { wrapper: Root },
  );
  await wait();
}

test("the host's download manager knows of the tab before that asks for the downloads; the host knows when they stand", async () => {
  await open();
  fireEvent(screen.UNSAFE_getByType(VirtualizedList), 'layout');
  const told = calls.map(({ method }) => method).filter((method) => /^(onDownloads|getAll|onReact)/.test(method));
  expect(told).toEqual(['onDownloadsRendered', 'getAllDownloads', 'onReactNativeLayout']);
});

test('a press on the texts opens the page of a download, and of an item of the lists', async () => {
  const film = { identifier: 'F1', title: 'Film', isAvailable: true } as MyTvAssetRecord;
  getStore().dispatch(fetchContinueWatchingSuccess([film]));
  await open();
  await user.press(screen.getByTestId('my_downloads_cell_title'));
  fireEvent.press(screen.getByText('Continue Watching'));
  await wait(OPENING_MS);
  await user.press(screen.getByText('Film'));
  expect(callsOf('startActivity')).toMatchObject([
    ['pdp', 'MyTvScreen', { downloadId: 'D1' }],
    ['pdp', 'MyTvScreen', { identifier: 'F1' }],
  ]);
});

test('the lists are as wide as the room that a turned phone has for them', async () => {
  await open();
  const layout = { width: 800, height: 360 };
  fireEvent(screen.getByText('Continue Watching'), 'layout', { nativeEvent: { layout } });
  expect(getStore().getState().screenDimensions).toMatchObject({ ...layout, isLandscape: true });
});

test('a long press offers to delete all downloads: only "Yes" does, and only of whoever was asked', async () => {
  await open();
  const answer = async (title: string, meanwhile?: () => void) => {
    jest.spyOn(nativeModules.RNCustomAlert, 'displayAlert').mockImplementation(({ buttons }, callback) => {
      meanwhile?.();
      callback(
        buttons.findIndex((button) => button.title === title),
        false,
      );
    });
    fireEvent(screen.getByText('Delete'), 'longPress');
    await wait();
    return getStore().getState().downloads.assets.length;
  };
  expect(await answer('No, thanks')).toBe(1);
  expect(await answer('Yes', changeUser)).toBe(1);
  expect(await answer('Yes')).toBe(0);
});
