import { fileURLToPath } from 'node:url';
import react from '@vitejs/plugin-react';
import { defineConfig, type Plugin, type PreviewServer, runnerImport, type ViteDevServer } from 'vite';
import { packagedImages } from './packagedImages.mts';

const here = (path: string) => fileURLToPath(new URL(path, import.meta.url));
const WEB_FIRST = ['.web.tsx', '.web.ts', '.web.js', '.tsx', '.ts', '.mjs', '.js', '.json'];

const PRODUCT = ['../../src/', '../gallery/', '../pages/'];

/** The product's own code gets the simulator's react-native; libraries get react-native-web. */
const productReactNative: Plugin = {
  name: 'product-react-native',
  enforce: 'pre',
  resolveId: (source, importer) =>
    source === 'react-native-web' && PRODUCT.some((folder) => importer?.startsWith(here(folder)))
      ? here('react-native.tsx')
      : null,
};

/** React Navigation takes the back key on devices only. */
const backButton = {
  name: 'back-button',
  enforce: 'pre' as const,
  resolveId: (source: string) =>
    /^\.\/useBackButton(\.js)?$/.test(source)
      ? here('../../node_modules/@react-navigation/native/lib/module/useBackButton.native.js')
      : null,
};

/** The mock back end answers first, on the pages' own origin. It is loaded anew when one of its files changes. */
async function serveBackend({ middlewares, httpServer, ...server }: ViteDevServer | PreviewServer) {
  const folder = here('../backend/');
  const load = async () => {
    const { module } = await runnerImport<typeof import('../backend/server')>(`${folder}server.ts`);
    return { ...module, answer: module.createBackend() };
  };
  let backend = await load();
  middlewares.use((request, response, next) => void backend.answer(request, response, next).catch(next));
  httpServer?.on('upgrade', (request, socket, head) => backend.acceptPushConnection(request, socket, head));
  if (!('watcher' in server)) return;
  server.watcher.add(folder).on('change', (file) => {
    if (!file.startsWith(folder)) return;
    load().then((changed) => {
      // The devices connect anew, to the changed one.
      backend.closePushConnections();
      backend = changed;
    }, console.error);
  });
}

export default defineConfig({
  root: here('.'),
  appType: 'mpa',
  plugins: [
    react(),
    productReactNative,
    backButton,
    packagedImages,
    { name: 'mock-backend', configureServer: serveBackend, configurePreviewServer: serveBackend },
  ],
  resolve: {
    extensions: WEB_FIRST,
    alias: [
      { find: /^react-native$/, replacement: 'react-native-web' },
      { find: /^sql\.js$/, replacement: 'sql.js/dist/sql-wasm-browser.js' },
      { find: '@op-engineering/op-sqlite', replacement: here('../libraries/op-sqlite.ts') },
      { find: '@react-native-async-storage/async-storage', replacement: here('../libraries/async-storage.ts') },
      { find: '@react-native-community/netinfo', replacement: here('../libraries/netinfo.ts') },
      { find: 'react-native-udp', replacement: here('../libraries/udp.ts') },
      { find: 'react-native-webview', replacement: here('WebView.tsx') },
      { find: 'lottie-react-native', replacement: here('../libraries/lottie.tsx') },
    ],
  },
  define: { __DEV__: JSON.stringify(process.env.NODE_ENV !== 'production'), global: 'globalThis' },
  // Libraries are bundled apart while the simulator is being worked on.
  optimizeDeps: { rolldownOptions: { resolve: { extensions: WEB_FIRST }, plugins: [backButton] } },
  build: {
    outDir: here('../../build/web'),
    emptyOutDir: true,
    chunkSizeWarningLimit: 4000,
    rolldownOptions: { input: [here('index.html'), here('device.html')], checks: { moduleLevelDirective: false } },
  },
  server: { host: '127.0.0.1', port: 8080, fs: { allow: [here('../..')] } },
  preview: { host: '127.0.0.1', port: 8080 },
});
