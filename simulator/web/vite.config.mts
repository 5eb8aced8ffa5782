import { fileURLToPath } from 'node:url';
import { defineConfig, type Plugin } from 'vite';

const here = (path: string) => fileURLToPath(new URL(path, import.meta.url));
const WEB_FIRST = ['.web.tsx', '.web.ts', '.web.js', '.tsx', '.ts', '.mjs', '.js', '.json'];

/** The product's own code gets the simulator's react-native; libraries get react-native-web. */
const productReactNative: Plugin = {
  name: 'product-react-native',
  enforce: 'pre',
  resolveId: (source, importer) =>
    source === 'react-native-web' && importer?.startsWith(here('../../src/')) ? here('react-native.tsx') : null,
};

export default defineConfig({
  root: here('.'),
  plugins: [productReactNative],
  resolve: {
    extensions: WEB_FIRST,
    alias: [
      { find: /^react-native$/, replacement: 'react-native-web' },
      { find: /^sql\.js$/, replacement: 'sql.js/dist/sql-wasm-browser.js' },
      { find: '@op-engineering/op-sqlite', replacement: here('../libraries/op-sqlite.ts') },
      { find: 'lottie-react-native', replacement: here('../libraries/lottie.tsx') },
    ],
  },
  define: { __DEV__: JSON.stringify(process.env.NODE_ENV !== 'production'), global: 'globalThis' },
  optimizeDeps: { rolldownOptions: { resolve: { extensions: WEB_FIRST } } },
  build: {
    outDir: here('../../build/web'),
    emptyOutDir: true,
    chunkSizeWarningLimit: 4000,
    rolldownOptions: { input: [here('index.html'), here('device.html')], checks: { moduleLevelDirective: false } },
  },
  server: { port: 8090 },
  preview: { port: 8090 },
});
