/*
 * Runs the real start command in a child process, reads the address and a log-in from what it
 * prints, and uses them in the browser. The fixture gathers the output while the test polls it,
 * and ends the process afterwards.
 */
import { test as base, expect } from '@playwright/test';
import { spawn, spawnSync } from 'node:child_process';
import { stripVTControlCharacters } from 'node:util';
import { field, tap } from './steps';

const onWindows = process.platform === 'win32';

/** Runs `npm start` during the test. `printed` returns its output so far. */
const test = base.extend<{ printed: () => string }>({
  printed: async ({}, use) => {
    // Port 0 asks the system for a free port, so the address has to be read from the output.
    // Outside Windows the process leads a group of its own, which the negative process id below
    // needs to end its children too.
    const npm = spawn('npm start', { shell: true, detached: !onWindows, env: { ...process.env, PORT: '0' } });
    let text = '';
    for (const stream of [npm.stdout, npm.stderr])
      stream.on('data', (part: Buffer) => (text += String(part)));
    await use(() => stripVTControlCharacters(text));
    if (npm.exitCode !== null) return;
    // Also ends the processes that it has started.
    if (onWindows) spawnSync('taskkill', ['/t', '/f', '/pid', String(npm.pid)]);
    else process.kill(-npm.pid!);
  },
});

test('npm start prints little, and its address and a log-in lead to the dashboard', async ({
  page,
  printed,
}) => {
  test.setTimeout(300_000);
  const LOG_IN = /'(\S+@\S+)' *│ '(\S+)'/;
  // Also stops at an error, so that a failed start is reported at once instead of after four
  // minutes.
  await expect.poll(printed, { timeout: 240_000 }).toMatch(new RegExp(`${LOG_IN.source}|ERROR|Error`));
  expect(printed()).toMatch(LOG_IN);
  expect(printed().split('\n').length, printed()).toBeLessThan(40);
  const [, email, password] = LOG_IN.exec(printed())!;

  await page.goto(/http:\S+/.exec(printed())![0]);
  await tap(page, 'Pular');
  await tap(page, 'Já sou usuário e quero fazer login');
  await field(page, 'E-mail').fill(email!);
  await field(page, 'Insira sua senha').fill(password!);
  await tap(page, 'Entrar');
  await expect(page).toHaveURL(/#\/dashboard$/);
  await expect(page.getByRole('button', { name: 'Sair' })).toBeVisible();
});
