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

export type PopoverMetrics = Pick<MyTvPopover, 'marginTop' | 'marginBottom'> & {
  numberOfItems: number;
  screenHeight: number;
  cellHeight: number;
};

/** Null for no items. The strip below them is reckoned with, whether or not it will be there. */
export function getPopoverHiddenItemCount(metrics: PopoverMetrics): number | null {
  const { numberOfItems, screenHeight, cellHeight, marginTop, marginBottom } = metrics;
  if (numberOfItems === 0) return null;
  const taken = marginTop + marginBottom + SelectorHeight + ViewAllContainerHeight + POPOVER_PADDING;
  const rows = Math.max(Math.floor((screenHeight - taken) / cellHeight), 0);
  return numberOfItems - Math.min(numberOfItems, rows);
}

/** Null for no items. Downloads always have the strip below them. */
export function getPopoverHeight({ isDownloads, ...metrics }: PopoverMetrics & { isDownloads: boolean }) {
  const hidden = getPopoverHiddenItemCount(metrics);
  if (hidden === null) return null;
  const strip = isDownloads || hidden > 0 ? ViewAllContainerHeight : 0;
  return (metrics.numberOfItems - hidden) * metrics.cellHeight + SelectorHeight + POPOVER_PADDING + strip;
}

/** On a tablet's full screen tiles stand side by side; everywhere else an item has a row. */
export const getNumberOfColumns = (popover: MyTvPopover | undefined): number =>
  OrientationWrapper.isTablet() && !popover ? 3 : 1;
