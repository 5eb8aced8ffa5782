import { useEffect, useRef, useState } from 'react';
import type { KeyboardAvoidingViewProps, KeyboardEvent, LayoutRectangle } from 'react-native';
import * as web from 'react-native-web';
import { readSettings } from '../settings';

const { os, device } = readSettings(new URLSearchParams(location.search));
const ROWS = ['qwertyuiop', 'asdfghjkl', 'zxcvbnm', ' '];
const DIGITS = ['123', '456', '789', ' 0 '];

const element = Object.assign(document.createElement('div'), { id: 'keyboard', hidden: true });
document.body.append(element);
// Its keys are only drawn: the field keeps the focus, and the computer's keyboard types.
element.onpointerdown = (event) => event.preventDefault();
element.onmousedown = (event) => event.preventDefault();

const isTyped = (target: EventTarget | null): target is HTMLInputElement =>
  target instanceof HTMLElement && target.matches('input:not([type=checkbox], [type=radio], [type=range]), textarea');

const height = () => {
  const isWide = innerWidth > innerHeight;
  return device === 'tablet' ? (isWide ? 400 : 320) : isWide ? 210 : 300;
};

function frame(isShown: boolean) {
  const taken = isShown ? height() : 0;
  return { screenX: 0, screenY: innerHeight - taken, width: innerWidth, height: taken };
}

let last: KeyboardEvent['endCoordinates'] | undefined;

function place(isShown: boolean): void {
  const startCoordinates = frame(!isShown);
  const endCoordinates = frame(isShown);
  last = isShown ? endCoordinates : undefined;
  element.hidden = !isShown;
  element.style.height = `${height()}px`;
  // Android gives the screen less room, and iOS lays the keyboard over it.
  const room = isShown ? `${endCoordinates.screenY}px` : '';
  if (os === 'android') document.querySelector<HTMLElement>('#root')!.style.height = room;
  const event = { duration: 250, easing: 'keyboard', isEventFromThisApp: true, startCoordinates, endCoordinates };
  const name = isShown ? 'Show' : 'Hide';
  const names = os === 'ios' ? [`keyboardWill${name}`, 'keyboardWillChangeFrame'] : [];
  // Android tells when the screen has its new size.
  const tell = () => {
    for (const each of [...names, `keyboardDid${name}`]) web.DeviceEventEmitter.emit(each, event);
  };
  if (os === 'ios') tell();
  else requestAnimationFrame(() => setTimeout(tell, 20));
}

addEventListener('focusin', ({ target }) => {
  if (!isTyped(target) || target.readOnly) return;
  const rows = /numeric|decimal|tel/.test(target.inputMode) ? DIGITS : ROWS;
  element.replaceChildren(
    ...rows.map((keys) => {
      const row = document.createElement('p');
      row.append(...[...keys].map((key) => Object.assign(document.createElement('b'), { textContent: key })));
      return row;
    }),
  );
  if (element.hidden) place(true);
});
/** Whatever is pressed stays under the finger until that is lifted. */
let isPressed = false;
const closeUnlessTyped = () =>
  // The next field may take the focus at once.
  setTimeout(() => isPressed || element.hidden || isTyped(document.activeElement) || place(false));
const press = (isDown: boolean) => () => {
  isPressed = isDown;
  if (!isDown) closeUnlessTyped();
};
addEventListener('pointerdown', press(true), true);
addEventListener('pointerup', press(false), true);
addEventListener('pointercancel', press(false), true);
addEventListener('focusout', closeUnlessTyped);
// Whoever turns the device goes on typing.
addEventListener('resize', () => element.hidden || place(true));

export const Keyboard = {
  addListener: (name: string, listener: (event: KeyboardEvent) => void) =>
    web.DeviceEventEmitter.addListener(name, listener),
  dismiss: () => (document.activeElement as HTMLElement | null)?.blur(),
  isVisible: () => !element.hidden,
  metrics: () => last,
  scheduleLayoutAnimation: () => undefined,
};

/** Keeps what is in it above the keyboard, by React Native's own arithmetic: its frame is the one within its parent. */
export function KeyboardAvoidingView({
  behavior,
  keyboardVerticalOffset = 0,
  enabled = true,
  contentContainerStyle,
  style,
  children,
  onLayout,
  ...props
}: KeyboardAvoidingViewProps) {
  const layout = useRef<LayoutRectangle>(undefined);
  const [{ bottom, height }, setRoom] = useState({ bottom: 0, height: 0 });
  useEffect(() => {
    const follow = ({ endCoordinates }: KeyboardEvent) => {
      const { y, height } = layout.current ?? { y: 0, height: 0 };
      const bottom = Math.max(0, y + height - (endCoordinates.screenY - keyboardVerticalOffset));
      setRoom({ bottom, height: height - bottom });
    };
    const names = os === 'ios' ? ['keyboardWillChangeFrame'] : ['keyboardDidShow', 'keyboardDidHide'];
    const subscriptions = names.map((name) => Keyboard.addListener(name, follow));
    return () => subscriptions.forEach((subscription) => subscription.remove());
  }, [keyboardVerticalOffset]);

  const lift = enabled ? bottom : 0;
  const room = behavior === 'height' && lift > 0 && { height, flex: 0 };
  return (
    <web.View
      {...props}
      style={[style, behavior === 'padding' && { paddingBottom: lift }, room]}
      onLayout={(event) => {
        if (!room) layout.current = event.nativeEvent.layout;
        onLayout?.(event);
      }}
    >
      {behavior === 'position' ? (
        <web.View style={[contentContainerStyle, { bottom: lift }]}>{children}</web.View>
      ) : (
        children
      )}
    </web.View>
  );
}
