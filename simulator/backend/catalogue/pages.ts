import type { NodeAttributes } from '../../../src/catalogue/nodes';
import { channels, eventsBetween } from './channels';
import { formatsOf, titleEntries, uuidOf } from './entries';
import type { Entry } from './represent';
import { imagesOf, logosOf, type Texts, textFor, type View } from './view';

const HOUR = 3_600_000;

/** What the sports channels show next, as items of a rail. */
function linearEvents(view: View): Entry[] {
  return channels
    .filter(({ section }) => section === 'SPORTS')
    .flatMap((channel) =>
      eventsBetween(view, channel, view.now, view.now + 12 * HOUR).map((event): Entry => {
        const { eventId, title, synopsis, startTimeEpoch, durationInSeconds, hasSubtitles } = event;
        const pictureAs = (type: string) => event.programmeImageUrlTemplate.replace('{type}/{size}', type);
        return {
          id: eventId,
          type: 'ASSET/LINEAR',
          attributes: {
            eventId,
            title,
            synopsis,
            startTimeEpoch: String(startTimeEpoch),
            durationSeconds: durationInSeconds,
            serviceKey: channel.serviceKey,
            classification: [channel.section],
            sectionNavigation: channel.section,
            contentSegments: ['D2C'],
            images: ['portrait', 'landscape'].map((type) => ({ type, url: pictureAs(type) })),
            channel: { name: channel.name, logo: logosOf(view, channel.name), logoStyle: 'fill' },
            deviceAvailability: { available: true },
            hasSubtitles,
          },
        };
      }),
    )
    .sort((a, b) => Number(a.attributes?.startTimeEpoch) - Number(b.attributes?.startTimeEpoch));
}

const QUAY_CONCERT: Texts = ['Concert on the Old Quay', 'Konzert am alten Kai', 'Concerto sul vecchio molo'];

/** An event by itself, without a channel: it begins within the hour. */
const singleEvent = (view: View): Entry => ({
  id: 'quay-concert',
  type: 'ASSET/SLE',
  attributes: {
    title: textFor(view, QUAY_CONCERT),
    classification: ['ENTERTAINMENT'],
    sectionNavigation: 'ENTERTAINMENT',
    programmeUuid: uuidOf('quay-concert'),
    contentSegments: ['FREE'],
    images: imagesOf(view, 'quay-concert'),
    formats: formatsOf(view, 'quay-concert', { minutes: 120, leavesIn: 0.75, stage: 'UPCOMING' }),
  },
});

/** All that the service has for this view: titles, the rails that show them, and the pages of rails. */
export function allEntries(view: View): Entry[] {
  const titles = titleEntries(view);
  const pages: Entry[] = [];
  const named = (...ids: string[]) => ids.map((id) => titles.find((title) => title.id === id)!);
  const ofSection = (section: string) =>
    titles.filter(
      ({ type, attributes }) =>
        (type === 'ASSET/PROGRAMME' || type === 'CATALOGUE/SERIES') && attributes?.sectionNavigation === section,
    );

  function add(
    type: string,
    id: string,
    title: Texts,
    section: string,
    items: Entry[],
    attributes: NodeAttributes = {},
  ) {
    const childNodeTypes = [...new Set(items.map((item) => item.type))];
    const entry: Entry = {
      id,
      type,
      attributes: { title: textFor(view, title), sectionNavigation: section, childNodeTypes, ...attributes },
      childTypes: { items: { nodeTypes: childNodeTypes } },
      related: { items: () => items },
    };
    pages.push(entry);
    return entry;
  }
  const rail = (id: string, title: Texts, section: string, items: Entry[], attributes?: NodeAttributes) =>
    add('CATALOGUE/COLLECTION', id, title, section, items, {
      collectionId: id,
      itemsCount: items.length,
      ...attributes,
    });
  const link = (linkId: string, title: Texts, section: string) =>
    add('CATALOGUE/LINK', `${section}-${linkId}`.toLowerCase(), title, section, [], { linkId });
  const group = (id: string, title: Texts, section: string, items: Entry[], attributes?: NodeAttributes) =>
    add('CATALOGUE/GROUP', id, title, section, items, attributes);

  const slowEvenings = rail(
    'slow-evenings',
    ['For slow evenings', 'Für ruhige Abende', 'Per serate tranquille'],
    'MOVIES',
    named('third-violin', 'salt-and-cedar', 'six-crossings', 'small-weather'),
  );
  const underTwoHours = rail(
    'under-two-hours',
    ['Under two hours', 'Unter zwei Stunden', 'Meno di due ore'],
    'MOVIES',
    named('eleven-minutes-late', 'a-thief-in-good-standing', 'quiet-orbit', 'small-weather'),
  );
  const seriesToStart = rail(
    'series-to-start',
    ['Series to start tonight', 'Serien für heute Abend', 'Serie da iniziare stasera'],
    'ENTERTAINMENT',
    named('the-glass-valley', 'harbour-street', 'second-helpings', 'rivers-from-above'),
  );
  const trailers = rail(
    'trailers',
    ['All trailers', 'Alle Trailer', 'Tutti i trailer'],
    'MOVIES',
    named('quiet-orbit-teaser', 'salt-and-cedar-teaser', 'third-violin-teaser'),
    { renderHint: { autoplay: true, orientation: 'landscape' } },
  );
  const firstLooks = rail(
    'first-looks',
    ['First looks', 'Erste Einblicke', 'Prime immagini'],
    'MOVIES',
    [trailers, ...named('the-glass-valley-clip', 'harbour-street-s2e3')],
    { renderHint: { orientation: 'landscape' } },
  );
  const sportsNext = rail(
    'sports-next',
    ['Live and next', 'Live und demnächst', 'In diretta e a seguire'],
    'SPORTS',
    linearEvents(view),
  );
  const events = rail('events', ['One night only', 'Nur heute', 'Solo stasera'], 'ENTERTAINMENT', [singleEvent(view)]);

  group('home', 'Home', 'HOME', [
    seriesToStart,
    link('LIVE', ['On now', 'Jetzt live', 'In onda'], 'ENTERTAINMENT'),
    link('CONTINUE_WATCHING', ['Continue watching', 'Weiterschauen', 'Continua a guardare'], 'HOME'),
    link('WATCHLIST', ['Watchlist', 'Merkliste', 'Preferiti'], 'HOME'),
    link('BYW', ['More like what you watched', 'Passend zu Gesehenem', 'Simili a ciò che hai visto'], 'ENTERTAINMENT'),
    slowEvenings,
    events,
    sportsNext,
    firstLooks,
  ]);
  group(
    'movies',
    ['Movies', 'Filme', 'Film'],
    'MOVIES',
    [
      slowEvenings,
      underTwoHours,
      rail('personalised_movies_recs', ['For you', 'Für dich', 'Per te'], 'MOVIES', []),
      firstLooks,
      rail('all-movies', ['All movies', 'Alle Filme', 'Tutti i film'], 'MOVIES', ofSection('MOVIES')),
    ],
    { herobanner: 'true' },
  );
  group('entertainment', ['Entertainment', 'Unterhaltung', 'Intrattenimento'], 'ENTERTAINMENT', [
    seriesToStart,
    rail('personalised_ents_recs', ['For you', 'Für dich', 'Per te'], 'ENTERTAINMENT', []),
    link('LIVE', ['Watch live', 'Live-TV', 'Diretta TV'], 'ENTERTAINMENT'),
    events,
  ]);
  group('sports', ['Sports', 'Sport', 'Sport'], 'SPORTS', [
    link('LIVE', ['Watch live', 'Live-TV', 'Diretta TV'], 'SPORTS'),
    sportsNext,
  ]);

  const kidsRail = (id: string, title: Texts, items: Entry[], picture: string) =>
    rail(id, title, 'KIDS', items, { type: 'KIDS_CATEGORY', imageUrl: `${view.origin}/images/${picture}/landscape` });
  const [otto, snails] = named('otto-and-the-tide', 'night-shift-garden') as [Entry, Entry];
  group('kids', 'Kids', 'KIDS', [
    kidsRail('kids_favourites', ['My favourites', 'Meine Lieblinge', 'I miei preferiti'], [], 'the-kite-post'),
    kidsRail('kids_now_next_later', ['On Pip now', 'Jetzt auf Pip', 'Ora su Pip'], [], 'otto-and-the-tide'),
    kidsRail('kids-sea', ['By the sea', 'Am Meer', 'In riva al mare'], [otto, ...named('the-kite-post')], otto.id),
    kidsRail('kids-bedtime', ['Before bed', 'Vor dem Schlafen', 'Prima della nanna'], [snails, otto], snails.id),
  ]);
  group('trending-now', ['Trending now', 'Im Trend', 'Di tendenza'], 'HOME', [seriesToStart, underTwoHours]);
  return [...titles, ...pages];
}
