/*
 * Follows planned maintenance and maintenance tickets through the app as users with different
 * roles, in a browser against a mock server. The tests act on the visible labels, then compare the
 * page with the recorded requests and with `server.data`, which some of them alter before the app
 * loads it. `server.fail` is set up just before the step it should break, so that repeating the
 * step can succeed. `hold` keeps a request waiting until the function it returns is called, which
 * fixes the order of events that would otherwise race.
 */
import type { Page } from '@playwright/test';
import { expect, type MockServer, test } from './app';
import { installCamera } from './camera';
import {
  attach,
  card,
  changes,
  expectAccessible,
  field,
  hold,
  longPress,
  personOf,
  readAlert,
  row,
  select,
  sent,
  takeOption,
  tap,
  title,
  turnWheel,
  unitNamed,
} from './steps';
import { dayIn, pickOnWheels } from './visitor-steps';

const PICTURE = 'src/assets/img/doc-icon.png';
const UPLOAD = /files\/upload/;
const REFERENCE_DATES = /referenceDates$/;

/**
 * `find` returns the stored object itself, so assigning to it changes the server's data. The `!`
 * checks nothing at run time: an unknown name gives undefined.
 */
const actionNamed = ({ data }: MockServer, name: string) =>
  data.maintenanceActions.find(one => one['name'] === name)!;
/**
 * Refused requests are in this list as well, in the order they were sent.
 */
const executions = (server: MockServer) => sent(server, 'POST', /maintenance-task$/);

/** Selects or deselects these options of a multiple choice. */
async function toggle(page: Page, label: string, ...options: string[]) {
  // Ionic keeps earlier pages in the DOM, and `:visible` leaves out their fields. Each click below
  // inverts an option, so the same call selects or deselects depending on the state before.
  await page.locator('select-field:visible', { hasText: label }).click();
  for (const name of options) await page.getByRole('checkbox', { name, exact: true }).click();
  await readAlert(page, 'Selecionar');
}

test.describe('planned maintenance', () => {
  test('an administrator plans a monthly action; the janitor finds it, scans its code and executes it', async ({
    app,
    server,
    browser,
  }) => {
    // Two logged-in browsers and a camera scan take long; `slow` triples the time limit.
    test.slow();
    const office = await app.open({ as: 'rogerio@lotmira.test', at: 'maintenance-plan' });
    await tap(office, 'Criar plano de manutenção');
    await tap(office, 'Criar');
    await expect(office.getByText('Descrição é obrigatória')).toBeVisible();
    await field(office, 'Nome*').fill('Bombas');
    await field(office, 'Descrição*').fill('Recalque e drenagem');
    await tap(office, 'Criar');
    await tap(office, 'Bombas');
    await expect(office.getByText('Nenhuma ação de manutenção cadastrada para este plano')).toBeVisible();
    await tap(office, 'Criar ação de manutenção');
    await field(office, 'Nome').fill('Revisar as bombas');
    await field(office, 'Descrição').fill('As duas, uma de cada vez.');
    // The digits are typed one by one and read as cents: 125000 appears on the card as R$
    // 1.250,00.
    await field(office, 'Custo esperado').pressSequentially('125000');
    await expect(office.getByText('Nenhum item adicionado')).toBeVisible();
    await field(office, 'Item do checklist').fill('Ruído');
    await tap(office, 'Adicionar');
    // This item isn't added with the button, yet the card must list it: saving takes over the text
    // that is still in the field.
    await field(office, 'Item do checklist').fill('Vedação');
    await expectAccessible(office);
    await tap(office, 'Criar');
    await expect(card(office, 'Revisar as bombas')).toContainText(
      /Não executada.*Checklist: Ruído, Vedação.*Frequência: 1 mês.*Todos os meses.*Todos os dias.*R\$ 1\.250,00.*Nada consta/,
    );
    await expectAccessible(office);
    // Read once the card is visible, when the server has stored the action. `_id` goes into the QR
    // code, and the start of `rrule` is the planned date that the execution must refer to.
    const { _id, rrule } = actionNamed(server, 'Revisar as bombas');

    // A context has its own storage, so the janitor can be logged in here while the administrator
    // stays logged in on `office`.
    const page = await (await browser.newContext(test.info().project.use)).newPage();
    const camera = await installCamera(page);
    await app.open({ as: 'adilson@lotmira.test', on: page });
    await page.getByRole('button', { name: 'Lista de ações' }).click();
    await tap(page, 'Revisar as bombas');
    await expect(title(page)).toHaveText('Executar ação');
    await tap(page, 'Voltar');
    await expect(title(page)).toHaveText('Lista de ações');
    await tap(page, 'Voltar');
    await page.getByRole('button', { name: 'QR Code' }).click();
    // The QR code reader is loaded and compiled first, which on a busy machine takes longer than `expect` waits.
    const scanned = page.waitForResponse(response => response.url().endsWith(`maintenance-action/${_id}`));
    // The wait for the response has to begin before the code is shown, or a quick answer would be
    // missed.
    await camera.show(JSON.stringify({ _id, feature: 'MAINTENANCE_ACTION' }));
    await scanned;
    await expect(page.getByText('Não conformidade!')).toBeVisible();
    await tap(page, 'Ver checklist');
    await page.getByRole('checkbox', { name: 'Ruído' }).click();
    await page.getByRole('group', { name: 'Vedação' }).getByRole('textbox').fill('Pinga na gaxeta');
    for (const item of ['Engano', 'Pintura']) {
      await field(page, 'Adicionar item').fill(item);
      await tap(page, 'Adicionar');
    }
    await page.getByRole('checkbox', { name: 'Pintura' }).click();
    await tap(page, 'Remover Engano');
    await field(page, 'Adicionar item').fill('Quadro');
    // Hiding the checklist must already take over `Quadro`, because `Boia` is typed into the same
    // field afterwards and would replace it.
    await tap(page, 'Esconder checklist');
    await tap(page, 'Ver checklist');
    await field(page, 'Adicionar item').fill('Boia');
    await expectAccessible(page);
    await tap(page, 'Salvar');
    expect(await readAlert(page, 'Voltar')).toContain('O checklist não está em conformidade!');
    // The alert was answered with `Voltar`, so nothing may have been sent. After the next save,
    // `Continuar` lets the execution through although items are still open.
    expect(executions(server)).toEqual([]);
    // The upload is held until after `Salvar`, so saving has to wait for it: the execution names
    // the file by the identifier that the server assigns.
    const arrive = await hold(page, UPLOAD);
    await attach(page, PICTURE);
    await tap(page, 'Salvar');
    arrive();
    await readAlert(page, 'Continuar');
    await page.getByRole('button', { name: 'Lista de ações' }).click();
    // Another row is awaited first, since an empty list that is still loading would also lack the
    // executed action.
    await expect(row(page, 'Limpeza da piscina')).toBeVisible();
    await expect(row(page, 'Revisar as bombas')).toHaveCount(0);
    const items = [
      { item: 'Ruído', status: true, obs: '' },
      { item: 'Vedação', status: false, obs: 'Pinga na gaxeta' },
      { item: 'Pintura', status: true, obs: '' },
      // These two were typed, but "Adicionar" was not tapped.
      { item: 'Quadro', status: false, obs: '' },
      { item: 'Boia', status: false, obs: '' },
    ];
    // Comparing the whole list also proves that nothing was sent twice. The untouched comment and
    // cost are sent as an empty text and 0, not left out.
    expect(executions(server)).toEqual([
      {
        maintenanceAction: _id,
        comment: '',
        value: 0,
        files: [server.data.files.at(-1)!._id],
        executedAt: expect.stringMatching(/Z$/),
        referenceExecutedAt: (rrule as { dtstart: string }).dtstart,
        checklist: { items, status: 'NOT_CONFORMITY' },
      },
    ]);

    await tap(office, 'Revisar as bombas');
    await expect(card(office, 'Adilson Prado')).toContainText(/Custo: R\$ 0,00.*Não conformidade/);
    await expectAccessible(office);
    await tap(office, 'Ver checklist');
    await expect(row(office, 'Vedação')).toContainText('Observações: Pinga na gaxeta');
    await expectAccessible(office);
  });

  test('an execution late in the evening is stored for today, once the reference dates have loaded', async ({
    app,
    page,
    server,
  }) => {
    // The Swedish locale writes a date as year-month-day, which fits into the ISO text below and
    // can be reversed into the Brazilian order.
    const today = new Date().toLocaleDateString('sv-SE');
    // At UTC-3 this moment falls on the next day in UTC: 22:00 on 10 March is 01:00 on 11 March.
    // An app that took the day from the UTC time would show tomorrow.
    const evening = new Date(`${today}T22:00-03:00`);
    await page.clock.setFixedTime(evening);
    await app.open({ as: 'adilson@lotmira.test', at: 'maintenance-action-summary' });
    const shown = today.split('-').reverse().join('/');
    await expect(field(page, 'Data selecionada:')).toHaveValue(shown);
    // Held from before the action is opened, so the execution is saved while its reference dates
    // are still missing.
    const arrive = await hold(page, REFERENCE_DATES);
    await tap(page, 'Limpeza da piscina');
    await expect(field(page, 'Data da execução')).toHaveValue(shown);
    await tap(page, 'Salvar');
    // Set up before the alert is answered, because the list is fetched again after the execution
    // is stored, and that fetch is the one to refuse.
    server.fail({ method: 'GET', path: /maintenance-action$/, how: 'refuse' });
    await readAlert(page, 'Continuar');
    // The save is waiting for the reference dates here. Sending at once would lose
    // `referenceExecutedAt`, which is checked below.
    await expect(page.locator('ion-loading')).toBeVisible();
    arrive();

    // The old list isn't shown: the executed action would still look due.
    await expect(page.getByText('Não foi possível obter os dados.')).toBeVisible();
    await tap(page, 'Tentar novamente');
    await expect(row(page, 'Limpeza da piscina')).toHaveCount(0);
    expect(executions(server)).toMatchObject([
      { executedAt: evening.toISOString(), referenceExecutedAt: expect.any(String) },
    ]);

    await tap(page, 'Próximo mês');
    await tap(page, 'Mês anterior');
    // Changing the month selects its first day. If 17/05/2025 was shown, `slice(2)` leaves
    // /05/2025 and 01/05/2025 is expected.
    await expect(field(page, 'Data selecionada:')).toHaveValue(`01${shown.slice(2)}`);
    await tap(page, 'Hoje');
    await expect(row(page, 'Teste das luzes')).toBeVisible();
    await tap(page, 'Data selecionada:: um dia antes');
    await expect(page.getByText('Não existem ações de manutenção para este dia')).toBeVisible();
  });

  test('without reference dates an execution gets the next planned date; an old action has none', async ({
    app,
    server,
  }) => {
    const page = await app.open({ as: 'adilson@lotmira.test', at: 'maintenance-action-summary' });
    server.fail({ path: REFERENCE_DATES, how: 'refuse' });
    await tap(page, 'Limpeza da piscina');
    await expect(page.getByText('Não foi possível obter as datas')).toBeVisible();
    await tap(page, 'Ver checklist');
    // `all()` doesn't wait but returns the boxes present at that moment, so without this line the
    // loop could run over none.
    await expect(page.getByRole('checkbox').first()).toBeVisible();
    for (const box of await page.getByRole('checkbox').all()) await box.click();
    await tap(page, 'Esconder checklist');
    await expect(page.getByText('Em conformidade!')).toBeVisible();
    server.fail({ method: 'POST', path: /maintenance-task$/, how: 'refuse' });
    await tap(page, 'Salvar');
    expect(await readAlert(page)).toContain('Não foi possível registrar esta execução.');
    await tap(page, 'Salvar');
    await tap(page, 'Teste das luzes de emergência');
    await field(page, 'Data da execução').click();
    await pickOnWheels(page, dayIn(-1));
    await tap(page, 'Salvar');
    await expect(page.getByText('Lista de ações')).toBeVisible();
    // The first entry is the refused request, which is skipped; the second is its repetition.
    const [, withRule, old] = executions(server);
    const { executedAt } = old as { executedAt: string };
    expect(new Date(executedAt).toLocaleDateString('sv-SE')).toBe(dayIn(-1));
    const { dtstart } = actionNamed(server, 'Limpeza da piscina')['rrule'] as { dtstart: string };
    // Without the reference dates the app has to work out the planned date from the rule. It is 21
    // days after the start, at the same time: a start on 1 March gives 22 March.
    const fourthWeek = new Date(Date.parse(dtstart) + 21 * 86_400_000).toISOString();
    expect(withRule).toMatchObject({ referenceExecutedAt: fourthWeek, checklist: { status: 'CONFORMITY' } });
    expect(old).toMatchObject({ checklist: { items: [], status: 'CONFORMITY' } });
    expect(old).not.toHaveProperty('referenceExecutedAt');
    // The one request is the refused one for `Limpeza da piscina`. Saving twice doesn't repeat it,
    // and the action without a rule asks for no dates.
    expect(sent(server, 'GET', REFERENCE_DATES)).toHaveLength(1);
  });

  test('editing an action shows invalid fields and a failure, and clears the emptied fields', async ({
    app,
    server,
  }) => {
    // `Object.assign` returns the stored action itself, now without a rule. The form therefore
    // opens without a valid interval, and `action` shows at the end what was saved.
    const action = Object.assign(actionNamed(server, 'Limpeza da piscina'), { rrule: undefined });
    const page = await app.open({ as: 'helena@lotmira.test', at: 'maintenance-plan' });
    await page.clock.setFixedTime('2026-03-10T22:05-03:00');
    await tap(page, 'Piscina');
    await expect(card(page, 'Medição de cloro')).toContainText(/Segunda, Quarta, Sexta\s*Horários: 08h, 16h/);
    await longPress(card(page, 'Limpeza da piscina'));
    await tap(page, 'Editar');
    await tap(page, 'Salvar');
    // Being in the DOM isn't enough: the form must scroll to the invalid field, or the user
    // wouldn't see why nothing was saved.
    await expect(page.getByText('O intervalo deve ser no mínimo 1 (um)')).toBeInViewport();
    await field(page, 'Intervalo').fill('-1');
    await tap(page, 'Salvar');
    await expect(page.getByText('O intervalo deve ser no mínimo 1 (um)')).toBeVisible();
    // The fraction is cut off, not rounded: 2.7 is saved as 2.
    await field(page, 'Intervalo').fill('2.7');
    await field(page, 'Custo esperado').clear();
    await field(page, 'Observações (opcional)').clear();
    await field(page, 'Data inicial (opcional)').click();
    await tap(page, 'Selecionar');
    // The clock stands at 22:05, but the picker takes over 22:00, a value of its minute wheel.
    await expect(field(page, 'Data inicial (opcional)')).toHaveValue('10/03/2026 22:00');
    await field(page, 'Data inicial (opcional)').click();
    await turnWheel(page, '2028');
    await expect(field(page, 'Data inicial (opcional)')).toHaveValue('10/03/2028 22:00');
    await field(page, 'Data inicial (opcional)').click();
    await turnWheel(page, /^45$/);
    await expect(field(page, 'Data inicial (opcional)')).toHaveValue('10/03/2028 22:45');
    await toggle(page, 'Dias da semana', 'Sábado', 'Domingo');
    await select(page, 'Frequência', 'Dia(s)');
    await expect(page.locator('select-field', { hasText: 'Horas' })).toHaveCount(0);
    server.fail({ method: 'PUT', path: /maintenance-action/, how: 'refuse' });
    await tap(page, 'Salvar');
    expect(await readAlert(page)).toContain('Não foi possível atualizar a ação de manutenção, verifique');
    await tap(page, 'Salvar');
    // The emptied cost and notes must be cleared on the server too; if they were merely left out
    // of the request, the old values could remain on the card.
    await expect(card(page, 'Limpeza da piscina')).toContainText(
      /2 dias.*Quinta, Sexta\s*Custo esperado: Nenhum valor informado.*Nada consta/,
    );
    // `Dia(s)` is stored as 3, and the days left after deselecting the weekend as 0 to 4, from
    // Monday on. The start, 22:45 on 10 March at UTC-3, is 01:45 on 11 March in UTC. Hours would
    // make the comparison fail, as their field is gone for this frequency.
    expect(action['rrule']).toEqual({
      freq: 3,
      interval: 2,
      dtstart: '2028-03-11T01:45:00.000Z',
      byweekday: [0, 1, 2, 3, 4],
    });
  });

  test('a manager renames a plan, after a failure, and removes it', async ({ app, server }) => {
    const page = await app.open({ as: 'rogerio@lotmira.test', at: 'maintenance-plan' });
    await takeOption(row(page, 'Jardim'), 'Editar');
    await field(page, 'Nome*').fill('Horta');
    server.fail({ method: 'PUT', path: /maintenance-plan/, how: 'refuse' });
    await tap(page, 'Salvar');
    expect(await readAlert(page)).toContain('Não foi possível atualizar o plano de manutenção');
    await tap(page, 'Salvar');
    // Finding the row under its new name means that the repeated request has succeeded, so it is
    // the last change. Entry 2 of a change is its body, after the method and the path.
    await tap(row(page, 'Horta'), 'Opções');
    expect(changes(server).at(-1)?.[2]).toEqual({
      name: 'Horta',
      description: 'Poda, adubação e irrigação.',
    });
    await tap(page, 'Deletar');
    await readAlert(page, 'Apagar');
    await expect(page.getByText('Plano removido com sucesso.')).toBeVisible();
    await expect(page.locator('item-row')).toHaveCount(2);
  });

  test('a long press opens the menu instead of the record, and the service decides who may remove', async ({
    app,
    server,
  }) => {
    const page = await app.open({ as: 'adilson@lotmira.test', at: 'maintenance-plan' });
    await longPress(row(page, 'Jardim'));
    await expect(page.locator('ion-action-sheet button')).toHaveText(['Deletar', 'Cancelar']);
    await tap(page, 'Deletar');
    expect(await readAlert(page, 'Apagar')).toContain(
      'Você realmente deseja apagar o plano de manutenção Jardim?',
    );
    // The first alert only asks. This second one reports the refusal: the app offers the removal
    // to the janitor and leaves the decision to the service.
    expect(await readAlert(page)).toContain('Não foi possível apagar este plano de manutenção');
    // Still the title of the list, so the long press didn't open the plan as a tap would.
    await expect(title(page)).toHaveText('Manutenção');

    await tap(page, 'Segurança contra incêndio');
    await longPress(card(page, 'Recarga dos extintores'));
    await tap(page, 'Deletar');
    await readAlert(page, 'Apagar');
    await expect(page.getByText('Ação removida com sucesso.')).toBeVisible();
    await expect(card(page, 'Recarga')).toHaveCount(0);

    // The service sends only the identifier, without the author or the condominium.
    const { _id } = server.data.maintenanceTasks.at(-1)!;
    // The pattern ends after `maintenance-task`, so it fits the list but not the later DELETE,
    // whose path goes on with the identifier.
    server.fail({ path: /maintenance-task$/, how: 'malformed', body: JSON.stringify([{ _id }]) });
    await tap(page, 'Teste das luzes de emergência');
    await takeOption(card(page, 'Não conformidade'), 'Deletar');
    expect(await readAlert(page, 'Apagar')).toContain('deseja apagar esta execução de manutenção?');
    await expect(page.getByText('Nenhuma execução para esta ação de manutenção')).toBeVisible();
    expect(changes(server).at(-1)?.slice(0, 2)).toEqual(['DELETE', `maintenance-task/${_id}`]);
  });
});

test.describe('tickets', () => {
  const LIST = { method: 'GET', path: /maintenance-ticket$/ };
  // The queries of the list requests in the order they were made, so that a test can compare one
  // page or search with the next.
  const queries = ({ requests }: MockServer) =>
    requests.filter(({ method, path }) => method === 'GET' && LIST.path.test(path)).map(({ query }) => query);

  test('a gatekeeper sees the tickets, but changes no status', async ({ app }) => {
    const page = await app.open({ as: 'severino@lotmira.test', at: 'maintenance-ticket' });
    // Awaited first, because a page without any tickets yet would have no `Alterar status` either.
    await expect(page.getByRole('button', { name: 'Ver histórico' }).first()).toBeVisible();
    await expect(page.getByRole('button', { name: 'Alterar status' })).toHaveCount(0);
  });

  test('a resident opens a ticket and follows it through two changes of status', async ({
    app,
    server,
    browser,
  }) => {
    test.slow();
    // Must be set before the app opens and loads the list, in which the resident then finds two
    // tickets.
    server.data.condos[0]!.params['maintenanceTicketsVisibility'] = 'RESTRICTED';
    const home = await app.open({ as: 'julia@lotmira.test', at: 'maintenance-ticket' });
    await expect(home.locator('ticket-card')).toHaveCount(2);
    await tap(home, 'Criar chamado de manutenção');
    await tap(home, 'Criar');
    for (const message of ['Tipo é obrigatório', 'Título é obrigatório', 'Descrição é obrigatória']) {
      await expect(home.getByText(message)).toBeVisible();
    }
    await select(home, 'Tipo', 'Área comum');
    await field(home, 'Título*').fill('Piso solto');
    await field(home, 'Descrição*').fill('Na entrada do salão.');
    // Creating the ticket has to wait for the held upload, or `files` would lack the identifier
    // checked below.
    const arriveFromHome = await hold(home, UPLOAD);
    await attach(home, PICTURE);
    await tap(home, 'Criar');
    arriveFromHome();
    await expect(card(home, 'Piso solto')).toContainText(
      /Júlia Ferraz - 204C.*Pendente.*Área comum.*Protocolo: #8/,
    );
    await expect(home.getByRole('button', { name: 'Alterar status' })).toHaveCount(0);
    // An array must match in length too, so exactly one ticket with one file was sent.
    expect(sent(server, 'POST', LIST.path)).toMatchObject([
      { type: 'COMMOM_AREA', files: [expect.any(String)], residence: unitNamed(server, '204C')._id },
    ]);
    await tap(card(home, 'Piso solto'), 'Ver histórico');
    await expect(home.getByText('Nenhuma alteração de status realizada')).toBeVisible();
    await tap(home, 'Fechar');

    const page = await (await browser.newContext(test.info().project.use)).newPage();
    await app.open({ as: 'adilson@lotmira.test', at: 'maintenance-ticket', on: page });
    await tap(card(page, 'Piso solto'), 'Alterar status');
    await tap(page, 'Salvar');
    await expect(page.getByText('Novo status é obrigatório')).toBeVisible();
    await select(page, 'Novo status', 'Em andamento');
    await field(page, 'Comentários*').fill('Piso comprado');
    await expectAccessible(page);
    server.fail({ method: 'POST', path: /maintenanceTicketStatus$/, how: 'refuse' });
    await tap(page, 'Salvar');
    expect(await readAlert(page)).toContain('Não foi possível alterar o stuats, tente novamente');
    // Nothing is entered again: the form has to keep the status and the comment after a refusal.
    await tap(page, 'Salvar');
    await expect(card(page, 'Piso solto')).toContainText('Status: Em andamento');
    await expect(card(page, 'Piso solto').getByRole('button', { name: 'Opções' })).toHaveCount(0);
    await tap(card(page, 'Piso solto'), 'Alterar status');
    await select(page, 'Novo status', 'Concluído');
    await field(page, 'Comentários*').fill('Assentado');
    const arrive = await hold(page, UPLOAD);
    await attach(page, PICTURE);
    await tap(page, 'Salvar');
    arrive();
    await expect(card(page, 'Piso solto')).toContainText('Status: Concluído');

    // The resident's page was loaded before the janitor's changes, and the reload fetches them.
    await home.reload();
    server.fail({ path: /maintenanceTicketStatus$/, how: 'refuse' });
    await tap(card(home, 'Piso solto'), 'Ver histórico');
    await expect(home.getByText('Não foi possível carregar o histórico...')).toBeVisible();
    await tap(home, 'Tentar novamente');
    await expect(row(home, 'Adilson Prado')).toContainText(/Fechado em: .*Duração: /);
    // The array fixes both number and order: the latest change comes first. Each entry has the old
    // status, the new one and the comment.
    await expect(home.locator('ion-modal item-card')).toHaveText([
      /Em andamento\s*Concluído\s*Assentado/,
      /Pendente\s*Em andamento\s*Piso comprado/,
    ]);
    await expect(card(home, 'Assentado').locator('file-strip img')).toHaveCount(1);
    await expectAccessible(home);
  });

  test('editing a ticket keeps its unit, changes its files only when saved, and updates the card at once', async ({
    app,
    server,
  }) => {
    const ticket = server.data.maintenanceTickets.find(({ type }) => type === 'HYDRAULIC')!;
    // Júlia becomes the author while the ticket stays in 502B. Her new tickets belong to 204C, so
    // an edit that filled in her own unit would be noticed.
    Object.assign(ticket, { createdBy: personOf(server, 'julia')._id });
    const page = await app.open({ as: 'julia@lotmira.test', at: 'maintenance-ticket' });
    const edit = async () => {
      await takeOption(card(page, '#6'), 'Editar');
      await expect(title(page)).toHaveText('Editar chamado de manutenção');
    };
    // All reloads fail, so only the edit itself can change the card.
    await expect(card(page, '#6')).toBeVisible();
    // Three refusals for three returns to the list: one with `Voltar` and two after saving. The
    // first load must be over by now, or it would use up one of them.
    server.fail({ ...LIST, how: 'refuse', times: 3 });
    await edit();
    await page.getByRole('button', { name: /^Remover/ }).click();
    await tap(page, 'Voltar');
    // The message shows that the refused reload has ended. The picture must still be there, as its
    // removal was never saved.
    await expect(page.getByText('Não foi possível obter os dados', { exact: true })).toBeVisible();
    await expect(card(page, '#6').locator('file-strip img')).toHaveCount(1);

    await edit();
    await field(page, 'Título*').fill('Goteira');
    await tap(page.locator('form-frame'), 'Editar');
    await expect(card(page, 'Goteira')).toContainText(/Júlia Ferraz - 502B.*Em andamento.*#6/);
    expect(ticket['residence']).toBe(unitNamed(server, '502B')._id);

    await edit();
    await select(page, 'Unidade', '204C');
    await tap(page.locator('form-frame'), 'Editar');
    await expect(card(page, 'Goteira')).toContainText('Júlia Ferraz - 204C');
  });

  test('the filter takes effect when it is applied, and further pages use the same one', async ({
    app,
    server,
  }) => {
    for (const ticket of server.data.maintenanceTickets) ticket.createdAt = new Date().toISOString();
    // The open parenthesis would make an invalid regular expression if the search text were used
    // unescaped. The card must also cope with a ticket that has no author or unit.
    Object.assign(server.data.maintenanceTickets[0]!, {
      title: 'Ralo (térreo',
      createdBy: null,
      residence: null,
    });
    const page = await app.open({ as: 'helena@lotmira.test', at: 'maintenance-ticket' });
    const cards = page.locator('ticket-card');
    await expect(cards).toHaveCount(5);
    await tap(page, 'Filtros');
    await tap(page, 'Buscar');
    await expect.poll(() => queries(server).length).toBe(2);
    await expect(page.getByRole('progressbar')).toHaveCount(0);
    await tap(page, 'Filtros');
    // Typed but not applied. The page loaded by scrolling must keep to the last search, or the
    // list would mix the results of two filters.
    await field(page, 'Título ou descrição').fill('RALO (');
    await cards.last().scrollIntoViewIfNeeded();
    await expect(page.getByText('Não existem mais chamados.')).toBeAttached();
    await expect(cards).toHaveCount(7);
    const [unfiltered, first, further] = queries(server);
    expect(unfiltered).not.toHaveProperty('$and');
    expect(first?.['$and']).toHaveLength(2);
    // Pages are counted from zero, so 1 is the second: it adds two tickets to the five of the
    // first. Everything else in the query must stay the same.
    expect(further).toEqual({ ...first, $page: '1' });

    await toggle(page, 'Status', 'Concluído');
    // This search also applies the title typed earlier, and the two conditions together leave one
    // ticket.
    await tap(page, 'Buscar');
    await expect(cards).toHaveText([/^\s*\d\d\/\d\d\/\d\d .*Ralo \(térreo/]);
    await tap(page, 'Filtros');
    await field(page, 'Busque pelo protocolo').fill('2');
    await tap(page, 'Buscar');
    await expect(page.getByText('Não existe nenhum chamado criado')).toBeVisible();
    await tap(page, 'Filtros');
    await tap(page, 'Resetar');
    await expect(cards).toHaveCount(5);
    // Resetting goes back to the query of the first load, without `$and`, whereas searching with
    // an untouched filter sends two conditions.
    expect(queries(server).at(-1)).not.toHaveProperty('$and');
  });
});
