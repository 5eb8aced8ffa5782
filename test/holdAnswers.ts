/** From here on the answers from addresses with this end stay away, until they are let go. The next `device.choose()` ends it. */
export function holdAnswers(end: string) {
  const send = globalThis.fetch;
  let letGo!: () => void;
  const isFree = new Promise<void>((resolve) => (letGo = resolve));
  const isHeld = new Promise<void>((resolve) => {
    globalThis.fetch = (async (url: string, options: RequestInit) => {
      const answer = await send(url, options);
      if (!new URL(url).pathname.endsWith(end)) return answer;
      resolve();
      await isFree;
      return answer;
    }) as typeof fetch;
  });
  return { /** Once the first of them is there. */ isHeld, letGo };
}
