import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { type NativeScrollEvent, type NativeSyntheticEvent, ScrollView, useWindowDimensions, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import type { MyTvRoute } from '../host/records/myTv';
import { createStyles } from '../ui/styles';
import { DownloadsScreen } from './downloads/DownloadsScreen';
import { MyTvList } from './MyTvList';
import { usePopover } from './MyTvPopover';
import { useDebounce } from './useDebounce';
import { RouteIdentifier } from '../mytv/MyTvConstants';

type Props = {
  tabs: readonly MyTvRoute[];
  shown: MyTvRoute;
  onShow: (route: MyTvRoute) => void;
};

const getStyles = createStyles(() => ({ pager: { flex: 1 }, page: { height: '100%' } }));

/** The tabs' contents side by side, to be swiped. Each is made when its tab is first shown, and kept. */
export function PagingView({ tabs, shown, onShow }: Props) {
  const styles = getStyles();
  const pager = useRef<ScrollView>(null);
  const popover = usePopover();
  const { width: windowWidth } = useWindowDimensions();
  const { left, right } = useSafeAreaInsets();
  // Measured only later, when a first drawing would have shown the pages without any width.
  const [width, setWidth] = useState(popover?.width ?? windowWidth - left - right);
  const [opened, setOpened] = useState([shown]);
  if (!opened.includes(shown)) setOpened([...opened, shown]);

  const shownIndex = tabs.indexOf(shown);
  const contentWidth = useRef(0);
  const offset = useRef(0);
  /** The page that slides in after its title was pressed. Those that it passes don't count as shown. */
  const awaited = useRef<number>(undefined);
  const isDragged = useRef(false);
  const atRest = useDebounce(300);
  function moveToShown(animated: boolean) {
    const x = shownIndex * width;
    if (offset.current === x) return;
    awaited.current = shownIndex;
    pager.current?.scrollTo({ x, animated });
  }
  // The first page is there at once, as soon as the pages are laid out.
  const slide = useEffectEvent(() => void (contentWidth.current && moveToShown(true)));
  useEffect(() => slide(), [shownIndex]);

  const onScroll = ({ nativeEvent: { contentOffset } }: NativeSyntheticEvent<NativeScrollEvent>) => {
    const page = Math.round(contentOffset.x / width);
    const tab = tabs[page];
    const isSettled = tab && Math.abs(contentOffset.x - page * width) <= 1;
    offset.current = isSettled ? page * width : contentOffset.x;
    const isPassing = awaited.current !== undefined && awaited.current !== page;
    const show = () => {
      awaited.current = undefined;
      if (tab && tab !== shown) onShow(tab);
    };
    atRest(() => {
      // Somebody may have stopped the slide on its way, or turned the device.
      if (!isSettled && !isDragged.current) moveToShown(true);
      if (isSettled && isPassing) show();
    });
    if (isSettled && !isPassing) show();
  };

  return (
    <ScrollView
      ref={pager}
      horizontal
      pagingEnabled
      showsHorizontalScrollIndicator={false}
      scrollEventThrottle={16}
      style={styles.pager}
      onLayout={({ nativeEvent }) => setWidth(nativeEvent.layout.width)}
      onContentSizeChange={(newWidth) => {
        // At first, and when the device was turned. A page that only grows higher leaves a slide alone.
        if (newWidth !== contentWidth.current) moveToShown(false);
        contentWidth.current = newWidth;
      }}
      onScrollBeginDrag={() => {
        isDragged.current = true;
        awaited.current = undefined;
      }}
      onScrollEndDrag={() => {
        isDragged.current = false;
      }}
      onScroll={onScroll}
    >
      {tabs.map((route) => (
        <View key={route} style={[styles.page, { width }]} aria-hidden={route !== shown}>
          {opened.includes(route) &&
            (route === RouteIdentifier.DOWNLOADS ? (
              <DownloadsScreen />
            ) : (
              <MyTvList route={route} navigation={{ navigate: onShow }} />
            ))}
        </View>
      ))}
    </ScrollView>
  );
}
