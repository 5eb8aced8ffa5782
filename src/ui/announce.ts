import { AccessibilityInfo } from 'react-native';

/**
 * Has a screen reader say something, after what it is saying. For what happens: an error that comes again is said again,
 * where a live region would keep silent.
 */
export function announce(text: string): void {
  if (text) AccessibilityInfo.announceForAccessibilityWithOptions(text, { queue: true });
}
