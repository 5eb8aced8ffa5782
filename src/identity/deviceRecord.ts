import { sha256 } from '@noble/hashes/sha2.js';
import { utf8ToBytes } from '@noble/hashes/utils.js';
import { createQueue } from '../foundation/async';
import { logObject } from '../foundation/logObject';
import { isEmpty } from '../foundation/objects';
import { giveHostTime } from '../foundation/patience';
import { AsyncStorageWrapper, STORAGE_KEY } from '../foundation/storage/AsyncStorageWrapper';
import { UserCredentialsStorage } from '../foundation/storage/UserCredentialsStorage';
import type { HostDownload } from '../host/contract';

type Work = 'sign-in' | 'sign-out';
/** A title that is downloaded once more keeps the identifier. */
export type DownloadName = Pick<HostDownload, 'downloadId' | 'startTime'>;

/** Whose things the device holds, and what has been begun with them. It is kept, since the app can be closed any time. */
type DeviceRecord = Readonly<{
  /** The names by which the identity service knows the person, as digests. */
  owner?: readonly string[];
  underWay?: Work;
  /** The owner's, as the host has last named them: it may be silent when he leaves. */
  downloads?: readonly DownloadName[];
  /** What the host has yet to delete of people who have left. */
  leftDownloads?: readonly DownloadName[];
}>;

/** For a name in capitals the same as in small letters. */
const digestOf = (name: string) => btoa(String.fromCharCode(...sha256(utf8ToBytes(name.toLowerCase()))));
export const digestsOf = (names: readonly (string | null | undefined)[]): string[] =>
  names.flatMap((name) => (name ? digestOf(name) : []));

const readStored = async () => (await AsyncStorageWrapper.getItem<DeviceRecord>(STORAGE_KEY.DEVICE_RECORD)) ?? {};

let known: DeviceRecord = {};
/** The device has had no room for it, and keeps an older one or none. */
let isUnwritten = false;

export async function readDeviceRecord(): Promise<DeviceRecord> {
  if (!isUnwritten) known = await readStored();
  return known;
}

/** As it was when it was last read or changed. */
export const getKnownDeviceRecord = (): DeviceRecord => known;

async function write(record: DeviceRecord): Promise<void> {
  isUnwritten = true;
  try {
    if (isEmpty(record)) await AsyncStorageWrapper.removeItem(STORAGE_KEY.DEVICE_RECORD);
    else await AsyncStorageWrapper.setItem(STORAGE_KEY.DEVICE_RECORD, record);
    isUnwritten = false;
  } catch (error) {
    logObject(error, 'device record');
    // For the next start no record is better than a wrong one. The older one stays where it names the right owner.
    const { owner, underWay } = await readStored();
    const isTrue = !underWay && String(owner) === String(record.owner);
    if (!isTrue) await AsyncStorageWrapper.removeItem(STORAGE_KEY.DEVICE_RECORD);
  }
}

const inTurn = createQueue();

/** One change after the other. Never fails: nobody is kept out because the device can't store it. */
export function changeDeviceRecord(
  change: (record: DeviceRecord) => DeviceRecord | Promise<DeviceRecord>,
): Promise<void> {
  const apply = async () => {
    const record = await readDeviceRecord();
    known = Object.fromEntries(Object.entries(await change(record)).filter(([, value]) => value?.length));
    if (isUnwritten || JSON.stringify(known) !== JSON.stringify(record)) await write(known);
  };
  return inTurn(() => giveHostTime(apply, 'device record'));
}

/** A device without a record, as after an update, belongs to whom its credentials name. */
async function getOwnerByCredentials(): Promise<string[]> {
  const names = [UserCredentialsStorage.getProfileAlias, UserCredentialsStorage.getAnalyticsTrackingId];
  return digestsOf(await Promise.all(names.map((read) => read().catch(() => null))));
}

/** All the names that the device has of whoever is signed in, as digests: he may have typed another one before. */
export async function getUserNames(): Promise<string[]> {
  const names = await giveHostTime(
    async () => [...((await readDeviceRecord()).owner ?? []), ...(await getOwnerByCredentials())],
    'names of the user',
  );
  return [...new Set(names)];
}

/** What was begun in this run of the app, and so is not cut off. */
let live: Work | undefined;
/** Those who wait for the end of a sign-in. */
const waiting: (() => void)[] = [];

/** While somebody signs in, what the device keeps can still be the last user's, and the tokens his no more. */
export const isSigningIn = (): boolean => live === 'sign-in';
export const signInEnded = () =>
  new Promise<void>((resolve) => void (isSigningIn() ? waiting.push(resolve) : resolve()));

/** Before the first step of what must not stay half done. */
export function beginWork(work: Work): Promise<void> {
  live = work;
  return changeDeviceRecord(async ({ owner, ...record }) => ({
    ...record,
    owner: owner ?? (await getOwnerByCredentials()),
    underWay: work,
  }));
}

let hasLeft = false;
/** Whether the last user has signed out, and nobody has tried to sign in since, unless it be as a guest. */
export const hasSignedOut = (): boolean => hasLeft;

/** After its last step. Where something else was begun meanwhile, that goes on. */
export function endWork(work: Work, changes?: Pick<DeviceRecord, 'owner'>): Promise<void> {
  hasLeft = changes !== undefined;
  if (live === work) live = undefined;
  if (!isSigningIn()) for (const goOn of waiting.splice(0)) goOn();
  return changeDeviceRecord((record) =>
    record.underWay === work ? { ...record, ...changes, underWay: undefined } : record,
  );
}

/** What the last run of the app has left half done. */
export const getCutOffWork = async (): Promise<Work | undefined> =>
  live ? undefined : (await readDeviceRecord()).underWay;
