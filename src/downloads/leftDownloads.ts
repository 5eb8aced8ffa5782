import { logObject } from '../foundation/logObject';
import { giveHostTime } from '../foundation/patience';
import type { HostDownload } from '../host/contract';
import { changeDeviceRecord, readDeviceRecord } from '../identity/deviceRecord';
import { getStore } from '../state/store';
import { deleteAllDownloads, isLeft } from './DownloadsActions';
import { DownloadsModule } from './DownloadsModule';

const WHAT = 'downloads of the last user';

const note = (downloads: readonly HostDownload[]) =>
  changeDeviceRecord((record) => ({
    ...record,
    leftDownloads: downloads.map(({ downloadId, startTime }) => ({ downloadId, startTime })),
  }));

let lastTry: Promise<void> | undefined;

/** Never fails, and gives a silent host up after a while: it would keep out whoever signs in next. */
function tryInTime(deletion: () => Promise<void>): Promise<void> {
  const ended = deletion().finally(() => {
    if (lastTry === inTime) lastTry = undefined;
  });
  const inTime = giveHostTime(() => ended, WHAT);
  return (lastTry = inTime);
}

async function deleteAll(): Promise<void> {
  let isDone = false;
  const noted = DownloadsModule.getAllDownloads()
    .then(({ downloads }) => (isDone ? undefined : note(downloads)))
    .catch((error) => logObject(error, WHAT));
  isDone = await getStore().dispatch(deleteAllDownloads());
  await (isDone ? note([]) : noted);
}

/** For whoever leaves: what the host doesn't delete now is noted, and deleted later. */
export const leaveNoDownloads = (): Promise<void> => tryInTime(deleteAll);

async function deleteLeft(): Promise<void> {
  if (!(await readDeviceRecord()).leftDownloads) return;
  const { downloads } = await DownloadsModule.getAllDownloads();
  const refused = await Promise.all(
    downloads.filter(isLeft).map((download) =>
      DownloadsModule.deleteDownload(download.downloadId).then(
        () => [],
        () => [download],
      ),
    ),
  );
  await note(refused.flat());
}

/** Tries once more to delete what people have left, and only that. Whoever asks meanwhile waits for the same try. */
export const deleteLeftDownloads = (): Promise<void> => lastTry ?? tryInTime(deleteLeft);
