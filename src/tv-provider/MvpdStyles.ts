import { Colors } from '../ui/Colors';
import { FONT_BOLD, FONT_REGULAR } from '../ui/fonts';
import { createStyles } from '../ui/styles';
import { OrientationWrapper } from '../host/device';

/** The grid's measures. */
export const getGrid = () =>
  OrientationWrapper.isTablet()
    ? { numColumns: 4, itemHeight: 120, itemMargin: 20, halfItemMargin: 10, itemPadding: 25 }
    : { numColumns: 3, itemHeight: 90, itemMargin: 4, halfItemMargin: 2, itemPadding: 15 };

const MARGIN = 16;

/** At each side of the grid. Small tablets have no room to spare for it: logos have to be read. */
export const getSideMargin = (screenWidth: number): number =>
  OrientationWrapper.isTablet() && screenWidth >= 768 ? 80 : 0;

/** Of one provider in the grid, in a window of this width. */
export function getItemWidth(screenWidth: number): number {
  const { numColumns, halfItemMargin } = getGrid();
  return (screenWidth - 2 * (getSideMargin(screenWidth) + MARGIN)) / numColumns - (numColumns - 1) - 2 * halfItemMargin;
}

export function getRowWidth(itemWidth: number): number {
  const { numColumns, halfItemMargin } = getGrid();
  return numColumns * itemWidth + 2 * halfItemMargin * (numColumns - 1);
}

/** The first and last of a row have none at the grid's edge. */
export function getItemMarginFromIndex(index: number) {
  const { numColumns, halfItemMargin } = getGrid();
  const column = index % numColumns;
  return {
    marginStart: column === 0 ? 0 : halfItemMargin,
    marginEnd: column === numColumns - 1 ? 0 : halfItemMargin,
  };
}

export const getListStyles = createStyles(({ isTablet }) => {
  const { itemHeight, itemMargin, itemPadding } = getGrid();
  const small = { maxWidth: '100%', color: Colors.WHITE, fontSize: 12, textAlign: 'center' } as const;
  return {
    screen: { flex: 1, paddingHorizontal: MARGIN, backgroundColor: Colors.SECONDARY_200 },
    header: {
      marginTop: isTablet ? 32 : 16,
      color: Colors.WHITE,
      fontFamily: FONT_BOLD,
      fontSize: 24,
      textAlign: 'center',
    },
    /** Without a title, the search box needs no space above it. */
    untitled: { marginTop: -12 },
    list: { flex: 1 },
    content: { flexGrow: 1 },
    foot: { flexGrow: 1, justifyContent: 'flex-end' },
    error: { marginTop: 32, color: Colors.WHITE, fontSize: 22, textAlign: 'center' },
    row: { alignSelf: 'center', justifyContent: 'center' },
    /** What is found keeps its place while it becomes less. */
    fullRow: { justifyContent: 'flex-start' },
    item: { height: itemHeight, marginTop: itemMargin, padding: itemPadding, backgroundColor: Colors.OFF_WHITE_10 },
    itemText: { color: Colors.WHITE, fontSize: isTablet ? 24 : 16, textAlign: 'center' },
    helps: { gap: 8, paddingTop: 8 },
    help: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'center' },
    helpText: small,
    helpLink: { ...small, textDecorationLine: 'underline' },
    close: { width: 20, height: 20, margin: MARGIN },
  };
});

export const getLoginStyles = createStyles(() => ({
  screen: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'center',
    padding: MARGIN,
    backgroundColor: Colors.SECONDARY_200,
  },
  error: { color: Colors.WHITE, fontSize: 22, textAlign: 'center' },
}));

export const getUnlinkStyles = createStyles(() => ({
  background: { flex: 1, justifyContent: 'center', backgroundColor: Colors.BLACK_60 },
  card: { marginHorizontal: 32, padding: 16, backgroundColor: Colors.GREY_04 },
  title: { color: Colors.WHITE, fontFamily: FONT_BOLD, fontSize: 16 },
  message: { marginTop: 8, color: Colors.WHITE, fontFamily: FONT_REGULAR, fontSize: 14 },
  /** Wider apart than what of them can be touched around their texts. */
  buttons: { marginTop: 32, flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'flex-end', gap: 28 },
  button: {
    color: Colors.CANDLELIGHT_YELLOW,
    fontFamily: FONT_REGULAR,
    fontSize: 14,
    textTransform: 'uppercase',
  },
}));

export const getLinkedStyles = createStyles(({ isTablet }, isLow: boolean) => {
  const text = { color: Colors.BLUE_PRIMARY, textAlign: 'center' } as const;
  return {
    layer: { flex: 1, alignItems: 'center', justifyContent: 'center' },
    card: {
      flexShrink: 1,
      width: isTablet ? 680 : '90%',
      maxWidth: '90%',
      borderRadius: 20,
      backgroundColor: Colors.WHITE,
    },
    /** They scroll where they don't fit: the button, the only way out, stays in sight. */
    texts: { flexGrow: 0 },
    half: { padding: 20 },
    /** A name in its place may take more. */
    logo: { minHeight: 50, marginTop: isTablet ? 90 : isLow ? 0 : 40, marginBottom: 20 },
    logoText: { ...text, fontFamily: FONT_BOLD, fontSize: 24 },
    title: { ...text, marginTop: 20, marginBottom: 10, fontSize: 24, lineHeight: 33 },
    line: { height: isTablet ? 0 : 2, marginHorizontal: 20, backgroundColor: Colors.BACKGROUND_GREY },
    message: { ...text, marginTop: isLow ? 16 : 40, marginHorizontal: 20, fontSize: 20, lineHeight: 27 },
    button: {
      alignSelf: 'center',
      width: 200,
      marginTop: isTablet ? 60 : isLow ? 16 : 30,
      marginBottom: isLow ? 20 : 50,
      backgroundColor: Colors.PRIMARY_300,
    },
    buttonText: { fontSize: 24 },
  };
});
