// Installs the packages that are missing, so that a fresh clone needs no step of its own. Uses nothing but Node.
import { execFileSync } from 'node:child_process';
import { existsSync, readFileSync } from 'node:fs';
import { fileURLToPath } from 'node:url';

process.chdir(fileURLToPath(new URL('..', import.meta.url)));
const readJson = (file) => JSON.parse(readFileSync(file, 'utf8'));

/** npm's own list of what it has installed. */
const INSTALLED = 'node_modules/.package-lock.json';

function isComplete() {
  if (!existsSync(INSTALLED)) return false;
  const { packages } = readJson(INSTALLED);
  const { dependencies, devDependencies } = readJson('package.json');
  return Object.entries({ ...dependencies, ...devDependencies }).every(
    ([name, version]) => packages[`node_modules/${name}`]?.version === version,
  );
}

if (!isComplete()) {
  console.log('Installing packages ...');
  execFileSync('npm', [existsSync('node_modules') ? 'install' : 'ci'], { stdio: 'inherit' });
}
