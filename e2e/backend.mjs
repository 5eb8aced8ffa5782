import { after } from 'node:test';
import { simulator } from './simulator.mjs';

/** Every server of the app, for the tests of one file. */
export const backend = await simulator.startBackend();
after(() => backend.close());
