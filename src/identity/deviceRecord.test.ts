import AsyncStorage from '@react-native-async-storage/async-storage';
import { registerServices } from '../../test/services';
import { STORAGE_KEY } from '../foundation/storage/AsyncStorageWrapper';
import { changeDeviceRecord } from './deviceRecord';

type Kept = Parameters<Parameters<typeof changeDeviceRecord>[0]>[0];

const leftDownloads = [{ downloadId: '1' }];
test.each<[string, Kept, Kept, Kept | null]>([
  [
    'still hides what the last user has left',
    { owner: ['ada'], leftDownloads },
    { downloads: [{ downloadId: '2' }] },
    { owner: ['ada'], leftDownloads },
  ],
  ["doesn't take whoever has signed in for the last user", { owner: ['ada'] }, { owner: ['ben'] }, null],
  [
    'undoes no sign-in that had come to its end',
    { owner: ['ada'], underWay: 'sign-in' },
    { underWay: undefined },
    null,
  ],
])('the next start of a device that has become full %s', async (_, kept, change, found) => {
  registerServices();
  await changeDeviceRecord(() => kept);
  const full = jest.spyOn(AsyncStorage, 'setItem').mockRejectedValue(new Error('No space left'));
  await changeDeviceRecord((record) => ({ ...record, ...change }));
  full.mockRestore();
  expect(JSON.parse((await AsyncStorage.getItem(STORAGE_KEY.DEVICE_RECORD)) ?? 'null')).toEqual(found);
});
