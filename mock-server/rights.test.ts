/*
 * Sends each request as four people in turn and compares their statuses with a row of the table.
 * One server serves all rows, so what a request creates or changes is still there for later ones.
 * A 404 shows that the right was granted: the manager gets as far as the missing record, while the
 * others are stopped with 403.
 */
import { afterAll, beforeAll, expect, test } from 'vitest';
import { type MockServer, startMockServer } from './server.ts';
import { requestAs } from './testing.ts';

let server: MockServer;
beforeAll(async () => {
  server = await startMockServer();
});
afterAll(() => server.close());

const found = { title: 'Guarda-chuva', foundAt: '2026-03-10T12:00:00.000Z', local: 'Hall' };

/** The statuses for a manager, a gatekeeper, a janitor and a resident of another unit. */
test.each([
  ['POST', 'lost-and-founds', found, '200 200 200 403'],
  ['PUT', 'lost-and-founds/:lostAndFounds', found, '200 200 200 403'],
  ['DELETE', 'lost-and-founds/none', undefined, '404 403 403 403'],
  ['GET', 'device-requests', undefined, '200 200 200 403'],
  ['GET', 'residences/:residences/pets', undefined, '200 200 200 403'],
  ['POST', 'residences/:residences/pets', { specie: 'DOG' }, '200 403 403 403'],
  ['PUT', 'pets/:pets', { specie: 'CAT', residence: null }, '200 403 403 403'],
  ['GET', 'gate-notebook', undefined, '200 200 403 403'],
  ['GET', 'keys', undefined, '200 200 403 403'],
  ['GET', 'maintenance-plan', undefined, '200 403 200 403'],
])('%s %s: who may', async (method, path, body, expected) => {
  const { data } = server;
  // A parameter here names a collection, not the route's own parameter: ":pets" becomes the
  // identifier of the first pet, so that collection must not be empty.
  const ofCondo = path.replace(/:(\w+)/, (_, name: keyof typeof data) => data[name][0]!._id);
  const statuses = [];
  // The order must match the columns of the expected statuses.
  for (const name of ['helena', 'severino', 'adilson', 'julia']) {
    const answer = await requestAs(server, `${name}@lotmira.test`)(
      `${method} condos/${data.condos[0]!._id}/${ofCondo}`,
      body,
    );
    statuses.push(answer.status);
  }
  expect(statuses.join(' ')).toBe(expected);
});
