/*
 * Answers with one flat set of labels: the app's own table for the territory and platform,
 * completed by the service's texts. Both choices come from request headers.
 */
import type { RemoteOnlyKey } from '../../src/labels/remoteOnlyKeys';
import { expandTable, type Table } from '../../src/labels/tables';
import remoteTexts from './labels.json';
import type { BackendRequest, Routes } from './router';

/** What the service has beyond the app's own tables: keys that these lack, and translations that they wait for. */
const texts: Record<keyof typeof remoteTexts, Record<RemoteOnlyKey, string>> = remoteTexts;

const countries: Record<string, { table: Table; language: keyof typeof texts }> = {
  GB: { table: 'GB', language: 'en' },
  IE: { table: 'IE', language: 'en' },
  DE: { table: 'DE', language: 'de' },
  IT: { table: 'IT', language: 'it' },
};

function labelSet({ headers }: BackendRequest) {
  // A missing or unknown territory gets the default table with English texts.
  const { table, language } = countries[headers['x-zelott-territory'] ?? ''] ?? { table: 'Default', language: 'en' };
  const platform = headers['x-zelott-platform'] === 'ANDROID' ? 'android' : 'ios';
  // The service's texts come last and win where both have a key.
  return { ...expandTable(table, platform), ...texts[language] };
}

export const labels: Routes = { 'GET /adapter-talvo/v3/labels': labelSet };
