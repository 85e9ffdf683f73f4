import { defineConfig } from '@playwright/test';
import { browser } from './scripts/chromium.ts';

const timezoneId = 'America/Sao_Paulo';
// The tests and their stand-in have the phone's day, also late in the evening.
process.env['TZ'] = timezoneId;

export default defineConfig({
  testDir: 'tests',
  // A folder of its own: what else stands there is cleared away before each run.
  outputDir: 'test-results/app',
  fullyParallel: true,
  forbidOnly: !!process.env['CI'],
  // Each has a browser page and a service of its own.
  workers: '75%',
  // A busy machine may make a test late once, and is told from a fault by the second try.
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
    launchOptions: { executablePath: browser() },
  },
});
