import type { Page } from '@playwright/test';
import { type App, expect, type MockServer, test } from './app';
import {
  expectAccessible,
  field,
  personOf,
  putAway,
  readAlert,
  receivePush,
  sent,
  tap,
  tapPush,
  unitNamed,
} from './steps';

const at = 'gate-chat-list';
const MESSAGES = 'condos/:condo/chats/:room/messages';
const box = (page: Page) => field(page, 'Digite uma mensagem...');
const texts = (page: Page) => page.locator('chat-bubble > :last-child > .text');
const bubble = (page: Page, text: string) =>
  page.locator('sliding-row').filter({ has: texts(page).filter({ hasText: text }) });
const readings = (server: MockServer) => sent(server, 'PUT', /read-all-messages$/).length;

async function say(page: Page, text: string) {
  await box(page).fill(text);
  await tap(page, 'Enviar');
  await expect(box(page)).toHaveValue('');
}

/** A message of the gatekeeper in Júlia's room, of which the socket knows nothing. */
function keep(server: MockServer, messageBody: string, createdAt = new Date().toISOString()) {
  const { _id: chatRoom, condo } = server.data.chatRooms[0]!;
  const createdBy = personOf(server, 'severino')._id;
  return server.add('chatMessages', { condo, chatRoom, messageBody, readBy: [], createdBy, createdAt });
}

/** She has one unit, and so is taken straight to its room. */
async function openAsJulia(app: App, server: MockServer) {
  const page = await app.open({ as: 'julia@lotmira.test', at });
  await expect(texts(page).last()).toBeVisible();
  await expect.poll(server.chat.listeners).toContain(personOf(server, 'julia')._id);
  return page;
}

test('a resident and the gate chat while the socket is cut and restored, and end with the same messages', async ({
  app,
  server,
  browser,
}) => {
  test.slow();
  const julia = await openAsJulia(app, server);
  await expect(julia.getByRole('heading', { name: 'Unidade: 204C' })).toBeVisible();
  const gate = await app.open({ as: 'severino@lotmira.test', at, on: await browser.newPage() });
  await gate.getByRole('searchbox').fill('204c');
  await expect(gate.locator('item-row')).toHaveCount(1);
  await tap(gate, '204C');
  await tap(gate, 'Júlia Ferraz');
  await expect(gate.getByRole('heading', { name: 'Júlia Ferraz Unidade: 204C' })).toBeVisible();
  await expect.poll(server.chat.listeners).toHaveLength(2);

  await say(julia, 'Chegou algo para mim?');
  await expect(bubble(julia, 'Chegou algo').getByRole('img', { name: 'Visualizada por 1' })).toBeVisible();
  await texts(gate).getByText('Chegou algo para mim?').click();
  await tap(gate, 'Responder à Júlia Ferraz');
  await box(gate).fill('Sim, uma cai');
  await expectAccessible(gate);
  server.fail({ path: /new-message$/, how: 'late', after: 300 });
  await gate.getByRole('button', { name: '👍' }).dblclick();
  await expect(bubble(julia, '👍')).toContainText(/Você.*Chegou algo para mim\?.*Severino Lima/s);
  await expect(julia.getByRole('log')).toHaveText('Severino Lima: 👍');
  await expect(gate.getByRole('log')).toHaveText('Júlia Ferraz: Chegou algo para mim?');
  await expect(box(gate)).toHaveValue('Sim, uma cai');

  server.chat.cut();
  await expect.poll(server.chat.listeners).toEqual([]);
  await say(gate, 'Sim, uma caixa.');
  await say(julia, 'Desço já.');
  // Without the socket, whoever writes sees it all the same.
  await expect(texts(gate).last()).toHaveText('Sim, uma caixa.');
  await expect(texts(julia).last()).toHaveText('Desço já.');
  server.chat.restore();
  await expect.poll(server.chat.listeners, { timeout: 20_000 }).toHaveLength(2);
  await say(gate, 'Combinado.');
  const all = server.data.chatMessages
    .filter(({ chatRoom }) => chatRoom === server.data.chatRooms[0]!._id)
    .map(({ messageBody }) => String(messageBody));
  expect(all).toHaveLength(9);
  for (const page of [julia, gate]) await expect(texts(page)).toHaveText(all);

  await tap(bubble(julia, 'Desço já.'), 'Informações');
  await expect(julia.locator('chat-message-info-modal')).toContainText(
    /Dados de envio\s*Você.*Visualizada por\s*Severino Lima/,
  );
  await expectAccessible(julia);
  expect(server.chat.listeners()).toHaveLength(2);
  await tap(julia, 'Fechar');
  await tap(julia, 'Voltar');
  await expect.poll(server.chat.listeners).toEqual([personOf(server, 'severino')._id]);
  await expect(julia.getByRole('button', { name: '204C' })).toBeVisible();
});

test('whoever was sent away reconnects by a tap, and misses nothing', async ({ app, server }) => {
  const page = await openAsJulia(app, server);
  server.chat.refuse();
  const bar = page.getByRole('button', { name: 'Clique aqui para reconectar.' });
  await expect(bar).toBeVisible();
  await expectAccessible(page);
  keep(server, 'Alô?');
  server.chat.restore();
  await bar.click();
  await expect(texts(page).last()).toHaveText('Alô?');
  await expect.poll(server.chat.listeners).toHaveLength(1);
  await expect(bar).toBeHidden();
});

test('a message is not missed while the server checks the token of a new connection', async ({
  app,
  server,
}) => {
  const page = await openAsJulia(app, server);
  server.chat.cut();
  await expect.poll(server.chat.listeners).toEqual([]);
  const newest = page.waitForResponse(/messages\?/);
  server.chat.restore();
  await newest;
  keep(server, 'Alguém em casa?');
  await expect(texts(page).last()).toHaveText('Alguém em casa?');
});

test('what comes while the app is put away is read only when it is back', async ({ app, server }) => {
  const page = await openAsJulia(app, server);
  await expect.poll(() => readings(server)).toBe(1);
  await putAway(page, true);
  const news = keep(server, 'Sua visita chegou.');
  server.chat.send({ event: 'newMessage', data: news });
  await expect(texts(page).last()).toHaveText('Sua visita chegou.');
  // A reading would have left before this request.
  await tap(bubble(page, 'Sua visita'), 'Informações');
  await expect(page.getByText('Dados de envio')).toBeVisible();
  expect(news.readBy).toEqual([]);
  await putAway(page, false);
  await expect.poll(() => news.readBy).toEqual([personOf(server, 'julia')._id]);
});

test('signing out closes a room that a push has opened meanwhile', async ({ app, server }) => {
  const { _id: chatRoom, condo, user } = server.data.chatRooms[0]!;
  const page = await app.open({ as: 'julia@lotmira.test' });
  await tap(page, 'Sair');
  await expect(page.getByText('Tem certeza que deseja sair?')).toBeVisible();
  await tapPush(page, server.add('notifications', { type: 'CHAT-NEW-MESSAGE', condo, chatRoom, user }));
  await expect.poll(server.chat.listeners).toHaveLength(1);
  await tap(page, 'Sim');
  await expect(page).toHaveURL(/login$/);
  await expect.poll(server.chat.listeners).toEqual([]);
});

test('a room that does not load sends nothing, and is tried again by a tap', async ({
  app,
  page,
  server,
}) => {
  const repair = server.fail({ path: /get-or-create/, how: 'refuse', times: 9 });
  await app.open({ as: 'julia@lotmira.test', at });
  await expect.poll(server.chat.listeners).toHaveLength(1);
  await box(page).fill('Olá');
  for (const name of ['Enviar', 'Obrigado'])
    await expect(page.getByRole('button', { name, exact: true })).toBeDisabled();
  await expect(page.getByText('Clique aqui para tentar novamente.')).toBeVisible();
  repair();
  await page.getByText('Clique aqui para tentar novamente.').click();
  await expect(texts(page)).toHaveCount(4);

  server.fail({ path: /new-message$/, how: 'refuse' });
  await tap(page, 'Enviar');
  expect(await readAlert(page)).toContain('Não foi possível enviar a mensagem');
  await expect(box(page)).toHaveValue('Olá');
});

test('older messages come on request and keep their place; what arrives meanwhile is counted', async ({
  app,
  server,
}) => {
  for (let number = 1; number <= 20; number++)
    keep(server, `Mensagem ${number}.`, new Date(Date.now() - 60_000 + number).toISOString());
  const page = await openAsJulia(app, server);
  await expect(texts(page).last()).toBeInViewport();
  const older = page.getByRole('button', { name: 'Mensagens mais antigas' });
  // With the first event that is heard the newest page comes once more, and not later.
  const room = server.data.chatRooms[0]!;
  const helena = personOf(server, 'helena');
  const reading = { chatRoom: { _id: room._id }, readBy: { _id: helena._id } };
  server.chat.send({ event: 'readAllAgentMessages', data: reading });
  await expect(page.getByRole('img', { name: 'Visualizada por 1' }).last()).toBeVisible();
  await expect(older).toBeVisible();
  server.fail({ path: MESSAGES, how: 'refuse' });
  await older.click();
  await expect(page.getByText('Não foi possível obter os dados.')).toBeVisible();
  await expect(texts(page)).toHaveCount(15);
  await tap(page, 'Tentar novamente');
  await expect(texts(page)).toHaveCount(24);
  await expect(older).toBeHidden();
  await expect(bubble(page, 'Mensagem 6.')).toBeInViewport();

  const before = readings(server);
  const news = {
    ...keep(server, 'Chegou!'),
    condo: undefined,
    chatRoom: { _id: server.data.chatRooms[0]!._id },
  };
  for (const payload of [
    null,
    'newMessage',
    { event: 'newMessage' },
    { event: 'newMessage', data: { ...news, _id: 'other', chatRoom: { _id: 'other' } } },
    { event: 'newMessage', data: news },
    { event: 'newMessage', data: news },
  ]) {
    server.chat.send(payload);
  }
  const indicator = page.getByRole('button', { name: 'Novas mensagens: 1' });
  await expect(indicator).toBeVisible();
  await expect(bubble(page, 'Mensagem 6.')).toBeInViewport();
  expect(readings(server)).toBe(before);
  await indicator.click();
  await expect(bubble(page, 'Chegou!')).toBeInViewport();
  await expect(indicator).toBeHidden();
  await expect(texts(page)).toHaveCount(25);
  await expect.poll(() => readings(server)).toBeGreaterThan(before);

  // It came without its condominium and its author's name; the service knows both.
  await tap(bubble(page, 'Chegou!'), 'Informações');
  await expect(page.locator('chat-message-info-modal')).toContainText(/Dados de envio\s*Severino Lima/);
});

test('a tapped push opens its room and reads its notifications; losing the session closes the connection', async ({
  app,
  page,
  server,
}) => {
  const { _id: chatRoom, condo, user } = server.data.chatRooms[0]!;
  const notification = server.add('notifications', { type: 'CHAT-NEW-MESSAGE', condo, chatRoom, user });
  await app.open({ as: 'julia@lotmira.test' });
  await expect(page.getByRole('button', { name: /Encomendas/ })).toBeVisible();
  await tapPush(page, notification);
  await expect(page.getByRole('heading', { name: 'Unidade: 204C' })).toBeVisible();
  await expect.poll(() => notification.read).toBe(true);
  await expect.poll(server.chat.listeners).toHaveLength(1);

  // Taken out of the condominium, she is led away from every page of it.
  Object.assign(personOf(server, 'julia'), { condos: [], defaultCondo: null });
  await receivePush(page, {
    _id: 'n',
    type: 'USER-NEW-RESIDENCE-USER',
    condo,
  });
  await expect.poll(server.chat.listeners).toEqual([]);
});

test("the gate finds a unit by any text, and each unit's people load by themselves", async ({
  app,
  page,
  server,
}) => {
  unitNamed(server, '101A').identification = 'Loja (1)';
  server.fail({ method: 'GET', path: 'condos/:condo/residences', how: 'silent' });
  await app.open({ as: 'helena@lotmira.test', at });
  await page.getByRole('searchbox').fill('a (1');
  await expect(page.locator('item-row')).toHaveText(['Loja (1)']);
  await tap(page, 'Limpar busca');

  const people = page.locator('load-frame item-row');
  const asks = () => sent(server, 'GET', /residences\/\w+\/users$/).length;
  await tap(page, '102A');
  await expect(people).toHaveCount(3);
  await expectAccessible(page);
  await tap(page, '102A');
  server.fail({ path: /users$/, how: 'refuse' });
  await tap(page, '204A');
  await expect(page.getByText('Não foi possível obter os dados.')).toBeVisible();
  await tap(page, 'Tentar novamente');
  await expect(page.getByText('Nenhum condômino para essa unidade')).toBeVisible();
  await tap(page, '204A');
  server.fail({ path: /users$/, how: 'silent' });
  await tap(page, '103A');
  await expect.poll(asks).toBe(4);
  await tap(page, '103A');
  await tap(page, '102A');
  await expect(people).toHaveCount(3);
  expect(asks()).toBe(4);

  await people.first().click();
  await expect(page.getByText('Não há mensagens ainda')).toBeVisible();
});
