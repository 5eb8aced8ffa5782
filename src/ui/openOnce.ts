/** After this long, what was opened covers the screen: until then a tap can be the second of a double tap. */
export const OPENING_MS = 500;

let lastOpened = -Infinity;

/** Whoever starts afresh, as each test does, has opened nothing yet. */
export const forgetOpening = (): void => void (lastOpened = -Infinity);

/** For what the host lays over a screen: a double tap would open it twice, and two players count as two streams. */
export function openOnce(open: () => void): void {
  const now = performance.now();
  if (now - lastOpened < OPENING_MS) return;
  lastOpened = now;
  open();
}
