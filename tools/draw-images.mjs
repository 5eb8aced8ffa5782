// Draws the packaged images from their sources in assets/vectors, in the sizes that screens of the usual densities need.
// Run it after changing a source: node tools/draw-images.mjs
import { mkdirSync, readdirSync, readFileSync, writeFileSync } from 'node:fs';
import { dirname } from 'node:path';
import { crc32, deflateSync } from 'node:zlib';
import { chromium as playwright } from 'playwright-core';
import { chromium } from './chromium.mjs';

const DENSITIES = { 1: '', 2: '@2x', 3: '@3x' };
/** Soft or large enough to be drawn in one size. */
const ONE_SIZE = /sign_in_bg|logo_landscape/;

const THEMES = {
  dark: { disc: '#293837', text: '#fff', ratings: ['12', '12A', '15', '15A', '16', '18', 'PG', 'U', 'G'] },
  light: { disc: '#e4e7ec', text: '#001211', ratings: ['12', '12A', '15', '15A', '16', '18', 'PG', 'U', 'G'] },
  white: { disc: 'none', text: '#fff', ratings: ['12', '12A', '15', '18', 'PG', 'U'] },
};
const bold = readFileSync('simulator/web/fonts/bold.woff2', 'base64');
const certificates = Object.entries(THEMES).flatMap(([theme, { disc, text, ratings }]) =>
  ratings.map((rating) => [
    `cert_${rating.toLowerCase()}_${theme}`,
    `<svg xmlns="http://www.w3.org/2000/svg" width="24" height="24">
      <style>@font-face { font-family: bold; src: url(data:font/woff2;base64,${bold}) }</style>
      <circle cx="12" cy="12" r="11" fill="${disc}" stroke="${disc === 'none' ? text : disc}" stroke-width="1.5" />
      <text x="12" y="15.7" fill="${text}" text-anchor="middle" font-family="bold" font-size="10.5">${rating}</text>
    </svg>`,
  ]),
);
const sources = readdirSync('assets/vectors', { recursive: true })
  .filter((file) => file.endsWith('.svg'))
  .map((file) => [file.slice(0, -4), readFileSync(`assets/vectors/${file}`, 'utf8')]);

/** Runs in the browser: the image's pixels, one number each. */
async function draw([svg, density]) {
  const image = new Image();
  image.src = `data:image/svg+xml,${encodeURIComponent(svg)}`;
  await image.decode();
  const canvas = document.createElement('canvas');
  const [width, height] = [image.width * density, image.height * density];
  Object.assign(canvas, { width, height });
  const context = canvas.getContext('2d');
  context.drawImage(image, 0, 0, width, height);
  const { data } = context.getImageData(0, 0, width, height);
  return { width, height, pixels: [...new Uint32Array(data.buffer)] };
}

function chunk(type, ...data) {
  const body = Buffer.concat([Buffer.from(type), ...data]);
  const frame = Buffer.alloc(8);
  frame.writeUInt32BE(body.length - 4);
  frame.writeUInt32BE(crc32(body), 4);
  return Buffer.concat([frame.subarray(0, 4), body, frame.subarray(4)]);
}

/**
 * A PNG with a palette: a quarter of the size of the browser's own. Colours that differ only beyond these bits of
 * their parts become the most frequent of them, and there are at most 256.
 */
function encode({ width, height, pixels }, bits) {
  const round = (pixel) => pixel & (((0xff << (8 - bits)) & 0xff) * 0x01010101);
  const frequencies = new Map();
  for (const pixel of pixels) frequencies.set(pixel, (frequencies.get(pixel) ?? 0) + 1);
  const rarestFirst = [...frequencies].sort(([, one], [, other]) => one - other);
  const palette = new Map(rarestFirst.map(([pixel]) => [round(pixel), pixel]));
  if (palette.size > 256) return encode({ width, height, pixels }, bits - 1);

  const colours = [...palette.values()].map((colour) =>
    [colour, colour >>> 8, colour >>> 16].map((part) => part & 0xff),
  );
  const opacities = [...palette.values()].map((colour) => colour >>> 24);
  const places = new Map([...palette.keys()].map((colour, index) => [colour, index]));
  const header = Buffer.alloc(13);
  header.writeUInt32BE(width);
  header.writeUInt32BE(height, 4);
  header.set([8, 3], 8);
  const rows = Buffer.alloc((width + 1) * height);
  pixels.forEach((pixel, index) => (rows[index + Math.floor(index / width) + 1] = places.get(round(pixel))));
  return Buffer.concat([
    Buffer.from('\x89PNG\r\n\x1a\n', 'latin1'),
    chunk('IHDR', header),
    chunk('PLTE', Buffer.from(colours.flat())),
    chunk('tRNS', Buffer.from(opacities)),
    chunk('IDAT', deflateSync(rows, { level: 9 })),
    chunk('IEND'),
  ]);
}

const browser = await playwright.launch({ executablePath: chromium });
const page = await browser.newPage();
for (const [name, svg] of [...sources, ...certificates]) {
  mkdirSync(dirname(`assets/images/${name}`), { recursive: true });
  for (const [density, suffix] of Object.entries(DENSITIES)) {
    if (suffix && ONE_SIZE.test(name)) continue;
    const image = await page.evaluate(draw, [svg, Number(density)]);
    writeFileSync(`assets/images/${name}${suffix}.png`, encode(image, ONE_SIZE.test(name) ? 8 : 5));
  }
}
await browser.close();
