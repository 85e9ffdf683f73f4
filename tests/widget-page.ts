import { startService } from '../service/server.ts';
import { test as appTest } from './app';

/** Opens the page of tests/widgets/, for what no page of the app shows by itself. */
export const test = appTest.extend({
  service: async ({ client }, use) => {
    const service = await startService({ app: process.env['WIDGETS'] ?? '.angular/widgets', client });
    await use(service);
    await service.close();
  },
  page: async ({ page, service }, use) => {
    await page.goto(service.url);
    await use(page);
  },
});
