/*
 * Sets up configuration and labels for tests of adapters, and gives single nodes of the mock
 * catalogue. prepareAdapters has to be awaited before anything reads them, as it serves the
 * documents first and loads them afterwards.
 */
import type { CmsNode } from '../src/catalogue/nodes';
import { initialise } from '../src/foundation/documents/ConfigService';
import { builtInLabels, labelState } from '../src/labels/getLabel';
import { labellingService } from '../src/labels/labellingService';
import { allEntries } from '../simulator/backend/catalogue/pages';
import { represent } from '../simulator/backend/catalogue/represent';
import { config } from '../simulator/backend/documents/config';
import { features } from '../simulator/backend/documents/features';
import { stylesheet } from '../simulator/backend/documents/stylesheet';
import type { Settings } from '../simulator/settings';
import { registerServices, serve } from './services';

export const ORIGIN = 'http://service.example';

/** What adapters read: the mock back end's configuration and the territory's built-in texts. */
export async function prepareAdapters({
  territory = 'GB',
  switches,
}: Partial<Pick<Settings, 'territory'>> & { switches?: object } = {}): Promise<void> {
  registerServices({ territory });
  const document = config({
    origin: ORIGIN,
    provider: 'QOR',
    proposition: 'QORTV',
    platform: 'IOS',
    territory,
  });
  // Later spreads win, so a test's switches replace features of the same name.
  serve({
    'config.json': document,
    'features.json': { none: false, ...features, ...switches },
    'stylesheet.json': stylesheet,
  });
  // Comes after serve, so that the documents are there to be loaded.
  await initialise();
  labellingService.createInstance({
    request: () => Promise.reject(new Error('Only the built-in texts are used.')),
    onMissingLabel: () => '',
    fallbackLabels: builtInLabels(),
  });
  labelState.initialised = true;
}

/** A node of the mock back end as it answers a request with this expression. */
export function nodeOf(id: string, expression?: string): CmsNode {
  // Fixed to GB and English, whatever territory prepareAdapters was given.
  const view = { origin: ORIGIN, territory: 'GB', language: 'en', now: Date.now() };
  // The exclamation mark only satisfies the type checker: an unknown id hands undefined to
  // represent.
  const node = represent(allEntries(view).find((entry) => entry.id === id)!, expression);
  // The round trip through JSON leaves what a response could carry: properties that are undefined
  // vanish, and the caller gets a copy of its own.
  return JSON.parse(JSON.stringify(node)) as CmsNode;
}
