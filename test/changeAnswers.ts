/** From here on the answers from these addresses have another text. The next `device.choose()` ends it. */
export function changeAnswers(addresses: RegExp, change: (text: string) => string): void {
  const send = globalThis.fetch;
  globalThis.fetch = (async (url: string, options: RequestInit) => {
    const answer = await send(url, options);
    return addresses.test(url) ? new Response(change(await answer.text())) : answer;
  }) as typeof fetch;
}
