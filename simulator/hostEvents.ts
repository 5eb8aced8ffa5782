import type { HostEvents } from '../src/host/contract';

let deliver: (event: string, value?: unknown) => unknown = () => undefined;

/** How the host's events reach the app: through React Native's own emitter, which differs where it runs. */
export const deliverEvents = (way: typeof deliver): void => {
  deliver = way;
};

/** An event of the simulated host, as plain data and apart from the call that led to it. */
export const sendEvent = <Module extends keyof HostEvents, Name extends keyof HostEvents[Module] & string>(
  _module: Module,
  event: Name,
  value?: HostEvents[Module][Name],
): void => void setTimeout(() => deliver(event, value === undefined ? undefined : JSON.parse(JSON.stringify(value))));
