/*
 * Runs the key list against a mock server: an administrator maintains the keys, while the gate
 * lends them, takes them back, searches them and reads their history. The tests work through
 * visible labels and compare the cards shown, and in several cases also the request bodies that
 * the server recorded. Failures are registered just before the action that should meet them; where
 * that action is repeated, the second attempt is expected to succeed.
 */
import type { Page } from '@playwright/test';
import { expect, test } from './app';
import {
  card,
  expectAccessible,
  field,
  pullDown,
  readAlert,
  sent,
  takeOption,
  tap,
  turnWheel,
} from './steps';

/**
 * Given with a method it concerns creating a key; without one it also covers loading the list.
 */
const KEYS = 'condos/:condo/keys';
const cards = (page: Page) => page.locator('item-card');

const choose = (page: Page, key: string, option: string) => takeOption(card(page, key), option);

test('an administrator creates, edits and removes keys', async ({ app, server }) => {
  const page = await app.open({ as: 'rogerio@lotmira.test', at: 'keys' });
  await tap(page, 'Nova chave');
  await tap(page, 'Criar');
  await expect(page.getByText('Nome é obrigatório')).toBeVisible();
  await field(page, 'Nome*').fill('Terraço');
  // Meets the next press of Criar. The press after that succeeds without filling in the form
  // again, so the name must have survived the refusal.
  server.fail({ method: 'POST', path: KEYS, how: 'refuse' });
  await tap(page, 'Criar');
  await expect(page.getByText('Não foi possível executar sua solicitação')).toBeVisible();
  await tap(page, 'Criar');
  // The anchors leave no room for a prefix: a key without a code shows its bare name, not
  // something like "Z9 - Terraço".
  await expect(cards(page).first()).toHaveText(/^\s*Terraço\s*Disponível\s*$/);
  // The refused attempt went to the same path, so only the last request is compared.
  expect(sent(server, 'POST', /keys$/).at(-1)).toEqual({ name: 'Terraço', gate: true, code: '' });

  await choose(page, 'Churrasqueira', 'Editar chave');
  await field(page, 'Código (opcional)').fill('Z9');
  await tap(page, 'Salvar');
  // The unit and the borrower are part of the pattern, because editing the code must not end the
  // loan.
  await expect(cards(page).nth(3)).toContainText(/Z9 - Churrasqueira\s*Indisponível\s*502B\s*Marcos Andrade/);

  server.fail({ method: 'DELETE', path: /keys/, how: 'refuse' });
  await choose(page, 'Terraço', 'Remover chave');
  await readAlert(page, 'Sim');
  // The refusal brings a second alert after the question, and it has to be closed before the
  // card's menu is used again.
  expect(await readAlert(page, 'OK')).toContain('Não foi possível remover esta chave');
  await choose(page, 'Terraço', 'Remover chave');
  await readAlert(page, 'Sim');
  // Six keys less one. The server's data is counted too, since a card that vanished only from the
  // page would pass the first check.
  await expect(cards(page)).toHaveCount(5);
  expect(server.data.keys).toHaveLength(5);
});

test('the search stays applied after a failed refresh and after a successful one', async ({
  app,
  server,
}) => {
  const page = await app.open({ as: 'severino@lotmira.test', at: 'keys' });
  await page.getByRole('searchbox').fill('s1');
  // An array requires exactly these cards in this order, so one extra card would fail. Typing "s1"
  // finds the code S1, so case is ignored.
  await expect(cards(page)).toHaveText([/Salão de festas/]);
  await expect(page.getByRole('button', { name: 'Nova chave' })).toBeHidden();

  server.fail({ path: KEYS, how: 'refuse' });
  await pullDown(page);
  await expect(page.getByText('Erro ao sincronizar com o servidor')).toBeVisible();
  await expect(cards(page)).toHaveText([/Salão de festas/]);
  // "S10" contains "s1", so this key appears after the retry only if new data was loaded, and the
  // other keys stay away only if the search still applies.
  server.add('keys', {
    condo: server.data.condos[0]!._id,
    code: 'S10',
    name: 'Sauna',
    status: 'AVAILABLE',
  });
  await tap(page, 'Tentar novamente');
  await expect(cards(page)).toHaveText([/Salão de festas/, /Sauna/]);
});

test('the gate lends a key, takes it back and finds both in its history', async ({ app, server }) => {
  const gate = await app.open({ as: 'severino@lotmira.test', at: 'keys' });
  await tap(gate, 'S1 - Salão de festas');
  await field(gate, 'Unidade').click();
  await gate.locator('residence-picker-modal').getByText('101A').click();
  await tap(gate, 'Selecionar');
  await field(gate, 'Pessoa *').fill('Dona Vera');
  await tap(gate, 'Salvar');
  await expect(card(gate, 'S1')).toContainText(
    /Indisponível\s*101A\s*Dona Vera\s*\d\d\/\d\d\/\d\d - \d\d:\d\d/,
  );
  // The same button now opens the return form, because the key is lent.
  await tap(gate, 'S1 - Salão de festas');
  await field(gate, 'Observação').fill('Sem o chaveiro');
  await tap(gate, 'Salvar');
  // The capital D keeps "Indisponível" from matching, and the `$` requires that the unit and
  // borrower are gone from the card.
  await expect(card(gate, 'S1')).toHaveText(/Disponível$/);

  await tap(card(gate, 'S1'), 'Opções');
  // The gate gets no options to edit or remove a key.
  await expect(gate.locator('ion-action-sheet button')).toHaveText(['Visualizar histórico', 'Cancelar']);
  await tap(gate, 'Visualizar histórico');
  // Newest first: the return stands above the withdrawal.
  await expect(gate.locator('item-row')).toHaveText([
    /Devolveu\s*101A\s*Dona Vera.*Sem o chaveiro/,
    /Retirou\s*101A\s*Dona Vera/,
  ]);
  expect(sent(server, 'PUT', /keys/)).toEqual([
    { person: 'Dona Vera', residence: server.data.residences[0]!._id },
    { obs: 'Sem o chaveiro' },
  ]);
});

test('a refused withdrawal or return keeps what was typed, and the key as it was', async ({
  app,
  server,
}) => {
  const page = await app.open({ as: 'severino@lotmira.test', at: 'keys' });
  await tap(page, 'A1 - Academia');
  await tap(page, 'Salvar');
  await expect(page.getByText('Preencha a pessoa que está retirando a chave')).toBeVisible();
  await field(page, 'Pessoa *').fill('Caio');
  server.fail({ path: /borrow$/, how: 'refuse' });
  await tap(page, 'Salvar');
  await expect(page.getByText('Não foi possível registrar a retirada')).toBeVisible();
  await expect(field(page, 'Pessoa *')).toHaveValue('Caio');
  await expectAccessible(page);
  await tap(page, 'Fechar');

  await tap(page, 'C1 - Churrasqueira');
  // One character is too short, yet the empty text set below is accepted: the remark is optional
  // but has a minimum length once given.
  await field(page, 'Observação').fill('x');
  await tap(page, 'Salvar');
  await expect(page.getByText('* Observação muito curta')).toBeVisible();
  await field(page, 'Observação').fill('');
  server.fail({ path: /return$/, how: 'refuse' });
  await tap(page, 'Salvar');
  expect(await readAlert(page)).toContain('Não foi possível registrar a devoluçao');
  await tap(page, 'Fechar');
  // Academia was not lent and Churrasqueira was not returned, so one lent key remains, as at the
  // start.
  await expect(cards(page).filter({ hasText: 'Indisponível' })).toHaveText([/Churrasqueira/]);
  // Two requests for four presses of Salvar: the missing person and the short remark were stopped
  // before anything was sent.
  expect(sent(server, 'PUT', /keys/)).toEqual([{ person: 'Caio' }, { obs: '' }]);
});

test('the history shows the month that is picked', async ({ app, server, page }) => {
  // Set before the page opens, so that it starts in March 2025. With the record moved to February,
  // the first month shown is empty and the picked one is not.
  await page.clock.setFixedTime('2025-03-15T12:00:00Z');
  server.data.keyHistory[0]!.createdAt = '2025-02-10T12:00:00.000Z';
  await app.open({ as: 'severino@lotmira.test', at: 'keys' });
  // Valid JSON of the wrong shape must lead to the retry button, not to an empty history.
  server.fail({ path: /history$/, how: 'malformed', body: '{}' });
  await choose(page, 'Churrasqueira', 'Visualizar histórico');
  await tap(page, 'Tentar novamente');
  await expect(page.getByText('Não existe dados de histórico para o mês selecionado')).toBeVisible();
  await field(page, 'Mês:').click();
  await turnWheel(page, 'fevereiro');
  await expect(page.locator('item-row')).toHaveText([/Retirou.*10\/02\/25.*Levou também a grelha/]);
  await expectAccessible(page);
});
