import { splitUrl } from '../ott/url';
import { RokuConstants } from './RokuConstants';

type Sender = { address: string };

/** As much of a UDP socket as a search needs. */
export type DiscoverySocket = {
  on(event: 'listening' | 'close', listener: () => void): unknown;
  on(event: 'error', listener: (error: Error) => void): unknown;
  on(event: 'message', listener: (data: { toString(): string }, sender: Sender) => void): unknown;
  bind(port: number): unknown;
  send(
    text: string,
    offset: number,
    length: number,
    port: number,
    address: string,
    done: (error?: Error) => void,
  ): void;
  close(): unknown;
};

/** More than any home has. Each box costs two requests, and one device can answer in the name of thousands. */
const MOST_BOXES = 32;

/** The question, as a socket sends it. */
export function getQuery() {
  const { QUERY_STRING, SSDP_PORT, SSDP_ADDRESS } = RokuConstants;
  return [QUERY_STRING, 0, QUERY_STRING.length, SSDP_PORT, SSDP_ADDRESS] as const;
}

/** Asks once the socket listens, and closes it when the time for answers is over. */
export const getListener =
  (client: DiscoverySocket, fail: (error: Error) => void = () => client.close()) =>
  (): void =>
    client.send(...getQuery(), (error) =>
      error ? fail(error) : setTimeout(() => client.close(), RokuConstants.SOCKET_CLOSE_TIMEOUT),
    );

/**
 * Adds the address of a box's control service, out of its reply. Anybody on the network can reply: an address elsewhere than
 * the sender's own is none, and a box has one.
 */
export const getMessageHandler =
  (urls: string[]) =>
  (data: { toString(): string }, { address }: Sender): void => {
    const hostOf = (url: string) => splitUrl(url)?.host;
    if (urls.length === MOST_BOXES || urls.some((url) => hostOf(url) === address)) return;
    const [, location = ''] = /^location: *(\S+)/im.exec(data.toString()) ?? [];
    if (splitUrl(location)?.scheme !== 'http' || hostOf(location) !== address) return;
    urls.push(location.endsWith('/') ? location : `${location}/`);
  };

/** Asks the home network once, and gives the addresses of the boxes that answered in time, in their order. */
export const searchRokuDevices = (openSocket: () => DiscoverySocket): Promise<string[]> =>
  new Promise((resolve, reject) => {
    const urls: string[] = [];
    const socket = openSocket();
    let isFailed = false;
    const fail = (error: Error) => {
      // A socket that can't be closed either says so here.
      if (isFailed) return;
      isFailed = true;
      reject(error);
      socket.close();
    };
    socket.on('error', fail);
    socket.on('close', () => resolve(urls));
    socket.on('message', getMessageHandler(urls));
    socket.on('listening', getListener(socket, fail));
    socket.bind(0);
  });
