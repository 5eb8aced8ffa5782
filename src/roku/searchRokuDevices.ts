import { splitUrl } from '../ott/url';
import { RokuConstants } from './RokuConstants';

/** As much of a UDP socket as a search needs. */
export type DiscoverySocket = {
  on(event: 'listening' | 'close', listener: () => void): unknown;
  on(event: 'error', listener: (error: Error) => void): unknown;
  on(event: 'message', listener: (data: { toString(): string }, sender: { address: string }) => void): unknown;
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

/**
 * The address of a box's control service, out of its reply. Anybody on the network can reply: an address elsewhere than
 * the sender's own is none.
 */
function readLocation(reply: string, sender: string): string | null {
  const [, location = ''] = /^location: *(\S+)/im.exec(reply) ?? [];
  const url = splitUrl(location);
  if (url?.scheme !== 'http' || url.host !== sender) return null;
  return location.endsWith('/') ? location : `${location}/`;
}

/** More than any home has. Each box costs two requests, and one device can answer in the name of thousands. */
const MOST_BOXES = 32;

/** Asks the home network once, and gives the addresses of the boxes that answered in time, in their order. */
export const searchRokuDevices = (openSocket: () => DiscoverySocket): Promise<string[]> =>
  new Promise((resolve, reject) => {
    const { QUERY_STRING, SSDP_ADDRESS, SSDP_PORT, SOCKET_CLOSE_TIMEOUT } = RokuConstants;
    /** By sender: a box has one control service. */
    const addresses = new Map<string, string>();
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
    socket.on('close', () => resolve([...addresses.values()]));
    socket.on('message', (data, { address }) => {
      if (addresses.has(address) || addresses.size === MOST_BOXES) return;
      const location = readLocation(data.toString(), address);
      if (location) addresses.set(address, location);
    });
    socket.on('listening', () =>
      socket.send(QUERY_STRING, 0, QUERY_STRING.length, SSDP_PORT, SSDP_ADDRESS, (error) =>
        error ? fail(error) : setTimeout(() => socket.close(), SOCKET_CLOSE_TIMEOUT),
      ),
    );
    socket.bind(0);
  });
