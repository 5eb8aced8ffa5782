import { nodeOf, prepareAdapters } from '../../../test/catalogue';
import { logObject } from '../../foundation/logObject';
import type { LiveEventRecord } from '../../host/records/catalogue';
import { adaptLiveAsset, adaptWatchLiveAsset } from '../live/WatchLiveAdapter';
import { type PageContext, pageContext } from '../PageContext';
import { adaptNode } from './AdapterDispatcher';
import { adaptBingeWatchingCollection } from './BingeWatchingAdapter';
import { adaptCategories, adaptCategory } from './CategoriesAdapter';

type Place = readonly string[];

/** Every place in a value that has something in it. */
function placesIn(value: unknown, place: Place = []): Place[] {
  const fields = typeof value === 'object' && value !== null ? Object.entries(value) : [];
  return fields.flatMap(([name, field]) => [[...place, name], ...placesIn(field, [...place, name])]);
}

function replaceAt(value: object, [step = '', ...further]: Place, replacement: unknown): object {
  const copy = (Array.isArray(value) ? [...(value as unknown[])] : { ...value }) as Record<string, unknown>;
  copy[step] = further.length ? replaceAt(copy[step] as object, further, replacement) : replacement;
  return copy;
}

const event: LiveEventRecord = {
  title: 'Arena Talk',
  startTimeEpoch: Math.round(Date.now() / 1000),
  durationInSeconds: 3600,
  programmeImageUrlTemplate: 'https://images.test/{type}/{size}',
  parentalRatingCode: '12',
};

beforeAll(() => prepareAdapters());

test.each<[string, () => object, adapt: (sent: never, page: PageContext) => unknown]>([
  ['a film', () => nodeOf('third-violin', '(recs[take=1],shortforms[take=1])'), adaptNode],
  ['a series', () => nodeOf('harbour-street', '(items[take=1](items[take=1],next_items))'), adaptNode],
  ['a rail', () => nodeOf('under-two-hours', '(items[take=1])'), adaptNode],
  ['a live event of a rail', () => nodeOf('sports-next', '(items[take=1])'), adaptNode],
  ["a rail's head", () => nodeOf('under-two-hours'), (node) => adaptCategory(node)],
  ['the rails of a page', () => nodeOf('movies', '(items)'), adaptCategories],
  ['the trailers after a title', () => nodeOf('third-violin', '(t_recs[take=1])'), adaptBingeWatchingCollection],
  [
    'a channel',
    () => ({ serviceKey: '1', now: event, next: event }),
    (channel, page) => adaptWatchLiveAsset(channel, 0, page),
  ],
  ['an event of the guide', () => event, (sent, page) => adaptLiveAsset(sent, '1', 'SPORTS', 0, page)],
])('one malformed value in %s costs no more than that value', async (_, getSent, adapt) => {
  const warn = jest.spyOn(console, 'warn').mockReturnValue();
  const page = pageContext();
  const sent = getSent();
  const costly = new Set<string>();
  for (const place of placesIn(sent)) {
    for (const value of ['text', 7, null, {}, [null]]) {
      const malformed = replaceAt(structuredClone(sent), place, value) as never;
      // What is left out of a list is logged.
      await (async () => adapt(malformed, page))().catch((error) => logObject(error, 'refused'));
      if (warn.mock.calls.length) costly.add(`${place.join('.')}: ${JSON.stringify(value)}`);
      warn.mockClear();
    }
  }
  warn.mockRestore();
  expect([...costly]).toEqual([]);
});
