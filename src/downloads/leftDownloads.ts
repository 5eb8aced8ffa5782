import { inBackground, logObject } from '../foundation/logObject';
import { isRecord } from '../foundation/objects';
import { comesInTime, giveHostTime } from '../foundation/patience';
import { changeDeviceRecord, type DownloadName, readDeviceRecord } from '../identity/deviceRecord';
import { getStore } from '../state/store';
import { deleteAllDownloads, downloadsReceived, isLeft } from './DownloadsActions';
import { DownloadsModule } from './DownloadsModule';

const WHAT = 'downloads of the last user';

const askHost = async () => (await DownloadsModule.getAllDownloads()).downloads.filter(isRecord);

/** A download that is named here is shown to nobody, and deleted as soon as the host can. */
const changeLeft = (change: (left: readonly DownloadName[]) => readonly DownloadName[]) =>
  changeDeviceRecord(({ leftDownloads = [], ...record }) => ({
    ...record,
    leftDownloads: change(leftDownloads).map(({ downloadId, startTime }) => ({ downloadId, startTime })),
  }));

/** While the host deletes: when whoever comes next can go on all the same. */
let underWay: Promise<void> | undefined;

function begin(deletion: Promise<void>, canGoOn: Promise<void>): Promise<void> {
  underWay = canGoOn;
  const end = () => {
    if (underWay === canGoOn) underWay = undefined;
  };
  inBackground(deletion.finally(end), WHAT);
  return canGoOn;
}

/** For whoever leaves: what the host doesn't delete now is noted, and deleted later. Never fails. */
export function leaveNoDownloads(): Promise<void> {
  let isDeleted = false;
  let hasNextUser = false;

  async function noteAll() {
    // Known by name from before, should the host be silent now.
    await changeDeviceRecord(({ downloads = [], leftDownloads = [], ...record }) => ({
      ...record,
      leftDownloads: [...leftDownloads, ...downloads],
    }));
    const told = await askHost();
    // Later the list holds what the next user has downloaded, too.
    if (!isDeleted && !hasNextUser) await changeLeft(() => told);
  }
  const noted = noteAll().catch((error) => logObject(error, WHAT));

  async function deleteAll() {
    isDeleted = await getStore().dispatch(deleteAllDownloads());
    if (!isDeleted) await noted;
    // By now somebody else may have left some, too.
    else if (underWay === canGoOn) await changeLeft(() => []);
  }
  const deletion = deleteAll();

  const isDeletedOrNoted = () => Promise.race([deletion, noted.then(() => comesInTime(deletion))]);
  const canGoOn = giveHostTime(isDeletedOrNoted, WHAT).then(() => {
    hasNextUser = true;
  });
  return begin(deletion, canGoOn);
}

async function deleteLeft(): Promise<void> {
  const { leftDownloads: asked } = await readDeviceRecord();
  if (!asked) return;
  // The host may have told of them before it was known whose they are.
  const { assets, kidsAssetsAvailable } = getStore().getState().downloads;
  if (assets.some(isLeft)) {
    getStore().dispatch(downloadsReceived({ downloads: [...assets], hasKidsDownloads: kidsAssetsAvailable }));
  }
  const left = (await askHost()).filter(isLeft);
  const refused = await Promise.all(
    left.map((download) =>
      DownloadsModule.deleteDownload(download.downloadId).then(
        () => [],
        () => [download],
      ),
    ),
  );
  const wasAsked = ({ downloadId, startTime }: DownloadName) =>
    asked.some((one) => one.downloadId === downloadId && one.startTime === startTime);
  await changeLeft((named) => [...named.filter((one) => !wasAsked(one)), ...refused.flat()]);
}

/**
 * Tries once more to delete what people have left, and only that. Nobody has to wait for it, but for a last user who is
 * just leaving.
 */
export const deleteLeftDownloads = (): Promise<void> => underWay ?? begin(deleteLeft(), Promise.resolve());
