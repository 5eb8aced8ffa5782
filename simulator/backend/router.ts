import type { IncomingMessage, ServerResponse } from 'node:http';
import { type Scene, scenes } from '../settings';

/** A request as a route sees it. */
export type BackendRequest = {
  method: string;
  path: string;
  /** The texts that stood for the ":name" parts of the route's path. */
  params: Record<string, string>;
  query: URLSearchParams;
  /** The query as it came, with its "?". */
  search: string;
  headers: Record<string, string | undefined>;
  /** Parsed from JSON where it is JSON. */
  body: unknown;
  /** This server as the device reaches it, for addresses in answers. */
  origin: string;
  /** What is true of the back end for this device. */
  scene: ReadonlySet<Scene>;
  /** Tells devices apart, for routes that remember something. */
  device: string;
};

/** What a route gives when it is more than a body with status 200. */
export class Answer {
  readonly status: number;
  readonly body: unknown;
  readonly headers: Record<string, string>;
  constructor(status: number, body?: unknown, headers: Record<string, string> = {}) {
    this.status = status;
    this.body = body;
    this.headers = headers;
  }
}

/** A drawing, which a device may keep for an hour. */
export const drawing = (svg: string) =>
  new Answer(200, svg, { 'content-type': 'image/svg+xml', 'cache-control': 'max-age=3600' });

/**
 * Routes by method and path, such as "GET /nodes/:id". A last part "*" stands for any rest. A route gives the body of
 * its answer (a text is sent as HTML, all else as JSON) or an `Answer`. The first that fits is taken.
 */
export type Routes = Record<string, (request: BackendRequest) => unknown>;

const asAnswer = (given: unknown) => (given instanceof Answer ? given : new Answer(200, given));

/** How long the scene "slow" keeps a device waiting for each answer. */
export const SLOW_ANSWER_MS = 2000;

type Route = { method: string; parts: string[]; run: Routes[string] };

function matchPath(parts: string[], path: string): Record<string, string> | undefined {
  const given = path.split('/');
  const isOpen = parts.at(-1) === '*';
  if (isOpen ? given.length < parts.length : given.length !== parts.length) return undefined;
  const params: Record<string, string> = {};
  for (const [index, part] of parts.entries()) {
    if (part === '*' && index === parts.length - 1) break;
    if (part.startsWith(':')) params[part.slice(1)] = decodeURIComponent(given[index]!);
    else if (part !== given[index]) return undefined;
  }
  return params;
}

async function readBody(message: IncomingMessage): Promise<unknown> {
  const chunks: Buffer[] = [];
  for await (const chunk of message) chunks.push(chunk as Buffer);
  const text = Buffer.concat(chunks).toString();
  try {
    return JSON.parse(text);
  } catch {
    return text;
  }
}

/** What Node's tests choose for devices that send no choice of their own. */
export type BackendOptions = { scene?: Scene[]; only?: string };

/** The handler that answers all routes, and leaves every other request to `next`. */
export function createHandler(
  allRoutes: Routes[],
  { scene: usualScene = [], only: usualOnly = '' }: BackendOptions = {},
) {
  const routes: Route[] = allRoutes.flatMap((group) =>
    Object.entries(group).map(([name, run]) => {
      const [method = '', path = ''] = name.split(' ');
      return { method, parts: path.split('/'), run };
    }),
  );

  return async (message: IncomingMessage, response: ServerResponse, next: () => void): Promise<void> => {
    const headers = message.headers as Record<string, string | undefined>;
    const origin = `http://${headers.host}`;
    const { pathname: path, searchParams: query, search } = new URL(message.url ?? '/', origin);
    const method = message.method ?? 'GET';
    const chosen = headers['x-simulator-scene']?.split(',').filter((name): name is Scene => name in scenes);
    const scene = new Set(chosen ?? usualScene);
    const only = headers['x-simulator-only'] ?? usualOnly;

    // The time service answers at its host's root, where people open the simulator.
    if (path === '/' && headers.accept?.includes('text/html')) return next();

    for (const route of routes) {
      const params = route.method === method ? matchPath(route.parts, path) : undefined;
      if (!params) continue;
      const body = await readBody(message);
      const isTroubled = (message.url ?? '').includes(only);
      // The connection stays open, as on a network that only looks connected.
      if (scene.has('silent') && isTroubled) return;
      if (scene.has('slow') && isTroubled) await new Promise((resolve) => setTimeout(resolve, SLOW_ANSWER_MS));
      const device = headers['x-simulator-device'] ?? '';
      const run = () => route.run({ method, path, params, query, search, headers, body, origin, scene, device });
      const given =
        scene.has('failing') && isTroubled ? await failingAnswer(headers['x-simulator-failure'], run) : await run();
      // Where a connection closes without a word, a browser sends the request again by itself.
      if (given === LOST) response.socket?.end('?');
      else send(response, asAnswer(given));
      return;
    }
    next();
  };
}

const LOST = Symbol('lost');

/**
 * By a status, an error code and a warning; each can be missing. Or by one word: "page" is what a hotel's network says
 * in place of the service, "cut", "lost" and "late" are what becomes of the answer to a request that was carried out.
 */
async function failingAnswer(failure = '', run: () => unknown): Promise<unknown> {
  if (failure === 'page') return '<!doctype html><title>Welcome to our network</title>';
  if (failure === 'cut') {
    const { status, body, headers } = asAnswer(await run());
    return new Answer(status, JSON.stringify(body)?.slice(0, -2), headers);
  }
  if (failure === 'lost') {
    await run();
    return LOST;
  }
  if (failure === 'late') {
    await run();
    return new Answer(504, '<h1>Gateway Timeout</h1>');
  }
  const [status, errorCode = 'SIMULATED', warningCode] = failure.split(' ');
  const warnings = warningCode ? [{ warningCode }] : undefined;
  return new Answer(Number(status) || 500, { errorCode, description: 'The back end fails in this scene.', warnings });
}

function send(response: ServerResponse, { status, body, headers }: Answer): void {
  const isText = typeof body === 'string';
  const type = isText ? 'text/html; charset=utf-8' : 'application/json';
  response.writeHead(status, { 'content-type': type, 'cache-control': 'no-store', ...headers });
  response.end(body === undefined ? undefined : isText ? body : JSON.stringify(body));
}
