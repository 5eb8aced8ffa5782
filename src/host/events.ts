import { type EmitterSubscription, NativeEventEmitter } from 'react-native';
import type { HostEvents } from './contract';
import { host, logFailure } from './host';

type Emitter<Events> = {
  addListener<Name extends keyof Events>(event: Name, listener: (value: Events[Name]) => unknown): EmitterSubscription;
  removeAllListeners(event: keyof Events): void;
};

/** The events of one of the host's modules. Where a listener fails, the log names the event. */
export function eventsOf<Module extends keyof HostEvents>(module: Module): Emitter<HostEvents[Module]> {
  const emitter = new NativeEventEmitter(host[module]);
  return {
    addListener: (event, listener) =>
      emitter.addListener(
        event as string,
        (async (value: never) => {
          try {
            await listener(value);
          } catch (error) {
            logFailure(`${module}.${String(event)}`, error);
          }
        }) as never,
      ),
    removeAllListeners: (event) => emitter.removeAllListeners(event as string),
  };
}
