/*
 * Looks for a browser in the `CHROMIUM` variable, then in the folders of `PATH`, then where
 * Playwright keeps its own. `getChromium` installs one if none turns up and looks again, so it
 * still gives undefined when that fails.
 */
import { spawnSync } from 'node:child_process';
import { existsSync } from 'node:fs';
import { delimiter, join } from 'node:path';

const NAMES = ['chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable'];

function onPath() {
  // The order of names counts before that of folders: `chromium` in the last folder wins over
  // `google-chrome` in the first.
  for (const name of NAMES)
    for (const folder of (process.env.PATH ?? '').split(delimiter))
      if (existsSync(join(folder, name))) return join(folder, name);
}

function playwrightsOwn() {
  const { chromium } = require('@playwright/test') as typeof import('@playwright/test');
  // Playwright names this path even if nothing was downloaded to it.
  const path = chromium.executablePath();
  return existsSync(path) ? path : undefined;
}

export const findChromium = () => process.env.CHROMIUM || onPath() || playwrightsOwn();

/** Finds a Chromium for the browser tests, or gets one: Debian's package when root, else Playwright's own. */
export function getChromium() {
  const found = findChromium();
  if (found) return found;
  console.log('No Chromium found; getting one…');
  const run = (command: string, ...args: string[]) =>
    spawnSync(command, args, { stdio: ['ignore', 'ignore', 'inherit'] }).status === 0;
  if (process.getuid?.() === 0 && existsSync('/usr/bin/apt-get'))
    run('apt-get', 'update') && run('apt-get', 'install', '-y', '--no-install-recommends', 'chromium');
  else run('npx', 'playwright', 'install', 'chromium');
  return findChromium();
}
