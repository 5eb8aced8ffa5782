import { useState } from 'react';
import { FlatList, Image, Pressable, useWindowDimensions, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import type { PromotionPassRecord } from '../state/promotions';
import type { SelectedProductRecord } from '../state/storeKit';
import { Colors } from '../ui/Colors';
import { Modal } from '../ui/Modal';
import { identified } from '../ui/identified';
import { Images } from '../ui/Images';
import { createStyles } from '../ui/styles';
import { HideWhileRotatingView } from './HideWhileRotatingView';
import { LoadingOverlay } from './LoadingOverlay';
import { SinglePass } from './SinglePass';

const PASS_LIST_MARGIN_TOP = 100;
const CROSS = { size: 36, top: 36, right: 20 };
/** Beside a row, and above and below a single card, which stays in the middle. */
const CROSS_ROOM = CROSS.size + 2 * CROSS.right;

type Props = {
  isPortrait: boolean;
  isVisible: boolean;
  passData: readonly PromotionPassRecord[];
  /** What to say of a pass that the user holds. */
  statusOf?: (pass: PromotionPassRecord) => string | undefined;
  /** Left out while it can't be closed. */
  onClose?: () => void;
  onPurchaseProduct: (product: SelectedProductRecord) => void;
  loading?: boolean;
};

const getStyles = createStyles((_, isPortrait: boolean, isSingle: boolean) => ({
  screen: { flex: 1 },
  backdrop: { position: 'absolute', inset: 0, backgroundColor: Colors.BLUE_DARK_BACKGROUND, opacity: 0.92 },
  /** Its ground keeps it visible over the cards that scroll by. It stands over the veil too: what loads slowly can be left. */
  close: {
    position: 'absolute',
    zIndex: 11,
    right: CROSS.right,
    width: CROSS.size,
    height: CROSS.size,
    borderRadius: CROSS.size / 2,
    backgroundColor: Colors.BLUE_DARK_BACKGROUND,
  },
  icon: { width: CROSS.size, height: CROSS.size },
  area: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'center',
    marginEnd: isPortrait || isSingle ? 0 : CROSS_ROOM,
  },
  rowCard: { flexGrow: 1 },
  list: isPortrait ? { width: '100%', flexGrow: 0 } : { flexGrow: 0, flexShrink: 0 },
  content: {
    ...(isSingle && { flexGrow: 1, justifyContent: 'center' }),
    // A row cuts off what reaches over the card: the tick of a pass that is held.
    ...(isPortrait ? { alignItems: 'center' } : { paddingTop: 16 }),
  },
}));

const nothing = () => undefined;

/** The space around a card, by its place in the list. */
export function getCardMargins(isPortrait: boolean, index: number, count: number) {
  if (isPortrait) return { marginVertical: 10 };
  return index === count - 1 ? {} : { marginStart: index === 0 ? 40 : 0, marginEnd: 20 };
}

/** The passes of a category as a column of cards, or as a row where the screen is wide. */
export function PassDetailsModal({
  isPortrait,
  isVisible,
  passData,
  statusOf = nothing,
  onClose,
  onPurchaseProduct,
  loading,
}: Props) {
  const { top, bottom } = useSafeAreaInsets();
  const { width, height } = useWindowDimensions();
  const [rowHeight, setRowHeight] = useState(0);
  // Low screens show the row smaller: it can't be scrolled both ways.
  const room = height - 2 * Math.max(top, bottom);
  const scale = isPortrait ? 1 : Math.min(1, room / (rowHeight || room));
  const isSingle = passData.length <= 1;
  const styles = getStyles(isPortrait, isSingle);
  const space = isSingle
    ? { paddingVertical: Math.max(CROSS.top, top) + CROSS.size }
    : { paddingTop: PASS_LIST_MARGIN_TOP, paddingBottom: bottom };
  const rowWidth = width - (isSingle ? 0 : CROSS_ROOM);
  return (
    <Modal visible={isVisible} transparent animationType="fade" onRequestClose={onClose}>
      {/* Around the cards, a tap closes. On a card, only its button does something. */}
      <Pressable style={styles.screen} onPress={onClose} accessible={false} tabIndex={-1}>
        <View style={styles.backdrop} />
        <HideWhileRotatingView style={styles.area}>
          <FlatList
            key={String(isPortrait)}
            horizontal={!isPortrait}
            data={passData}
            keyExtractor={({ id }) => id}
            showsVerticalScrollIndicator={false}
            showsHorizontalScrollIndicator={false}
            style={[styles.list, !isPortrait && { width: rowWidth / scale, transform: [{ scale }] }]}
            onLayout={({ nativeEvent }) => setRowHeight(nativeEvent.layout.height)}
            contentContainerStyle={[styles.content, isPortrait && space]}
            renderItem={({ item, index }) => (
              <Pressable
                style={getCardMargins(isPortrait, index, passData.length)}
                onPress={nothing}
                accessible={false}
                tabIndex={-1}
              >
                <SinglePass
                  passData={item}
                  heldStatus={statusOf(item)}
                  isPortrait={isPortrait}
                  onPurchasePressed={onPurchaseProduct}
                  style={!isPortrait && styles.rowCard}
                />
              </Pressable>
            )}
          />
        </HideWhileRotatingView>
      </Pressable>
      {/* Beside what a tap closes: nobody may close a purchase that is under way. */}
      <LoadingOverlay show={loading} style={{ zIndex: 10 }} />
      {onClose && (
        <Pressable
          style={[styles.close, { top: Math.max(CROSS.top, top) }]}
          onPress={onClose}
          accessibilityRole="button"
          {...identified('close_button')}
        >
          <Image source={Images.signup.close} style={styles.icon} />
        </Pressable>
      )}
    </Modal>
  );
}
