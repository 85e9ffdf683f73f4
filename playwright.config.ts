import { defineConfig } from '@playwright/test';

export default defineConfig({
  testDir: 'tests',
  // A folder of its own: what else stands there is cleared away before each run.
  outputDir: 'test-results/app',
  fullyParallel: true,
  forbidOnly: !!process.env['CI'],
  // Eight cores, a browser page and a service of its own for each test.
  workers: 6,
  timeout: 45_000,
  expect: { timeout: 8_000 },
  reporter: process.env['CI'] ? [['line'], ['json', { outputFile: 'test-results/app.json' }]] : 'list',
  use: {
    viewport: { width: 390, height: 844 },
    hasTouch: true,
    isMobile: true,
    locale: 'pt-BR',
    timezoneId: 'America/Sao_Paulo',
    launchOptions: { executablePath: process.env['CHROMIUM'] },
  },
});
