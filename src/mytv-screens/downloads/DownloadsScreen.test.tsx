import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { AccessibilityInfo, Alert, DeviceEventEmitter } from 'react-native';
import { keepDownload } from '../../../simulator/downloads';
import { nativeModules } from '../../../simulator/nativeModules';
import { clearStorage } from '../../../simulator/storage';
import { prepareScreens, user, wait } from '../../../test/screens';
import { fetchAllDownloads } from '../../downloads/DownloadsActions';
import { Root } from '../../entry/Root';
import type { HostDownload } from '../../host/contract';
import { addBookmarkToDownload } from '../../state/downloads';
import { getStore, resetStore } from '../../state/store';
import { OPENING_MS } from '../../ui/openOnce';
import { DownloadsCell } from './DownloadsCell';
import { DownloadsScreen } from './DownloadsScreen';

const { calls } = prepareScreens();
beforeEach(() => {
  clearStorage();
  resetStore();
});

const download = (title: string, fields: Partial<HostDownload> = {}): HostDownload => ({
  downloadId: title,
  contentId: title,
  title,
  status: 'COMPLETED',
  classification: 'ENTERTAINMENT',
  availabilityInfo: 'Expires tomorrow',
  channelImageUrlAlt: '',
  landscapeUrl: '',
  ...fields,
});

/** The orders that the host got, with their download. */
const orders = () =>
  calls.filter(({ method }) => method.endsWith('Download')).map(({ method, args }) => [method, ...args].join(' '));
const picture = (title: string) => screen.getByLabelText(new RegExp(`, ${title}$`));
const tap = (title: string) => fireEvent.press(picture(title));

async function open(...downloads: HostDownload[]) {
  downloads.forEach(keepDownload);
  render(<DownloadsScreen />, { wrapper: Root });
  await wait();
  calls.length = 0;
}

test.each(['phone', 'tablet'])('on a %s with 200 downloads, a step forward of one draws one row', async (device) => {
  nativeModules.RNDeviceConstants.isTablet = device === 'tablet';
  const drawCell = jest.spyOn(DownloadsCell as unknown as { type: () => null }, 'type');
  const { default: Row } = jest.requireActual<{ default: { prototype: { render(): unknown } } }>(
    '@react-native/virtualized-lists/Lists/VirtualizedListCellRenderer',
  );
  const drawRow = jest.spyOn(Row.prototype, 'render');
  await open(...Array.from({ length: 200 }, (_, index) => download(`Title ${index}`, { startTime: -index })));
  drawCell.mockClear();
  drawRow.mockClear();
  for (let progress = 1; progress <= 5; progress++) {
    act(() => DeviceEventEmitter.emit('downloadUpdate', { downloadId: 'Title 3', status: 'DOWNLOADING', progress }));
  }
  screen.getByText('Downloading 5%');
  expect(drawCell).toHaveBeenCalledTimes(5);
  expect(drawRow).toHaveBeenCalledTimes(5);
  nativeModules.RNDeviceConstants.isTablet = false;
});

test('a tap on the picture does what the state asks for, once until the host has answered', async () => {
  await open(
    download('Seen', { startTime: 2 }),
    download('Running', { status: 'DOWNLOADING' }),
    download('Stopped', { status: 'PAUSED' }),
    download('Broken', { status: 'BOOKING_FAILED' }),
  );
  act(() => void getStore().dispatch(addBookmarkToDownload('Seen', 90)));
  expect(screen.queryByText(/undefined|null/)).toBeNull();
  for (const title of ['Seen', 'Running', 'Running', 'Stopped', 'Broken']) tap(title);
  expect(orders()).toEqual([
    'playDownload Seen 90',
    'pauseDownload Running',
    'resumeDownload Stopped',
    'retryDownload Broken',
  ]);
  await wait();
  screen.getByText('Paused ');
  tap('Running');
  expect(orders().at(-1)).toBe('resumeDownload Running');
  await wait();
});

test('a tap on a film that was watched into its credits starts it anew', async () => {
  await open(download('Seen', { classification: 'MOVIES', startOfCredits: 5400 }));
  act(() => void getStore().dispatch(addBookmarkToDownload('Seen', 5500)));
  tap('Seen');
  expect(orders()).toEqual(['playDownload Seen 0']);
});

test('a host that never answers an order locks a download for ten seconds only', async () => {
  await open(download('Running', { status: 'DOWNLOADING' }));
  const pause = jest.spyOn(nativeModules.RNDownloads, 'pauseDownload').mockReturnValue(new Promise(() => undefined));
  tap('Running');
  tap('Running');
  expect(pause).toHaveBeenCalledTimes(1);
  await wait(10_000);
  tap('Running');
  expect(pause).toHaveBeenCalledTimes(2);
  await wait(10_000);
  pause.mockRestore();
});

test('the texts lead to the details, in delete mode nowhere; a tap deletes then, and it ends with the last download', async () => {
  await open(download('First'), download('Last', { status: 'DOWNLOADING' }));
  await user.press(screen.getByText('Last'));
  await wait(OPENING_MS);
  fireEvent.press(screen.getByText('Delete'));
  fireEvent.press(screen.getByText('First'));
  tap('First');
  tap('Last');
  await wait();
  expect(orders()).toEqual(['didSelectDownload Last', 'deleteDownload First', 'deleteDownload Last']);
  expect(calls.filter(({ method }) => method === 'toggleDownloadUiState')).toHaveLength(2);
  screen.getByTestId('placeholder_title');
});

test('slow taps delete one download after the other, a double tap only one', async () => {
  const titles = Array.from({ length: 8 }, (_, index) => `Title ${index}`);
  await open(...titles.map((title, index) => download(title, { startTime: -index })));
  fireEvent.press(screen.getByText('Delete'));
  const tapAfter = async (milliseconds: number, title: string) => {
    await wait(milliseconds);
    tap(title);
    await wait();
  };
  for (const title of titles.slice(0, 3)) await tapAfter(400, title);
  await tapAfter(200, 'Title 3');
  expect(orders()).toHaveLength(3);
  await tapAfter(400, 'Title 6');
  // Where the list was at its end, those above come under the finger.
  for (const title of ['Title 7', 'Title 5']) await tapAfter(0, title);
  await tapAfter(300, 'Title 4');
  expect(orders().slice(3)).toEqual(['deleteDownload Title 6', 'deleteDownload Title 4']);
});

test('a host that takes its time, and tells its list first, swallows no tap and makes no double tap two', async () => {
  const titles = Array.from({ length: 6 }, (_, index) => `Title ${index}`);
  await open(...titles.map((title, index) => download(title, { startTime: -index })));
  const quick = { ...nativeModules.RNDownloads };
  const slow = jest.spyOn(nativeModules.RNDownloads, 'deleteDownload').mockImplementation(async (downloadId) => {
    await quick.deleteDownload(downloadId);
    await getStore().dispatch(fetchAllDownloads(true));
    await new Promise((resolve) => setTimeout(resolve, 350));
  });
  fireEvent.press(screen.getByText('Delete'));
  for (const title of ['Title 5', 'Title 4', 'Title 3', 'Title 0']) {
    await wait(400);
    tap(title);
  }
  await wait(200);
  tap('Title 1');
  await wait(400);
  expect(orders()).toEqual([5, 4, 3, 0].map((number) => `deleteDownload Title ${number}`));
  slow.mockRestore();
});

test('a tap that comes just after the list has moved deletes nothing: it was meant for what stood there before', async () => {
  await open(download('First'), download('Second'));
  const quick = { ...nativeModules.RNDownloads };
  const slow = jest.spyOn(nativeModules.RNDownloads, 'deleteDownload').mockImplementation(async (downloadId) => {
    await new Promise((resolve) => setTimeout(resolve, 400));
    await quick.deleteDownload(downloadId);
  });
  fireEvent.press(screen.getByText('Delete'));
  await wait(400);
  tap('First');
  await wait(450);
  tap('Second');
  await wait(400);
  slow.mockRestore();
  expect(orders()).toEqual(['deleteDownload First']);
});

test('after a deletion, a download above it can go too, also where none has a time', async () => {
  await open(download('First'), download('Second'), download('Last'));
  fireEvent.press(screen.getByText('Delete'));
  for (const title of ['Last', 'First']) {
    await wait(400);
    tap(title);
    await wait();
  }
  expect(orders()).toEqual(['deleteDownload Last', 'deleteDownload First']);
});

test('a first kids download has its button when the list is opened again; a later one comes with the others', async () => {
  await open(download('First'));
  screen.unmount();
  const keepForKids = () => keepDownload(download('For kids', { classification: 'KIDS' }));
  keepForKids();
  await open();
  screen.getByText('Kids');
  screen.unmount();
  clearStorage();
  await open(download('First'));
  keepForKids();
  act(() => DeviceEventEmitter.emit('downloadUpdate', { downloadId: 'For kids', status: 'DOWNLOADING' }));
  await wait();
  expect(getStore().getState().downloads.kidsAssetsAvailable).toBe(true);
  expect(screen.queryByText('Kids')).toBeNull();
});

test('a long press offers to cancel a download under way; on a finished one it is a press', async () => {
  const alert = jest.spyOn(Alert, 'alert').mockReturnValue();
  await open(download('Ready'), download('Running', { status: 'DOWNLOADING' }));
  for (const title of ['Ready', 'Running']) await user.longPress(picture(title), { duration: 800 });
  expect(alert).toHaveBeenCalledTimes(1);
  const [, , buttons, options] = alert.mock.lastCall!;
  options!.onDismiss!();
  buttons![0]!.onPress!();
  expect(orders()).toEqual(['playDownload Ready 0']);
  act(() => buttons![1]!.onPress!());
  expect(orders().at(-1)).toBe('cancelDownload Running');
  await wait();
});

test('a screen reader hears what a press does, and to which episode; delete mode is announced', async () => {
  const announce = jest.spyOn(AccessibilityInfo, 'announceForAccessibilityWithOptions').mockClear();
  const alert = jest.spyOn(Alert, 'alert').mockReset();
  await open(
    download('Pilot', { seriesName: 'Harbour Lights', season: 2, episode: 5, startTime: 4 }),
    download('Running', { status: 'DOWNLOADING', startTime: 3 }),
    download('Stopped', { status: 'PAUSED', startTime: 2 }),
    download('Broken', { status: 'FAILED', startTime: 1 }),
  );
  const spoken = () =>
    screen.getAllByTestId('my_downloads_cell_thumbnail').map(({ props }) => props.accessibilityLabel as string);
  expect(spoken()).toEqual(['Play, Harbour Lights S2 Ep5', 'Pause, Running', 'Resume, Stopped', 'Try again, Broken']);
  fireEvent(picture('Running'), 'accessibilityAction', { nativeEvent: { actionName: 'cancel' } });
  expect(alert).toHaveBeenCalledTimes(1);
  fireEvent.press(screen.getByText('Delete'));
  expect(spoken()[0]).toBe('Delete Download, Harbour Lights S2 Ep5');
  expect(announce.mock.calls).toEqual([['Delete Downloads', { queue: true }]]);
});

test('a download that began elsewhere comes into the list; what the host lists nowhere is looked for once', async () => {
  await open(download('First'));
  keepDownload(download('Second', { status: 'DOWNLOADING' }));
  const step = (downloadId: string) =>
    act(async () => void DeviceEventEmitter.emit('downloadUpdate', { downloadId, status: 'DOWNLOADING', progress: 5 }));
  await step('Second');
  await step('Second');
  screen.getByText('Downloading 5%');
  await step('For kids');
  await step('For kids');
  expect(calls.filter(({ method }) => method === 'getAllDownloads')).toHaveLength(2);
});

test("the host's errors and the end of the screen", async () => {
  await open(download('Running', { status: 'DOWNLOADING', progress: 40 }));
  act(() => DeviceEventEmitter.emit('downloadError', { downloadId: 'Running' }));
  screen.getByText('Failed ');
  fireEvent.press(screen.getByText('Delete'));
  screen.unmount();
  expect(getStore().getState().downloads.delete).toBe(false);
  DeviceEventEmitter.emit('downloadUpdate', { downloadId: 'Running', status: 'COMPLETED' });
  expect(getStore().getState().downloads.assets[0]!.status).toBe('FAILED');
});
