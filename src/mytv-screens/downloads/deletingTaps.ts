import type { DownloadRecord } from '../../state/downloads';

type Downloads = readonly DownloadRecord[];

/** As the list shows them: the newest first. */
export const sortByStart = (downloads: Downloads): DownloadRecord[] =>
  [...downloads].sort((one, other) => (other.startTime ?? 0) - (one.startTime ?? 0));

/** A double tap, as the systems have it. Slower taps at one place delete one download after the other. */
const DOUBLE_TAP_MS = 300;
/** A tap so soon after the list has moved is still meant for what stood there before. */
const UNSEEN_MS = 150;
/** Where a download left the list last, and from when on taps count again: there, and below. All there has moved up. */
let removal = { place: 0, countsThere: 0, countsBelow: 0 };

const getAbove = (downloadId: string, downloads: Downloads): Downloads => {
  const sorted = sortByStart(downloads);
  return sorted.slice(
    0,
    sorted.findIndex((download) => download.downloadId === downloadId),
  );
};

/** To be told before a download is deleted; what it gives takes the list that is left. */
export function expectRemoval(downloadId: string, downloads: Downloads): (left: Downloads) => void {
  const doubleTapEnds = performance.now() + DOUBLE_TAP_MS;
  const above = new Set(getAbove(downloadId, downloads).map((download) => download.downloadId));
  return (left) => {
    const countsBelow = performance.now() + UNSEEN_MS;
    removal = {
      place: left.filter((download) => above.has(download.downloadId)).length,
      countsThere: Math.max(doubleTapEnds, countsBelow),
      countsBelow,
    };
  };
}

/** Whether a tap is for this download, and not for the one that stood in its place just now. */
export function isMeant(downloadId: string, downloads: Downloads): boolean {
  const place = getAbove(downloadId, downloads).length;
  if (place < removal.place) return true;
  return performance.now() >= (place === removal.place ? removal.countsThere : removal.countsBelow);
}
