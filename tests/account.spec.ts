/*
 * Drives the settings pages in a browser against the mock server: editing a profile, changing the
 * password, switching a notification off and deleting the account. Each test opens the app already
 * logged in, then checks what the page shows and, in most cases, what reached the server, through
 * `sent` or the person's record. These records are live, so a test also edits them directly to
 * prepare a state or to play another device. Failures are armed with `server.fail` before the
 * action that is to meet them, and `hold` keeps matching requests from completing until its
 * release function is called.
 */
import type { Page } from '@playwright/test';
import { expect, test } from './app';
import { field, hold, personOf, readAlert, sent, tap } from './steps';

/** The e-mail and password that the app has stored for the next start, decrypted. */
const storedCredentials = (page: Page) =>
  page.evaluate(async () => {
    // Turns an IndexedDB request into a promise. It is declared in here because `page.evaluate`
    // runs this function in the browser, where nothing from the surrounding module is in scope.
    const resultOf = <T>(request: IDBRequest<T>) =>
      new Promise<T>(resolve => (request.onsuccess = () => resolve(request.result)));
    const store = (await resultOf(indexedDB.open('lotmira-secrets')))
      .transaction('secrets')
      .objectStore('secrets');
    // Both reads are requested in the same turn, while the transaction is still active. An
    // IndexedDB transaction finishes by itself once it has no pending request.
    const [key, { iv, data }] = await Promise.all([
      resultOf<CryptoKey>(store.get('key')),
      resultOf<{ iv: BufferSource; data: BufferSource }>(store.get('authorizationHeader')),
    ]);
    return atob(new TextDecoder().decode(await crypto.subtle.decrypt({ name: 'AES-GCM', iv }, key, data)));
  });

/** Makes the encrypted storage of the credentials slow. */
const slowDownStorage = (page: Page) =>
  page.evaluate(() => {
    // The native method has to be kept before it is replaced, or the replacement would call
    // itself.
    const { encrypt } = SubtleCrypto.prototype;
    // A `function` rather than an arrow, because the native `encrypt` needs the caller's
    // `SubtleCrypto` object as `this`. The replacement lasts until the page is reloaded.
    SubtleCrypto.prototype.encrypt = async function (...args) {
      await new Promise(resolve => setTimeout(resolve, 500));
      return encrypt.apply(this, args);
    };
  });

test('a resident changes picture, data and password and stays logged in', async ({ app, server }) => {
  test.slow();
  const julia = personOf(server, 'julia');
  // One document has a picture and another is not edited below, so the request can show that
  // saving carries both along.
  julia.ids = [
    { type: 'RG', number: '1', pictures: [server.data.files[0]!._id] },
    { type: 'DRIVER_LICENCE', number: '77', pictures: [] },
  ];
  // Makes the page show the notice about the unconfirmed e-mail, with the link that sends the
  // message again.
  julia.activated = false;
  const page = await app.open({ as: julia.email, at: 'settings' });
  await page.getByText('Meus dados').click();
  await tap(page, 'clique aqui');
  expect(await readAlert(page)).toContain('E-mail enviado com sucesso!');
  await expect(page.getByText('Você ainda não confirmou seu e-mail.')).toBeHidden();

  // The wait starts before the taps that open the file chooser, as the event could otherwise pass
  // unnoticed.
  const chooser = page.waitForEvent('filechooser');
  await tap(page, 'Alterar imagem');
  await tap(page, 'Do arquivo');
  // The save has to wait for this upload.
  server.fail({ path: 'files/upload', how: 'late', after: 1000 });
  await (await chooser).setFiles('src/assets/img/empty-user-picture.png');
  await field(page, 'Nome').fill('Ju');
  await field(page, 'RG').fill('12.345.678-X');
  // Eleven equal digits satisfy the check digit sums of a CPF: nine ones give 54, and 540 mod 11
  // is 1. Refusing them therefore takes a rule of its own. The number filled in later,
  // 52998224725, is valid: its first sum is 295, and 2950 mod 11 is 2, the tenth digit.
  await field(page, 'CPF').fill('11111111111');
  // Nine digits are too few, whereas the ten digits of the third phone are accepted.
  await field(page, 'Telefone 1').fill('119876543');
  await field(page, 'Telefone 3').fill('1134567890');
  await tap(page, 'Salvar');
  await expect(page.getByText('Preencha todos os campos corretamente')).toBeVisible();
  for (const problem of ['* Nome inválido', '* CPF inválido', '* Telefone inválido']) {
    await expect(page.getByText(problem)).toBeVisible();
  }
  await field(page, 'Nome').fill('Juliana');
  await field(page, 'CPF').fill('52998224725');
  // An empty phone is no error as long as another one is filled in. The third phone then becomes
  // the first and only entry of `phones`.
  await field(page, 'Telefone 1').fill('');
  await page.getByRole('checkbox', { name: 'Possui necessidades especiais?' }).click();
  await field(page, 'Quais as necessidades?').fill('Cadeira de rodas');

  await tap(page, 'Salvar');
  await expect(page.getByText('Dados atualizados')).toBeVisible();
  await expect(page.getByText('Juliana Ferraz')).toBeVisible();
  // The single entry also proves that the attempt with invalid fields sent nothing. `toEqual`
  // refuses additional properties, so this is the whole body: the RG has a new number but its old
  // picture, the driver's licence is unchanged, the CPF has gained its punctuation, and the
  // picture is the file uploaded last.
  await expect
    .poll(() => sent(server, 'PUT', /^users\/[^/]+$/))
    .toEqual([
      {
        firstName: 'Juliana',
        lastName: 'Ferraz',
        birthDate: julia.birthDate,
        phones: ['1134567890'],
        ids: [
          { type: 'RG', number: '12.345.678-X', pictures: [server.data.files[0]!._id] },
          { type: 'DRIVER_LICENCE', number: '77', pictures: [] },
          { type: 'CPF', number: '529.982.247-25', pictures: [] },
          { type: 'CNPJ', number: '', pictures: [] },
          { type: 'PASSPORT', number: '', pictures: [] },
          { type: 'RA', number: '', pictures: [] },
        ],
        occupation: '',
        maritalStatus: '',
        specialNeeds: true,
        specialNeedsDetails: 'Cadeira de rodas',
        panicWord: '',
        picture: server.data.files.at(-1)!._id,
      },
    ]);

  await page.getByText('Meus dados').click();
  await tap(page, 'Alterar senha');
  const form = page.locator('change-password-page');
  await field(form, 'Senha atual').fill('errada');
  await field(form, 'Nova senha').fill('nova');
  await field(form, 'Confirmar nova senha').fill('nova');
  // The confirmation matched until now. Changing the other field must make it invalid, which a
  // check that runs only when the confirmation itself is edited would miss.
  await field(form, 'Nova senha').fill('nova2');
  await tap(form, 'Alterar');
  await expect(form.getByText('* Confirmação não confere com a nova senha')).toBeVisible();
  await field(form, 'Confirmar nova senha').fill('nova2');
  await tap(form, 'Alterar');
  expect(await readAlert(page, 'OK')).toContain('A senha atual fornecida está incorreta.');
  // The form has stayed open after the refusal with both new passwords still in it, so correcting
  // this one field is enough.
  await field(form, 'Senha atual').fill('lotmira');
  // With half a second of delay, a success message that doesn't wait for the storage would appear
  // while the old password is still stored.
  await slowDownStorage(page);
  await tap(form, 'Alterar');
  await expect(page.getByText('Senha alterada com sucesso!')).toBeVisible();
  // Read once, without polling: the new password has to be in place by the time the message is
  // visible.
  expect(await storedCredentials(page)).toBe('julia@lotmira.test:nova2');
  await expect(form).toBeHidden();

  // Starting again has to work with the stored credentials, now that the old password is no longer
  // valid.
  await page.reload();
  await expect(page.getByText('Juliana Ferraz')).toBeVisible();
});

test('the profile keeps what was typed while it was loading, and after a save that failed', async ({
  app,
  server,
}) => {
  const page = await app.open({ as: 'julia@lotmira.test', at: 'settings' });
  await expect(page.getByText('Meus dados')).toBeVisible();
  // Changed after the settings page has opened, so this value can reach the form only through the
  // load that is held below.
  personOf(server, 'julia').occupation = 'Arquiteta';
  const release = await hold(page, /users\/me\?/);
  await page.getByText('Meus dados').click();
  await field(page, 'Sobrenome').fill('Ferraz Lima');
  release();
  // Shows that the held response has arrived and filled the untouched fields, which gives the next
  // check its meaning: the edited field must not be overwritten.
  await expect(field(page, 'Profissão:')).toHaveValue('Arquiteta');
  await expect(field(page, 'Sobrenome')).toHaveValue('Ferraz Lima');

  // An armed failure is used up by one matching request; later ones are answered normally.
  server.fail({ method: 'PUT', path: 'users/:user', how: 'refuse' });
  await tap(page, 'Salvar');
  expect(await readAlert(page)).toContain('Ocorreu uma falha ao tentar atualizar seu usuário');
  await expect(field(page, 'Sobrenome')).toHaveValue('Ferraz Lima');
  await tap(page, 'Fechar');
  // The match is exact because `Júlia Ferraz Lima`, the name whose save was refused, contains the
  // old name too.
  await expect(page.getByText('Júlia Ferraz', { exact: true })).toBeVisible();

  server.fail({ path: 'users/me', how: 'refuse' });
  await page.getByText('Meus dados').click();
  expect(await readAlert(page)).toContain('Falha na recuperação de seus dados');
  await expect(field(page, 'Sobrenome')).toBeHidden();
});

test('a profile that is saved before it has loaded keeps what another device has changed', async ({
  app,
  server,
}) => {
  const page = await app.open({ as: 'julia@lotmira.test', at: 'settings' });
  await expect(page.getByText('Meus dados')).toBeVisible();
  const julia = personOf(server, 'julia');
  // The app may still have the profile without this occupation. Writing such a copy back would
  // erase the change.
  julia.occupation = 'Arquiteta';
  const release = await hold(page, /users\/me\?/);
  await page.getByText('Meus dados').click();
  await field(page, 'Sobrenome').fill('Ferraz Lima');
  await tap(page, 'Salvar');
  // The message has to come while the form's own load is still held. Releasing it afterwards lets
  // the pending request end.
  await expect(page.getByText('Dados atualizados')).toBeVisible();
  release();
  expect(julia).toMatchObject({ lastName: 'Ferraz Lima', occupation: 'Arquiteta' });
});

test('an emptied phone takes no other one along when a late save is sent again', async ({ app, server }) => {
  const julia = personOf(server, 'julia');
  const others = ['19988880002', '19988880003', '19988880004'];
  julia['phones'] = ['19988880001', ...others];
  const page = await app.open({ as: julia.email, at: 'settings' });
  await page.getByText('Meus dados').click();
  // Waiting for the second phone makes sure that the record has filled the form before the first
  // one is cleared.
  await expect(field(page, 'Telefone 2')).toHaveValue('(19) 98888-0002');
  await field(page, 'Telefone 1').clear();
  // The server carries out the write at once and delays only its reply, as the poll below sees the
  // new phones long before a minute has passed.
  server.fail({ method: 'PUT', path: 'users/:user', how: 'late', after: 60_000 });
  // Installed before the tap, so that the timer of the request's timeout runs on the controlled
  // clock.
  await page.clock.install();
  await tap(page, 'Salvar');
  await expect.poll(() => julia['phones']).toEqual(others);
  await page.clock.fastForward(10_000);
  await readAlert(page);
  // The form still has an empty first field and three phones after it, while the record is already
  // down to those three. Removing the first entry of the record once more would lose
  // `19988880002`; the second save must leave the same list.
  await tap(page, 'Salvar');
  await expect(page.getByText('Dados atualizados')).toBeVisible();
  expect(julia['phones']).toEqual(others);
});

test('a janitor switches a notification off, and a failed save keeps the choice', async ({ app, server }) => {
  const page = await app.open({ as: 'adilson@lotmira.test', at: 'settings' });
  await page.getByText('Celular').click();
  await expect(page.getByRole('switch')).toHaveCount(8);
  const notices = page.getByRole('switch', { name: 'Novo aviso' });
  await expect(notices).toBeChecked();
  await notices.click();
  // Another device changes a switch that is visible here.
  const changedElsewhere = { 'USER-NEW-CONDO-OWNER': { push: false, email: true } };
  // Replaces the whole `params`, so the record now holds a single notification, and it differs
  // from what the open page has loaded.
  personOf(server, 'adilson').params = { notifications: changedElsewhere };

  server.fail({ method: 'PUT', path: 'users/:user', how: 'refuse' });
  await tap(page, 'Salvar');
  expect(await readAlert(page)).toContain('Não foi possível atualizar suas definições de notificações');
  await expect(notices).not.toBeChecked();
  await tap(page, 'Salvar');
  await expect(page.getByText('Configurações atualizadas')).toBeVisible();
  const { notifications } = personOf(server, 'adilson').params as { notifications: Record<string, object> };
  // The page shows 8 switches, but the save writes all 32 notifications. The one changed elsewhere
  // must keep its new values, and the one clicked here has `push` off.
  expect(Object.keys(notifications)).toHaveLength(32);
  expect(notifications).toMatchObject({
    ...changedElsewhere,
    'NEW-ADVICE-OCCURRENCE': { push: false, email: false },
  });

  await page.getByText('Celular', { exact: true }).click();
  await expect(notices).not.toBeChecked();
});

test('an account is deleted only after the phrase is typed exactly, and a failure is reported', async ({
  app,
  server,
}) => {
  const page = await app.open({ as: 'julia@lotmira.test', at: 'settings' });
  // Goes through the whole confirmation. It is used twice: for the refused deletion and for the
  // one that succeeds.
  const confirm = async () => {
    await tap(page, 'Excluir conta');
    const yes = page.getByRole('button', { name: 'Sim' });
    await expect(yes).toBeDisabled();
    await field(page, 'Confirme antes de excluir').fill('Excluir meus dados');
    // The button is disabled beforehand as well, so a check right after typing could pass before
    // the app has reacted. The phrase differs from the right one only in its capital E.
    await page.waitForTimeout(600);
    await expect(yes).toBeDisabled();
    await field(page, 'Confirme antes de excluir').fill('excluir meus dados');
    await yes.click();
    await tap(page, 'Eu tenho certeza');
  };
  await page.getByText('Meus dados').click();
  server.fail({ method: 'DELETE', path: 'users/me', how: 'refuse' });
  await confirm();
  expect(await readAlert(page)).toContain('Não foi possível excluir sua conta');
  await expect(page.getByText('Editar dados')).toBeVisible();

  await confirm();
  await expect(page.getByRole('button', { name: 'Entrar' })).toBeVisible();
  await expect(page.getByText('Editar dados')).toBeHidden();
  await expect.poll(() => personOf(server, 'julia')).toBeUndefined();
  // Remembers where the requests of the next start begin. That start must not ask for `users/me`
  // with the credentials of the deleted account.
  const before = server.requests.length;
  await page.reload();
  await expect(page.getByRole('button', { name: 'Entrar' })).toBeVisible();
  expect(server.requests.slice(before).map(({ path }) => path)).not.toContain('users/me');
});

test('a profile is saved with the long name of the sign-up, but not without a phone', async ({
  app,
  server,
}) => {
  const lastName = 'dos Santos Oliveira Ferraz';
  // A typed `Ju` is refused in the first test, but the two-letter name that is already on the
  // record must not block a save.
  Object.assign(personOf(server, 'julia'), { firstName: 'Jô', lastName });
  const page = await app.open({ as: 'julia@lotmira.test', at: 'settings' });
  await page.getByText('Meus dados').click();
  await field(page, 'Telefone 1').fill('');
  await tap(page, 'Salvar');
  await expect(page.getByText('* Número de telefone é obrigatório')).toBeVisible();
  // An emptied phone is reported as missing, not also as malformed.
  await expect(page.getByText('inválido')).toHaveCount(0);
  // The number may stand in any phone field; here the second one satisfies the rule.
  await field(page, 'Telefone 2').fill('11987654321');
  await tap(page, 'Salvar');
  await expect
    .poll(() => sent(server, 'PUT', /^users\//))
    .toMatchObject([{ firstName: 'Jô', lastName, phones: ['11987654321'] }]);
});

test('a profile is not saved with too long a phone, and can be saved without a marital status', async ({
  app,
  server,
}) => {
  Object.assign(personOf(server, 'julia'), { phones: ['5511987654321'], maritalStatus: '' });
  const page = await app.open({ as: 'julia@lotmira.test', at: 'settings' });
  await page.getByText('Meus dados').click();
  // The mask takes the first two digits as the area code and puts the dash before the last four.
  // The 13 digits 5511987654321 thus become `(55) 1198765-4321`, with nothing cut off.
  await expect(field(page, 'Telefone 1')).toHaveValue('(55) 1198765-4321');
  await page.locator('select-field').click();
  // Confirms the selection without choosing anything, so the marital status stays empty and must
  // not count as an error.
  await tap(page, 'Ok');
  await tap(page, 'Salvar');
  await expect(page.getByText('* Telefone inválido')).toBeVisible();
  await field(page, 'Telefone 1').fill('11987654321');
  await tap(page, 'Salvar');
  await expect.poll(() => sent(server, 'PUT', /^users\//)).toMatchObject([{ phones: ['11987654321'] }]);
  await page.getByText('Meus dados').click();
  await expect(page.locator('select-field')).toContainText('Estado civil');
});
