import {
  type PropsWithChildren,
  type ReactNode,
  type RefAttributes,
  useEffect,
  useImperativeHandle,
  useRef,
  useState,
} from 'react';
import {
  Dimensions,
  Keyboard,
  type KeyboardEvent,
  LayoutAnimation,
  ScrollView,
  StyleSheet,
  TextInput,
  useWindowDimensions,
  View,
} from 'react-native';
import { isIOS } from '../host/platform';

export type KeyboardDodger = {
  /** To be told when another field takes the focus while the keyboard stands. */
  handleFocusChange: () => void;
  /** To be told when something to read first has come in above the rest. */
  showTop: () => void;
};
type Props = PropsWithChildren<
  RefAttributes<KeyboardDodger> & {
    /** Points to keep free at the foot while there is room, so that most keyboards move nothing. */
    reserved?: number;
    /** Where there is little room, what stands above the focused field is shown rather than what stands below. */
    showsAbove?: boolean;
    /** Stands at the foot, and scrolls with the rest. */
    footer?: ReactNode;
  }
>;

const styles = StyleSheet.create({
  container: { flex: 1 },
  content: { flexGrow: 1 },
  space: { flexGrow: 1, minHeight: 16 },
  /** Takes all the room there is before the other two take any. */
  reserved: { flexGrow: 1000 },
});

/** Tells when the keyboard comes and goes: on iOS as it begins to. */
function onKeyboard(show: (event: KeyboardEvent) => void, hide: () => void): () => void {
  const listeners = [
    Keyboard.addListener(isIOS() ? 'keyboardWillShow' : 'keyboardDidShow', show),
    Keyboard.addListener(isIOS() ? 'keyboardWillHide' : 'keyboardDidHide', hide),
  ];
  return () => listeners.forEach((listener) => listener.remove());
}

export function useKeyboardOpen(): boolean {
  const [isOpen, setOpen] = useState(false);
  useEffect(
    () =>
      onKeyboard(
        () => setOpen(true),
        () => setOpen(false),
      ),
    [],
  );
  return isOpen;
}

/** How much of a view lies under the keyboard. It follows the keyboard's own movement. */
export function useKeyboardOverlap(view: React.RefObject<View | null>): number {
  const [overlap, setOverlap] = useState(0);
  const { width: windowWidth } = useWindowDimensions();
  const lastWidth = useRef(windowWidth);
  useEffect(() => {
    const measure = ({ screenY }: { screenY: number }, animate?: () => void) =>
      view.current?.measureInWindow((_x, y, _width, height) => {
        animate?.();
        // The padding against the keyboard's last place may make the view higher than the window.
        setOverlap(Math.max(0, Math.min(y + height, Dimensions.get('window').height) - screenY));
      });
    const show = ({ endCoordinates, duration, easing }: KeyboardEvent) =>
      measure(endCoordinates, () => {
        if (!isIOS() || !duration) return;
        LayoutAnimation.configureNext({ duration, update: { duration, type: easing ?? 'keyboard' } });
      });
    // While the device is turned, the keyboard tells its new place before the view has its own. A page that has just
    // come isn't measured: the keyboard that still stands is the last page's, and is closing.
    const standing = windowWidth !== lastWidth.current && Keyboard.metrics();
    if (standing) measure(standing);
    lastWidth.current = windowWidth;
    return onKeyboard(show, () => setOverlap(0));
  }, [view, windowWidth]);
  return overlap;
}

/** Between a field and the keyboard, at least. */
const MARGIN = 8;

/** Where to scroll so that a field stands in the middle of what is visible, or at its end, as far as the content allows. */
function offsetToShow(field: { y: number; height: number }, visible: number, content: number, showsAbove: boolean) {
  const offset = showsAbove ? field.y + field.height + MARGIN - visible : field.y + field.height / 2 - visible / 2;
  return Math.max(0, Math.min(offset, content - visible));
}

/** Centres its content above the keyboard, and scrolls where that leaves too little room: the focused field stays visible. */
export function KeyboardDodgingView({ reserved = 0, showsAbove = false, footer, children, ref }: Props) {
  const container = useRef<View>(null);
  const scrollView = useRef<ScrollView>(null);
  const content = useRef<View>(null);
  const visible = useRef(0);
  const overlap = useKeyboardOverlap(container);
  // The closed keyboard leaves the page as it was found: what stands at its top may be the only way back.
  useEffect(() => {
    if (overlap === 0) scrollView.current?.scrollTo({ y: 0 });
  }, [overlap]);

  function handleFocusChange() {
    const target = content.current;
    const field = TextInput.State.currentlyFocusedInput();
    if (!target || !field) return;
    target.measure((_x, _y, _width, contentHeight) =>
      field.measureLayout(target, (_left, y, _fieldWidth, height) =>
        scrollView.current?.scrollTo({ y: offsetToShow({ y, height }, visible.current, contentHeight, showsAbove) }),
      ),
    );
  }
  useImperativeHandle(ref, () => ({ handleFocusChange, showTop: () => scrollView.current?.scrollTo({ y: 0 }) }));

  return (
    <View ref={container} style={[styles.container, { paddingBottom: overlap }]}>
      <ScrollView
        ref={scrollView}
        alwaysBounceVertical={false}
        keyboardShouldPersistTaps="handled"
        showsVerticalScrollIndicator={false}
        contentContainerStyle={styles.content}
        onLayout={({ nativeEvent }) => {
          visible.current = nativeEvent.layout.height;
          handleFocusChange();
        }}
      >
        <View ref={content} style={styles.content} collapsable={false}>
          <View style={styles.space} />
          {children}
          <View style={styles.space} />
          <View style={[styles.reserved, { maxHeight: Math.max(0, reserved - overlap) }]} />
          {footer}
        </View>
      </ScrollView>
    </View>
  );
}
