import { Features, isFeatureEnabled } from '../../foundation/documents/featureToggles';
import { OrientationWrapper } from '../../host/device';
import type { MyTvPopover } from '../../host/records/myTv';
import { Colors } from '../../ui/Colors';
import { LARGEST_TEXT_SCALE } from '../../ui/fonts';
import { createStyles } from '../../ui/styles';
import { Metrics as CellMetrics } from '../cells/MyTvCellStyles';

/** At each side: of the screen, and of the list in it. */
export const INSET = 6;
export const ROW_SPACE = 20;

export const Metrics = {
  ChannelImageHeight: CellMetrics.ChannelImageHeight,
  ImageAspectRatio: CellMetrics.ImageAspectRatio,
  ContainerPaddingHorizontal: 4 * INSET,
  /** The picture's share of a row. */
  CellWidthRatio: CellMetrics.ImageWidthRatio,
  ageRatingBadgeSize: CellMetrics.ageRatingBadgeSize,
  ageRatingBadgeFontSize: CellMetrics.ageRatingBadgeFontSize,
  ageRatingBadgeOpacity: CellMetrics.ageRatingBadgeOpacity,
} as const;

/** Of a row in a list of this width. */
export const getNonStackedCellHeightFromWidth = (width: number): number =>
  Math.floor(
    ((width - Metrics.ContainerPaddingHorizontal) * Metrics.CellWidthRatio) / Metrics.ImageAspectRatio + ROW_SPACE,
  );

/** Of the host's own bar, which lies over the foot of the list while the core navigation is on. */
const BOTTOM_NAVIGATION_BAR_HEIGHT_TABLET = 64;
const BOTTOM_NAVIGATION_BAR_HEIGHT_PHONE = 84;
const hasBottomBar = () => isFeatureEnabled(Features.CORE_EXPERIENCE_NAVIGATION);

export const getMarginTop = (popover?: MyTvPopover | null) => ({ marginTop: popover ? 25 : 0 });
export const getContainerPaddingBottom = () => ({ paddingBottom: hasBottomBar() ? 0 : 24 });
export function getFlatListContentContainerStyle() {
  const height = OrientationWrapper.isTablet()
    ? BOTTOM_NAVIGATION_BAR_HEIGHT_TABLET
    : BOTTOM_NAVIGATION_BAR_HEIGHT_PHONE;
  return { paddingBottom: hasBottomBar() ? height : 0 };
}

const text = { fontSize: 13, lineHeight: 17 };
/** Between the texts of two rows. */
const TEXT_SPACE = 4;

/**
 * For the texts of a popover's rows, which all have one height: how far they may grow so that four lines fit, and how
 * many lines there are.
 */
export function getPopoverRoom(width: number, fontScale: number) {
  const room = (getNonStackedCellHeightFromWidth(width) - TEXT_SPACE) / text.lineHeight;
  return {
    maxFontSizeMultiplier: Math.min(room / 4, LARGEST_TEXT_SCALE),
    lines: Math.max(Math.floor(room / fontScale), 4),
  };
}

export const getStyles = createStyles((_, isStacked: boolean) => ({
  cell: { flexDirection: isStacked ? 'column' : 'row' },
  picture: { width: isStacked ? '100%' : `${Metrics.CellWidthRatio * 100}%` },
  image: { aspectRatio: Metrics.ImageAspectRatio },
  overlay: { position: 'absolute', inset: 0, alignItems: 'center', justifyContent: 'center' },
  progressView: { width: 30, height: 30, backgroundColor: 'transparent' },
  logo: { position: 'absolute', left: 8, bottom: 7, marginBottom: 0 },
  /**
   * Popovers reckon with rows of one height, so the bar of a row hangs into the space below. A tile keeps a place for
   * it, so that the texts of neighbours stand in line.
   */
  progress: { height: isStacked ? 6 : 0 },
  content: isStacked ? {} : { flex: 1 },
  texts: { flexGrow: 1, ...(isStacked ? { paddingTop: 6, paddingRight: 6 } : { paddingLeft: 8 }) },
  /** In a popover, where a download can have six lines of text, these take the space between two rows too. */
  hanging: { marginBottom: TEXT_SPACE - ROW_SPACE },
  title: { ...text, color: Colors.WHITE },
  size: { ...text, color: Colors.TERTIARY_500 },
  status: { ...text, color: Colors.PRIMARY_300 },
}));
