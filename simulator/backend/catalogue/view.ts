import { MARKETS } from '../documents/config';
import type { BackendRequest } from '../router';

/** Where the content-management service stands. */
export const ROOT = '/adapter-talvo/v3';

/** For whom an answer is made, and when. Everything that has a time is relative to `now`, in milliseconds. */
export type View = { origin: string; territory: string; language: string; now: number };

export const viewOf = ({ origin, headers }: Pick<BackendRequest, 'origin' | 'headers'>): View => {
  const territory = headers['x-zelott-territory'] ?? 'GB';
  const language = headers['x-zelott-language'] ?? MARKETS[territory]?.audio ?? 'en';
  return { origin, territory, language, now: Date.now() };
};

/** The same in every language, or each for itself. */
export type Texts = string | readonly [english: string, german: string, italian: string];

export const textFor = ({ language }: View, texts: Texts): string =>
  typeof texts === 'string' ? texts : texts[Math.max(['en', 'de', 'it'].indexOf(language), 0)]!;

/** `level`: 0 is for everybody, 4 for adults only. */
export const certificateFor = ({ territory }: View, level: number): string =>
  (MARKETS[territory] ?? MARKETS.GB!).ratings[level]!;

/** A title's pictures, by the types that the service has. */
export const imagesOf = ({ origin }: View, name: string) =>
  Object.entries({ poster: 'portrait', portrait: 'portrait', landscape: 'landscape', midsize: '4-3' }).map(
    ([type, shape]) => ({ type, url: `${origin}/images/${name}/${shape}` }),
  );

/** A channel's logos as nodes carry them, all for the app's dark grounds. The size is filled in where it is drawn. */
export const logosOf = ({ origin }: View, channel: string) =>
  ['Light', 'Dark'].map((type) => ({
    type,
    template: `${origin}/images/logo/{key}/{width}/{height}`,
    key: encodeURIComponent(`${channel}-dark`),
  }));
