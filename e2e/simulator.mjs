import { fileURLToPath } from 'node:url';
import { runnerImport } from 'vite';

const entry = fileURLToPath(new URL('../simulator/forTests.ts', import.meta.url));
export const { module: simulator } = await runnerImport(entry);
