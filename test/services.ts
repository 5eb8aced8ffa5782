import { initialise } from '../src/foundation/documents/ConfigService';
import { ServiceLocator } from '../src/foundation/ServiceLocator';
import { serviceFactories } from '../src/startup/ServicesFactory';
import { resetStore } from '../src/state/store';
import { configureHost } from '../simulator/nativeModules';
import type { Settings } from '../simulator/settings';
import type { simulateDevice } from './device';

/** All services as start-up registers them, on a simulated device with these settings. */
export function registerServices(settings?: Partial<Settings>): void {
  configureHost(settings);
  ServiceLocator.reset();
  for (const [token, create] of serviceFactories) ServiceLocator.register(token, create());
}

/** Services, state and configuration as on a device with these settings, on which nothing else has started yet. */
export async function startServices(
  device: ReturnType<typeof simulateDevice>,
  settings: Partial<Settings> = {},
): Promise<void> {
  device.choose(settings);
  registerServices(settings);
  resetStore();
  await initialise();
}

/** Answers requests by the end of their address: a text as it is, all else as JSON. Others find no connection. */
export function serve(answers: Record<string, unknown>) {
  const fetch = jest.fn((url: string) => {
    const end = Object.keys(answers).find((end) => url.endsWith(end));
    if (end === undefined) return Promise.reject(new TypeError('Network request failed'));
    const answer = answers[end];
    return Promise.resolve(new Response(typeof answer === 'string' ? answer : JSON.stringify(answer)));
  });
  globalThis.fetch = fetch as typeof globalThis.fetch;
  return fetch;
}
