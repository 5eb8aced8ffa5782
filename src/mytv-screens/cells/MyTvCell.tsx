import { memo } from 'react';
import { useWindowDimensions } from 'react-native';
import type { MyTvAssetRecord, MyTvRoute } from '../../host/records/myTv';
import { usePopover } from '../MyTvPopover';
import { ContinueWatchingCell } from './ContinueWatchingCell';
import { getSpoken, useSeen } from './MyTvCellComponents';
import { getStandardCellHeight, getTextRoom } from './MyTvCellStyles';
import { MyTvCellWide } from './MyTvCellWide';
import { WatchListCell } from './WatchListCell';
import { RouteIdentifier } from '../../mytv/MyTvConstants';

/** A row with the picture beside the texts, or a tile. */
const Type = { standard: 'standard', wide: 'wide' } as const;

type Press = (data: MyTvAssetRecord, index: number) => void;
type Props = {
  route: MyTvRoute;
  /** The store's own record: it is found by identity. */
  data: MyTvAssetRecord;
  index: number;
  type?: keyof typeof Type;
  /** Of the list, in which so many cells stand side by side. */
  screenWidth: number;
  numberOfColumns: number;
  isViewable: boolean;
  onPress: Press;
  onPressPlay: Press;
};

function Cell({ type = 'standard', route, data, index, screenWidth, numberOfColumns, ...props }: Props) {
  const popover = usePopover();
  const { fontScale } = useWindowDimensions();
  const width = (popover?.width || screenWidth) / numberOfColumns;
  const cell = {
    data,
    width,
    isFirst: index === 0,
    isSeen: useSeen(props.isViewable),
    room: popover && getTextRoom(width, fontScale),
    spoken: getSpoken(data, route === RouteIdentifier.CONTINUE_WATCHING),
    onPress: () => props.onPress(data, index),
    onPressPlay: () => props.onPressPlay(data, index),
  };
  if (type === 'wide') return <MyTvCellWide {...cell} route={route} />;
  return route === RouteIdentifier.WATCHLIST ? <WatchListCell {...cell} /> : <ContinueWatchingCell {...cell} />;
}

/** The height of a cell in a list of one column, for a person's text size. Null for a type that there isn't. */
function getSize(type: string, width: number, fontScale?: number): { height: number } | null {
  if (type === 'wide') return MyTvCellWide.getSize(width);
  return type === 'standard' ? { height: getStandardCellHeight(width, fontScale) } : null;
}

export const MyTvCell = Object.assign(memo(Cell), { Type, getSize });
