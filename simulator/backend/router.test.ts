/*
 * Tests the router over real HTTP against a started back end: how paths are matched, and how a
 * scene is chosen by headers or by options. The first two tests share one server, which is closed
 * after all tests.
 */
import { startBackend } from './server';

const CONFIG = '/QOR/QORTV/IOS/MOCK/DE/38.0.0/config.json';
let origin: string;
let close: () => void;

beforeAll(async () => {
  ({ origin, close } = await startBackend());
});
afterAll(() => close());

/**
 * Gives the body as text, so that an empty answer can be compared as well as JSON.
 */
const get = async (path: string, headers?: Record<string, string>) => {
  const response = await fetch(origin + path, { headers });
  return [response.status, await response.text()] as const;
};

test('finds a route by its path, and answers with its own address', async () => {
  const [status, text] = await get(CONFIG);
  expect(status).toBe(200);
  expect(JSON.parse(text)).toMatchObject({ territory: 'DE', platform: 'IOS', rzqEndpointHost: `${origin}/ovp` });
  expect(await get(`${CONFIG}/more`)).toEqual([404, '']);
});

test('a scene holds for the device that names it, and where asked only for some addresses', async () => {
  const failing = { 'x-simulator-scene': 'failing', 'x-simulator-only': 'config.json' };
  // The second request names the failing scene too, but its address doesn't contain "config.json",
  // so it succeeds.
  const answers = await Promise.all([get(CONFIG, failing), get('/', failing), get(CONFIG)]);
  expect(answers.map(([status]) => status)).toEqual([500, 200, 200]);
});

test('a test in Node can choose the scene of all its devices', async () => {
  // Needs a server of its own, as the option holds for every request that sends no scene header.
  const backend = await startBackend({ scene: ['failing'] });
  expect((await fetch(backend.origin)).status).toBe(500);
  backend.close();
});
