import { Colors } from '../../ui/Colors';
import { LARGEST_TEXT_SCALE } from '../../ui/fonts';
import { createStyles } from '../../ui/styles';
import { IMAGE_ASPECT_RATIO } from '../cells/MyTvCellStyles';

/** The picture's share of a row. */
const CELL_WIDTH_RATIO = 0.45;
/** At each side: of the screen, and of the list in it. */
export const INSET = 6;
export const ROW_SPACE = 20;

/** Of a row in a list of this width. */
export const getNonStackedCellHeightFromWidth = (width: number): number =>
  Math.floor(((width - 4 * INSET) * CELL_WIDTH_RATIO) / IMAGE_ASPECT_RATIO + ROW_SPACE);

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
  picture: { width: isStacked ? '100%' : `${CELL_WIDTH_RATIO * 100}%` },
  image: { aspectRatio: IMAGE_ASPECT_RATIO },
  overlay: { position: 'absolute', inset: 0, alignItems: 'center', justifyContent: 'center' },
  progressView: { width: 30, height: 30, backgroundColor: 'transparent' },
  logo: { position: 'absolute', left: 8, bottom: 7, marginBottom: 0 },
  /**
   * Beside its texts it hangs into the space below: popovers reckon with rows of one height. Above them its place is
   * kept, so that the texts of a row stand in line.
   */
  progress: { height: isStacked ? 6 : 0 },
  content: isStacked ? { paddingTop: 6, paddingRight: 6 } : { flex: 1, paddingLeft: 8 },
  /** In a popover, where a download can have six lines of text, these take the space between two rows too. */
  hanging: { marginBottom: TEXT_SPACE - ROW_SPACE },
  title: { ...text, color: Colors.WHITE },
  size: { ...text, color: Colors.TERTIARY_500 },
  status: { ...text, color: Colors.PRIMARY_300 },
}));
