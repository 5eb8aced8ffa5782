import { OrientationWrapper } from '../../host/device';
import { Colors } from '../../ui/Colors';
import { FONT_REGULAR } from '../../ui/fonts';
import { createStyles } from '../../ui/styles';

export const IMAGE_ASPECT_RATIO = 16 / 9;
const IMAGE_WIDTH_RATIO = 0.45;
/** What a standard cell adds above and below its picture. */
const STANDARD_SPACE = 24;
/** The size of the channel logos to ask for. */
export const channelLogo = { width: 300, height: 14 };

const getContainerPadding = () => (OrientationWrapper.isTablet() ? 15 : 10);

/** The picture of a standard cell. */
export function getPackshotSize(cellWidth: number) {
  const width = Math.floor((cellWidth - getContainerPadding()) * IMAGE_WIDTH_RATIO);
  return { width, height: Math.floor(width / IMAGE_ASPECT_RATIO) };
}

export const getStandardCellHeight = (cellWidth: number): number => getPackshotSize(cellWidth).height + STANDARD_SPACE;

export const UNAVAILABLE_OPACITY = 0.6;
/** Under a cell while it is pressed. */
export const UnderlayColor = '#00000020';
const SECONDARY_TEXT = '#cdcdcd';

export const getStyles = createStyles(({ isTablet }) => {
  const padding = getContainerPadding();
  const playIconSize = isTablet ? 50 : 30;
  return {
    overlay: { position: 'absolute', inset: 0, alignItems: 'center', justifyContent: 'center' },
    playIcon: { width: playIconSize, height: playIconSize },
    title: { color: Colors.WHITE, fontFamily: FONT_REGULAR, fontSize: 12 },
    // Two of them may share a row, and wrap there.
    line: { maxWidth: '100%', color: SECONDARY_TEXT, fontFamily: FONT_REGULAR, fontSize: 12 },
    row: { flexDirection: 'row', paddingLeft: 6, paddingRight: 20 },
    texts: { flex: 1, marginLeft: 8 },
    logo: { alignSelf: 'flex-start' },
    logoOnPackshot: { position: 'absolute', left: 8, bottom: 7, marginBottom: 0 },
    newArrival: { position: 'absolute', top: -6, right: -6 },

    tile: { paddingVertical: padding / 2, paddingHorizontal: padding / 2 },
    tilePackshot: { aspectRatio: IMAGE_ASPECT_RATIO },
    /** Kept where nothing was watched, so that the texts of a row stand in line. */
    tileProgress: { height: 6 },
    tileTexts: { minHeight: 60, paddingVertical: 5 },
    logoOnTile: { position: 'absolute', left: 5, bottom: 5, marginBottom: 0 },
    tileTitle: { fontSize: 13 },
    tileLine: { flexDirection: 'row', flexWrap: 'wrap' },
    tileNewArrival: { position: 'absolute', top: 2, right: 2 },
  };
});
