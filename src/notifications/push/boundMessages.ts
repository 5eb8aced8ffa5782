import { logObject } from '../../foundation/logObject';

/** Characters. A notice has some hundred. */
const LONGEST_MESSAGE = 100_000;

function dropWhenTooLong(event: Event & { data?: string }): void {
  if (!event.data || event.data.length <= LONGEST_MESSAGE) return;
  event.stopImmediatePropagation();
  logObject({ name: 'too long' }, 'message of the push server');
}

let Bounded: typeof WebSocket | undefined;

/**
 * The push library takes apart whatever arrives, sign by sign, and nothing else runs meanwhile. It has no limit of its own,
 * so that the sockets get one; nothing else here uses any.
 */
export function boundMessages(): void {
  if (globalThis.WebSocket === Bounded) return;
  Bounded = class extends globalThis.WebSocket {
    constructor(...settings: ConstructorParameters<typeof WebSocket>) {
      super(...settings);
      this.addEventListener('message', dropWhenTooLong);
    }
  };
  globalThis.WebSocket = Bounded;
}
