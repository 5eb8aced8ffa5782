let generation = 0;

/** The number of the current user, for whoever keeps or sends what was made for a user. */
export const currentUser = (): number => generation;

/** A sign-in or sign-out begins: what is under way for the last user must not reach the next. */
export function changeUser(): void {
  generation++;
}

/** Loads something for the current user, and keeps it only if the user is still the same. */
export async function forCurrentUser<Result>(
  load: () => Promise<Result>,
  keep: (result: Result) => unknown,
): Promise<void> {
  const askedBy = generation;
  const result = await load();
  if (askedBy === generation) await keep(result);
}
