import type { Locator, Page, Route } from '@playwright/test';
import { type App, expect, type MockServer, test } from './app';
import {
  expectAccessible,
  field,
  hold,
  personOf,
  putAway,
  readAlert,
  receivePush,
  sent,
  tap,
  tapPush,
  title,
  unitNamed,
} from './steps';

const at = 'gate-chat-list';
const MESSAGES = 'condos/:condo/chats/:room/messages';
const box = (page: Page | Locator) => field(page, 'Digite uma mensagem...');
const texts = (page: Page | Locator) => page.locator('chat-bubble > :last-child > .text');
const bubble = (page: Page, text: string) =>
  page.locator('sliding-row').filter({ has: texts(page).filter({ hasText: text }) });
const readRequests = (server: MockServer) => sent(server, 'PUT', /read-all-messages$/).length;

async function send(page: Page, text: string) {
  await box(page).fill(text);
  await tap(page, 'Enviar');
  await expect(box(page)).toHaveValue('');
}

/** Stores a message of the gatekeeper in Júlia's room, without sending it over the socket. */
function addMessage(server: MockServer, messageBody: string, createdAt = new Date().toISOString()) {
  const { _id: chatRoom, condo } = server.data.chatRooms[0]!;
  const createdBy = personOf(server, 'severino')._id;
  return server.add('chatMessages', { condo, chatRoom, messageBody, readBy: [], createdBy, createdAt });
}

/** More than one page of them. */
function addTwentyMessages(server: MockServer) {
  for (let number = 1; number <= 20; number++)
    addMessage(server, `Mensagem ${number}.`, new Date(Date.now() - 60_000 + number).toISOString());
}

/** She has one unit, so its chat room opens at once. */
async function openAsJulia(app: App, server: MockServer) {
  const page = await app.open({ as: 'julia@lotmira.test', at });
  await expect(texts(page).last()).toBeVisible();
  await expect.poll(server.chat.listeners).toContain(personOf(server, 'julia')._id);
  return page;
}

test('a resident and the gate see the same messages, even if the socket was disconnected meanwhile', async ({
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

  await send(julia, 'Chegou algo para mim?');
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
  await send(gate, 'Sim, uma caixa.');
  await send(julia, 'Desço já.');
  // Without the socket, the sender still sees the message.
  await expect(texts(gate).last()).toHaveText('Sim, uma caixa.');
  await expect(texts(julia).last()).toHaveText('Desço já.');
  server.chat.restore();
  await expect.poll(server.chat.listeners, { timeout: 20_000 }).toHaveLength(2);
  await send(gate, 'Combinado.');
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

test('after the server has refused the connection, a tap reconnects and loads the missed messages', async ({
  app,
  server,
}) => {
  const page = await openAsJulia(app, server);
  server.chat.refuse();
  const bar = page.getByRole('button', { name: 'Clique aqui para reconectar.' });
  await expect(bar).toBeVisible();
  await expectAccessible(page);
  addMessage(server, 'Alô?');
  server.chat.restore();
  await bar.click();
  await expect(texts(page).last()).toHaveText('Alô?');
  await expect.poll(server.chat.listeners).toHaveLength(1);
  await expect(bar).toBeHidden();
});

test('no message is missed while the server checks the token of a new connection, however long that takes', async ({
  app,
  server,
}) => {
  const page = await openAsJulia(app, server);
  server.chat.cut();
  await expect.poll(server.chat.listeners).toEqual([]);
  server.chat.silence();
  await page.waitForEvent('websocket');
  for (let loads = 0; loads < 2; loads++) await page.waitForResponse(/messages\?/);
  addMessage(server, 'Alguém em casa?');
  await expect(texts(page).last()).toHaveText('Alguém em casa?');
});

test('messages are shown soon after one is sent, even if the connection has died unnoticed', async ({
  app,
  server,
}) => {
  const page = await openAsJulia(app, server);
  await send(page, 'Bom dia!');
  await expect(texts(page).last()).toHaveText('Bom dia!');
  server.chat.silence();
  await send(page, 'Chegou algo?');
  await expect(texts(page).last()).toHaveText('Chegou algo?');
  addMessage(server, 'Sim, uma caixa.');
  await expect(texts(page).last()).toHaveText('Sim, uma caixa.');
});

test('a message that the service takes after the timeout leaves the box', async ({ app, page, server }) => {
  await page.clock.install();
  await openAsJulia(app, server);
  const release = await hold(page, /new-message$/);
  await box(page).fill('Olá');
  const request = page.waitForRequest(/new-message$/);
  await tap(page, 'Enviar');
  await request;
  await page.clock.fastForward(10_000);
  expect(await readAlert(page)).toContain('Não foi possível enviar a mensagem');
  await expect(box(page)).toHaveValue('Olá');
  release();
  await expect(texts(page).last()).toHaveText('Olá');
  await expect(box(page)).toHaveValue('');
});

test('a message that arrives while the app is in the background is marked as read only afterwards', async ({
  app,
  server,
}) => {
  const page = await openAsJulia(app, server);
  await expect.poll(() => readRequests(server)).toBe(1);
  await putAway(page, true);
  const message = addMessage(server, 'Sua visita chegou.');
  server.chat.send({ event: 'newMessage', data: message });
  await expect(texts(page).last()).toHaveText('Sua visita chegou.');
  // The app would have marked it as read before this request.
  await tap(bubble(page, 'Sua visita'), 'Informações');
  await expect(page.getByText('Dados de envio')).toBeVisible();
  expect(message.readBy).toEqual([]);
  await putAway(page, false);
  await expect.poll(() => message.readBy).toEqual([personOf(server, 'julia')._id]);
});

test('a phone that wakes shows what it has missed, and only then marks it as read', async ({
  app,
  server,
}) => {
  addTwentyMessages(server);
  const page = await openAsJulia(app, server);
  const older = page.getByRole('button', { name: 'Mensagens mais antigas' });
  await expect(older).toBeVisible();
  await putAway(page, true);
  server.chat.silence();
  const message = addMessage(server, 'Sua visita chegou.');
  // The phone isn't online again at once.
  const repair = server.fail({ path: MESSAGES, how: 'lost', times: 9 });
  const attempt = () => page.waitForEvent('requestfailed', request => /messages\?/.test(request.url()));
  const first = attempt();
  await putAway(page, false);
  await first;
  await attempt();
  await expect(older).toBeVisible();
  await expect(page.getByText('Não foi possível obter os dados.')).toBeHidden();
  expect(message.readBy).toEqual([]);
  repair();
  await expect(texts(page).last()).toHaveText('Sua visita chegou.');
  await expect.poll(() => message.readBy).toEqual([personOf(server, 'julia')._id]);
});

test('a push shows its message before it is marked as read, even if the connection has died unnoticed', async ({
  app,
  server,
}) => {
  const page = await openAsJulia(app, server);
  server.chat.silence();
  const { _id: chatRoom, condo, user } = server.data.chatRooms[0]!;
  const release = await hold(page, /messages\?/);
  const message = addMessage(server, 'Sua visita chegou.');
  const before = readRequests(server);
  const request = page.waitForRequest(/messages\?/);
  await receivePush(page, server.add('notifications', { type: 'CHAT-NEW-MESSAGE', condo, chatRoom, user }));
  await request;
  expect(readRequests(server)).toBe(before);
  release();
  await expect(texts(page).last()).toHaveText('Sua visita chegou.');
  await expect.poll(() => message.readBy).toEqual([personOf(server, 'julia')._id]);
});

test('a push that comes in the same moment as the newest page still brings its message', async ({
  app,
  page,
  server,
}) => {
  await page.clock.install();
  await openAsJulia(app, server);
  // Past the loads that follow the opening.
  await page.clock.runFor(3000);
  server.chat.silence();
  const { _id: chatRoom, condo, user } = server.data.chatRooms[0]!;
  const notify = () => server.add('notifications', { type: 'CHAT-NEW-MESSAGE', condo, chatRoom, user });
  const pushWithReply = (data: object) => {
    const { text } = Response.prototype;
    Response.prototype.text = async function () {
      Response.prototype.text = text;
      const read = await this.text();
      dispatchEvent(new CustomEvent('lotmira:push', { detail: { data } }));
      return read;
    };
  };
  const answer = async (route: Route) => {
    const response = await route.fetch();
    addMessage(server, 'Sua visita chegou.');
    await page.evaluate(pushWithReply, notify());
    await route.fulfill({ response });
  };
  await page.route(/messages\?/, answer, { times: 1 });
  await receivePush(page, notify());
  await expect(texts(page).last()).toHaveText('Sua visita chegou.');
});

test('a missed message is loaded until that works, and nothing is marked as read before', async ({
  app,
  page,
  server,
}) => {
  await page.clock.install();
  await openAsJulia(app, server);
  const julia = personOf(server, 'julia')._id;
  server.chat.cut();
  await expect.poll(server.chat.listeners).toEqual([]);
  const missed = addMessage(server, 'Chegou uma caixa.');
  const repair = server.fail({ path: MESSAGES, how: 'lost', times: 99 });
  server.chat.restore();
  await expect.poll(server.chat.listeners).toEqual([julia]);
  const next = addMessage(server, 'E uma carta.');
  server.chat.send({ event: 'newMessage', data: next });
  await expect(texts(page).last()).toHaveText('E uma carta.');
  const attempt = page.waitForEvent('requestfailed', request => /messages\?/.test(request.url()));
  await page.clock.runFor(5000);
  await attempt;
  expect([missed.readBy, next.readBy]).toEqual([[], []]);
  repair();
  await page.clock.runFor(5000);
  await expect(texts(page).nth(-2)).toHaveText('Chegou uma caixa.');
  await expect.poll(() => [missed.readBy, next.readBy]).toEqual([[julia], [julia]]);
});

test('a room is marked as read with its first page, even if the next load never ends', async ({
  app,
  page,
  server,
}) => {
  const message = addMessage(server, 'Sua visita chegou.');
  server.fail({ path: MESSAGES, how: 'late', after: 1000 });
  server.fail({ path: MESSAGES, how: 'silent', times: 9 });
  await app.open({ as: 'julia@lotmira.test', at });
  await expect(texts(page).last()).toHaveText('Sua visita chegou.');
  await expect.poll(() => message.readBy).toEqual([personOf(server, 'julia')._id]);
});

test('without the socket, the end of a room is loaded again before it is marked as read', async ({
  app,
  server,
}) => {
  addTwentyMessages(server);
  const page = await openAsJulia(app, server);
  await tap(page, 'Mensagens mais antigas');
  await expect(texts(page)).toHaveCount(24);
  await texts(page).first().scrollIntoViewIfNeeded();
  await expect(texts(page).last()).not.toBeInViewport();
  server.chat.send({ event: 'newMessage', data: addMessage(server, 'Chegou uma caixa.') });
  const indicator = page.getByRole('button', { name: 'Novas mensagens: 1' });
  await expect(indicator).toBeVisible();
  server.chat.refuse();
  await expect(page.getByText('Clique aqui para reconectar.')).toBeVisible();
  const missed = addMessage(server, 'E uma carta.');
  const release = await hold(page, /messages\?/);
  const request = page.waitForRequest(/messages\?/);
  await indicator.click();
  await request;
  expect(missed.readBy).toEqual([]);
  release();
  await expect(texts(page).last()).toHaveText('E uma carta.');
  await expect.poll(() => missed.readBy).toEqual([personOf(server, 'julia')._id]);
});

test('messages stay unread if the resident leaves before they have come', async ({ app, page, server }) => {
  const release = await hold(page, /messages\?/);
  const request = page.waitForRequest(/messages\?/);
  await app.open({ as: 'julia@lotmira.test', at });
  await request;
  await expect.poll(server.chat.listeners).toHaveLength(1);
  // The first event asks for the newest messages once more.
  server.chat.send(null);
  await tap(page, 'Voltar');
  await expect(page.locator('gate-chat-room-page')).toHaveCount(0);
  release();
  await tap(page, 'Voltar');
  await page.getByRole('button', { name: /Avisos$/ }).click();
  await expect(page.locator('item-card').first()).toBeVisible();
  expect(readRequests(server)).toBe(0);
});

test('a tapped push opens its room over that of somebody else, but not a second time', async ({
  app,
  page,
  server,
}) => {
  const { _id: juliasRoom, condo } = server.data.chatRooms[0]!;
  const marcos = personOf(server, 'marcos');
  const residence = unitNamed(server, '102A')._id;
  const room = server.add('chatRooms', {
    condo,
    residence,
    user: marcos._id,
    type: 'GATE',
    identification: '',
  });
  await app.open({ as: 'severino@lotmira.test', at, animated: true });
  await page.getByRole('searchbox').fill('204c');
  await expect(page.locator('item-row')).toHaveCount(1);
  await tap(page, '204C');
  await tap(page, 'Júlia Ferraz');
  await expect(texts(page)).toHaveCount(4);

  const rooms = page.locator('gate-chat-room-page');
  const push = { type: 'CHAT-NEW-MESSAGE', condo };
  await tapPush(page, { ...push, chatRoom: juliasRoom });
  await tapPush(page, { ...push, chatRoom: room._id });
  await expect(title(page)).toContainText('Marcos');
  await tapPush(page, { ...push, chatRoom: { _id: room._id } });
  await box(rooms.last()).fill('Bom dia, Marcos!');
  await tap(rooms.last(), 'Enviar');
  await expect(texts(rooms.last())).toHaveText(['Bom dia, Marcos!']);
  await expect(rooms).toHaveCount(2);
  await tap(rooms.last(), 'Voltar');
  await expect(rooms).toHaveCount(1);
  await expect(title(page)).toContainText('Júlia Ferraz');
});

test('two pushes that are tapped at once open both rooms', async ({ app, page, server }) => {
  const { _id: chatRoom, condo } = server.data.chatRooms[0]!;
  const residence = unitNamed(server, '102A')._id;
  const user = personOf(server, 'marcos')._id;
  const room = server.add('chatRooms', { condo, residence, user, type: 'GATE', identification: '' });
  await app.open({ as: 'severino@lotmira.test', animated: true });
  await expect(page.getByRole('button', { name: /^Notificações/ })).toBeVisible();
  for (const _id of [chatRoom, room._id])
    await tapPush(page, { type: 'CHAT-NEW-MESSAGE', condo, chatRoom: _id });
  await expect(page.locator('gate-chat-room-page')).toHaveCount(2);
  await expect(title(page)).toContainText('Marcos');
});

test('the newest page is not loaded again and again while nothing happens in an open chat', async ({
  app,
  page,
  server,
}) => {
  await page.clock.install();
  await openAsJulia(app, server);
  await page.clock.runFor(20_000);
  // The details are loaded from the same address, after anything else.
  await tap(bubble(page, 'Obrigado'), 'Informações');
  await expect(page.getByText('Dados de envio')).toBeVisible();
  // Besides the details: at the opening, when connected, and once the server had time to check the token.
  expect(sent(server, 'GET', /messages$/).length).toBeLessThanOrEqual(1 + 3);
});

test('the bell counts no messages of a room that the resident has open, without a request for each', async ({
  app,
  page,
  server,
}) => {
  const { _id: chatRoom, condo, user } = server.data.chatRooms[0]!;
  server.data.notifications.length = 0;
  const notify = () => server.add('notifications', { type: 'CHAT-NEW-MESSAGE', condo, chatRoom, user });
  const first = notify();
  await app.open({ as: 'julia@lotmira.test' });
  const bell = page.getByRole('button', { name: /^Notificações/, includeHidden: true });
  await expect(bell).toHaveAccessibleName('Notificações, 1 não lidas');
  await tapPush(page, first);
  await expect(texts(page)).toHaveCount(4);
  await expect(bell).toHaveAttribute('aria-label', 'Notificações');
  const writes = () => sent(server, 'PUT', /notifications\/?$/).length;
  await expect.poll(writes).toBe(1);
  for (const text of ['Chegou uma caixa.', 'E uma carta.']) {
    server.chat.send({
      event: 'newMessage',
      data: { ...addMessage(server, text), chatRoom: { _id: chatRoom } },
    });
    const loaded = page.waitForResponse(/messages\?/);
    await receivePush(page, notify());
    await loaded;
    await expect(texts(page).last()).toHaveText(text);
  }
  expect(writes()).toBe(1);
  await tap(page, 'Voltar');
  await expect(bell).toHaveAccessibleName('Notificações');
  expect(writes()).toBe(1);
  await bell.click();
  await expect(page.locator('notifications-popover item-row').first()).toBeVisible();
  await expect(page.getByLabel('Não lido')).toHaveCount(0);
});

test('logging out disconnects a chat room that a push has opened meanwhile', async ({ app, server }) => {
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

test('nothing can be sent until the room has loaded, and a tap tries that again', async ({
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
  const retry = page.getByText('Clique aqui para tentar novamente.');
  await expect(retry).toBeVisible();
  // With a connection, the app would try again by itself.
  server.chat.refuse();
  await expect(page.getByText('Clique aqui para reconectar.')).toBeVisible();
  repair();
  await retry.click();
  await expect(texts(page)).toHaveCount(4);

  server.fail({ path: /new-message$/, how: 'refuse' });
  await tap(page, 'Enviar');
  expect(await readAlert(page)).toContain('Não foi possível enviar a mensagem');
  await expect(box(page)).toHaveValue('Olá');
});

test('older messages are loaded above without scrolling, and new ones are counted meanwhile', async ({
  app,
  server,
}) => {
  addTwentyMessages(server);
  const page = await openAsJulia(app, server);
  await expect(texts(page).last()).toBeInViewport();
  const older = page.getByRole('button', { name: 'Mensagens mais antigas' });
  // The first event reloads the newest page. Let that happen before the test goes on.
  const room = server.data.chatRooms[0]!;
  const helena = personOf(server, 'helena');
  const readEvent = { chatRoom: { _id: room._id }, readBy: { _id: helena._id } };
  server.chat.send({ event: 'readAllAgentMessages', data: readEvent });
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

  const before = readRequests(server);
  const message = {
    ...addMessage(server, 'Chegou!'),
    condo: undefined,
    chatRoom: { _id: server.data.chatRooms[0]!._id },
  };
  for (const payload of [
    null,
    'newMessage',
    { event: 'newMessage' },
    { event: 'newMessage', data: { ...message, _id: 'other', chatRoom: { _id: 'other' } } },
    { event: 'newMessage', data: message },
    { event: 'newMessage', data: message },
  ]) {
    server.chat.send(payload);
  }
  const indicator = page.getByRole('button', { name: 'Novas mensagens: 1' });
  await expect(indicator).toBeVisible();
  await expect(bubble(page, 'Mensagem 6.')).toBeInViewport();
  expect(readRequests(server)).toBe(before);
  await indicator.click();
  await expect(bubble(page, 'Chegou!')).toBeInViewport();
  await expect(indicator).toBeHidden();
  await expect(texts(page)).toHaveCount(25);
  await expect.poll(() => readRequests(server)).toBeGreaterThan(before);

  // The event lacked the condominium and the author's name, so they are loaded.
  await tap(bubble(page, 'Chegou!'), 'Informações');
  await expect(page.locator('chat-message-info-modal')).toContainText(/Dados de envio\s*Severino Lima/);
});

test('a tapped push opens its chat room and marks its notifications as read; losing the condominium disconnects', async ({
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

  // Removed from the condominium, she is taken away from its pages.
  Object.assign(personOf(server, 'julia'), { condos: [], defaultCondo: null });
  await receivePush(page, {
    _id: 'n',
    type: 'USER-NEW-RESIDENCE-USER',
    condo,
  });
  await expect.poll(server.chat.listeners).toEqual([]);
});

test('the gate searches for a unit, and its residents are loaded when it is opened', async ({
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
  const requestCount = () => sent(server, 'GET', /residences\/\w+\/users$/).length;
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
  await expect.poll(requestCount).toBe(4);
  await tap(page, '103A');
  await tap(page, '102A');
  await expect(people).toHaveCount(3);
  expect(requestCount()).toBe(4);

  await people.first().click();
  await expect(page.getByText('Não há mensagens ainda')).toBeVisible();
});
