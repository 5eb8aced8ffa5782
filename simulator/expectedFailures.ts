type Failure = { name?: string } | undefined;

/** Tests let requests and the host fail. Of the failures that the app logs, only those by a mistake in the code show. */
export function hideExpectedFailures(): void {
  const { warn } = console;
  console.warn = (...entry: unknown[]) => {
    const [text, , failure] = entry as [unknown, unknown, Failure];
    // The stacks of the sign-in are called after their first screens.
    if (/^Found screens with the same name/.test(String(text))) return;
    if (text !== 'Failure' || /^(Type|Reference|Range|Syntax)Error$/.test(failure?.name ?? '')) warn(...entry);
  };
}
