// Finds a browser for the tests and installs one where there is none.
import { spawnSync } from 'node:child_process';
import { existsSync } from 'node:fs';
import { delimiter, join } from 'node:path';
import { chromium } from '@playwright/test';

const NAMES = ['chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable', 'chrome'];
const PLACES = [
  '/Applications/Google Chrome.app/Contents/MacOS/Google Chrome',
  'C:\\Program Files\\Google\\Chrome\\Application\\chrome.exe',
];

function find(): string | undefined {
  const named = (process.env['PATH'] ?? '')
    .split(delimiter)
    .flatMap(folder => NAMES.map(name => join(folder, name)));
  return [process.env['CHROMIUM'], ...named, ...PLACES, chromium.executablePath()].find(
    path => path && existsSync(path),
  );
}

const run = (command: string, ...args: string[]) =>
  spawnSync(command, args, { stdio: 'inherit', shell: process.platform === 'win32' }).status === 0;

/** Debian's package where this user may install it, else Playwright's own download. */
export function browser(): string {
  const found = find();
  if (found) return found;
  const mayInstall = process.getuid?.() === 0 && existsSync('/usr/bin/apt-get');
  const installed =
    mayInstall &&
    run('apt-get', 'update') &&
    run('apt-get', 'install', '-y', '--no-install-recommends', 'chromium');
  if (!installed) run('npx', 'playwright', 'install', '--with-deps', 'chromium');
  const now = find();
  if (!now) throw new Error('No browser for the tests: install Chromium or name one in CHROMIUM.');
  return now;
}
