import { defineConfig } from '@playwright/test';
import { browser } from './scripts/chromium.ts';

const timezoneId = 'America/Sao_Paulo';
// The tests and their mock servers run in the phone's time zone, or late in the evening they would be a day ahead.
process.env['TZ'] = timezoneId;

export default defineConfig({
  testDir: 'tests',
  // Playwright empties this folder before each run, so it must not contain the reports in test-results.
  outputDir: 'test-results/app',
  fullyParallel: true,
  forbidOnly: !!process.env['CI'],
  // Each test has its own browser page and mock server.
  workers: '75%',
  // On a busy machine a test may time out. If it passes at the second try, it was only that.
  retries: process.env['CI'] ? 1 : 0,
  timeout: 45_000,
  expect: { timeout: 8_000 },
  reporter: process.env['CI'] ? [['line'], ['json', { outputFile: 'test-results/app.json' }]] : 'list',
  use: {
    viewport: { width: 390, height: 844 },
    hasTouch: true,
    isMobile: true,
    locale: 'pt-BR',
    timezoneId,
    launchOptions: {
      executablePath: browser(),
      // A test's page lives for a few seconds: optimising its code would take longer than it saves.
      args: ['--js-flags=--no-opt --no-maglev'],
    },
  },
});
