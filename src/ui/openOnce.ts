/** The longest time between the taps of a double tap. After it, what was opened covers the screen. */
export const DOUBLE_TAP_MS = 500;

let lastOpened = -Infinity;

/** Whoever starts afresh, as each test does, has opened nothing yet. */
export const forgetOpening = (): void => void (lastOpened = -Infinity);

/** For what the host lays over a screen: a double tap would open it twice, and two players count as two streams. */
export function openOnce(open: () => void): void {
  const now = performance.now();
  if (now - lastOpened < DOUBLE_TAP_MS) return;
  lastOpened = now;
  open();
}
