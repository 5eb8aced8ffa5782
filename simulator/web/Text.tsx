import { type RefAttributes, useImperativeHandle, useLayoutEffect, useRef } from 'react';
import type { StyleProp, TextInputProps, TextProps, TextStyle } from 'react-native';
import * as web from 'react-native-web';
import { readSettings } from '../settings';

/** How much larger than usual the person wants all texts. */
export const FONT_SCALE = readSettings(new URLSearchParams(location.search)).texts === 'large' ? 2 : 1;
const SMALLEST_SIZE = 4;

type Scaling = { allowFontScaling?: boolean; maxFontSizeMultiplier?: number | null };

/** Without a size of its own, a text takes that of the text around it. */
function scale(style: StyleProp<TextStyle>, { allowFontScaling = true, maxFontSizeMultiplier }: Scaling): TextStyle {
  const factor = allowFontScaling ? Math.min(FONT_SCALE, maxFontSizeMultiplier || FONT_SCALE) : 1;
  const { fontSize, lineHeight } = web.StyleSheet.flatten<TextStyle>(style) ?? {};
  return {
    ...(fontSize && { fontSize: fontSize * factor }),
    ...(lineHeight && { lineHeight: lineHeight * factor }),
  };
}

/** Texts as on a device: larger where the person has chosen so, smaller where they have to fit. */
export function Text({
  allowFontScaling,
  maxFontSizeMultiplier,
  adjustsFontSizeToFit,
  style,
  ref,
  ...props
}: TextProps & RefAttributes<HTMLElement>) {
  const element = useRef<HTMLElement>(null);
  useImperativeHandle(ref, () => element.current!);
  const scaled = scale(style, { allowFontScaling, maxFontSizeMultiplier });

  useLayoutEffect(() => {
    const text = element.current;
    if (!text || !adjustsFontSizeToFit || !scaled.fontSize) return;
    const content = document.createRange();
    content.selectNodeContents(text);
    // The element's own sizes are rounded, and hide that a line is a little too long.
    const isCut = () =>
      text.scrollWidth > text.clientWidth ||
      text.scrollHeight > text.clientHeight ||
      content.getBoundingClientRect().width > text.getBoundingClientRect().width;
    const fit = () => {
      for (let size = scaled.fontSize!; size >= SMALLEST_SIZE; size -= 0.5) {
        text.style.fontSize = `${size}px`;
        if (!isCut()) return;
      }
    };
    fit();
    // Turning the device gives it other room. What changes a size within the observer's turn is an error.
    const observer = new ResizeObserver(() => requestAnimationFrame(fit));
    observer.observe(text);
    return () => observer.disconnect();
  });

  return <web.Text {...props} ref={element as never} style={[style, scaled]} />;
}

/** What is typed takes no size from the texts around it. */
const USUAL = { fontSize: 14 };

export const TextInput = Object.assign(
  ({ allowFontScaling, maxFontSizeMultiplier, style, ...props }: TextInputProps) => (
    <web.TextInput {...props} style={[style, scale([USUAL, style], { allowFontScaling, maxFontSizeMultiplier })]} />
  ),
  // react-native-web has another name for it, and learns of a new field only after the app has.
  {
    State: {
      currentlyFocusedInput: () => document.activeElement?.matches('input, textarea') && document.activeElement,
    },
  },
);
