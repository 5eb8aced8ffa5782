/*
 * Serves the simulator with Vite's development server, opening a browser unless Linux reports no
 * display.
 */
import './install.mjs';

const { createServer } = await import('vite');
const server = await createServer({ configFile: 'simulator/web/vite.config.mts' });
await server.listen();
server.printUrls();
if (process.env.DISPLAY || process.env.WAYLAND_DISPLAY || process.platform !== 'linux') server.openBrowser();
