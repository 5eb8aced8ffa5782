import { after } from 'node:test';
import { openSimulator } from './browser.mjs';

/** The simulator's pages in a browser, for the tests of one file. */
export const pages = await openSimulator();
after(() => pages.close());
