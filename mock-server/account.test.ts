/*
 * Runs the mock server and checks over HTTP who may log in, what a password change does to
 * sessions, and how an account is made and activated. The tests share one server and its data, so
 * what one changes stays for those after it. Most requests go through a helper bound to one
 * person's credentials; a bare fetch with a session token shows what that token alone is worth.
 */
import { afterAll, beforeAll, expect, test } from 'vitest';
import { type MockServer, startMockServer } from './server.ts';
import { requestAs } from './testing.ts';

let server: MockServer;
// The table and the tests may read the server only once this hook has finished; `void` keeps the
// hook from returning the server to Vitest.
beforeAll(async () => void (server = await startMockServer()));
afterAll(() => server.close());

// A row without an error is a successful log-in. The first address has capitals and a leading
// space, which `findByEmail` removes before it compares. Codes are matched with their colon,
// whatever explanation follows.
test.each([
  ['any letter case', ' HELENA@Lotmira.test', 'lotmira', 200, undefined],
  ['a wrong password', 'helena@lotmira.test', 'errada', 401, 'INVALID_CREDENTIALS: '],
  ['an unknown e-mail', 'ninguem@lotmira.test', 'lotmira', 401, 'UNREGISTERED_USER: '],
  ['an inactive account', 'tereza@lotmira.test', 'lotmira', 403, 'INACTIVE_USER: '],
  ['nobody', '', '', 401, 'INVALID_CREDENTIALS: '],
])('logs in with %s as it should', async (_, email, password, status, error) => {
  // Only `firstName` is selected, yet `_id` and `token` have to come along, and `toEqual` fails on
  // any further field.
  const answer = await requestAs(server, email, password)('GET users/me?$select=firstName');
  expect(answer.status).toBe(status);
  expect(answer.body).toEqual(
    error
      ? { error: expect.stringContaining(error) }
      : { _id: expect.any(String), firstName: 'Helena', token: expect.any(String) },
  );
});

/**
 * Sends nothing but the token, so an ended session can't be hidden by a log-in with e-mail and
 * password.
 */
const withToken = (token: unknown) =>
  fetch(`${server.url}/api/v1/users/me`, { headers: { authorization: `Bearer ${String(token)}` } });

test('a changed password ends the old one and every session, and opens a new session', async () => {
  const marcos = requestAs(server, 'marcos@lotmira.test');
  const before = (await marcos('GET users/me')).body['token'];
  const change = { newPassword: 'nova', confirmPassword: 'nova' };

  const wrong = await marcos('PUT users/me/password', { ...change, oldPassword: 'errada' });
  expect(wrong).toMatchObject({ status: 400, body: { error: 'INVALID_PASSWORD: wrong password' } });
  // A refused change must not reach `setPassword`, which would have ended this session.
  expect((await withToken(before)).status).toBe(200);

  const { body } = await marcos('PUT users/me/password', { ...change, oldPassword: 'lotmira' });
  expect((await withToken(before)).status).toBe(401);
  expect((await marcos('GET users/me')).status).toBe(401);
  // This token only works if its session was opened after `setPassword` had deleted the user's
  // others.
  expect((await withToken(body['token'])).status).toBe(200);
  expect((await requestAs(server, 'marcos@lotmira.test', 'nova')('GET users/me')).status).toBe(200);
});

test('an account is made once, confirmed by its mailed key, and cannot give itself a role', async () => {
  const nobody = requestAs(server);
  const account = { email: ' Nova@Lotmira.test ', password: 'segredo', signupStep: 1 };
  const { _id } = (await nobody<{ _id: string }>('POST users/', account)).body;
  // The same address can't be registered twice.
  expect((await nobody('POST users/', account)).body['error']).toContain('duplicate');

  const nova = requestAs(server, 'nova@lotmira.test', 'segredo');
  const [condo] = server.data.condos;
  // The answer isn't checked here: what counts is that the role and the condo are absent from the
  // record read at the end, while the name is there.
  await nova(`PUT users/${_id}`, { firstName: 'Nova', condosOwner: [condo!._id], isSystemAdmin: true });
  // The mail is found by the trimmed, lower-case address, although the account was requested with
  // spaces and a capital.
  const key = server.mails.find(mail => mail.to === 'nova@lotmira.test')!.activationKey;
  expect((await nobody(`PUT users/activate?activationKey=${key}`, {})).status).toBe(200);
  // A key works once. Had this second use set the password, the next log-in with `segredo` would
  // fail.
  expect((await nobody(`PUT users/activate?activationKey=${key}`, { password: 'roubada' })).status).toBe(400);
  expect((await nova('GET users/me')).body).toMatchObject({
    firstName: 'Nova',
    activated: true,
    condosOwner: [],
    isSystemAdmin: false,
  });
});

test('a provider’s token logs in the person it names', async () => {
  const nobody = requestAs(server);
  const path = 'GET auth/google/token?$select=firstName&access_token=';
  expect((await nobody(`${path}google-julia@lotmira.test`)).body).toMatchObject({ firstName: 'Júlia' });
  // The token's prefix has to match the provider in the path, even though the person exists.
  expect((await nobody(`${path}apple-julia@lotmira.test`)).status).toBe(401);
});
