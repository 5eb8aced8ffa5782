/*
 * Holds the made-up films and series as plain data, with the types that check them. The genre
 * table comes first because the names that a title may use are derived from its keys. Films and
 * series share one base type and add what is their own: people for films, seasons for series.
 * Every text is a triple in the order English, German, Italian, from which `textFor` in view.ts
 * picks by position. Nothing here depends on the clock or the viewer; times are given in hours, to
 * be counted from the moment of an answer.
 */
import type { Texts } from './view';

/**
 * `satisfies` checks that each row is a valid text and still keeps the exact keys. With a plain
 * annotation of `Record<string, Texts>` the keys would widen to `string`, and a misspelt genre in
 * a title would compile. The order within a row matters: for "it", `textFor` takes index 2, so
 * `crime` reads "Giallo".
 */
const genres = {
  adventure: ['Adventure', 'Abenteuer', 'Avventura'],
  animation: ['Animation', 'Animation', 'Animazione'],
  comedy: ['Comedy', 'Komödie', 'Commedia'],
  crime: ['Crime', 'Krimi', 'Giallo'],
  documentary: ['Documentary', 'Dokumentation', 'Documentario'],
  drama: ['Drama', 'Drama', 'Dramma'],
  food: ['Food', 'Kochen', 'Cucina'],
  music: ['Music', 'Musik', 'Musica'],
  romance: ['Romance', 'Liebesfilm', 'Sentimentale'],
  science: ['Science Fiction', 'Science-Fiction', 'Fantascienza'],
  thriller: ['Thriller', 'Thriller', 'Thriller'],
} satisfies Record<string, Texts>;
/**
 * The same object under a wider type, so that users see `Texts` for each genre and can look one up
 * by any `Genre` without a check for undefined.
 */
export const genreTexts: Record<Genre, Texts> = genres;
/**
 * Follows the table: a new row is at once a permitted genre, and removing one makes each title
 * that still names it fail to compile.
 */
export type Genre = keyof typeof genres;

/**
 * What films and series have in common. `level` is an index into a market's `ratings` in
 * config.ts, not an age: 2 gives "12" in GB and DE but "12+" in IT, and a level past the end of
 * that list would give undefined. `score` meets the config's `minRatingPercentageValue` of 60; two
 * titles lie below it on purpose or not, at 58 and 55, so both sides of that limit occur in the
 * data.
 */
type Title = {
  /**
   * Unique across both lists, in lower case with hyphens. It can't be worked out from the English
   * title: "A Short History of Weather" has the id "small-weather". The routes cut a slug at its
   * last slash and lower-case group ids, so a node id with a slash or a capital could not be
   * matched there.
   */
  id: string;
  /**
   * Not implied by the list that a title is in: "rivers-from-above" and "the-kite-post" are films
   * outside `MOVIES`.
   */
  section: 'ENTERTAINMENT' | 'MOVIES' | 'KIDS';
  /**
   * A single string would do for a name that is the same everywhere. With a triple, a language
   * other than the three falls back to English, since `textFor` raises the index -1 to 0.
   */
  title: Texts;
  synopsis: Texts;
  genres: Genre[];
  year: number;
  /** Its certificate, from 0 to 4. */
  level: number;
  /** Percent of those who liked it. */
  score: number;
  /** Hours until it can't be watched any more; half a year when nothing is said. */
  leavesIn?: number;
};

/**
 * `minutes` is the length of the whole film. `cast` may be empty, as for "rivers-from-above", so a
 * reader can't count on a first name; `director` may hold several.
 */
export type Film = Title & { minutes: number; cast: string[]; director: string[] };

/**
 * The data covers the optional cases too: "eleven-minutes-late" leaves in 5 hours and
 * "small-weather" in 72, which is three days, while the others leave `leavesIn` out.
 */
export const films: Film[] = [
  {
    id: 'salt-and-cedar',
    section: 'MOVIES',
    title: ['Salt and Cedar', 'Salz und Zeder', 'Sale e cedro'],
    synopsis: [
      'A boatbuilder takes back the order that ruined her father.',
      'Eine Bootsbauerin nimmt den Auftrag an, der ihren Vater ruinierte.',
      "Una maestra d'ascia accetta la commessa che rovinò suo padre.",
    ],
    genres: ['drama'],
    year: 2021,
    level: 2,
    score: 88,
    minutes: 118,
    cast: ['Maren Holt', 'Tobias Achebe', 'Lucia Ferrandi'],
    director: ['Ingrid Solano'],
  },
  {
    id: 'eleven-minutes-late',
    section: 'MOVIES',
    title: ['Eleven Minutes Late', 'Elf Minuten zu spät', 'Undici minuti di ritardo'],
    synopsis: [
      'A signalman has eleven minutes to stop a train that is not on any timetable.',
      'Ein Fahrdienstleiter hat elf Minuten, um einen Zug zu stoppen, den kein Fahrplan kennt.',
      'Un capostazione ha undici minuti per fermare un treno che nessun orario conosce.',
    ],
    genres: ['thriller', 'crime'],
    year: 2019,
    level: 3,
    score: 74,
    leavesIn: 5,
    minutes: 94,
    cast: ['Rafe Delacourt', 'Nadia Osei'],
    director: ['Pavel Brandt'],
  },
  {
    id: 'small-weather',
    section: 'MOVIES',
    title: ['A Short History of Weather', 'Kleine Wetterkunde', 'Piccola storia del tempo'],
    synopsis: [
      'A forecaster who is always wrong falls for the woman who sells umbrellas outside the studio.',
      'Ein Meteorologe, der immer falsch liegt, verliebt sich in die Schirmverkäuferin vor dem Studio.',
      'Un meteorologo che sbaglia sempre si innamora di chi vende ombrelli davanti allo studio.',
    ],
    genres: ['comedy', 'romance'],
    year: 2022,
    level: 1,
    score: 69,
    leavesIn: 72,
    minutes: 101,
    cast: ['Joon Park', 'Beatrix Amory', 'Olu Adeyemi'],
    director: ['Clara Winship'],
  },
  {
    id: 'third-violin',
    section: 'MOVIES',
    title: ['Third Violin', 'Die dritte Geige', 'Il terzo violino'],
    synopsis: [
      'On the last tour of an old orchestra, the quietest player is asked for a solo.',
      'Auf der letzten Tournee eines alten Orchesters soll die stillste Musikerin ein Solo spielen.',
      "Nell'ultima tournée di una vecchia orchestra, alla musicista più schiva chiedono un assolo.",
    ],
    genres: ['music', 'drama'],
    year: 2020,
    level: 0,
    score: 91,
    minutes: 126,
    cast: ['Hana Lindqvist', 'Emil Sartori'],
    director: ['Yusuf Marchetti'],
  },
  {
    id: 'quiet-orbit',
    section: 'MOVIES',
    title: ['Quiet Orbit', 'Stille Umlaufbahn', 'Orbita silenziosa'],
    synopsis: [
      'The caretaker of an empty space station hears somebody knock.',
      'Der Hausmeister einer leeren Raumstation hört es klopfen.',
      'Il custode di una stazione spaziale vuota sente bussare.',
    ],
    genres: ['science', 'thriller'],
    year: 2023,
    level: 2,
    score: 82,
    minutes: 109,
    cast: ['Isla Mbeki', 'Anton Reyes'],
    director: ['Ingrid Solano'],
  },
  {
    id: 'a-thief-in-good-standing',
    section: 'MOVIES',
    title: ['A Thief in Good Standing', 'Ein Dieb von gutem Ruf', 'Un ladro di buona reputazione'],
    synopsis: [
      'Retired burglars bring back, one by one, all that they once took.',
      'Einbrecher im Ruhestand bringen Stück für Stück zurück, was sie einst mitnahmen.',
      'Scassinatori in pensione restituiscono, pezzo per pezzo, tutto quello che avevano preso.',
    ],
    genres: ['crime', 'comedy'],
    year: 2018,
    level: 1,
    score: 58,
    minutes: 97,
    cast: ['Gwendolyn Pryce', 'Matteo Bruni', 'Samir Haddad'],
    director: ['Clara Winship', 'Dov Ellery'],
  },
  {
    id: 'six-crossings',
    section: 'MOVIES',
    title: ['Six Crossings', 'Sechs Überfahrten', 'Sei traversate'],
    synopsis: [
      "A ship's cat, six captains and a century on the same small ferry.",
      'Eine Schiffskatze, sechs Kapitäne und ein Jahrhundert auf derselben kleinen Fähre.',
      'Una gatta di bordo, sei capitani e un secolo sullo stesso piccolo traghetto.',
    ],
    genres: ['adventure'],
    year: 2016,
    level: 0,
    score: 77,
    minutes: 112,
    cast: ['Lucia Ferrandi', 'Rafe Delacourt'],
    director: ['Pavel Brandt'],
  },
  {
    id: 'rivers-from-above',
    section: 'ENTERTAINMENT',
    title: ['Rivers from Above', 'Flüsse von oben', "Fiumi dall'alto"],
    synopsis: [
      'A slow flight along the Tagus, from its spring to the sea.',
      'Ein ruhiger Flug entlang des Tejo, von der Quelle bis zum Meer.',
      'Un volo lento lungo il Tago, dalla sorgente al mare.',
    ],
    genres: ['documentary'],
    year: 2022,
    level: 0,
    score: 85,
    minutes: 88,
    cast: [],
    director: ['Amparo Lindt'],
  },
  {
    id: 'the-kite-post',
    section: 'KIDS',
    title: ['The Kite Post', 'Die Drachenpost', 'La posta degli aquiloni'],
    synopsis: [
      'On an island without a postman, letters travel by kite.',
      'Auf einer Insel ohne Briefträger reisen Briefe mit dem Drachen.',
      "Su un'isola senza postino le lettere viaggiano con gli aquiloni.",
    ],
    genres: ['animation', 'adventure'],
    year: 2021,
    level: 0,
    score: 93,
    minutes: 74,
    cast: ['Joon Park', 'Beatrix Amory'],
    director: ['Mina Castellan'],
  },
];

/**
 * Seasons and episodes carry no numbers of their own; their place in the arrays is all there is.
 * "Fog Signal" is `seasons[1][2]`, the third episode of the second season, so a name put in before
 * it moves it on by one.
 */
export type Series = Title & {
  /**
   * One length for the whole series, as an episode is only a name and has no field for its own.
   */
  minutes: number;
  /** The episodes' names, season by season. */
  seasons: Texts[][];
  /** The name of one that comes out after the last season's, in two days. */
  toCome?: Texts;
};

/**
 * Mind the brackets of a season with one episode, such as the second of "second-helpings": the
 * inner pair is the triple, the outer one the season. Without one pair the code would still
 * compile, because a plain string is a valid text too, and the season would have three episodes,
 * each in one language. Only "the-glass-valley" has an episode to come, and it stays out of
 * `seasons`.
 */
export const series: Series[] = [
  {
    id: 'harbour-street',
    section: 'ENTERTAINMENT',
    title: ['Harbour Street', 'Hafenstraße', 'Via del Porto'],
    synopsis: [
      'Inspector Sunniva Rao knows every boat in the harbour, and who is not on it.',
      'Kommissarin Sunniva Rao kennt jedes Boot im Hafen – und weiß, wer nicht an Bord ist.',
      "L'ispettrice Sunniva Rao conosce ogni barca del porto, e sa chi non è a bordo.",
    ],
    genres: ['crime', 'drama'],
    year: 2020,
    level: 2,
    score: 86,
    minutes: 52,
    seasons: [
      [
        ['The Night Ferry', 'Die Nachtfähre', 'Il traghetto di notte'],
        ['Low Water', 'Niedrigwasser', 'Bassa marea'],
        ['The Customs House', 'Das Zollhaus', 'La dogana'],
      ],
      [
        ['Eight Bells', 'Acht Glasen', 'Otto rintocchi'],
        ['A Berth for Two', 'Koje für zwei', 'Cuccetta per due'],
        ['Fog Signal', 'Nebelhorn', 'Segnale da nebbia'],
      ],
    ],
  },
  {
    id: 'the-glass-valley',
    section: 'ENTERTAINMENT',
    title: ['The Glass Valley', 'Das gläserne Tal', 'La valle di vetro'],
    synopsis: [
      'The glacier is melting, and gives back what a valley had agreed to forget.',
      'Der Gletscher schmilzt und gibt frei, was ein Tal vergessen wollte.',
      'Il ghiacciaio si scioglie e restituisce ciò che una valle voleva dimenticare.',
    ],
    genres: ['thriller', 'drama'],
    year: 2023,
    level: 3,
    score: 90,
    minutes: 48,
    seasons: [
      [
        ['Thaw', 'Tauwetter', 'Disgelo'],
        ['The Ninth Hut', 'Die neunte Hütte', 'La nona baita'],
        ['Rope Team', 'Seilschaft', 'Cordata'],
      ],
    ],
    toCome: ['Meltwater', 'Schmelzwasser', 'Acqua di fusione'],
  },
  {
    id: 'second-helpings',
    section: 'ENTERTAINMENT',
    title: ['Second Helpings', 'Nachschlag', 'Il bis'],
    synopsis: [
      'Two cooks, one van, and every village fête between here and the coast.',
      'Zwei Köche, ein Lieferwagen und jedes Dorffest bis zur Küste.',
      'Due cuochi, un furgone e tutte le sagre da qui al mare.',
    ],
    genres: ['food', 'comedy'],
    year: 2019,
    level: 0,
    score: 55,
    leavesIn: 20,
    minutes: 25,
    seasons: [
      [
        ['Soup for Forty', 'Suppe für vierzig', 'Zuppa per quaranta'],
        ['The Wrong Trout', 'Die falsche Forelle', 'La trota sbagliata'],
      ],
      [['Rhubarb, Rhubarb', 'Nichts als Rhabarber', 'Solo rabarbaro']],
    ],
  },
  {
    id: 'otto-and-the-tide',
    section: 'KIDS',
    title: ['Otto and the Tide', 'Otto und die Flut', 'Otto e la marea'],
    synopsis: [
      'Otto the otter goes wherever the sea takes his things.',
      'Otter Otto reist überallhin, wohin das Meer seine Sachen trägt.',
      'La lontra Otto va ovunque il mare porti le sue cose.',
    ],
    genres: ['animation'],
    year: 2022,
    level: 0,
    score: 95,
    minutes: 11,
    seasons: [
      [
        ['The Lost Bucket', 'Der verlorene Eimer', 'Il secchiello perduto'],
        ['A Crab Called Tuesday', 'Ein Krebs namens Dienstag', 'Un granchio di nome Martedì'],
        ['The Singing Buoy', 'Die singende Boje', 'La boa che canta'],
      ],
    ],
  },
  {
    id: 'night-shift-garden',
    section: 'KIDS',
    title: ['Night Shift Garden', 'Die Nachtgärtner', 'Il giardino di notte'],
    synopsis: [
      'When the gardener sleeps, the snails start work.',
      'Wenn der Gärtner schläft, fangen die Schnecken an zu arbeiten.',
      'Quando il giardiniere dorme, le lumache si mettono al lavoro.',
    ],
    genres: ['animation', 'comedy'],
    year: 2020,
    level: 0,
    score: 79,
    leavesIn: 60,
    minutes: 11,
    seasons: [
      [
        ['Who Ate the Moon?', 'Wer hat den Mond gegessen?', 'Chi ha mangiato la luna?'],
        ['Slow Race', 'Das langsame Rennen', 'La corsa lenta'],
      ],
    ],
  },
];
