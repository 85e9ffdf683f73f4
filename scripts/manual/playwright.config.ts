// `npm run manual` takes the pictures of the manual and the README in the built app; `npm run manual -- -g vote` takes only
// those of the article "vote". It fails if the app no longer does what an article says.
import { defineConfig } from '@playwright/test';
import tests from '../../playwright.config.ts';
import { PICTURE_SIZE } from '../../src/pages/manual/article.ts';

export default defineConfig(tests, {
  testDir: '.',
  testMatch: 'pictures.ts',
  outputDir: '../../test-results/manual',
  workers: '50%',
  timeout: 90_000,
  reporter: 'line',
  use: {
    viewport: PICTURE_SIZE,
    deviceScaleFactor: 2,
    actionTimeout: 15_000,
    launchOptions: { ...tests.use?.launchOptions, args: ['--font-render-hinting=none'] },
  },
});
