import { OrientationWrapper } from '../../host/device';
import { Colors } from '../../ui/Colors';
import { FONT_REGULAR, LARGEST_TEXT_SCALE } from '../../ui/fonts';
import { createStyles } from '../../ui/styles';

const getContainerPadding = () => (OrientationWrapper.isTablet() ? 15 : 10);

export const Metrics = {
  /** Half of each is at either side of a tile. */
  get ContainerPaddingVertical() {
    return getContainerPadding();
  },
  get ContainerPaddingHorizontal() {
    return getContainerPadding();
  },
  ImageAspectRatio: 16 / 9,
  /** The picture's share of a row. */
  ImageWidthRatio: 0.45,
  /** Of a tile's texts. */
  ContentContainerHeight: 60,
  /** The size of the channel logos to ask for. */
  ChannelImageHeight: 14,
  ChannelImageWidth: 300,
  ageRatingBadgeSize: 16,
  ageRatingBadgeFontSize: 9,
  /** Of a rating that has no colour of its own. */
  ageRatingBadgeOpacity: 0.5,
};

/** What a standard cell adds above and below its picture. */
const STANDARD_SPACE = 24;
const LINE_HEIGHT = 15;
/** Of a channel's logo above the texts, with the space below it. */
const LOGO_SPACE = Metrics.ChannelImageHeight + 3;

/** The picture of a standard cell. */
export function getPackshotSize(cellWidth: number) {
  const width = Math.floor((cellWidth - Metrics.ContainerPaddingHorizontal) * Metrics.ImageWidthRatio);
  return { width, height: Math.floor(width / Metrics.ImageAspectRatio) };
}

/** What the texts beside the picture may take. Large ones get more than its height once four lines don't fit there. */
export function getTextRoom(cellWidth: number, fontScale: number) {
  const lineHeight = LINE_HEIGHT * Math.min(fontScale, LARGEST_TEXT_SCALE);
  const wanted = fontScale > 1 ? Math.ceil(LOGO_SPACE + 4 * lineHeight) : 0;
  const height = Math.max(getPackshotSize(cellWidth).height, wanted);
  return { height, numberOfLines: Math.floor((height - LOGO_SPACE) / lineHeight) };
}

export const getStandardCellHeight = (cellWidth: number, fontScale = 1): number =>
  getTextRoom(cellWidth, fontScale).height + STANDARD_SPACE;

export const theme = {
  $primaryTextColor: Colors.WHITE,
  $secondaryTextColor: '#cdcdcd',
  $imageBackground: 'transparent',
  /** Under a cell while it is pressed. */
  $underlayColor: '#00000020',
  $playButtonUnderlay: 'transparent',
} as const;
export const UnderlayColor = theme.$underlayColor;
/** Of an item that can't be watched. */
export const UnavailableOpacity = 0.6;

export const getStyles = createStyles(({ isTablet }) => {
  const playIconSize = isTablet ? 50 : 30;
  const line = { fontFamily: FONT_REGULAR, fontSize: 12, lineHeight: LINE_HEIGHT };
  return {
    overlay: {
      position: 'absolute',
      inset: 0,
      alignItems: 'center',
      justifyContent: 'center',
      backgroundColor: theme.$imageBackground,
    },
    playIcon: { width: playIconSize, height: playIconSize },
    title: { ...line, color: theme.$primaryTextColor },
    // Two of them may share a row, and wrap there.
    line: { ...line, maxWidth: '100%', color: theme.$secondaryTextColor },
    row: { flexDirection: 'row', paddingLeft: 6, paddingRight: 20 },
    texts: { flex: 1, marginLeft: 8 },
    logo: { alignSelf: 'flex-start' },
    logoOnPackshot: { position: 'absolute', left: 8, bottom: 7, marginBottom: 0 },
    newArrival: { position: 'absolute', top: -6, right: -6 },

    tile: {
      paddingVertical: Metrics.ContainerPaddingVertical / 2,
      paddingHorizontal: Metrics.ContainerPaddingHorizontal / 2,
    },
    tilePackshot: { aspectRatio: Metrics.ImageAspectRatio },
    /** Kept where nothing was watched, so that the texts of a row stand in line. */
    tileProgress: { height: 6 },
    tileTexts: { minHeight: Metrics.ContentContainerHeight, paddingVertical: 5 },
    logoOnTile: { position: 'absolute', left: 5, bottom: 5, marginBottom: 0 },
    tileTitle: { fontSize: 13, lineHeight: 16 },
    tileLine: { flexDirection: 'row', flexWrap: 'wrap' },
    tileNewArrival: { position: 'absolute', top: 2, right: 2 },
  };
});
