import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { catalogue } from './catalogue/routes';
import { foundation } from './foundation';
import { identity } from './identity/routes';
import { images } from './images';
import { labels } from './labels';
import { menus } from './menu';
import { myTv } from './mytv';
import { ovp } from './ovp/routes';
import { pages } from './pages';
import { passes } from './passes';
import { acceptPushConnection, closePushConnections, push } from './push';
import { type BackendOptions, createHandler, type Routes } from './router';
import { tvBox } from './tvBox';
import { tvProviders } from './tvProviders';

/** Every back end of the product: one file of routes a subsystem. */
const allRoutes: Routes[] = [
  foundation,
  labels,
  images,
  catalogue,
  menus,
  myTv,
  ovp,
  push,
  identity,
  tvBox,
  tvProviders,
  // The widgets of the account menu before those of the passes.
  pages,
  passes,
];

export const createBackend = (options?: BackendOptions) => createHandler(allRoutes, options);
export { acceptPushConnection, closePushConnections };

/** For tests in Node: the back end alone, on a free port. */
export async function startBackend(options?: BackendOptions) {
  const answer = createBackend(options);
  const server = createServer(
    (request, response) => void answer(request, response, () => response.writeHead(404).end()),
  ).listen(0, '127.0.0.1');
  // A busy test would otherwise send its next request over a connection that is just being closed for idleness.
  server.keepAliveTimeout = 0;
  server.on('upgrade', acceptPushConnection);
  await new Promise((resolve) => server.once('listening', resolve));
  return {
    origin: `http://127.0.0.1:${(server.address() as AddressInfo).port}`,
    close: () => {
      server.close();
      closePushConnections();
      server.closeAllConnections();
    },
  };
}
