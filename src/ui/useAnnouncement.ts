import { useEffect } from 'react';
import { AccessibilityInfo } from 'react-native';
import { isIOS } from '../host/platform';

/** Has a text spoken as soon as it is there, after what is being said. On Android live regions do it. */
export function useAnnouncement(text: string): void {
  useEffect(() => {
    if (text && isIOS()) AccessibilityInfo.announceForAccessibilityWithOptions(text, { queue: true });
  }, [text]);
}
