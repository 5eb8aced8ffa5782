import { DeviceEventEmitter } from 'react-native-web';
import { onHostCall } from '../nativeModules';
import { callableModules } from './react-native';

/** What the host can do to the app: send it events, call its modules, ask it for data. */
export const emit = (event: string, ...values: unknown[]) => DeviceEventEmitter.emit(event, ...values);

export const call = (module: string, method: string, ...args: unknown[]) =>
  (callableModules.get(module)!()[method] as (...args: unknown[]) => unknown)(...args);

let requests = 0;

/** Asks under an identifier of its own, and gives the one answer. */
export function askModule<T>(module: string, method: string, ...args: unknown[]): Promise<T> {
  const id = `host-${++requests}`;
  return new Promise((resolve, reject) => {
    const stop = onHostCall(({ module: dispatcher, method: answer, args: [requestId, value] }) => {
      if (dispatcher !== 'RNRequestDispatcher' || requestId !== id) return;
      stop();
      if (answer === 'receivedData') resolve((value as { result: T }).result);
      else reject(Object.assign(new Error(`${method} failed`), { answer: value }));
    });
    call(module, method, id, ...args);
  });
}
export const ask = <T>(method: string, ...args: unknown[]) => askModule<T>('JSDispatcherModule', method, ...args);
