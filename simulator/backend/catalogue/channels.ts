import type { CmsNode } from '../../../src/catalogue/nodes';
import { films, series } from './titles';
import { certificateFor, logosOf, ROOT, type Texts, textFor, type View } from './view';

type Programme = {
  picture: string;
  title: Texts;
  /** Of an episode. */
  seriesName?: Texts;
  minutes: number;
  /** Its certificate, from 0 to 4. */
  level?: number;
  synopsis: Texts;
};

type Channel = {
  serviceKey: number;
  name: string;
  section: 'ENTERTAINMENT' | 'MOVIES' | 'SPORTS' | 'KIDS';
  /** The same programmes in high definition. */
  hdKey?: number;
  /** Shown over and over, day and night. */
  lineUp: Programme[];
};

const film = (id: string, minutes: number): Programme => ({
  ...films.find((title) => title.id === id)!,
  picture: id,
  minutes,
});

const episode = (id: string, name: string, minutes: number): Programme => {
  const { title, seasons, level, synopsis } = series.find((title) => title.id === id)!;
  const episodeName = seasons.flat().find(([english]) => english === name)!;
  return { picture: id, title: episodeName, seriesName: title, minutes, level, synopsis };
};

export const channels: Channel[] = [
  {
    serviceKey: 4001,
    name: 'Meridian',
    section: 'ENTERTAINMENT',
    hdKey: 4101,
    lineUp: [
      episode('harbour-street', 'The Night Ferry', 60),
      episode('second-helpings', 'Soup for Forty', 30),
      {
        picture: 'meridian-tonight',
        title: ['Meridian Tonight', 'Meridian am Abend', 'Meridian Sera'],
        minutes: 30,
        synopsis: ['The stories of the day.', 'Die Themen des Tages.', 'I fatti del giorno.'],
      },
    ],
  },
  {
    serviceKey: 4002,
    name: 'Northlight',
    section: 'ENTERTAINMENT',
    lineUp: [episode('the-glass-valley', 'Thaw', 60), film('rivers-from-above', 90)],
  },
  {
    serviceKey: 4003,
    name: 'Lumen Cinema',
    section: 'MOVIES',
    hdKey: 4103,
    lineUp: [film('salt-and-cedar', 120), film('eleven-minutes-late', 105), film('quiet-orbit', 120)],
  },
  {
    serviceKey: 4004,
    name: 'Arena',
    section: 'SPORTS',
    hdKey: 4104,
    lineUp: [
      {
        picture: 'coastal-league',
        title: ['Coastal League: Tamar v Solway', 'Küstenliga: Tamar – Solway', 'Lega Costiera: Tamar-Solway'],
        minutes: 120,
        synopsis: [
          'The match of the day, with commentary by Ines Okafor.',
          'Das Spiel des Tages, kommentiert von Ines Okafor.',
          'La partita del giorno, con la telecronaca di Ines Okafor.',
        ],
      },
      {
        picture: 'arena-talk',
        title: 'Arena Talk',
        minutes: 60,
        synopsis: [
          'Guests in the studio look back at the weekend.',
          'Gäste im Studio blicken auf das Wochenende zurück.',
          'Ospiti in studio ripercorrono il fine settimana.',
        ],
      },
    ],
  },
  {
    serviceKey: 4005,
    name: 'Arena Road',
    section: 'SPORTS',
    lineUp: [
      {
        picture: 'three-passes-tour',
        title: ['Three Passes Tour: Stage 4', 'Dreipässefahrt: 4. Etappe', 'Giro dei Tre Passi: 4ª tappa'],
        minutes: 180,
        synopsis: [
          'The climb that decides the tour.',
          'Der Anstieg, der die Rundfahrt entscheidet.',
          'La salita che decide il giro.',
        ],
      },
    ],
  },
  {
    serviceKey: 4006,
    name: 'Pip',
    section: 'KIDS',
    lineUp: [
      episode('otto-and-the-tide', 'The Lost Bucket', 15),
      episode('night-shift-garden', 'Who Ate the Moon?', 15),
    ],
  },
];

export function channelNode(view: View, { serviceKey, name, section, hdKey }: Channel): CmsNode {
  const api = view.origin + ROOT;
  const logo = logosOf(view, name);
  return {
    id: `channel-${serviceKey}`,
    type: 'REFDATA/linear_channel',
    attributes: {
      serviceKey,
      channelName: name,
      classification: [section],
      sectionNavigation: section,
      contentSegments: ['D2C'],
      logo,
      logoStyle: 'fill',
      nowAndNextApi: `${api}/now-next/${serviceKey}`,
      scheduleApi: `${api}/schedule/${serviceKey}/YYYYMMDD`,
      linkedServiceKeys: hdKey ? [{ serviceKey: hdKey, formatType: 'HD', channelName: `${name} HD`, logo }] : [],
    },
  };
}

const MINUTE = 60_000;

/** The channel's programmes that run at any moment between two instants. */
export function eventsBetween(view: View, { serviceKey, lineUp }: Channel, from: number, to: number) {
  const round = lineUp.reduce((sum, { minutes }) => sum + minutes * MINUTE, 0);
  const events = [];
  for (let start = from - (from % round); start < to; ) {
    for (const { picture, title, seriesName, minutes, level = 0, synopsis } of lineUp) {
      const end = start + minutes * MINUTE;
      if (end > from && start < to) {
        events.push({
          eventId: `${serviceKey}-${start / MINUTE}`,
          title: textFor(view, title),
          ...(seriesName && { seriesName: textFor(view, seriesName) }),
          synopsis: textFor(view, synopsis),
          startTimeEpoch: start / 1000,
          durationInSeconds: minutes * 60,
          programmeImageUrlTemplate: `${view.origin}/images/${picture}/{type}/{size}`,
          parentalRatingCode: certificateFor(view, level),
          hasSubtitles: true,
        });
      }
      start = end;
    }
  }
  return events;
}

/** A channel's now-and-next answer. */
export function nowAndNext(view: View, channel: Channel) {
  const [now, next] = eventsBetween(view, channel, view.now, view.now + 4 * 60 * MINUTE);
  return { nowNext: [{ serviceKey: String(channel.serviceKey), now, next }] };
}

/**
 * A channel's schedule answer for a day, "YYYYMMDD". What runs over midnight is in the answers of both days, and so is
 * what lies between the midnights of the four countries.
 */
export function schedule(view: View, channel: Channel, day: string) {
  const midnight = Date.parse(day.replace(/^(\d{4})(\d\d)(\d\d)$/, '$1-$2-$3T00:00:00Z'));
  const events = eventsBetween(view, channel, midnight - 2 * 60 * MINUTE, midnight + 24 * 60 * MINUTE);
  return { schedule: [{ serviceKey: String(channel.serviceKey), events }] };
}

/** Also under its key in high definition. */
export const channelOf = (serviceKey: string): Channel | undefined =>
  channels.find((channel) => [channel.serviceKey, channel.hdKey].includes(Number(serviceKey)));
