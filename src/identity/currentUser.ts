let generation = 0;

/** A sign-in or sign-out begins: what is under way for the last user must not reach the next. */
export function changeUser(): void {
  generation++;
}

/**
 * Whose is it? Take `const isSameUser = rememberUser()` before work for the current user, or beside what is kept of him,
 * and `if (!isSameUser()) return` after each wait.
 */
export function rememberUser(): () => boolean {
  const remembered = generation;
  return () => remembered === generation;
}

/** Loads something for the current user, and keeps it only if the user is still the same. */
export async function forCurrentUser<Result>(
  load: () => Promise<Result>,
  keep: (result: Result) => unknown,
): Promise<void> {
  const isSameUser = rememberUser();
  const result = await load();
  if (isSameUser()) await keep(result);
}
