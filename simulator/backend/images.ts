/*
 * Draws pictures and logos as SVG from nothing but the requested path. A picture's name seeds a
 * row of numbers that choose its colours, light and hills, so a name looks the same on each
 * request. That holds only while the numbers are taken in the same order: another call of next in
 * between changes every picture after it.
 */
import { type BackendRequest, drawing, type Routes } from './router';

/** Numbers from 0 to 1, the same for the same name. */
function numbersOf(name: string) {
  // Mixes the name letter by letter into a 32-bit starting state.
  let state = [...name].reduce((hash, letter) => Math.imul(hash ^ letter.charCodeAt(0), 0x01000193), 0x811c9dc5);
  return () => {
    state = Math.imul(state ^ (state >>> 15), 0x2c1b3c6d) + 0x9e3779b9;
    // The unsigned shift leaves a whole number below 2 ** 32, so the result can be 0 but never 1,
    // and an index made from it stays within its list.
    return ((state ^ (state >>> 13)) >>> 0) / 2 ** 32;
  };
}

const image = (width: number, height: number, body: string) =>
  drawing(
    `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}" viewBox="0 0 ${width} ${height}">${body}</svg>`,
  );

/** The upper sky, the light at the horizon, and the land. */
const DUSKS = [
  ['#1b2a49', '#f2a65a', '#2c4163'],
  ['#2b1b3d', '#e58a7b', '#4a2d56'],
  ['#0f3d3e', '#e2d3b0', '#1d5654'],
  ['#14213d', '#9cc9de', '#29507a'],
  ['#3a2a30', '#e3ac63', '#5b3f42'],
  ['#26303c', '#b4c3d1', '#43566a'],
  ['#22223b', '#d9b3a8', '#45456b'],
  ['#1c3326', '#dccb8a', '#35593c'],
] as const;

/** A land at dusk, another for each name. */
function picture({ params: { name = '', shape = '' } }: BackendRequest) {
  const next = numbersOf(name);
  // "16-9" gives 16 and 9, and "portrait" 2 and 3. A word such as "landscape" gives no numbers and
  // falls back to 16 by 9.
  const [wide = 16, high = 9] = shape === 'portrait' ? [2, 3] : shape.split('-').map(Number).filter(Boolean);
  const width = 480;
  // For 16 by 9 that is 270, for a portrait 720.
  const height = Math.round((width * high) / wide);
  const [sky, glow, land] = DUSKS[Math.floor(next() * DUSKS.length)]!;
  const light = {
    x: width * (0.2 + next() * 0.6),
    y: height * (0.25 + next() * 0.25),
    r: width * (0.05 + next() * 0.07),
  };

  const hills = [0, 1, 2, 3].map((layer) => {
    // Each layer starts lower, at 52, 65, 78 and 91 per cent of the height, and swings less than
    // the one behind it.
    const base = height * (0.52 + layer * 0.13);
    const swing = height * (0.1 - layer * 0.015);
    const phase = next() * 6;
    const length = 1.5 + next() * 2;
    // 25 points make 24 steps, so the edge runs from the left side to the right.
    const edge = Array.from({ length: 25 }, (_, step) => {
      const x = step / 24;
      const y = base + swing * (Math.sin(phase + x * length * 3) + 0.4 * Math.sin(phase * 2 + x * length * 8));
      return `${Math.round(x * width)} ${Math.round(y)}`;
    });
    // Down to the bottom corners and closed; nearer layers are darker, from 0 to 66 per cent
    // black.
    return `<path d="M0 ${height}L${edge.join('L')}L${width} ${height}z" fill="color-mix(in srgb, ${land}, #000 ${layer * 22}%)" />`;
  });

  // Later shapes cover earlier ones: the sky, then the light, then the hills from back to front.
  return image(
    width,
    height,
    `<linearGradient id="sky" x2="0" y2="1">
      <stop stop-color="${sky}" />
      <stop offset=".75" stop-color="${glow}" />
    </linearGradient>
    <path d="M0 0h${width}v${height}H0z" fill="url(#sky)" />
    <circle cx="${light.x}" cy="${light.y}" r="${light.r}" fill="color-mix(in srgb, ${glow}, #fff 55%)" />
    ${hills.join('')}`,
  );
}

/** "dark" is for dark grounds. */
function logo({ params: { key = '' } }: BackendRequest) {
  // "news-dark" gives "news" and "dark". A key without such an ending is the name as a whole and
  // gets white letters.
  const [, name = key, ground] = key.match(/^(.*)-(light|dark)$/) ?? [];
  // Either character would break the markup.
  const text = name.replace(/[<&]/g, '');
  // Capitals are wider: "NEWS" takes 80, "News" 64.
  const width = text.length * (text === text.toUpperCase() ? 20 : 16);
  return image(
    width,
    28,
    `<text y="23" textLength="${width - 2}" lengthAdjust="spacingAndGlyphs" font-family="Helvetica, Arial, sans-serif" font-size="27" font-weight="800" fill="${ground === 'light' ? '#001211' : '#fff'}">${text}</text>`,
  );
}

/** A back end's pictures are drawn when they are asked for, by their names. */
export const images: Routes = {
  'GET /images/logo/:key/*': logo,
  'GET /images/:name/:shape': picture,
  'GET /images/:name/:shape/*': picture,
  /** A video's address gives one of its pictures, which the simulated device moves. */
  'GET /films/:name': (request) => picture({ ...request, params: { ...request.params, shape: '9-16' } }),
};
