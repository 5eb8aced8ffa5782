/*
 * Builds the menu as a tree of nodes in the language of the request, and draws the icons that it
 * refers to. The menu function picks the sections for the territory, section turns each
 * description into nodes, and the account menu follows as a second group. Nearly every node comes
 * from entry, which sets identifiers and visibility alike. The icon addresses made in section lead
 * back to the icon route below.
 */
import { ROOT, type Texts, textFor, type View, viewOf } from './catalogue/view';
import { type BackendRequest, drawing, type Routes } from './router';

/**
 * Children hang under a named relationship, here "items" or "images".
 */
type Node = {
  id: string;
  type: string;
  attributes?: Record<string, string>;
  relationships?: Record<string, { data: Node[] }>;
};

/** The page that an entry leads to, by its identifier in the catalogue. */
const page = (id: string): Node => ({ id, type: 'CATALOGUE/GROUP', attributes: { alias: id } });

/** An entry by its alias, which is the same in every language. */
function entry(type: string, alias: string, title: string, items: Node[], attributes: Record<string, string> = {}) {
  // Given attributes are spread last and can override these. The identifier comes from the first
  // item: the entry for the page "movies" is "menu-movies", and the section around it
  // "menu-menu-movies". Without items the alias serves, as in "menu-about".
  const shown = { showWhenLoggedIn: 'true', showWhenLoggedOut: 'true' };
  return {
    id: `menu-${items[0]?.id ?? alias.toLowerCase()}`,
    type: `MENU/${type}`,
    attributes: { alias, title, ...shown, ...attributes },
    relationships: { items: { data: items } } as Record<string, { data: Node[] }>,
  };
}

/**
 * The alias stays the same in all languages, the title is translated, and the last part is the
 * page to open.
 */
type Submenus = [alias: string, title: Texts, pageId: string][];

/**
 * Texts are listed in English, German and Italian, in that order.
 */
const HIGHLIGHTS: Texts = ['Highlights', 'Highlights', 'In evidenza'];
const WATCH_LIVE: Texts = ['Watch live', 'Live-TV', 'Diretta TV'];

/**
 * The keys also serve as the names in ORDER, in the request's filter and, in small letters, in
 * ICONS, so a new section needs an entry in each. A section has either submenus or one page that
 * it opens itself.
 */
const SECTIONS: Record<string, { alias: string; type?: string; title: Texts; page?: string; submenus?: Submenus }> = {
  ENTERTAINMENT: {
    alias: 'Entertainment',
    title: ['TV shows', 'Serien & Shows', 'Serie e show'],
    submenus: [
      ['Highlights', HIGHLIGHTS, 'entertainment'],
      ['All TV Shows', ['All TV shows', 'Alle Serien', 'Tutte le serie'], 'series-to-start'],
      ['Channels', ['Channels', 'Sender', 'Canali'], 'events'],
      ['Watch Live', WATCH_LIVE, 'entertainment-live'],
    ],
  },
  MOVIES: {
    alias: 'Movies',
    title: ['Movies', 'Filme', 'Cinema'],
    submenus: [
      ['Highlights', HIGHLIGHTS, 'movies'],
      ['All Movies', ['All movies', 'Alle Filme', 'Tutti i film'], 'all-movies'],
      ['Collections', ['Collections', 'Sammlungen', 'Collezioni'], 'slow-evenings'],
    ],
  },
  SPORTS: {
    alias: 'Sports',
    title: ['Sports', 'Sport', 'Sport'],
    submenus: [
      ['sportsFeatured', ['Live and next', 'Live und demnächst', 'In diretta e a seguire'], 'sports'],
      ['TV Guide', ['TV guide', 'TV-Programm', 'Guida TV'], 'sports-next'],
      ['Watch Live', WATCH_LIVE, 'sports-live'],
    ],
  },
  KIDS: { alias: 'Kids', title: 'Kids', submenus: [['Kids Home', 'Kids', 'kids']] },
  TRENDING: {
    alias: 'Trending',
    type: 'LINK',
    title: ['Trending now', 'Im Trend', 'Di tendenza'],
    page: 'trending-now',
  },
};

/** Ireland has no sports channels. */
const ORDER: Record<string, string[]> = {
  GB: ['ENTERTAINMENT', 'MOVIES', 'SPORTS', 'KIDS', 'TRENDING'],
  IE: ['ENTERTAINMENT', 'MOVIES', 'KIDS', 'TRENDING'],
  DE: ['SPORTS', 'ENTERTAINMENT', 'MOVIES', 'KIDS', 'TRENDING'],
  IT: ['MOVIES', 'ENTERTAINMENT', 'SPORTS', 'KIDS', 'TRENDING'],
};

/**
 * Expects a key of SECTIONS; another name would throw at the destructuring. The names in ORDER all
 * are.
 */
function section(view: View, sectionNavigation: string): Node {
  const { alias, type = 'SUB_MENU', title, page: pageId, submenus = [] } = SECTIONS[sectionNavigation]!;
  // A section with a page of its own leads straight there; the others wrap each page in an entry
  // with a title.
  const items = pageId
    ? [page(pageId)]
    : submenus.map(([alias, title, id]) =>
        entry('ITEM', alias, textFor(view, title), [page(id)], { sectionNavigation }),
      );
  const node = entry(type, alias, textFor(view, title), items, { sectionNavigation });
  // For SPORTS it ends in "/menu-icons/sports.svg".
  const url = `${view.origin}/menu-icons/${sectionNavigation.toLowerCase()}.svg`;
  // Added afterwards, since entry itself fills only "items".
  node.relationships.images = { data: [{ id: `icon-${alias}`, type: 'IMAGE', attributes: { url } }] };
  return node;
}

/**
 * A group with one submenu, "My Account", which holds help, legal texts and the entry about the
 * app.
 */
function accountMenu(view: View): Node {
  const text = (...texts: [string, string, string]) => textFor(view, texts);
  // Makes two nodes, a titled entry and within it the target with its slug: "privacy" gives
  // "menu-privacy" around a node that leads to "/privacy".
  const widget = (title: string, slug: string, type = 'ITEM') =>
    entry(type, slug, title, [{ id: slug, type: `MENU/${type}`, attributes: { slug: `/${slug}` } }]);
  return entry('GROUP', 'ACCOUNT', 'Account', [
    entry('SUB_MENU', 'My Account', text('My Account', 'Mein Konto', 'Il mio account'), [
      entry('SUB_MENU', 'Help', text('Help', 'Hilfe', 'Aiuto'), [widget('Help', 'help', 'SUB_MENU')]),
      entry('SUB_MENU', 'Legal', text('Legal', 'Rechtliches', 'Note legali'), [
        widget(text('Terms of use', 'Nutzungsbedingungen', "Condizioni d'uso"), 'terms-of-use'),
        widget(text('Privacy notice', 'Datenschutzhinweise', 'Informativa sulla privacy'), 'privacy'),
      ]),
      entry('ITEM', 'About', text('About the app', 'Über die App', "Informazioni sull'app"), []),
    ]),
  ]);
}

/** Every section, or those that the request names. */
function menu(request: BackendRequest): Node {
  const view = viewOf(request);
  // "SPORTS|KIDS" asks for two sections. Without the parameter this is undefined, and the filter
  // below keeps them all.
  const wanted = request.query.get('section_navigation')?.split('|');
  // The filter runs over the territory's order, so the order in the request doesn't matter, and a
  // section that the territory lacks stays out even when it is asked for. A territory without an
  // order of its own takes that of GB.
  const sections = (ORDER[view.territory] ?? ORDER.GB!).filter((name) => wanted?.includes(name) ?? true);
  const main = entry(
    'GROUP',
    'MAIN',
    'Main',
    sections.map((name) => section(view, name)),
  );
  return entry('ROOT', 'ROOT', 'Menu', [main, accountMenu(view)]);
}

/**
 * Outlines for a square of 24 by 24; the colour and width of the lines come from the drawing
 * around them.
 */
const ICONS: Record<string, string> = {
  entertainment: '<rect x="3" y="6.5" width="18" height="12.5" rx="2"/><path d="M8.5 2.5l3.5 4 3.5-4"/>',
  movies:
    '<rect x="3" y="4" width="18" height="16" rx="2"/><path d="M7.5 4v16M16.5 4v16M3 9.3h4.5M3 14.7h4.5M16.5 9.3H21M16.5 14.7H21"/>',
  sports:
    '<path d="M7.5 3.5h9v6a4.5 4.5 0 0 1-9 0zM7.5 5.5H4c0 3.5 1.5 5 3.5 5M16.5 5.500H20c0 3.5-1.5 5-3.5 5M12 14v6.500M8.5 20.500h7"/>',
  kids: '<path d="M12 2.500l6 7-6 7-6-7zM12 2.500v14M6 9.500h12M12 16.500c0 3-3 1.5-3 5"/>',
  trending: '<path d="M3 17l6-6 4 4 8-8M15.5 7H21v5.5"/>',
};

/**
 * "sports.svg" looks up "sports"; an unknown name gives an empty drawing instead of an error.
 */
const icon = ({ params }: BackendRequest) =>
  drawing(
    `<svg xmlns="http://www.w3.org/2000/svg" width="24" height="24" fill="none" stroke="#fff" stroke-width="1.75" stroke-linecap="round" stroke-linejoin="round">${ICONS[params.name!.replace('.svg', '')] ?? ''}</svg>`,
  );

export const menus: Routes = { [`GET ${ROOT}/menu`]: menu, 'GET /menu-icons/:name': icon };
