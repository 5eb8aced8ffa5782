import { startBackend } from '../simulator/backend/server';
import { DeviceEventEmitter } from 'react-native';
import { WebSocket } from 'ws';
import { loadSqlite } from '../simulator/libraries/op-sqlite';
import { setConnection } from '../simulator/libraries/netinfo';
import { configureHost, type HostCall, onHostCall } from '../simulator/nativeModules';
import { type SentRequest, simulatedFetch } from '../simulator/network';
import type { Settings } from '../simulator/settings';
import { clearStorage } from '../simulator/storage';
import { InProductNotificationsService } from '../src/notifications/push/InProductNotificationsService';

/** The push channel turns to it when the web socket is slow to open. */
class SilentRequest {
  open() {}
  setRequestHeader() {}
  send() {}
  abort() {}
}

/** A simulated device with nothing stored, whose every server is the mock back end; for tests of more than one unit. */
export function simulateDevice() {
  const calls: HostCall[] = [];
  const requests = new Set<SentRequest>();
  const send = globalThis.fetch;
  let backend: Awaited<ReturnType<typeof startBackend>>;
  const underWay = new Set<Promise<Response>>();

  function choose({ network, ...settings }: Partial<Settings> = {}) {
    configureHost(settings);
    setConnection(network === 'offline' ? 'none' : 'wifi');
    const simulated = simulatedFetch(send, backend.origin, settings, (request) => requests.add(request));
    globalThis.fetch = ((url: string, options?: RequestInit) => {
      const answer = simulated(url, options);
      underWay.add(answer);
      return answer;
    }) as typeof fetch;
  }

  beforeAll(async () => {
    globalThis.WebSocket = WebSocket as never;
    globalThis.XMLHttpRequest = SilentRequest as never;
    backend = await startBackend();
    await loadSqlite();
    onHostCall((call) => calls.push(call));
  });
  /**
   * Waits until the app has neither told the host anything nor asked any server for a moment: what a test left running
   * must not store anything in the next.
   */
  async function settle() {
    let seen: number;
    do {
      seen = calls.length + requests.size;
      await Promise.allSettled(underWay);
      underWay.clear();
      // In several turns: on a busy machine, answers can be waiting when a single timer is due.
      for (let turn = 0; turn < 5; turn++) await new Promise((resolve) => setTimeout(resolve, 4));
    } while (seen !== calls.length + requests.size);
  }

  beforeEach(async () => {
    await settle();
    clearStorage();
    calls.length = 0;
    requests.clear();
    choose();
  });
  afterAll(async () => {
    await settle();
    InProductNotificationsService()?.disconnect();
    // Ends the search for TV boxes too.
    setConnection('none');
    backend.close();
  });

  return {
    calls,
    requests,
    /** The arguments of every call of one host method. */
    callsOf: (name: string) =>
      calls.filter(({ module, method }) => `${module}.${method}` === name).map(({ args }) => args),
    choose,
    settle,
    /** The user turns to the app again. */
    async comeBack() {
      DeviceEventEmitter.emit('appStateDidChange', { app_state: 'active' });
      await settle();
    },
  };
}
