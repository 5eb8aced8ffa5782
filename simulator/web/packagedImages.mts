import { existsSync, readFileSync } from 'node:fs';
import type { Plugin } from 'vite';

/** An imported image is a number in the package's list, as on a device. A browser needs but its largest size. */
export const packagedImages: Plugin = {
  name: 'packaged-images',
  enforce: 'pre',
  load(file) {
    if (!/\/assets\/images\/[^?]+\.png$/.test(file)) return;
    const header = readFileSync(file);
    const largest = file.replace('.png', '@3x.png');
    return `
      import { AssetRegistry } from 'react-native-web';
      import url from '${existsSync(largest) ? largest : file}?url&no-inline';
      const [, httpServerLocation, name] = url.match(/^(.*)\\/(.*)\\.png/);
      const size = { width: ${header.readUInt32BE(16)}, height: ${header.readUInt32BE(20)}, scales: [1] };
      export default AssetRegistry.registerAsset({ httpServerLocation, name, type: 'png', ...size });`;
  },
};
