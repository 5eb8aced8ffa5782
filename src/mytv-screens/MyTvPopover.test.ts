import { nativeModules } from '../../simulator/nativeModules';
import { MyTvCell } from './cells/MyTvCell';
import { getTextRoom } from './cells/MyTvCellStyles';
import { getNonStackedCellHeightFromWidth } from './downloads/DownloadsStyles';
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
  expect(withDevice(device, () => MyTvCell.getSize('standard', width))).toEqual({ height: cell });
  expect(getNonStackedCellHeightFromWidth(width)).toBe(download);
});

test('tiles have a height of their own; there is none of an unknown kind', () => {
  expect(withDevice('tablet', () => MyTvCell.getSize('wide', 375))).toEqual({ height: 181.125 });
  expect(MyTvCell.getSize('square', 375)).toBeNull();
});

test.each([1, 1.2, 1.5, 3])('cells of a popover have room for four lines of text at %f times their size', (scale) => {
  const { height } = withDevice('tablet', () => MyTvCell.getSize('standard', 375, scale))!;
  expect(getTextRoom(375, scale).numberOfLines).toBe(4);
  expect(height - 24).toBeGreaterThanOrEqual(17 + 4 * 15 * Math.min(scale, 1.5));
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
