import { nativeModules } from '../../simulator/nativeModules';
import { getStandardCellHeight } from './cells/MyTvCellStyles';
import { getNonStackedCellHeightFromWidth } from './downloads/DownloadsCellStyles';
import { getPopoverHeight, getPopoverHiddenItemCount } from './MyTvPopover';

const withDevice = <Result>(device: 'phone' | 'tablet', work: () => Result): Result => {
  nativeModules.RNDeviceConstants.isTablet = device === 'tablet';
  return work();
};

test.each([
  ['phone', 375, 116, 108],
  ['phone', 414, 125, 118],
  ['tablet', 375, 115, 108],
  ['tablet', 320, 101, 94],
] as const)('on a %s, in a list %i wide, cells are %i and downloads %i high', (device, width, cell, download) => {
  expect(withDevice(device, () => getStandardCellHeight(width))).toBe(cell);
  expect(getNonStackedCellHeightFromWidth(width)).toBe(download);
});

const LOW = 240;
test.each([
  { items: 0, isDownloads: false, hidden: null, height: null },
  { items: 3, isDownloads: false, hidden: 0, height: 437 },
  { items: 6, isDownloads: false, hidden: 0, height: 782 },
  { items: 7, isDownloads: false, hidden: 1, height: 836 },
  { items: 3, isDownloads: true, hidden: 0, height: 470 },
  { items: 8, isDownloads: true, hidden: 1, height: 902 },
  { items: 3, isDownloads: false, hidden: 3, height: 146, screenHeight: LOW },
  { items: 3, isDownloads: false, hidden: 3, height: 146, screenHeight: 0 },
])('$items items, downloads $isDownloads, on a screen $screenHeight high', ({ items, isDownloads, ...expected }) => {
  const metrics = {
    numberOfItems: items,
    screenHeight: expected.screenHeight ?? 1024,
    cellHeight: isDownloads ? 108 : 115,
    marginTop: 70,
    marginBottom: 20,
  };
  expect(getPopoverHiddenItemCount(metrics)).toBe(expected.hidden);
  expect(getPopoverHeight({ ...metrics, isDownloads })).toBe(expected.height);
});
