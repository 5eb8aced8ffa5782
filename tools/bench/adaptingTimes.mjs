import { launchWith } from './launchWith.mjs';

const times = (count, make) => Array.from({ length: count }, (_, index) => make(index));

/** The text of a group page with 20 rails of 20 programmes, as the mock back end sends them. */
async function groupPage(origin) {
  const rail = await (await fetch(`${origin}/adapter-talvo/v3/nodes/all-movies`)).json();
  const films = rail.relationships.items.data;
  const rails = times(20, (row) => ({
    ...rail,
    relationships: {
      items: { data: times(20, (place) => ({ ...films[place % films.length], id: `${row}-${place}` })) },
    },
  }));
  return JSON.stringify({ type: 'CATALOGUE/GROUP', attributes: {}, relationships: { items: { data: rails } } });
}

/** Milliseconds for adapting the page, and for reading its text. */
export async function adaptingTimes() {
  const { app, backend } = await launchWith('adapting');
  const text = await groupPage(backend.origin);
  const time = (method, ...args) => {
    const started = performance.now();
    app.call('Benchmark', method, ...args);
    return performance.now() - started;
  };
  const reading = [];
  const adapting = times(60, () => {
    reading.push(time('read', text));
    return time('adapt');
  });
  backend.close();
  return [adapting, reading];
}
