/*
 * Runs the votings in a browser against a mock server, as seen by those who create them, vote in
 * them or manage them. The tests change the server's records directly to set a scene, such as a
 * unit in arrears or a voting that has ended, and read the same records afterwards to see what was
 * stored. Records that must be in place from the start are changed before the app is opened.
 */
import type { Locator, Page } from '@playwright/test';
import { expect, type MockServer, test } from './app';
import {
  expectAccessible,
  field,
  hold,
  personOf,
  readAlert,
  select,
  sent,
  takeOption,
  tap,
  unitNamed,
} from './steps';

/**
 * Titles of votings that the server already has. The first counts votes by unit, the second by
 * person, a difference that the tests of the tenant and of the arrears depend on.
 */
const FACADE = 'Cor da nova fachada';
const FAIR = 'Dia da feira de trocas';

/**
 * Matches any part of the card's text and is looked up anew at each use. So 'Piscina' still finds
 * the card after its title has changed.
 */
const card = (page: Page, title: string) => page.locator('app-voting-card', { hasText: title });
const choice = (on: Locator, name: string) => on.getByRole('radio', { name, exact: true });
/**
 * Returns the server's own record, not a copy: what is assigned to it changes the server's data,
 * and later changes can be read from it. The title must match in full, so a renamed voting is
 * found only by its new title.
 */
const stored = ({ data }: MockServer, title: string) => data.occurrences.find(one => one.title === title)!;
const votesSent = (server: MockServer) => sent(server, 'PUT', /\/vote$/);

test('a voting by unit is created, people vote and change their vote, an edit loses no vote, and it ends', async ({
  app,
  server,
  browser,
}) => {
  // Triples the time limit, as this test follows two people through the whole life of a voting.
  test.slow();
  const page = await app.open({ as: 'helena@lotmira.test' });
  await page.getByRole('button', { name: /Criar enquete/ }).click();
  await tap(page, 'Criar');
  await expect(page.getByText('* Tipo da votação é obrigatório')).toBeVisible();
  await field(page, 'Título').fill('Piscina aquecida');
  await field(page, 'Descrição').fill('Orçamento em www.obra.test/piscina.\n#obra');
  await select(page, 'Votos contabilizados por:', 'Unidade');
  const add = async (text: string) => {
    await field(page, 'Adicione uma alternativa').fill(text);
    await field(page, 'Adicione uma alternativa').press('Enter');
  };
  await add('Talvez');
  // A blank is not a choice.
  await field(page, 'Adicione uma alternativa').fill(' ');
  await tap(page, 'Criar');
  await expect(page.getByText('Adicione ao menos 2 alternativas')).toBeVisible();
  await add('Sim');
  // Differs from 'Sim' only in its capitals and counts as the same choice. The refused text stays
  // in the field, so 'Criar', which also takes up what is still typed there, meets the same alert.
  await add('SIM');
  expect(await readAlert(page)).toContain('Esta alternativa já existe.');
  await tap(page, 'Criar');
  expect(await readAlert(page)).toContain('Esta alternativa já existe.');
  await tap(page, 'Remover 1 - Talvez');
  // Typed, but not added with the enter key: it must not be lost.
  await field(page, 'Adicione uma alternativa').fill('Não');
  await expectAccessible(page);
  await tap(page, 'Criar');
  await expect(page).toHaveURL(/dashboard$/);
  // 'Não' is included although enter was never pressed, and 'Talvez' is gone. The period runs from
  // a midnight to the last millisecond of a day at UTC-3, hence 03:00 and 02:59:59.999 in UTC.
  expect(sent(server, 'POST', /occurrences$/)).toEqual([
    {
      type: 'VOTING',
      title: 'Piscina aquecida',
      description: 'Orçamento em www.obra.test/piscina.\n#obra',
      pictures: [],
      voteType: 'RESIDENCE',
      defaulterCanVote: true,
      votes: [{ text: 'Sim' }, { text: 'Não' }],
      votingFrom: expect.stringMatching(/T03:00:00.000Z$/),
      votingUntil: expect.stringMatching(/T02:59:59.999Z$/),
    },
  ]);
  const voting = stored(server, 'Piscina aquecida');
  const until = voting['votingUntil'] as string;

  await page.getByRole('button', { name: /Enquetes/ }).click();
  const own = card(page, 'Piscina');
  const lastDay = new Date(until).toLocaleDateString('pt-BR');
  await expect(own).toContainText(`Encerra em: ${lastDay}`);
  // The address was typed without a scheme and ended a sentence: https is added, and the full stop
  // stays outside the link.
  await expect(own.getByRole('link')).toHaveAttribute('href', 'https://www.obra.test/piscina');
  await choice(own, 'Sim').click();
  await expect(choice(own, 'Sim')).toBeChecked();
  await expectAccessible(page);
  // The form is opened now but saved only after Marcos has voted, so it holds an outdated state.
  // With a vote cast, its choices can no longer be removed.
  await takeOption(own, 'Editar');
  await field(page, 'Título').fill('Piscina com aquecimento');
  await expect(page.getByRole('button', { name: /^Remover/ })).toHaveCount(0);

  // browser.newPage() opens a separate context, so Marcos has a session of his own while Helena's
  // form stays open.
  const marcos = await app.open({ as: 'marcos@lotmira.test', at: 'votings', on: await browser.newPage() });
  for (const text of ['Não', 'Sim']) {
    // The wait starts before the click, or a quick reply could be missed. Awaiting it makes sure
    // that 'Não' is counted before 'Sim' replaces it.
    const counted = marcos.waitForResponse(
      reply => reply.request().method() !== 'GET' && reply.url().includes('/vote'),
    );
    await choice(card(marcos, 'Piscina'), text).click();
    await counted;
    await expect(marcos.getByLabel('Enviando voto')).toBeHidden();
    await expect(card(marcos, 'Piscina').getByRole('radio', { checked: true })).toHaveAccessibleName(text);
  }
  await marcos.close();

  server.fail({ method: 'PUT', path: 'condos/:condo/occurrences/:id', how: 'refuse' });
  await tap(page, 'Salvar');
  expect(await readAlert(page)).toContain('Não foi possível atualizar esta ocorrência.');
  expect(voting.title).toBe('Piscina aquecida');
  await tap(page, 'Salvar');
  await expect(own).toContainText('Piscina com aquecimento');
  expect(voting['votingUntil']).toBe(until);
  // Each unit counts once: 302A and 502B both stand under 'Sim', and the earlier vote of 502B
  // under 'Não' is gone. Saving the outdated form has not removed the vote made meanwhile.
  expect(voting.votes!.map(({ residences }) => residences)).toEqual([
    ['302A', '502B'].map(name => unitNamed(server, name)._id),
    [],
  ]);

  // Ends the voting by moving its end back to the moment it was created. The tap on the tag then
  // filters the list, and the card shows the result.
  voting['votingUntil'] = voting.createdAt;
  await tap(own, '#obra');
  await expect(page.locator('app-voting-card')).toHaveText([
    /Enquete encerrada!.*Sim - 2 voto\(s\).*Não - 0 voto\(s\)/,
  ]);
  // The open filter shows why the other votings are hidden; when it is closed, its button does.
  await expect(field(page, 'Título ou descrição')).toHaveValue('#obra');
  await tap(page, 'Filtros');
  await expect(page.getByRole('img', { name: 'Filtro em uso' })).toBeVisible();
  await tap(page, 'Filtros');
  await tap(page, 'Resetar');
  await expect(page.locator('app-voting-card')).not.toHaveCount(1);
  await expect(page.getByRole('img', { name: 'Filtro em uso' })).toBeHidden();
  await tap(own, '#obra');
  await expect(own.getByText('Sim - 2').getByRole('img', { name: 'Mais votada' })).toBeVisible();
});

test('a tenant votes in a voting by person, but not by unit, and a second tap meanwhile sends nothing', async ({
  app,
  server,
}) => {
  const page = await app.open({ as: 'julia@lotmira.test', at: 'votings' });
  await expect(card(page, FACADE)).toContainText('apenas os titulares de um(a) unidade podem votar');
  // `force` skips Playwright's wait for a usable control, so the tap is really tried. That it
  // sends no vote is shown by the count at the end.
  await choice(card(page, FACADE), 'Manter a cor atual').click({ force: true });

  const release = await hold(page, /\/vote$/);
  const fair = card(page, FAIR);
  await choice(fair, 'Domingo à tarde').click();
  await expect(fair.getByLabel('Enviando voto')).toBeVisible();
  await choice(fair, 'Sábado de manhã').click();
  release();
  await expect(choice(fair, 'Domingo à tarde')).toBeChecked();
  await expect(choice(fair, 'Sábado de manhã')).not.toBeChecked();
  // A tap on the choice already made must not send the vote again.
  await choice(fair, 'Domingo à tarde').click();

  server.fail({ path: /like$/, how: 'refuse' });
  // The like is refused, so the count returns to 0 and the next tap finds '0 Curtidas' again.
  // Listening starts together with the tap, so that the reply is not missed.
  await Promise.all([page.waitForResponse('**/like'), tap(fair, '0 Curtidas')]);
  await tap(fair, '0 Curtidas');
  await expect.poll(() => stored(server, FAIR).likers).toEqual([personOf(server, 'julia')._id]);
  await expect(fair).toContainText('1 Curtidas');
  // One vote in all: the tap on the voting by unit, the one made during sending and the repeated
  // one added nothing.
  expect(votesSent(server)).toHaveLength(1);
  await card(page, 'Bicicletário').scrollIntoViewIfNeeded();
});

test('a unit in arrears is told to ask the management, and its card shows no vote', async ({
  app,
  server,
}) => {
  unitNamed(server, '502B')['defaulter'] = true;
  // Clears all earlier votes, so that a checked choice could only come from the refused tap.
  for (const each of stored(server, FACADE).votes!) each.residences = [];
  delete server.data.condos[0]!.params['commentsModeration'];
  const page = await app.open({ as: 'marcos@lotmira.test', at: 'votings' });
  await choice(card(page, FACADE), 'Manter a cor atual').click();
  expect(await readAlert(page)).toContain('Procure a administração do seu(sua) condomínio');
  await expect(card(page, FACADE).getByRole('radio', { checked: true })).toHaveCount(0);
  await expect(card(page, FACADE)).not.toContainText('Comentários');
});

test('the filter takes special characters literally, and the votings that it hides stay unread', async ({
  app,
  server,
}) => {
  stored(server, 'Bicicletário coberto').title = 'Bicicletário (A+B) & #2';
  // The record has to be looked up by its new title here. A creation date of now makes it new to
  // the person, though the filter will be the one to show it.
  stored(server, 'Bicicletário (A+B) & #2').createdAt = new Date().toISOString();
  const page = await app.open({ as: 'julia@lotmira.test' });
  await page.getByRole('button', { name: /^\d+ Enquetes/ }).click();
  await expect(card(page, FACADE)).toContainText('NOVA');
  await tap(page, 'Filtros');
  // Parentheses and the plus have a meaning in patterns, & and # in addresses. All must reach the
  // search as typed, and the small letters must still find 'A+B'.
  await field(page, 'Título ou descrição').fill('(a+b) & #');
  await select(page, 'Status', 'Encerradas');
  await tap(page, 'Buscar');
  await expect(page.locator('app-voting-card')).toHaveText([/Bicicletário/]);
  await tap(page, 'Filtros');
  await tap(page, 'Resetar');
  await expect(card(page, FACADE)).toContainText('NOVA');
  // While the filter was on, the other cards were hidden, so nothing may have been marked as read.
  // Only the click on the card below removes 'NOVA'.
  expect(sent(server, 'PUT', /notifications/)).toEqual([]);
  await card(page, FACADE).getByRole('heading').click();
  await expect(card(page, FACADE)).not.toContainText('NOVA');
});

test('the management blocks the comments of a voting, flags it and deletes it', async ({ app, server }) => {
  const voting = stored(server, FACADE);
  const page = await app.open({ as: 'rogerio@lotmira.test', at: 'votings' });
  await takeOption(card(page, FACADE), 'Bloquear comentários');
  expect(await readAlert(page, 'Bloquear')).toContain('os comentários nesta enquete?');
  await expect(page.getByText('Comentários bloqueados')).toBeVisible();
  expect(voting.params['commentsModeration']).toBe('REQUIRED');
  await takeOption(card(page, FACADE), 'Denunciar enquete');
  // Two alerts follow each other: the first asks for confirmation, the second reports the result.
  await readAlert(page, 'Denunciar');
  expect(await readAlert(page)).toContain(`A enquete "${FACADE}" foi denunciada com sucesso.`);
  await takeOption(card(page, FACADE), 'Apagar');
  expect(await readAlert(page, 'Apagar')).toContain('Deseja realmente apagar esta enquete?');
  await expect(card(page, FACADE)).toHaveCount(0);
  // toContain compares by identity, so this needs the very record that was taken from the list at
  // the start.
  expect(server.data.occurrences).not.toContain(voting);
});
