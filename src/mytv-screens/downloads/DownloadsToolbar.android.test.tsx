import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { Provider } from 'react-redux';
import { keepDownload } from '../../../simulator/downloads';
import { nativeModules } from '../../../simulator/nativeModules';
import { prepareAdapters } from '../../../test/catalogue';
import { fetchAllDownloads } from '../../downloads/DownloadsActions';
import { getStore } from '../../state/store';
import { DownloadsToolbar } from './DownloadsToolbar';

test('a long press offers to delete all downloads: only "Yes" does', async () => {
  await prepareAdapters();
  const download = {
    downloadId: 'D1',
    classification: '',
    availabilityInfo: '',
    channelImageUrlAlt: '',
    landscapeUrl: '',
  };
  keepDownload(download);
  await getStore().dispatch(fetchAllDownloads());
  render(
    <Provider store={getStore()}>
      <DownloadsToolbar deleteMode={false} hasKids={false} />
    </Provider>,
  );
  const answer = async (title: string) => {
    jest.spyOn(nativeModules.RNCustomAlert, 'displayAlert').mockImplementation(({ buttons }, callback) =>
      callback(
        buttons.findIndex((button) => button.title === title),
        false,
      ),
    );
    await act(async () => void fireEvent(screen.getByText('Delete'), 'longPress'));
    return getStore().getState().downloads.assets.length;
  };
  expect(await answer('No, thanks')).toBe(1);
  expect(await answer('Yes')).toBe(0);
});
