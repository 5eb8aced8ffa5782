import type { IncomingMessage } from 'node:http';
import type { Duplex } from 'node:stream';
import { type WebSocket, WebSocketServer } from 'ws';
import type { Routes } from './router';

/** Longer than anybody looks at a page, so that the server needs to send no signs of life. */
const KEEP_ALIVE_MS = 24 * 60 * 60 * 1000;

const SESSION = `CONOK,S1,50000,${KEEP_ALIVE_MS},*`;
const createSession = (fields: URLSearchParams) => (fields.get('LS_password') ? SESSION : 'CONERR,1,Who is this?');

const server = new WebSocketServer({ noServer: true, handleProtocols: ([protocol]) => protocol! });
/** The numbers of each connection's subscriptions. */
const subscriptions = new WeakMap<WebSocket, Set<string>>();
/** All that devices have sent, as it came. */
const received: unknown[] = [];

/** As much of the push protocol (TLCP) as the client needs: a line for each request and each answer. */
server.on('connection', (socket) => {
  const own = new Set<string>();
  subscriptions.set(socket, own);
  const send = (line: string) => socket.send(`${line}\r\n`);

  const requests: Record<string, (fields: URLSearchParams) => void> = {
    wsok: () => send('WSOK'),
    create_session: (fields) => send(createSession(fields)),
    bind_session: () => send(SESSION),
    control(fields) {
      send(`REQOK,${fields.get('LS_reqId')}`);
      const id = fields.get('LS_subId')!;
      if (fields.get('LS_op') === 'add') {
        own.add(id);
        send(`SUBOK,${id},1,1`);
      } else if (own.delete(id)) send(`UNSUB,${id}`);
    },
    msg(fields) {
      send(`REQOK,${fields.get('LS_reqId')}`);
      received.push(JSON.parse(fields.get('LS_message')!));
    },
  };
  socket.on('message', (data: Buffer) => {
    const [verb = '', ...lines] = data.toString().split('\r\n');
    for (const line of lines.length ? lines : ['']) requests[verb]?.(new URLSearchParams(line));
  });
});

/** The push server stands beside the other servers; other connections are left to whom they are for. */
export function acceptPushConnection(request: IncomingMessage, socket: Duplex, head: Buffer): void {
  if (!request.url?.startsWith('/push/')) return;
  server.handleUpgrade(request, socket, head, (connection) => server.emit('connection', connection, request));
}

export function closePushConnections(): void {
  for (const connection of server.clients) connection.terminate();
}

/** For the console and for tests, which are the service's back office here. */
export const push: Routes = {
  /** After a lost connection the client asks for its session, which hasn't outlived it here, and makes a new one. */
  'POST /push/lightstreamer/bind_session.txt': () => 'CONERR,20,No such session\r\n',
  /** After a long outage it asks for the session first, and then for a connection. */
  'POST /push/lightstreamer/create_session.txt': ({ body }) =>
    `${createSession(new URLSearchParams(String(body).trim()))}\r\nLOOP,0\r\n`,

  /** Sends the body to all who follow the channel. */
  'POST /push/messages': ({ body }) => {
    const text = encodeURIComponent(JSON.stringify(body));
    let receivers = 0;
    for (const connection of server.clients) {
      for (const id of subscriptions.get(connection)!) {
        connection.send(`U,${id},1,${text}\r\n`);
        receivers++;
      }
    }
    return { receivers };
  },
  'GET /push/messages': () => received,
};
