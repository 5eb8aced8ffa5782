/*
 * Runs the console's examples for JSDispatcherModule against the mock back end, signed in, and
 * checks that each is answered exactly once.
 */
import { JSDispatcherModule } from '../src/bridge/JSDispatcherModule';
import { initialise } from '../src/startup/StartupService';
import { simulateDevice } from '../test/device';
import { exampleCalls } from './exampleCalls';

const device = simulateDevice();

test('the mock back end answers every example of the console', async () => {
  device.choose({ scene: ['signed-in'] });
  await initialise();
  const examples = Object.entries(exampleCalls('https://cms.test')).filter(([name]) =>
    name.startsWith('JSDispatcherModule'),
  );
  // Each example's name replaces its request identifier, so that an answer tells which call it
  // belongs to.
  await Promise.all(
    examples.map(([name, [, ...values]]) => {
      const method = name.replace('JSDispatcherModule.', '');
      return (JSDispatcherModule as Record<string, (...args: unknown[]) => unknown>)[method]!(name, ...values);
    }),
  );
  // Both lists are sorted because answers may arrive in another order than the calls.
  const answered = device.callsOf('RNRequestDispatcher.receivedData').map(([name]) => name);
  expect(answered.sort()).toEqual(examples.map(([name]) => name).sort());
});
