import { tvBox } from '../tvBox';

type Listener = (...values: unknown[]) => void;

let isBoxThere = false;
/** Puts the TV box on the simulated home network, or takes it away. */
export const setTvBox = (isThere: boolean): void => void (isBoxThere = isThere);

/** Stands in for react-native-udp. Of whoever could hear a datagram, there is only the TV box. */
function createSocket() {
  const listeners: Record<string, Listener> = {};
  const tell = (event: string, ...values: unknown[]) => queueMicrotask(() => listeners[event]?.(...values));
  return {
    on: (event: string, listener: Listener) => void (listeners[event] = listener),
    bind: () => tell('listening'),
    send(...[, , , , , done]: [string, number, number, number, string, () => void]) {
      // Without it a search stays under way, so that a test needs no time for it to end.
      if (!isBoxThere) return;
      done();
      tell('message', tvBox.reply(`http://${tvBox.address}:8060/`), { address: tvBox.address });
    },
    close: () => tell('close'),
  };
}

export default { createSocket };
