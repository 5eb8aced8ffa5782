const listeners = new Set<() => void>();

/** Tells that somebody has signed in. The listeners run after the work that tells of it. */
export function emitSignInSuccess(): void {
  for (const listener of listeners) setTimeout(listener);
}

export const subscribeToSignInSuccess = (listener: () => void): void => void listeners.add(listener);
export const clearSignInSuccessListeners = (): void => listeners.clear();
