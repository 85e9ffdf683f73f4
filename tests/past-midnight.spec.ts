/*
 * Reloads four filtered lists while the browser's clock is moved across midnight, and checks the
 * end date in the queries that the mock server receives.
 */
import { expect, test } from './app';
import { field, pullDown, tap } from './steps';
import { pickOnWheels, queriesTo } from './visitor-steps';

/*
 * A page is left open past midnight. The last day of its filter is today at each load, until the user chooses another.
 */

const lists = {
  'device requests': { at: 'request.devices', path: /device-requests$/ },
  notices: { at: 'advices', path: /occurrences$/ },
  reports: { at: 'privates', path: /occurrences$/ },
  'maintenance tickets': { at: 'maintenance-ticket', path: /maintenance-ticket$/ },
};

for (const [name, { at, path }] of Object.entries(lists))
  test(`the list of ${name} includes the new day after midnight`, async ({ app, page, server }) => {
    // Reads the upper limit of the latest query; it is `undefined` before the first one, which
    // polling tolerates.
    const lastDay = () => /"\$lte":"([^"]+)"/.exec(JSON.stringify(queriesTo(server, path).at(-1)))?.[1];
    await page.clock.setFixedTime('2025-03-10T23:50:00-03:00');
    await app.open({ as: 'helena@lotmira.test', at });
    await tap(page, 'Filtros');
    await tap(page, 'Buscar');
    // The day ends at 23:59:59.999 in UTC-3, which is 02:59:59.999 UTC on the next date.
    await expect.poll(lastDay).toBe('2025-03-11T02:59:59.999Z');

    await page.clock.setFixedTime('2025-03-11T00:10:00-03:00');
    await pullDown(page);
    await expect.poll(lastDay).toBe('2025-03-12T02:59:59.999Z');
    await tap(page, 'Filtros');
    await expect(field(page, 'Data final')).toHaveValue('11/03/2025');
    await field(page, 'Data final').click();
    await pickOnWheels(page, '2025-03-09');
    await tap(page, 'Buscar');
    await expect.poll(lastDay).toBe('2025-03-10T02:59:59.999Z');
    await page.clock.setFixedTime('2025-03-12T00:10:00-03:00');
    // The limit stays the same this time, so waiting for its value would pass on the old query.
    // The growing count proves that a new one has arrived.
    const before = queriesTo(server, path).length;
    await pullDown(page);
    await expect.poll(() => queriesTo(server, path).length).toBeGreaterThan(before);
    expect(lastDay()).toBe('2025-03-10T02:59:59.999Z');
  });
