import { logObject } from './logObject';

type Listener = (...values: never[]) => void;

export class EventHubService {
  private readonly listeners = new Map<string, Set<Listener>>();

  /** Calls every listener at once, in the order of subscription; one that fails doesn't keep the others from it. */
  publish(topic: string, ...values: unknown[]): void {
    for (const listener of [...(this.listeners.get(topic) ?? [])]) {
      try {
        listener(...(values as never[]));
      } catch (error) {
        logObject(error, 'listener');
      }
    }
  }

  /** Gives the function that ends the subscription. */
  subscribe(topic: string, listener: Listener): () => void {
    const ofTopic = this.listeners.get(topic) ?? new Set();
    this.listeners.set(topic, ofTopic.add(listener));
    return () => void ofTopic.delete(listener);
  }
}
