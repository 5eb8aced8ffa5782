import { DeviceEventEmitter } from 'react-native-web';
import type { AppModules, DispatcherRequests, PurchaseRequests } from '../../src/host/appContract';
import { onHostCall } from '../nativeModules';
import { callableModules } from './react-native';

/** What the host can do to the app: send it events, call its modules, ask it for data. */
export const emit = (event: string, ...values: unknown[]) => DeviceEventEmitter.emit(event, ...values);

type ArgumentsOf<Method> = Method extends (...args: infer Arguments) => unknown ? Arguments : never;
type AnswerOf<Method> = Method extends (...args: never[]) => infer Answer ? Answer : never;

/** By any name, as the console calls. */
export const callByName = (module: string, method: string, ...args: unknown[]) =>
  (callableModules.get(module)!()[method] as (...args: unknown[]) => unknown)(...args);

export const call = <Module extends keyof AppModules, Method extends keyof AppModules[Module] & string>(
  module: Module,
  method: Method,
  ...args: ArgumentsOf<AppModules[Module][Method]>
) => callByName(module, method, ...args);

type Requests = { JSDispatcherModule: DispatcherRequests; JSInAppPurchaseModule: PurchaseRequests };
let requests = 0;

/** Asks under an identifier of its own, and gives the one answer. */
const asking =
  <Module extends keyof Requests>(module: Module) =>
  <Method extends keyof Requests[Module] & string>(
    method: Method,
    ...args: ArgumentsOf<Requests[Module][Method]>
  ): Promise<AnswerOf<Requests[Module][Method]>> => {
    const id = `host-${++requests}`;
    return new Promise((resolve, reject) => {
      const stop = onHostCall(({ module: dispatcher, method: answer, args: [requestId, value] }) => {
        if (dispatcher !== 'RNRequestDispatcher' || requestId !== id) return;
        stop();
        if (answer === 'receivedData') resolve((value as { result: never }).result);
        else reject(Object.assign(new Error(`${method} failed`), { answer: value }));
      });
      callByName(module, method, id, ...args);
    });
  };
export const ask = asking('JSDispatcherModule');
export const askShop = asking('JSInAppPurchaseModule');

/** A part of the app's state. */
export const readState = <Part>(path: string): Promise<Part | null> =>
  new Promise((resolve) => {
    const stop = onHostCall(({ method, args: [state] }) => {
      if (method !== 'sendStateToNative') return;
      stop();
      resolve(state as Part);
    });
    call('JSReduxModule', 'getState', path);
  });
