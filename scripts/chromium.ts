// Finds a browser for the tests and installs one where there is none.
import { chromium } from '@playwright/test';
import { spawnSync } from 'node:child_process';
import { existsSync } from 'node:fs';
import { delimiter, join } from 'node:path';

/** The best first: without a window to draw, tests take half the time. */
const NAMES = [
  'chromium-headless-shell',
  'chromium',
  'chromium-browser',
  'google-chrome',
  'google-chrome-stable',
  'chrome',
];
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
  const install = (name: string) => run('apt-get', 'install', '-y', '--no-install-recommends', name);
  const installed =
    mayInstall && run('apt-get', 'update') && (install('chromium-headless-shell') || install('chromium'));
  if (!installed) run('npx', 'playwright', 'install', '--with-deps', 'chromium');
  const now = find();
  if (!now) throw new Error('No browser for the tests: install Chromium or name one in CHROMIUM.');
  return now;
}
