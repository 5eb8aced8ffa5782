import { createContext, use } from 'react';
import { OrientationWrapper } from '../host/device';
import type { MyTvPopover } from '../host/records/myTv';

/** Every view of My TV learns here whether it is in a popover. */
export const PopoverContext = createContext<MyTvPopover | undefined>(undefined);
export const usePopover = () => use(PopoverContext);

/** The tab bar, the strip below the items, and the space above and below them. */
export const SelectorHeight = 44;
export const ViewAllContainerHeight = 54;
export const POPOVER_PADDING = 48;

export const NUMBER_OF_COLUMNS_STANDARD = 1;
export const NUMBER_OF_COLUMNS_FULL_SCREEN = 3;

export type PopoverMetrics = Pick<MyTvPopover, 'marginTop' | 'marginBottom'> & {
  numberOfItems: number;
  screenHeight: number;
  cellHeight: number;
  numberOfColumns?: number;
  selectorHeight?: number;
  viewAllHeight?: number;
};

/** Null for no items. The strip below them is reckoned with, whether or not it will be there. */
export function getPopoverHiddenItemCount({
  numberOfItems,
  screenHeight,
  cellHeight,
  numberOfColumns = NUMBER_OF_COLUMNS_STANDARD,
  marginTop,
  marginBottom,
  selectorHeight = SelectorHeight,
  viewAllHeight = ViewAllContainerHeight,
}: PopoverMetrics): number | null {
  if (numberOfItems === 0) return null;
  const taken = marginTop + marginBottom + selectorHeight + viewAllHeight + POPOVER_PADDING;
  const rows = Math.max(Math.floor((screenHeight - taken) / cellHeight), 0);
  return numberOfItems - Math.min(numberOfItems, rows * numberOfColumns);
}

/** Null for no items. Downloads always have the strip below them. */
export function getPopoverHeight({ isDownloads, ...metrics }: PopoverMetrics & { isDownloads?: boolean }) {
  const hidden = getPopoverHiddenItemCount(metrics);
  if (hidden === null) return null;
  const { numberOfItems, cellHeight, numberOfColumns = NUMBER_OF_COLUMNS_STANDARD } = metrics;
  const { selectorHeight = SelectorHeight, viewAllHeight = ViewAllContainerHeight } = metrics;
  const rows = Math.floor((numberOfItems - hidden) / numberOfColumns);
  const strip = isDownloads || hidden > 0 ? viewAllHeight : 0;
  return rows * cellHeight + selectorHeight + POPOVER_PADDING + strip;
}

/** On a tablet's full screen tiles stand side by side; everywhere else an item has a row. */
export const getNumberOfColumns = (popover: MyTvPopover | undefined): number =>
  OrientationWrapper.isTablet() && !popover ? NUMBER_OF_COLUMNS_FULL_SCREEN : NUMBER_OF_COLUMNS_STANDARD;
