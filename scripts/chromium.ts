// Finds a browser for the tests and installs one where there is none.
import { chromium } from '@playwright/test';
import { spawnSync } from 'node:child_process';
import { existsSync } from 'node:fs';
import { delimiter, join } from 'node:path';

/** In order of preference: tests run twice as fast in the headless shell. */
const NAMES = [
  'chromium-headless-shell',
  'chromium',
  'chromium-browser',
  'google-chrome',
  'google-chrome-stable',
  'chrome',
];
const OTHER_PATHS = [
  '/Applications/Google Chrome.app/Contents/MacOS/Google Chrome',
  'C:\\Program Files\\Google\\Chrome\\Application\\chrome.exe',
];

function findBrowser(): string | undefined {
  const inPath = (process.env['PATH'] ?? '')
    .split(delimiter)
    .flatMap(folder => NAMES.map(name => join(folder, name)));
  const candidates = [process.env['CHROMIUM'], ...inPath, ...OTHER_PATHS, chromium.executablePath()];
  return candidates.find(path => path && existsSync(path));
}

const run = (command: string, ...args: string[]) =>
  spawnSync(command, args, { stdio: 'inherit', shell: process.platform === 'win32' }).status === 0;

/** Installs Debian's package, if there is apt-get and this user may use it. */
function installPackage(): boolean {
  if (process.getuid?.() !== 0 || !existsSync('/usr/bin/apt-get')) return false;
  const install = (name: string) => run('apt-get', 'install', '-y', '--no-install-recommends', name);
  return run('apt-get', 'update') && (install('chromium-headless-shell') || install('chromium'));
}

/** The path of a browser. Where there is none, one is installed first. */
export function browser(): string {
  const found = findBrowser();
  if (found) return found;
  if (!installPackage()) run('npx', 'playwright', 'install', '--with-deps', 'chromium');
  const installed = findBrowser();
  if (!installed) throw new Error('No browser for the tests: install Chromium or name one in CHROMIUM.');
  return installed;
}
