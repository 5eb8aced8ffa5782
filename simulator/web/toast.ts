/** A short text over the lower end of the screen. */
export function toast(text: string, milliseconds = 2000): void {
  const element = Object.assign(document.createElement('output'), { textContent: text, className: 'toast' });
  document.body.append(element);
  setTimeout(() => element.remove(), milliseconds);
}
