/*
 * Tests how a condominium is managed: its features and labels, its general data, its staff, and
 * the list from which a user selects or leaves one. Most tests change the mock server's data, open
 * the app as a person with a certain role, and compare the page with the requests that the server
 * recorded. Failures are queued on the server just before the step they should hit, and the same
 * step is often repeated afterwards to show that the page recovered. The order of these calls
 * therefore matters: a failure queued too early would be used up by another request.
 */
import type { Page } from '@playwright/test';
import { expect, type MockServer, test } from './app';
import {
  attach,
  card,
  changes,
  expectAccessible,
  field,
  hold,
  personOf,
  readAlert,
  section,
  sent,
  tap,
} from './steps';

// Helena is the síndica of the condominium Acácias, and Rogério its administrator. Marcos lives there and in Vila Solar.

const CONDO = 'condos/:condo';
/**
 * The pattern ends after the id, so requests to paths below the condominium, such as its users,
 * are left out. Refused requests are in the list too, which the indexes used below depend on.
 */
const saves = (server: MockServer) => sent(server, 'PUT', /^condos\/\w+$/);
const modal = (page: Page) => page.locator('ion-modal');

/**
 * The search narrows the list before the choice is made, and each step stays inside the picker
 * because the page behind it may show the same name.
 */
async function choosePerson(page: Page, name: string) {
  const picker = page.locator('modal-resident-picker');
  await picker.getByRole('searchbox').fill(name);
  await picker.getByRole('radio', { name }).click();
  await tap(picker, 'Selecionar');
}

test('the dashboard shows at once that a feature was switched off and a label changed', async ({
  app,
  server,
}) => {
  const { params } = server.data.condos[0]!;
  // A feature without a stored value counts as switched on: the save below must send it as
  // ENABLED.
  delete params['accessControl'];
  // The page has no switch for it.
  params['gateNotebook'] = 'DISABLED';
  const page = await app.open({ as: 'rogerio@lotmira.test' });
  const tile = (name: string) => page.getByRole('button', { name, exact: true });
  await expect(tile('Controle de chaves')).toBeVisible();
  await tap(page, 'Condomínio');
  // Changed by somebody else since the log-in.
  params['pets'] = 'DISABLED';
  await tap(page.locator('condo-admin-page'), 'Configurações');
  // Waits for the whole form before a switch is clicked. The same number is expected below for the
  // saved values, one for each switch.
  await expect(page.getByRole('switch')).toHaveCount(31);
  await page.getByRole('switch', { name: 'Painel de chaves' }).click();
  // Refuses the first save only. The form has to stay open with its changes, so that the second
  // tap can send them again.
  server.fail({ method: 'PUT', path: CONDO, how: 'refuse' });
  await tap(modal(page), 'Salvar');
  await expect(page.getByText('Falha ao atualizar os dados')).toBeVisible();
  await tap(modal(page), 'Salvar');
  await expect(modal(page)).toHaveCount(0);
  // Index 0 is the refused save and index 1 the one that succeeded. The value of pets shows that
  // the form loaded the current settings: with those from the log-in, saving would have switched
  // the feature on again.
  const saved = (saves(server)[1] as { params: object }).params;
  expect(Object.keys(saved)).toHaveLength(31);
  expect(saved).toMatchObject({ keys: 'DISABLED', pets: 'DISABLED', accessControl: 'ENABLED' });

  await tap(page, 'Voltar');
  // A visible tile comes first, because the tiles below would also count as hidden on a dashboard
  // that is not drawn yet.
  await expect(tile('Visitantes')).toBeVisible();
  await expect(tile('Controle de chaves')).toBeHidden();
  await expect(tile('Livro')).toBeHidden();

  await tap(page, 'Condomínio');
  await tap(page, 'Rótulos customizados');
  const unit = section(page, 'Rótulo de Unidade');
  await field(unit, 'Singular').fill('');
  await tap(modal(page), 'Salvar');
  await expect(unit.getByText('* Obrigatório')).toBeVisible();
  // Typed in capitals to show that labels are saved in lower case: CHÁCARA is sent as chácara, and
  // the dashboard writes Chácaras.
  await field(unit, 'Singular').fill('CHÁCARA');
  await field(unit, 'Plural').fill('Chácaras');
  await tap(modal(page), 'Salvar');
  await expect.poll(() => sent(server, 'PUT', /defaultCondo/)).toHaveLength(1);
  // Skips the two saves of the switches. Matching arrays compares their length as well, so this
  // also proves that the form with the empty field was not sent.
  expect(saves(server).slice(2)).toMatchObject([
    {
      customLabels: {
        residence: { singular: 'chácara', plural: 'chácaras' },
        owner: { singular: 'síndico' },
      },
    },
  ]);
  await tap(page, 'Voltar');
  await expect(tile('Chácaras').first()).toBeVisible();
});

test('the switches have the values from the log-in if loading fails', async ({ app, server }) => {
  server.data.condos[0]!.params['ads'] = 'DISABLED';
  // Queued before the app opens, so the form never gets its own copy of the settings. The disabled
  // feature can then be known only from the log-in.
  server.fail({ method: 'GET', path: CONDO, how: 'refuse' });
  const page = await app.open({ as: 'helena@lotmira.test', at: 'condo.config' });
  await expect(page.getByRole('switch', { name: /^Classificados/ })).not.toBeChecked();
  await expect(page.getByRole('switch', { name: /^Reservas/ })).toBeChecked();
});

test('a system administrator stays in the condominium whose labels she changes, without a role there', async ({
  app,
  server,
}) => {
  const condos = [server.add('condos', { name: 'Edifício Aurora' })._id];
  Object.assign(personOf(server, 'renata'), { condos, condosRequester: [server.data.condos[1]!._id] });
  const page = await app.open({ as: 'renata@lotmira.test' });
  await tap(page, 'Meus Condomínios');
  await expect(card(page, 'Vila Solar')).toContainText('Aguardando aprovação');
  // The full list of buttons is compared, so a button to select a condominium that has not
  // accepted her yet would fail here.
  await expect(card(page, 'Vila Solar').locator('ion-button')).toHaveText(['Ver detalhes']);
  await tap(page, 'Voltar');

  await tap(page, 'Condomínio');
  await tap(page, 'Rótulos customizados');
  await field(section(page, 'Rótulo de Unidade'), 'Plural').fill('salas');
  await tap(modal(page), 'Salvar');
  await expect.poll(() => sent(server, 'GET', /^users\/me$/)).toHaveLength(3);
  await tap(page, 'Voltar');
  await expect(page.getByRole('button', { name: 'Salas', exact: true }).first()).toBeVisible();
  // Checked last, when the new label is already on show, so that a request sent during the reload
  // would have been recorded.
  expect(sent(server, 'PUT', /defaultCondo/)).toEqual([]);
});

test('the general data is saved with the new picture, and keeps what the form does not show', async ({
  app,
  server,
}) => {
  const condo = server.data.condos[0]!;
  // The form shows one phone number. The second one is here to prove that saving does not drop it.
  condo['phones'] = ['1932145500', '19999990000'];
  const [front, garden] = condo.pictures;
  const page = await app.open({ as: 'helena@lotmira.test' });
  await tap(page, 'Condomínio');
  await field(page, 'Telefone').fill('193');
  await tap(page, 'Salvar');
  await expect(page.getByText('Preencha todos os campos')).toBeVisible();
  await expect(page.getByText('* Telefone inválido')).toBeVisible();
  await field(page, 'Telefone').fill('1933334444');

  // The lookup is tried three times, and all three are refused. The test waits for the third
  // request and for the busy sign to go before it checks that the address was left alone.
  const repair = server.fail({ path: 'ws/:cep/json', how: 'refuse', times: 3 });
  await field(page, 'CEP').fill('99999999');
  await expect.poll(() => sent(server, 'GET', /^ws/)).toHaveLength(3);
  await expect(page.getByLabel('Buscando endereço')).toBeHidden();
  await expect(field(page, 'Endereço')).toHaveValue('Rua das Acácias');
  repair();
  await field(page, 'CEP').fill('18130000');
  // The city shows that the lookup has finished. Only then does the unchanged address mean that
  // this postal code brought no street to replace it, while the next one does.
  await expect(field(page, 'Cidade')).toHaveValue('São Roque');
  await expect(field(page, 'Endereço')).toHaveValue('Rua das Acácias');
  await field(page, 'CEP').fill('01310100');
  await expect(field(page, 'Endereço')).toHaveValue('Avenida Paulista, Bela Vista');

  const changePicture = () => attach(page, 'src/assets/img/no-image.png', 'Do arquivo', 'Alterar imagem');
  server.fail({ method: 'POST', path: /upload$/, how: 'refuse' });
  await changePicture();
  await readAlert(page);
  // After a refused upload the picker still shows the old front picture.
  await expect(page.locator('picture-picker img')).toHaveAttribute('src', new RegExp(front!));

  server.fail({ method: 'PUT', path: CONDO, how: 'refuse', error: 'NO: sem permissão' });
  await tap(page, 'Salvar');
  expect(await readAlert(page, 'OK')).toContain('Erro: NO: sem permissão');

  // An upload without an answer keeps the progress bar on screen long enough to check it, and to
  // cancel it.
  server.fail({ method: 'POST', path: /upload$/, how: 'silent' });
  await changePicture();
  await expect(page.getByRole('progressbar', { name: 'Enviando imagem' })).toBeVisible();
  await expectAccessible(page);
  await tap(page, 'Cancelar envio');
  // Saving is tapped while this upload is still running. The new file's id in the request below
  // shows that the save waited for it.
  server.fail({ method: 'POST', path: /upload$/, how: 'late' });
  await changePicture();
  await tap(page, 'Salvar');
  await expect(page.getByText('Dados atualizados com suceesso')).toBeVisible();
  await expect(page).toHaveURL(/dashboard$/);
  // Equality is strict, so no further field may be sent. The postal code typed as 01310100 is
  // saved with its hyphen, the first phone and picture are replaced, and the second ones are kept.
  expect(saves(server).at(-1)).toEqual({
    address: 'Avenida Paulista, Bela Vista',
    city: 'São Paulo',
    zipCode: '01310-100',
    phones: ['1933334444', '19999990000'],
    pictures: [server.data.files.at(-1)!._id, garden],
  });
});

test.describe('the staff', () => {
  test('gains a gatekeeper, who finds the keys on the dashboard', async ({ app, browser }) => {
    const page = await app.open({ as: 'helena@lotmira.test', at: 'condo.admins' });
    await expect(section(page, 'Síndico:')).toContainText('Helena Duarte');
    // The owner is shown without a button here. An administrator does get one, as the test of the
    // new owner shows.
    await expect(section(page, 'Síndico:').getByRole('button')).toHaveCount(0);
    await tap(section(page, 'Porteiros:'), 'Adicionar');
    await choosePerson(page, 'Júlia Ferraz');
    expect(await readAlert(page, 'Sim')).toContain(
      'definir Júlia Ferraz como o porteiro deste(a) condomínio?',
    );
    await expect(section(page, 'Porteiros:')).toContainText('Júlia Ferraz');

    // A page made by the browser has a context of its own, so the second person can log in without
    // ending the first session. The test has to close it itself.
    const gate = await app.open({ as: 'julia@lotmira.test', on: await browser.newPage() });
    await tap(gate, 'Controle de chaves');
    await expect(card(gate, 'S1')).toBeVisible();
    await gate.close();
  });

  test('stays as it is when a removal is refused', async ({ app, server }) => {
    // Makes the first load fail, so that the button to try again appears.
    server.fail({ path: 'condos/:condo/users', how: 'refuse' });
    const page = await app.open({ as: 'helena@lotmira.test', at: 'condo.admins' });
    await tap(page, 'Tentar novamente');
    server.fail({ method: 'DELETE', path: /janitor$/, how: 'refuse' });
    await tap(page, 'Remover Adilson Prado');
    await readAlert(page, 'Sim');
    await expect(page.getByText('Não foi possível remover os privilégios de zelador')).toBeVisible();
    // The button can be tapped again only because the refused removal left the person in the list.
    await tap(page, 'Remover Adilson Prado');
    await readAlert(page, 'Sim');
    await expect(section(page, 'zelador')).toContainText('Este(a) condomínio não possui zeladores');
  });

  test('loses an administrator who removes himself, and his dashboard no longer shows the administration', async ({
    app,
    server,
  }) => {
    personOf(server, 'marcos').condosAdmin.push(server.data.condos[0]!._id);
    const page = await app.open({ as: 'marcos@lotmira.test' });
    await tap(page, 'Condomínio');
    await tap(page, 'Colaboradores');
    await tap(page, 'Remover Marcos Andrade');
    expect(await readAlert(page, 'Sim')).toContain('deixar de ser um administrador?');
    await expect(page).toHaveURL(/dashboard$/);
    await expect(modal(page)).toHaveCount(0);
    // The menu has to be on show first. Otherwise the heading below could be hidden merely because
    // the dashboard was still empty.
    await expect(page.getByRole('heading', { name: 'Menu' })).toBeVisible();
    await expect(page.getByRole('heading', { name: 'Administração' })).toBeHidden();
  });

  test('gets another owner, and the user has to log in again if fetching the new roles fails', async ({
    app,
    server,
  }) => {
    const page = await app.open({ as: 'rogerio@lotmira.test', at: 'condo.admins' });
    await tap(page, 'Alterar');
    await choosePerson(page, 'Marcos Andrade');
    // Queued after the page has opened, since the log-in needs this request as well. It hits the
    // fetch that follows the change of owner.
    server.fail({ path: 'users/me', how: 'refuse' });
    await readAlert(page, 'Sim');
    expect(await readAlert(page)).toContain('Síndico alterado com sucesso, porém');
    await expect(page.getByRole('button', { name: 'Entrar', exact: true })).toBeVisible();
    // The change itself was made, and only once. The new owner is named by the path, so the body
    // is empty.
    expect(changes(server)).toEqual([['PUT', `users/${personOf(server, 'marcos')._id}/owners`, {}]]);
  });
});

test.describe('the list of condominiums', () => {
  test('selects another one, and keeps the old one if that fails', async ({ app, server }) => {
    const page = await app.open({ as: 'marcos@lotmira.test' });
    await tap(page, 'Meus Condomínios');
    // The whole list is compared in order, so exactly one condominium is selected and the other
    // can be.
    await expect(page.locator('item-card')).toHaveText([/Acácias.*Selecionado/, /Vila Solar.*Selecionar/]);
    server.fail({ method: 'PUT', path: /defaultCondo/, how: 'refuse' });
    await tap(page, 'Selecionar');
    expect(await readAlert(page)).toContain('Não foi possível alterar de condomínio');
    await expect(card(page, 'Acácias')).toContainText('Selecionado');

    await tap(page, 'Selecionar');
    // The title uses the label of the newly selected condominium, so it changes along with the
    // selection.
    await expect(page.getByRole('heading', { level: 1, name: 'Vilas' })).toBeVisible();
    await expect(card(page, 'Vila Solar')).toContainText('Selecionado');
    await tap(page, 'Voltar');
    await expect(page.getByRole('button', { name: 'Condomínio Vila Solar' })).toBeVisible();
  });

  test('shows the staff of another one, which the user can leave', async ({ app, server }) => {
    const page = await app.open({ as: 'marcos@lotmira.test', at: 'condo.list' });
    await tap(card(page, 'Vila Solar'), 'Ver detalhes');
    await expect(page.getByText('Alameda do Sol Nº1200')).toBeVisible();
    // The roles carry the labels of the condominium on show, although the other one is still
    // selected.
    await expect(section(page, 'Presidente:')).toContainText('Rogério Tavares');
    await expect(section(page, 'Vigilantes:')).toContainText('Este(a) vila não possui vigilantes');
    await expectAccessible(page);

    server.fail({ method: 'DELETE', path: /users/, how: 'refuse' });
    await tap(page, 'Deixar vila');
    await readAlert(page, 'Sim');
    await expect(page.getByText('Não foi possivel realizar a sua saída do(a) vila!')).toBeVisible();
    // Holds back the answer, so that the disabled button can be seen and the page closed while the
    // request is under way. The success message and the return to the log-in must still come after
    // the release.
    const release = await hold(page, /condos\/\w+\/users\/\w+$/);
    await tap(page, 'Deixar vila');
    await readAlert(page, 'Sim');
    await expect(page.getByRole('button', { name: 'Deixar vila' })).toBeDisabled();
    await tap(page, 'Voltar');
    await expect(page.locator('condo-user-page')).toHaveCount(0);
    release();
    await expect(page.getByText('Vila deixado com sucesso!')).toBeVisible();
    await expect(page.getByRole('button', { name: 'Entrar', exact: true })).toBeVisible();
    expect(personOf(server, 'marcos').condos).toEqual([server.data.condos[0]!._id]);
  });

  test('does not let an administrator leave, and loads no staff for a requester', async ({ app, server }) => {
    const vila = server.data.condos[1]!._id;
    // Makes the user a mere requester in one condominium, while he stays an administrator in the
    // other.
    Object.assign(personOf(server, 'rogerio'), { condosOwner: [], condosRequester: [vila] });
    const page = await app.open({ as: 'rogerio@lotmira.test', at: 'condo.list' });
    await tap(card(page, 'Vila Solar'), 'Ver detalhes');
    await expect(page.getByRole('button', { name: 'Deixar vila' })).toBeVisible();
    await tap(page, 'Voltar');
    await tap(card(page, 'Acácias'), 'Ver detalhes');
    await expect(section(page, 'Síndico:')).toBeVisible();
    await tap(page, 'Deixar condomínio');
    await expect(
      page.getByText('não pode deixar este(a) condomínio enquanto for administrador.'),
    ).toBeVisible();
    // Checked after both pages were opened, so a request from the first would have been recorded
    // by now.
    expect(sent(server, 'GET', new RegExp(`${vila}/users$`))).toEqual([]);
  });
});
