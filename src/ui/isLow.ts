/** Whether a screen of this height is that of a phone on its side, where the keyboard leaves room for one line. */
export const isLow = (screenHeight: number): boolean => screenHeight < 500;
