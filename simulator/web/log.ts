/** An uncaught error, or what the app or a library wrote to the console. */
export type LogEntry = { level: 'info' | 'warn' | 'error' | 'uncaught'; text: string };

const asText = (value: unknown) => {
  if (value instanceof Error) return value.stack ?? String(value);
  return typeof value === 'string' ? value : JSON.stringify(value);
};

/** Over the screen until somebody has touched it, as React Native does it in debug builds. */
function showFailure(text: string): void {
  const element = Object.assign(document.createElement('pre'), { textContent: text, className: 'failure' });
  element.onclick = () => element.remove();
  document.body.append(element);
}

export const forgetFailures = () => document.querySelectorAll('.failure').forEach((element) => element.remove());

export function keepLog(tell: () => void): LogEntry[] {
  const entries: LogEntry[] = [];
  const add = (level: LogEntry['level'], values: unknown[]) => {
    entries.push({ level, text: values.map(asText).join(' ') });
    tell();
  };
  for (const level of ['info', 'warn', 'error'] as const) {
    const write = console[level].bind(console);
    console[level] = (...values: unknown[]) => {
      write(...values);
      add(level, values);
    };
  }
  addEventListener('error', ({ error, message }) => {
    showFailure(asText(error ?? message));
    add('uncaught', [error ?? message]);
  });
  addEventListener('unhandledrejection', ({ reason }) => add('uncaught', ['Unhandled rejection:', reason]));
  return entries;
}
