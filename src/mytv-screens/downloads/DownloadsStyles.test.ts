import { getNonStackedCellHeightFromWidth, getPopoverRoom } from './DownloadsStyles';

test.each([
  [375, 1, 6],
  [375, 1.2, 5],
  [375, 3, 4],
  [320, 1.4, 4],
])('the texts of a row fit into a popover %i wide, at %f times their size', (width, fontScale, expected) => {
  const { lines, maxFontSizeMultiplier } = getPopoverRoom(width, fontScale);
  expect(lines).toBe(expected);
  const height = lines * 17 * Math.min(fontScale, maxFontSizeMultiplier);
  expect(height).toBeLessThanOrEqual(getNonStackedCellHeightFromWidth(width));
});
