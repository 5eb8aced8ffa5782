import { memo } from 'react';
import { useDispatch } from 'react-redux';
import type { MyTvAssetRecord, MyTvRoute } from '../../host/records/myTv';
import type { AppDispatch } from '../../state/store';
import { playAsset, presentPdp } from '../MyTvListActions';
import { ContinueWatchingCell } from './ContinueWatchingCell';
import { getSpoken, useSeen } from './MyTvCellComponents';
import { MyTvCellWide } from './MyTvCellWide';
import { WatchListCell } from './WatchListCell';

type Props = {
  route: MyTvRoute;
  /** The store's own record: it is found by identity. */
  data: MyTvAssetRecord;
  index: number;
  width: number;
  isWide: boolean;
  isViewable: boolean;
};

export const MyTvCell = memo(function MyTvCell({ route, data, index, width, isWide, isViewable }: Props) {
  const dispatch = useDispatch<AppDispatch>();
  const cell = {
    data,
    width,
    isFirst: index === 0,
    isSeen: useSeen(isViewable),
    spoken: getSpoken({ data, isContinueWatching: route === 'mytv.continue_watching' }),
    onPress: () => dispatch(presentPdp(route, data, index)),
    onPressPlay: () => dispatch(playAsset(route, data, index)),
  };
  if (isWide) return <MyTvCellWide {...cell} route={route} />;
  return route === 'mytv.watch_list' ? <WatchListCell {...cell} /> : <ContinueWatchingCell {...cell} />;
});
