import { keepDownload } from '../../simulator/downloads';
import { simulateDevice } from '../../test/device';
import { startServices } from '../../test/services';
import type { HostDownload, HostDownloads } from '../host/contract';
import { PATIENCE } from '../foundation/patience';
import { host } from '../host/host';
import { changeUser } from '../identity/currentUser';
import { readDeviceRecord } from '../identity/deviceRecord';
import { getStore } from '../state/store';
import { fetchAllDownloads } from './DownloadsActions';
import { deleteLeftDownloads, leaveNoDownloads } from './leftDownloads';

const device = simulateDevice();
const download = (downloadId: string): HostDownload => ({
  downloadId,
  startTime: 1,
  classification: 'MOVIES',
  availabilityInfo: '',
  channelImageUrlAlt: '',
  landscapeUrl: '',
});
const shown = () =>
  getStore()
    .getState()
    .downloads.assets.map(({ downloadId }) => downloadId);

/** An answer of the host's that is still to come. */
function hold<Answer>(method: 'getAllDownloads' | 'deleteAllDownloads' | 'deleteDownload') {
  let answer!: (value: Answer) => void;
  const held = new Promise<Answer>((resolve) => (answer = resolve));
  jest.spyOn(host.RNDownloads, method).mockReturnValueOnce(held);
  return answer;
}

/** The time that the app gives the host, and what can stand in for it, is over at once. */
function withoutPatience() {
  jest.replaceProperty(PATIENCE, 'standIn', 10 as never);
  jest.replaceProperty(PATIENCE, 'host', 10 as never);
}

beforeEach(async () => {
  jest.restoreAllMocks();
  await startServices(device);
  keepDownload(download('left'));
  await getStore().dispatch(fetchAllDownloads());
});

test('the list that comes after its user has left reaches nobody', async () => {
  const answer = hold<HostDownloads>('getAllDownloads');
  const fetching = getStore().dispatch(fetchAllDownloads());
  getStore().dispatch({ type: 'store/FORGET_USER' });
  changeUser();
  answer({ downloads: [download('left')], hasKidsDownloads: false });
  await fetching;
  expect(getStore().getState().downloads).toMatchObject({ assets: [], loading: false });
});

test('of a host that names and deletes the downloads only later, the next user keeps his own', async () => {
  withoutPatience();
  const answer = hold<HostDownloads>('getAllDownloads');
  const end = hold('deleteAllDownloads');
  await leaveNoDownloads();
  changeUser();
  keepDownload(download('own'));
  answer({ downloads: [download('left'), download('own')], hasKidsDownloads: false });
  await device.settle();
  await getStore().dispatch(fetchAllDownloads());
  expect(shown()).toEqual(['own']);
  end(null);
  await device.settle();
  expect(shown()).toEqual(['own']);
  expect((await readDeviceRecord()).leftDownloads).toBeUndefined();
});

test('nobody waits for the deletion of what others have left', async () => {
  jest.spyOn(host.RNDownloads, 'deleteAllDownloads').mockRejectedValueOnce(new Error('Busy'));
  await leaveNoDownloads();
  keepDownload(download('own'));
  const end = hold('deleteDownload');
  await deleteLeftDownloads();
  // Meanwhile the next user leaves, too.
  jest.spyOn(host.RNDownloads, 'deleteAllDownloads').mockRejectedValueOnce(new Error('Busy'));
  await leaveNoDownloads();
  end(null);
  await device.settle();
  expect((await readDeviceRecord()).leftDownloads).toMatchObject([{ downloadId: 'own' }]);
});

test('what the next user has left, too, stays noted when the deletion for the last one ends', async () => {
  withoutPatience();
  const end = hold('deleteAllDownloads');
  await leaveNoDownloads();
  changeUser();
  keepDownload(download('own'));
  jest.spyOn(host.RNDownloads, 'deleteAllDownloads').mockRejectedValueOnce(new Error('Busy'));
  await leaveNoDownloads();
  end(null);
  await device.settle();
  expect((await readDeviceRecord()).leftDownloads).toContainEqual({ downloadId: 'own', startTime: 1 });
});

test('an empty entry in the list of the host keeps nothing from being deleted later', async () => {
  jest.spyOn(host.RNDownloads, 'deleteAllDownloads').mockRejectedValueOnce(new Error('Busy'));
  const answer = { downloads: [null as never, download('left')], hasKidsDownloads: false };
  const list = jest.spyOn(host.RNDownloads, 'getAllDownloads').mockResolvedValue(answer);
  await leaveNoDownloads();
  await deleteLeftDownloads();
  await device.settle();
  list.mockRestore();
  expect((await host.RNDownloads.getAllDownloads()).downloads).toEqual([]);
});

test('a list that the host made before it deleted what somebody has left shows nothing of it', async () => {
  jest.spyOn(host.RNDownloads, 'deleteAllDownloads').mockRejectedValueOnce(new Error('Busy'));
  await leaveNoDownloads();
  getStore().dispatch({ type: 'store/FORGET_USER' });
  changeUser();
  const list = await host.RNDownloads.getAllDownloads();
  const answer = hold<HostDownloads>('getAllDownloads');
  const fetching = getStore().dispatch(fetchAllDownloads());
  await deleteLeftDownloads();
  await device.settle();
  answer(list);
  await fetching;
  expect(shown()).toEqual([]);
});
