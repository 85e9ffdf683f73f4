import type { Page } from '@playwright/test';
import { type App, expect, type Service, test } from './app';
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
const readings = (service: Service) => sent(service, 'PUT', /read-all-messages$/).length;

async function say(page: Page, text: string) {
  await box(page).fill(text);
  await tap(page, 'Enviar');
  await expect(box(page)).toHaveValue('');
}

/** A message of the gatekeeper in Júlia's room, of which the socket knows nothing. */
function keep(service: Service, messageBody: string, createdAt = new Date().toISOString()) {
  const { _id: chatRoom, condo } = service.data.chatRooms[0]!;
  const createdBy = personOf(service, 'severino')._id;
  return service.add('chatMessages', { condo, chatRoom, messageBody, readBy: [], createdBy, createdAt });
}

/** She has one unit, and so is taken straight to its room. */
async function openAsJulia(app: App, service: Service) {
  const page = await app.open({ as: 'julia@lotmira.test', at });
  await expect(texts(page).last()).toBeVisible();
  await expect.poll(service.chat.listeners).toContain(personOf(service, 'julia')._id);
  return page;
}

test('a resident and the gate chat while the socket is cut and restored, and end with the same messages', async ({
  app,
  service,
  browser,
}) => {
  test.slow();
  const julia = await openAsJulia(app, service);
  await expect(julia.getByRole('heading', { name: 'Unidade: 204C' })).toBeVisible();
  const gate = await app.open({ as: 'severino@lotmira.test', at, on: await browser.newPage() });
  await gate.getByRole('searchbox').fill('204c');
  await expect(gate.locator('item-row')).toHaveCount(1);
  await tap(gate, '204C');
  await tap(gate, 'Júlia Ferraz');
  await expect(gate.getByRole('heading', { name: 'Júlia Ferraz Unidade: 204C' })).toBeVisible();
  await expect.poll(service.chat.listeners).toHaveLength(2);

  await say(julia, 'Chegou algo para mim?');
  await expect(bubble(julia, 'Chegou algo').getByRole('img', { name: 'Visualizada por 1' })).toBeVisible();
  await texts(gate).getByText('Chegou algo para mim?').click();
  await tap(gate, 'Responder à Júlia Ferraz');
  await box(gate).fill('Sim, uma cai');
  await expectAccessible(gate);
  service.fail({ path: /new-message$/, how: 'late', after: 300 });
  await gate.getByRole('button', { name: '👍' }).dblclick();
  await expect(bubble(julia, '👍')).toContainText(/Você.*Chegou algo para mim\?.*Severino Lima/s);
  await expect(julia.getByRole('log')).toHaveText('Severino Lima: 👍');
  await expect(gate.getByRole('log')).toHaveText('Júlia Ferraz: Chegou algo para mim?');
  await expect(box(gate)).toHaveValue('Sim, uma cai');

  service.chat.cut();
  await expect.poll(service.chat.listeners).toEqual([]);
  await say(gate, 'Sim, uma caixa.');
  await say(julia, 'Desço já.');
  // Without the socket, whoever writes sees it all the same.
  await expect(texts(gate).last()).toHaveText('Sim, uma caixa.');
  await expect(texts(julia).last()).toHaveText('Desço já.');
  service.chat.restore();
  await expect.poll(service.chat.listeners, { timeout: 20_000 }).toHaveLength(2);
  await say(gate, 'Combinado.');
  const all = service.data.chatMessages
    .filter(({ chatRoom }) => chatRoom === service.data.chatRooms[0]!._id)
    .map(({ messageBody }) => String(messageBody));
  expect(all).toHaveLength(9);
  for (const page of [julia, gate]) await expect(texts(page)).toHaveText(all);

  await tap(bubble(julia, 'Desço já.'), 'Informações');
  await expect(julia.locator('chat-message-info-modal')).toContainText(
    /Dados de envio\s*Você.*Visualizada por\s*Severino Lima/,
  );
  await expectAccessible(julia);
  expect(service.chat.listeners()).toHaveLength(2);
  await tap(julia, 'Fechar');
  await tap(julia, 'Voltar');
  await expect.poll(service.chat.listeners).toEqual([personOf(service, 'severino')._id]);
  await expect(julia.getByRole('button', { name: '204C' })).toBeVisible();
});

test('whoever was sent away reconnects by a tap, and misses nothing', async ({ app, service }) => {
  const page = await openAsJulia(app, service);
  service.chat.refuse();
  const bar = page.getByRole('button', { name: 'Clique aqui para reconectar.' });
  await expect(bar).toBeVisible();
  await expectAccessible(page);
  keep(service, 'Alô?');
  service.chat.restore();
  await bar.click();
  await expect(texts(page).last()).toHaveText('Alô?');
  await expect.poll(service.chat.listeners).toHaveLength(1);
  await expect(bar).toBeHidden();
});

test('a message is not missed while the server checks the token of a new connection', async ({
  app,
  service,
}) => {
  const page = await openAsJulia(app, service);
  service.chat.cut();
  await expect.poll(service.chat.listeners).toEqual([]);
  const newest = page.waitForResponse(/messages\?/);
  service.chat.restore();
  await newest;
  keep(service, 'Alguém em casa?');
  await expect(texts(page).last()).toHaveText('Alguém em casa?');
});

test('what comes while the app is put away is read only when it is back', async ({ app, service }) => {
  const page = await openAsJulia(app, service);
  await expect.poll(() => readings(service)).toBe(1);
  await putAway(page, true);
  const news = keep(service, 'Sua visita chegou.');
  service.chat.send({ event: 'newMessage', data: news });
  await expect(texts(page).last()).toHaveText('Sua visita chegou.');
  // A reading would have left before this request.
  await tap(bubble(page, 'Sua visita'), 'Informações');
  await expect(page.getByText('Dados de envio')).toBeVisible();
  expect(news.readBy).toEqual([]);
  await putAway(page, false);
  await expect.poll(() => news.readBy).toEqual([personOf(service, 'julia')._id]);
});

test('signing out closes a room that a push has opened meanwhile', async ({ app, service }) => {
  const { _id: chatRoom, condo, user } = service.data.chatRooms[0]!;
  const page = await app.open({ as: 'julia@lotmira.test' });
  await tap(page, 'Sair');
  await expect(page.getByText('Tem certeza que deseja sair?')).toBeVisible();
  await tapPush(page, service.add('notifications', { type: 'CHAT-NEW-MESSAGE', condo, chatRoom, user }));
  await expect.poll(service.chat.listeners).toHaveLength(1);
  await tap(page, 'Sim');
  await expect(page).toHaveURL(/login$/);
  await expect.poll(service.chat.listeners).toEqual([]);
});

test('a room that does not load sends nothing, and is tried again by a tap', async ({
  app,
  page,
  service,
}) => {
  const repair = service.fail({ path: /get-or-create/, how: 'refuse', times: 9 });
  await app.open({ as: 'julia@lotmira.test', at });
  await expect.poll(service.chat.listeners).toHaveLength(1);
  await box(page).fill('Olá');
  for (const name of ['Enviar', 'Obrigado'])
    await expect(page.getByRole('button', { name, exact: true })).toBeDisabled();
  await expect(page.getByText('Clique aqui para tentar novamente.')).toBeVisible();
  repair();
  await page.getByText('Clique aqui para tentar novamente.').click();
  await expect(texts(page)).toHaveCount(4);

  service.fail({ path: /new-message$/, how: 'refuse' });
  await tap(page, 'Enviar');
  expect(await readAlert(page)).toContain('Não foi possível enviar a mensagem');
  await expect(box(page)).toHaveValue('Olá');
});

test('older messages come on request and keep their place; what arrives meanwhile is counted', async ({
  app,
  service,
}) => {
  for (let number = 1; number <= 20; number++)
    keep(service, `Mensagem ${number}.`, new Date(Date.now() - 60_000 + number).toISOString());
  const page = await openAsJulia(app, service);
  await expect(texts(page).last()).toBeInViewport();
  const older = page.getByRole('button', { name: 'Mensagens mais antigas' });
  // With the first event that is heard the newest page comes once more, and not later.
  const [room, helena] = [service.data.chatRooms[0]!, personOf(service, 'helena')];
  const reading = { chatRoom: { _id: room._id }, readBy: { _id: helena._id } };
  service.chat.send({ event: 'readAllAgentMessages', data: reading });
  await expect(page.getByRole('img', { name: 'Visualizada por 1' }).last()).toBeVisible();
  await expect(older).toBeVisible();
  service.fail({ path: MESSAGES, how: 'refuse' });
  await older.click();
  await expect(page.getByText('Não foi possível obter os dados.')).toBeVisible();
  await expect(texts(page)).toHaveCount(15);
  await tap(page, 'Tentar novamente');
  await expect(texts(page)).toHaveCount(24);
  await expect(older).toBeHidden();
  await expect(bubble(page, 'Mensagem 6.')).toBeInViewport();

  const before = readings(service);
  const news = {
    ...keep(service, 'Chegou!'),
    condo: undefined,
    chatRoom: { _id: service.data.chatRooms[0]!._id },
  };
  for (const payload of [
    null,
    'newMessage',
    { event: 'newMessage' },
    { event: 'newMessage', data: { ...news, _id: 'other', chatRoom: { _id: 'other' } } },
    { event: 'newMessage', data: news },
    { event: 'newMessage', data: news },
  ]) {
    service.chat.send(payload);
  }
  const indicator = page.getByRole('button', { name: 'Novas mensagens: 1' });
  await expect(indicator).toBeVisible();
  await expect(bubble(page, 'Mensagem 6.')).toBeInViewport();
  expect(readings(service)).toBe(before);
  await indicator.click();
  await expect(bubble(page, 'Chegou!')).toBeInViewport();
  await expect(indicator).toBeHidden();
  await expect(texts(page)).toHaveCount(25);
  await expect.poll(() => readings(service)).toBeGreaterThan(before);

  // It came without its condominium and its author's name; the service knows both.
  await tap(bubble(page, 'Chegou!'), 'Informações');
  await expect(page.locator('chat-message-info-modal')).toContainText(/Dados de envio\s*Severino Lima/);
});

test('a tapped push opens its room and reads its notifications; losing the session closes the connection', async ({
  app,
  page,
  service,
}) => {
  const { _id: chatRoom, condo, user } = service.data.chatRooms[0]!;
  const notification = service.add('notifications', { type: 'CHAT-NEW-MESSAGE', condo, chatRoom, user });
  await app.open({ as: 'julia@lotmira.test' });
  await expect(page.getByRole('button', { name: /Encomendas/ })).toBeVisible();
  await tapPush(page, notification);
  await expect(page.getByRole('heading', { name: 'Unidade: 204C' })).toBeVisible();
  await expect.poll(() => notification.read).toBe(true);
  await expect.poll(service.chat.listeners).toHaveLength(1);

  // Taken out of the condominium, she is led away from every page of it.
  Object.assign(personOf(service, 'julia'), { condos: [], defaultCondo: null });
  await receivePush(page, {
    _id: 'n',
    type: 'USER-NEW-RESIDENCE-USER',
    condo,
  });
  await expect.poll(service.chat.listeners).toEqual([]);
});

test("the gate finds a unit by any text, and each unit's people load by themselves", async ({
  app,
  page,
  service,
}) => {
  unitNamed(service, '101A').identification = 'Loja (1)';
  service.fail({ method: 'GET', path: 'condos/:condo/residences', how: 'silent' });
  await app.open({ as: 'helena@lotmira.test', at });
  await page.getByRole('searchbox').fill('a (1');
  await expect(page.locator('item-row')).toHaveText(['Loja (1)']);
  await tap(page, 'Limpar busca');

  const people = page.locator('load-frame item-row');
  const asks = () => sent(service, 'GET', /residences\/\w+\/users$/).length;
  await tap(page, '102A');
  await expect(people).toHaveCount(3);
  await expectAccessible(page);
  await tap(page, '102A');
  service.fail({ path: /users$/, how: 'refuse' });
  await tap(page, '204A');
  await expect(page.getByText('Não foi possível obter os dados.')).toBeVisible();
  await tap(page, 'Tentar novamente');
  await expect(page.getByText('Nenhum condômino para essa unidade')).toBeVisible();
  await tap(page, '204A');
  service.fail({ path: /users$/, how: 'silent' });
  await tap(page, '103A');
  await expect.poll(asks).toBe(4);
  await tap(page, '103A');
  await tap(page, '102A');
  await expect(people).toHaveCount(3);
  expect(asks()).toBe(4);

  await people.first().click();
  await expect(page.getByText('Não há mensagens ainda')).toBeVisible();
});
