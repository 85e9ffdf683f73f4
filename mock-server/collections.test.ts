/*
 * Checks that the mock server accepts only the fields its collections declare, and that the app's
 * own models send no others. Requests with an undeclared or missing field must be refused with an
 * error that names it. The first tests go over HTTP as one user against a shared server, while the
 * last passes the models' output straight to `checkFields`.
 */
import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { Comment } from '../src/models/comment';
import { Condo } from '../src/models/condo';
import { GateOccurrence } from '../src/models/occurrence';
import { User } from '../src/models/user';
import { collections } from './collections.ts';
import { checkFields } from './routes/common.ts';
import { type MockServer, startMockServer } from './server.ts';
import { requestAs } from './testing.ts';

let server: MockServer;
/**
 * The route of the first condo, known only once the server has made its data.
 */
let condo: string;
beforeAll(async () => {
  server = await startMockServer();
  condo = `condos/${server.data.condos[0]!._id}`;
});
afterAll(() => server.close());

const helena = (route: string, body: unknown) => requestAs(server, 'helena@lotmira.test')(route, body);

// The last column is the path the error has to name: nested fields are joined by dots, and a list
// adds no index, so the second period's `start` is `periods.start`. The `constructor` row fails if
// declared fields are looked up in a way that also finds members inherited from
// `Object.prototype`.
test.each([
  ['a field', 'POST', '/faqs', { question: 'Onde?', answer: 'Aqui.', anwser: '' }, 'anwser'],
  ['a field that only replies have', 'PUT', '', { updatedAt: '2026-01-01' }, 'updatedAt'],
  ['a field named like an inherited member', 'POST', '/faqs', { constructor: 1 }, 'constructor'],
  ['a field of an object', 'PUT', '', { params: { pet: 'DISABLED' } }, 'params.pet'],
  [
    'a field within a list',
    'POST',
    '/reservation-locals',
    { name: 'Sauna', periods: [{ weekDay: 1 }, { start: '08:00' }] },
    'periods.start',
  ],
  [
    'a field of one unit among several',
    'POST',
    '/residences',
    [{ identification: '1' }, { nome: '2' }],
    'nome',
  ],
  ['a field of an action', 'POST', '/finance-transactions/recurrent', { times: 2 }, 'times'],
])('refuses %s that is not declared, and says which', async (_, method, path, body, field) => {
  const log = vi.spyOn(console, 'error').mockReturnValue();
  // Compared again after the request, to show that nothing was stored in part: of the two
  // residences, the valid first one must not be added either.
  const before = JSON.stringify(server.data);
  const error = `BAD_REQUEST: there is no field "${field}"`;
  expect(await helena(`${method} ${condo}${path}`, body)).toMatchObject({ status: 400, body: { error } });
  // The refusal is logged exactly once, with the same text as the answer, so the spy both checks
  // it and keeps it out of the test output.
  expect(log.mock.calls).toEqual([[error]]);
  expect(JSON.stringify(server.data)).toBe(before);
  log.mockRestore();
});

// The table is built before `beforeAll` has run, so a key's identifier isn't known yet and `:keys`
// stands in its place. An empty path means the condo itself.
test.each([
  ['/keys/:keys', { name: 'Sauna', gate: true }, 'code'],
  ['', { reservationParams: { numberOfSimultaneousReservations: 3 } }, 'timeOfSimultaneousReservations'],
])('refuses a change of %s without all its fields, and says which is missing', async (path, body, field) => {
  const log = vi.spyOn(console, 'error').mockReturnValue();
  const route = `PUT ${condo}${path.replace(':keys', server.data.keys[0]!._id)}`;
  // Only the end of the message is matched, so the name may be preceded by the path of the object
  // it is in.
  const refusal = { status: 400, body: { error: expect.stringMatching(`${field}" is missing$`) } };
  expect(await helena(route, body)).toMatchObject(refusal);
  log.mockRestore();
});

test('takes whole records for identifiers, and any field in an object whose fields are not known', async () => {
  const [picture] = server.data.files;
  const generalParams = { futureFeature: { enabled: true } };
  const { _id } = server.data.condos[0]!;
  // Three cases in one body: an `_id` that must not replace the real one, a whole file record
  // where an identifier is stored, and an object whose content is kept as sent.
  const body = { _id: 'other', pictures: [picture], generalParams };
  expect((await helena(`PUT ${condo}`, body)).status).toBe(200);
  expect(server.data.condos[0]).toMatchObject({ _id, pictures: [picture!._id], generalParams });
});

// `as const` keeps the collection names as literals, so that they can index `collections`.
test.each([
  ['users', new User({ ids: [{ type: 'CPF' }], picture: 'p', maritalStatus: 'SINGLE', defaultCondo: 'c' })],
  ['condos', new Condo({ pictures: ['p'] })],
  ['occurrences', new GateOccurrence({ subType: 'DELIVERY' })],
  ['occurrences', new GateOccurrence({ subType: 'ACCESS' })],
  ['comments', new Comment({})],
] as const)('%s declares all fields that a whole record sends', (collection, record) => {
  // The records come from the app's models, so a field that `createBackObject` sends but the
  // collection doesn't declare fails here, without any request.
  expect(() => checkFields(record.createBackObject(), collections[collection])).not.toThrow();
});
