import { memo, useEffect, useMemo, useRef } from 'react';
import { Animated, type FlatList, useAnimatedValue, useWindowDimensions, View } from 'react-native';
import { OrientationWrapper } from '../host/device';
import { SpinnerAnimationView, SpinnerConstants } from '../ui/SpinnerAnimationView';
import { createStyles } from '../ui/styles';
import type { PlacedPromotion } from './KavorHelperUtil';
import { KavorPassItem } from './KavorPassItem';
import { PassPurchasedItem } from './PassPurchasedItem';
import { PassSelectionHeader } from './PassSelectionHeader';
import { type CardRecord, describeCard, type Frame, PassSelectionListItem } from './PassSelectionListItem';
import { getPassForProduct, getTicketUrlFrom, hasUserAlreadyPurchasedPass } from './PassSelectionUtils';

type Props = {
  passList: readonly PlacedPromotion[];
  isLandscape: boolean;
  screenWidth: number;
  purchasedProducts?: readonly string[];
  /** A place in the list to bring into view; -1 for none. */
  scrollToIndex: number;
  isLoading: boolean;
  onPassSelect: (passData: CardRecord, index: number, frame?: Frame) => void;
  onKavorSelect: () => void;
  onBackPress: (() => void) | false;
  /** Something stands below the list, and takes of its height. */
  isShortened?: boolean;
};

/** Keeps the first card clear of the header. */
const PLACEHOLDER = 'placeholder';
const HEADER_MIN_HEIGHT = 70;
/** On lower screens a fifth of the free height isn't enough to bring a card out from under the header. */
const LOWEST_FOR_FIFTH = 700;

const getStyles = createStyles(({ isTablet }, isLandscape: boolean, headerMaxHeight: number) => ({
  container: { flex: 1 },
  // A phone held sideways has no room to spare: the list takes what the header leaves.
  list: isLandscape && isTablet ? { height: '70%' } : { flex: 1 },
  placeholder: isLandscape ? { width: 5 } : { width: '100%', height: headerMaxHeight },
  spinner: {
    flex: isLandscape ? undefined : 1,
    height: isLandscape ? '40%' : undefined,
    alignItems: 'center',
    justifyContent: 'center',
  },
}));

/** The categories on sale: a column below a header that shrinks, or a row where the screen is wide. */
export const PassSelectionList = memo(function PassSelectionList({
  passList,
  isLandscape,
  screenWidth,
  purchasedProducts,
  scrollToIndex,
  isLoading,
  onPassSelect,
  onKavorSelect,
  onBackPress,
  isShortened,
}: Props) {
  const headerMaxHeight = OrientationWrapper.isTablet() ? 198 : 180;
  const styles = getStyles(isLandscape, headerMaxHeight);
  const scrollY = useAnimatedValue(-headerMaxHeight);
  const list = useRef<FlatList>(null);
  // A list that is built anew stands at its start.
  useEffect(() => scrollY.setValue(-headerMaxHeight), [scrollY, headerMaxHeight, isLandscape, isLoading]);

  const { height } = useWindowDimensions();
  const shownIndex = useRef(scrollToIndex);
  useEffect(() => {
    if (scrollToIndex === shownIndex.current) return;
    shownIndex.current = scrollToIndex;
    if (scrollToIndex < 0) return;
    const isShort = !isLandscape && height < LOWEST_FOR_FIFTH;
    const place = isShort ? { viewPosition: 0, viewOffset: HEADER_MIN_HEIGHT + 10 } : { viewPosition: 0.2 };
    list.current?.scrollToIndex({ index: scrollToIndex + 1, ...place, animated: false });
  }, [scrollToIndex, isLandscape, height]);

  // The same records as long as the offers are: a card is drawn again otherwise.
  const cards = useMemo(() => passList.map((promotion, index) => describeCard(promotion, index + 1)), [passList]);

  function renderPass({ item, index }: { item: PlacedPromotion | typeof PLACEHOLDER; index: number }) {
    if (item === PLACEHOLDER) return <View style={styles.placeholder} />;
    const size = { isLandscape, screenWidth };
    if (item.isKavor) return <KavorPassItem {...size} pass={item.passList[0]} onPress={onKavorSelect} />;
    const purchased = getPassForProduct(purchasedProducts, item.passList);
    if (hasUserAlreadyPurchasedPass(purchased, item.category)) {
      const ticketUrl = getTicketUrlFrom(purchased, item.category);
      return <PassPurchasedItem {...size} name={item.promotionName} ticketUrl={ticketUrl} />;
    }
    return <PassSelectionListItem {...size} passData={cards[index - 1]!} onPress={onPassSelect} />;
  }

  return (
    <View style={styles.container}>
      <PassSelectionHeader
        key={String(isLandscape)}
        isLandscape={isLandscape}
        isLoading={isLoading}
        scrollY={scrollY}
        headerMaxHeight={headerMaxHeight}
        headerMinHeight={HEADER_MIN_HEIGHT}
        onBackPress={onBackPress}
        isShortened={isShortened}
      />
      {isLoading ? (
        <View style={styles.spinner}>
          <SpinnerAnimationView width={SpinnerConstants.WIDTH.FULL_SCREEN} layout={null} />
        </View>
      ) : (
        <Animated.FlatList
          key={`list ${isLandscape}`}
          ref={list}
          data={[PLACEHOLDER, ...passList]}
          keyExtractor={(_, index) => String(index)}
          renderItem={renderPass}
          horizontal={isLandscape}
          style={styles.list}
          showsVerticalScrollIndicator={false}
          showsHorizontalScrollIndicator={false}
          scrollEventThrottle={10}
          onScroll={Animated.event([{ nativeEvent: { contentOffset: { y: scrollY } } }], { useNativeDriver: false })}
          // A row that isn't laid out yet can't be brought into view.
          onScrollToIndexFailed={() => undefined}
        />
      )}
    </View>
  );
});
