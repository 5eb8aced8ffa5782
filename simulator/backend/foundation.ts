/*
 * Answers what an app asks for at start-up. The configuration is built from the parts of the
 * requested path, the features from the defaults and a request header, and the stylesheet is the
 * same for all.
 */
import { type Build, config } from './documents/config';
import { featuresWith } from './documents/features';
import { stylesheet } from './documents/stylesheet';
import type { BackendRequest, Routes } from './router';

/** Each territory's languages; the first is its default. */
const LANGUAGES: Record<string, string[]> = { GB: ['en'], IE: ['en'], DE: ['de', 'en'], IT: ['it', 'en'] };

/**
 * The names of these path parts matter: they reach config as its build.
 */
const document = (fileName: string) =>
  `GET /:provider/:proposition/:platform/:environment/:territory/:version/${fileName}`;

/** The three documents of start-up, the time and the languages. */
export const foundation: Routes = {
  // The origin comes last, so that no path parameter can replace it.
  [document('config.json')]: ({ origin, params }) => config({ ...params, origin } as Build),
  [document('features.json')]: ({ headers }) => featuresWith(headers['x-simulator-features']),
  [document('stylesheet.json')]: () => stylesheet,

  'GET /': () => {
    // One moment serves both forms, so that the seconds and the ISO text agree.
    const now = new Date();
    return {
      timestamp: { epoch: Math.round(now.getTime() / 1000), timezone: 'Europe/London', iso: now.toISOString() },
      geoip: { 'country-code': 'GB' },
    };
  },

  'GET /adapter-talvo/v3/languages': ({ headers }: BackendRequest) =>
    (LANGUAGES[headers['x-zelott-territory'] ?? 'GB'] ?? []).map((code, index) => ({
      code,
      defaultLanguage: index === 0,
    })),
};
