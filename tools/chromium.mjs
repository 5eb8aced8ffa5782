import { spawnSync } from 'node:child_process';

const onPath = (name) => spawnSync('which', [name], { encoding: 'utf8' }).stdout?.trim();
const find = () => process.env.CHROMIUM || ['chromium', 'chromium-browser', 'google-chrome'].map(onPath).find(Boolean);

if (!find() && onPath('apt-get') && process.getuid() === 0) {
  console.log('Installing Chromium ...');
  const apt = (...args) => spawnSync('apt-get', ['-yqq', ...args], { stdio: ['ignore', 'ignore', 'inherit'] });
  apt('update');
  apt('install', '--no-install-recommends', 'chromium');
}

/** The program that the variable CHROMIUM names, or one on PATH. */
export const chromium = find();
if (!chromium) console.log('Chromium is missing: install it, or name its program in the variable CHROMIUM.');
