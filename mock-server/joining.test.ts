/*
 * Checks who may enter a condominium or a unit, what each role may see there, and who is told
 * about it. Each test sends requests as named users to a server of its own, then looks at the
 * replies and also at the server's records. Those records are the live objects, so a variable
 * taken before a request shows its effects afterwards. Changes made by one request are the
 * starting point of the next within a test.
 */
import { afterEach, beforeEach, expect, test } from 'vitest';
import type { Condo, User } from './records.ts';
import { type MockServer, startMockServer } from './server.ts';
import { requestAs } from './testing.ts';

let server: MockServer;
let acacias: Condo;
let vilaSolar: Condo;
beforeEach(async () => {
  server = await startMockServer();
  [acacias, vilaSolar] = server.data.condos as [Condo, Condo];
});
afterEach(() => server.close());

const as = (name: string) => requestAs(server, `${name}@lotmira.test`);
/**
 * Gives the stored record itself, with its values unmasked. The cast hides a missing user, which
 * would show up as undefined where it is used.
 */
const person = (name: string) =>
  server.data.users.find(user => user.email === `${name}@lotmira.test`) as User;
/**
 * Newest first, so element 0 is the notification that the latest action caused.
 */
const unread = async (name: string) =>
  (
    await as(name)<{ type: string; message: string }[]>(
      'GET users/me/notifications?read=false&$sort=-createdAt',
    )
  ).body;

test('managers are notified of a request to join, and the person of its approval', async () => {
  const bruno = person('bruno');
  const path = `condos/${acacias._id}/users/${bruno._id}`;
  await as('bruno')(`PUT ${path}`);
  // Asking puts the condominium in the requester list alone; membership waits for a manager.
  expect(bruno).toMatchObject({ condos: [], condosRequester: [acacias._id] });
  expect((await unread('helena'))[0]).toMatchObject({
    type: 'USER-NEW-CONDO-REQUESTER',
    message: 'Bruno Salles está solicitando acesso ao condomínio',
  });

  // The refused attempt comes first, while the request is still open, so the 403 is due to the
  // resident's role and not to a request already settled.
  expect((await as('julia')(`PUT ${path}/approve`)).status).toBe(403);
  expect((await as('helena')(`PUT ${path}/approve`)).status).toBe(200);
  expect(bruno).toMatchObject({ condos: [acacias._id], condosRequester: [] });
  expect((await unread('bruno')).map(({ type }) => type)).toContain('USER-APPROVED');
});

test('a condominium that needs no request lets people in at once', async () => {
  await as('bruno')(`PUT condos/${vilaSolar._id}/users/${person('bruno')._id}`);
  // The requester list stays empty: the person goes straight into the residents' list, without an
  // approval.
  expect(person('bruno')).toMatchObject({ condos: [vilaSolar._id], condosRequester: [] });
});

test('a unit has one owner, and its people and the unit name each other', async () => {
  const unit = server.data.residences.find(({ identification }) => identification === '502B')!;
  const marcos = person('marcos');
  const julia = person('julia');
  const path = `condos/${acacias._id}/residences/${unit._id}`;

  await as('julia')(`PUT ${path}/users/${julia._id}`, {});
  expect(unit.requesters).toEqual([julia._id]);
  // Approval comes from the unit's owner here, not from a manager. It moves the person from
  // `requesters` to `users`, and the unit has to appear in the person's own list too.
  await as('marcos')(`PUT ${path}/users/${julia._id}/approve`, {});
  expect(unit).toMatchObject({ requesters: [], users: [marcos._id, julia._id] });
  expect(julia.residencesUser).toContain(unit._id);

  await as('helena')(`PUT ${path}/users/${julia._id}/voter`, {});
  expect(unit.voter).toBe(julia._id);
  // The vote is held on both sides, in `unit.voter` and in the owner's `residencesVoter`. Leaving
  // the unit in the former owner's list would still make `livesIn` true through it.
  expect(marcos.residencesVoter).not.toContain(unit._id);
});

test('only members see people, with masked data, and only the staff may unmask it', async () => {
  const path = `GET condos/${vilaSolar._id}/users`;
  expect((await as('julia')(path)).status).toBe(403);
  expect((await as('camila')(`GET condos/${acacias._id}/users`)).status).toBe(403);

  const marcos = `condos/${acacias._id}/users/${person('marcos')._id}`;
  const { email, phones, ids } = (await as('julia')(`GET ${marcos}`)).body;
  // Half of the letters and digits are masked, rounded up. An 11-digit phone or CPF loses 6 and
  // shows 5, and "marcos" loses 3 of 6. Punctuation and the e-mail's domain stay.
  expect([email, phones, ids]).toEqual([
    '***cos@lotmira.test',
    [expect.stringMatching(/^\*{6}\d{5}$/)],
    [{ type: 'CPF', number: expect.stringMatching(/^\*{3}\.\*{3}\.\d{3}-\d\d$/), pictures: [] }],
  ]);
  expect((await as('julia')(`GET ${marcos}/lgpd/phones`)).status).toBe(403);
  // The reply holds the one field asked for and the `_id`, with the phones exactly as stored.
  expect((await as('severino')(`GET ${marcos}/lgpd/phones?$select=phones`)).body).toEqual({
    _id: person('marcos')._id,
    phones: person('marcos').phones,
  });
  // `panicWord` isn't among the personal fields listed for users, so even staff get a 404 for it.
  expect((await as('severino')(`GET ${marcos}/lgpd/panicWord`)).status).toBe(404);
});

test('a form that returns a masked value leaves the real one alone', async () => {
  const contact = server.data.contacts[0]!;
  // Taken before the update, as the real values that must survive it.
  const { phones, ids } = contact;
  const path = `condos/${acacias._id}/contacts/${contact._id}`;
  const shown = (await as('severino')(`GET ${path}`)).body;
  // Sends the masked phones and documents back as a form would, with one new phone. Each masked
  // item is matched with the stored one that has the same mask. `obs` is no masked field, so its
  // asterisks are ordinary text and are saved.
  await as('severino')(`PUT ${path}`, {
    ids: shown['ids'],
    phones: [...(shown['phones'] as string[]), '19988887777'],
    obs: '**',
  });
  expect(contact).toMatchObject({ phones: [...(phones as string[]), '19988887777'], ids, obs: '**' });
});

test('a private occurrence reaches those it concerns and is hidden from the others', async () => {
  const { status, body } = await as('julia')(`POST condos/${acacias._id}/occurrences`, {
    type: 'PRIVATE',
    title: 'Torneira do jardim',
    description: 'Está pingando.',
    pictures: [],
    viewers: { residences: person('marcos').residencesVoter.slice(0, 1), users: [] },
  });
  expect(status).toBe(200);
  const path = `GET condos/${acacias._id}/occurrences/${String(body['_id'])}`;
  // The viewers name a unit and no user, so its owner gets in through the unit and the manager by
  // role. A gatekeeper is neither, and gets 404 rather than 403, which doesn't reveal that the
  // occurrence exists.
  const answers = await Promise.all(['helena', 'marcos', 'severino'].map(name => as(name)(path)));
  expect(answers.map(answer => answer.status)).toEqual([200, 200, 404]);
  for (const name of ['helena', 'marcos']) {
    expect((await unread(name))[0]).toMatchObject({ type: 'OCCURRENCE-NEW', message: 'Torneira do jardim' });
  }
});

test('a condominium lists its people with their units there, not with those of other condominiums', async () => {
  const unitsAt = async ({ _id }: Condo) => {
    // The condition on the e-mail compares the stored address, although replies show it masked.
    const query = 'email=marcos@lotmira.test&$populate[0]=residencesUser';
    const { body } = await as('rogerio')<Record<string, { identification: string }[]>[]>(
      `GET condos/${_id}/users?${query}`,
    );
    return body[0]!['residencesUser']!.map(({ identification }) => identification);
  };
  // The same person has a unit in each condominium, so a populate that ignored the condominium
  // would return both units twice.
  expect([await unitsAt(acacias), await unitsAt(vilaSolar)]).toEqual([['502B'], ['Casa 12']]);
});

test('with a new owner, the former one and the administrator who chose are residents', async () => {
  await as('rogerio')(`PUT condos/${acacias._id}/users/${person('marcos')._id}/owners`, {});
  expect(person('marcos').condosOwner).toEqual([acacias._id]);
  for (const name of ['helena', 'rogerio']) {
    const { condosOwner, condosAdmin, condos } = person(name);
    const roles = { condosOwner, condosAdmin, condos };
    // Keeps the role lists that contain the condominium. Exactly one may remain, `condos`, which
    // proves both that the former role is gone and that the person is still a resident.
    expect(Object.entries(roles).filter(([, held]) => held.includes(acacias._id))).toEqual([
      ['condos', [acacias._id]],
    ]);
  }
});
