import { randomFrom } from '../simulator/random';
import type { simulateDevice } from './device';

const wait = (milliseconds: number) => new Promise((resolve) => setTimeout(resolve, milliseconds));
const LONGEST_WAIT = 20;

/**
 * For what shows only when two things happen at once: presses at random, none of which waits for the one before, while
 * answers are slow, get lost, or say that a server has failed that is still at work. `trouble` is the share of requests
 * that meet with it.
 */
export function beginEvening(device: ReturnType<typeof simulateDevice>, seed: number, trouble = 0.3) {
  const random = randomFrom(seed);
  const pick = <T>(from: readonly T[]): T | undefined => from[Math.floor(random() * from.length)];
  const underWay = new Set<Promise<unknown>>();
  const follow = <T>(work: Promise<T>): Promise<T> => {
    underWay.add(work);
    return work;
  };

  const send = globalThis.fetch;
  globalThis.fetch = ((url: string, options?: RequestInit) => {
    const [isTroubled, kind, before, after] = [random() < trouble, random(), random(), random()];
    const carryOut = async (longestWait = LONGEST_WAIT) => {
      await wait(before * longestWait);
      const answer = await send(url, options);
      await wait(after * LONGEST_WAIT);
      return answer;
    };
    if (!isTroubled) return carryOut();
    if (kind < 0.4) return carryOut().then(() => Promise.reject(new TypeError('Network request failed')));
    if (kind < 0.6) return Promise.reject(new TypeError('Network request failed'));
    void follow(carryOut(20 * LONGEST_WAIT).catch(() => undefined));
    return Promise.resolve(new Response('<h1>Gateway Timeout</h1>', { status: 504 }));
  }) as typeof fetch;

  /** Until nothing is under way. */
  async function settle(): Promise<void> {
    while (underWay.size) {
      const all = [...underWay];
      underWay.clear();
      await Promise.all(all);
    }
    await device.settle();
  }

  return {
    pick,
    /** Presses what `presses` offers, `times` times in all. Gives their names in order, for whoever looks for a fault. */
    async press(presses: Record<string, () => unknown>, times: number): Promise<string[]> {
      const pressed: string[] = [];
      for (let left = times; left > 0; left--) {
        const name = pick(Object.keys(presses))!;
        pressed.push(name);
        void follow(Promise.resolve(presses[name]!()));
        await wait(random() * LONGEST_WAIT);
      }
      await settle();
      return pressed;
    },
    /** Every answer comes again, and at once. */
    calmDown: () => void (globalThis.fetch = send),
  };
}
