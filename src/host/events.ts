import { type EmitterSubscription, NativeEventEmitter } from 'react-native';
import type { HostEvents } from './contract';
import { host } from './host';

type Emitter<Events> = {
  addListener<Name extends keyof Events>(event: Name, listener: (value: Events[Name]) => unknown): EmitterSubscription;
  removeAllListeners(event: keyof Events): void;
};

/** The events of one of the host's modules. */
export const eventsOf = <Module extends keyof HostEvents>(module: Module): Emitter<HostEvents[Module]> =>
  new NativeEventEmitter(host[module]) as never;
