import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { Provider } from 'react-redux';
import { keepDownload } from '../../../simulator/downloads';
import { nativeModules } from '../../../simulator/nativeModules';
import { prepareScreens } from '../../../test/screens';
import { Root } from '../../entry/Root';
import { changeUser } from '../../identity/currentUser';
import { getStore } from '../../state/store';
import { MyTvScreen } from '../MyTvScreen';

const { calls } = prepareScreens();
const settle = () => act(() => jest.advanceTimersByTimeAsync(0));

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
  await settle();
}

test("the host's download manager knows of the tab before that asks for the downloads", async () => {
  await open();
  const told = calls.map(({ method }) => method).filter((method) => /^(onDownloads|getAll)/.test(method));
  expect(told).toEqual(['onDownloadsRendered', 'getAllDownloads']);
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
    await settle();
    return getStore().getState().downloads.assets.length;
  };
  expect(await answer('No, thanks')).toBe(1);
  expect(await answer('Yes', changeUser)).toBe(1);
  expect(await answer('Yes')).toBe(0);
});
