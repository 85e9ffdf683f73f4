/*
 * Drives the app in a browser against a mock server and checks who may open gates with virtual
 * keys, from where, and what happens when a step fails. Tests change the mock server's data or
 * queue a failure, act through the page, then compare the requests that the server recorded with
 * those expected. Distances come from moving the browser's geolocation relative to the seeded
 * gate, so the expected metres follow from the number given to the helper. Data is mostly changed
 * before the app opens, because the app's first load has to see it.
 */
import type { Page } from '@playwright/test';
import { gatePosition } from '../mock-server/seed/devices.ts';
import { type App, expect, type MockServer, test } from './app';
import {
  changes,
  expectAccessible,
  field,
  longPress,
  readAlert,
  select,
  sent,
  tap,
  unitNamed,
} from './steps';

/**
 * Serves both to pick recorded requests and to intercept live ones. It has no anchors, so it
 * matches a bare path as well as a full URL.
 */
const TRIGGER = /virtual-keys\/.*\/trigger/;
const HINT = 'Pressione e segure o local que deseja abrir';
const OPEN = 'Aperte e segure para abrir';

const open = (app: App, who: string) => app.open({ as: `${who}@lotmira.test`, at: 'virtual-key-list' });
/**
 * Returns the server's own object, not a copy, so assigning to it changes what the app is served.
 * The name must exist at the time of the call: after a rename, the old name finds nothing.
 */
const keyNamed = ({ data }: MockServer, name: string) => data.virtualKeys.find(key => key['name'] === name)!;
const commands = (server: MockServer) => sent(server, 'PUT', TRIGGER);

const press = (page: Page, name: string) => longPress(page.getByRole('button', { name, exact: true }));

/** Puts the phone the given distance south of the gate. */
async function standAt(page: Page, metres: number) {
  // Turns metres into degrees of latitude, about 111,195 metres to a degree: 2000 metres become
  // about 0.018 degrees. Moving along the meridian leaves the longitude alone, which would need a
  // factor that depends on the latitude.
  const position = { ...gatePosition, latitude: gatePosition.latitude - metres / 111_195 };
  // Granting the permission is part of the move, so a test about a missing permission must act
  // before it calls this or clear the permission afterwards.
  await page.context().grantPermissions(['geolocation']);
  await page.context().setGeolocation(position);
  return position;
}

test('a resident opens a gate with a long press, but not from two kilometres away', async ({
  app,
  server,
}) => {
  const page = await app.open({ as: 'julia@lotmira.test' });
  await tap(page, 'Chave virtual');
  await tap(page, 'Portão social');
  await expect(page.getByText('Pressione e segure para abrir')).toBeVisible();
  await expect(page.getByRole('button', { name: 'Criar chave' })).toBeHidden();
  await press(page, 'Portão social');
  await expect(page.getByText('Comando enviado com sucesso')).toBeVisible();
  expect(commands(server)).toEqual([{}]);

  await standAt(page, 2000);
  await press(page, 'Bicicletário');
  expect(await readAlert(page)).toMatch(
    /Distância de acionamento\s+Distancia máxima: 100 metros\nDistância atual: 2Km/,
  );
  // 95 metres is just inside the limit of 100. The list expected next holds the first gate's empty
  // body and this position, which also proves that the press from 2000 metres sent nothing.
  const near = await standAt(page, 95);
  await press(page, 'Bicicletário');
  await expect.poll(() => commands(server)).toEqual([{}, near]);

  server.fail({ path: TRIGGER, how: 'lost', times: 9 });
  await press(page, 'Bicicletário');
  expect(await readAlert(page)).toMatch(
    /^Erro\s+Não foi possível enviar o comando para Bicicletário, .* pelo condomínio/,
  );
  await expect(page.getByText(HINT)).toBeVisible();
});

test('Enter and Space open a gate only when held, and do not choose from the menu that this opens', async ({
  app,
  server,
}) => {
  const page = await open(app, 'helena');
  const gate = page.getByRole('button', { name: 'Portão social' });
  const menu = page.locator('ion-action-sheet');
  for (const key of ['Enter', 'Space']) {
    // This sends key down and key up at once, which is too short to count as holding, so the hint
    // appears instead of the menu.
    await gate.press(key);
    await expect(page.getByText('Pressione e segure para abrir')).toBeVisible();
    await expect(menu).toHaveCount(0);
    // The key stays down until after the menu has opened, as it would under a real finger.
    await page.keyboard.down(key);
    await expect(menu.getByRole('button', { name: 'Acionar' })).toBeVisible();
    // A held key sends repeated events to the element that has the focus.
    await menu.getByRole('button', { name: 'Acionar' }).focus();
    // A second down without an up in between is delivered as an auto-repeat. Enter activates a
    // focused button on key down and Space on key up, so both events are needed to show that
    // neither chooses "Acionar".
    await page.keyboard.down(key);
    await page.keyboard.up(key);
    await expect(menu).toBeVisible();
    expect(commands(server)).toEqual([]);
    await tap(menu, 'Cancelar');
    await expect(menu).toHaveCount(0);
    // The hint must be gone before the next round, or the check for Space would pass on the hint
    // left by Enter.
    await expect(page.getByText('Pressione e segure para abrir')).toHaveCount(0);
  }
});

test('a position that is stored as text is measured, and a key without its position opens nothing', async ({
  app,
  page,
  server,
}) => {
  // Coordinates and limit are text here. Calculating with them must still give 640 metres, which
  // is over the limit of 100.
  Object.assign(keyNamed(server, 'Bicicletário'), {
    latitude: '-22.8934',
    longitude: '-47.0511',
    maxDistance: '100',
  });
  // The key demands a distance check but has no coordinates to measure from. The app has to
  // refuse, not treat the unknown distance as close enough.
  Object.assign(keyNamed(server, 'Portão social'), { geoLocation: true, maxDistance: 100 });
  await standAt(page, 640);
  await open(app, 'julia');
  await press(page, 'Bicicletário');
  expect(await readAlert(page)).toContain('Distância atual: 640 metros');
  await press(page, 'Portão social');
  expect(await readAlert(page)).toContain('Não foi possível medir a distância');
  expect(commands(server)).toEqual([]);
});

test('the app explains first why it needs the position, and sends no command without one', async ({
  app,
  page,
  server,
}) => {
  await open(app, 'julia');
  const explanation = page.getByRole('alertdialog', { name: 'Chave com geolocalização' });
  await press(page, 'Bicicletário');
  await expect(explanation).toBeVisible();
  await expect(page.getByText(HINT)).toBeHidden();
  // Position and permission are available before the explanation is dismissed, so a command would
  // be possible. The empty list below therefore shows that going back doesn't count as consent.
  const position = await standAt(page, 0);
  await page.goBack();
  await expect(page.getByText(HINT)).toBeVisible();
  expect(commands(server)).toEqual([]);

  await page.context().clearPermissions();
  await press(page, 'Bicicletário');
  await tap(explanation, 'Ok');
  await expect(explanation).toBeHidden();
  expect(await readAlert(page)).toContain('Localização não autorizada');

  await press(page, 'Bicicletário');
  await expect(explanation).toBeVisible();
  // The permission is granted while the explanation is still open, so "Ok" finds it in place. The
  // single command expected next also proves that the two earlier attempts sent none.
  await standAt(page, 0);
  await tap(explanation, 'Ok');
  await expect.poll(() => commands(server)).toEqual([position]);

  // Makes the position unavailable while the permission stays granted, which leads to a different
  // message from the one for a refused permission.
  await page.context().setGeolocation(null);
  await press(page, 'Bicicletário');
  await expect(page.getByText('Não foi possivel obter sua localização atual')).toBeVisible();
});

test('the page of a key with a camera shows the result, and a failure is told even after it was closed', async ({
  app,
  page,
  server,
}) => {
  // With a limit of 50 metres, standing at 10 opens the gate and standing at 60 doesn't.
  Object.assign(keyNamed(server, 'Portão da garagem'), {
    geoLocation: true,
    maxDistance: 50,
    ...gatePosition,
  });
  await standAt(page, 10);
  await open(app, 'julia');
  await press(page, 'Portão da garagem');
  const state = page.locator('virtual-key-page status-chip');
  // Limited to the key's page, because alerts use similar words and would otherwise match too.
  const problem = page.locator('virtual-key-page').getByText('Não foi possível enviar o comando para');
  await expect(page.getByRole('img', { name: 'Garagem' })).toBeVisible();
  await expect(state).toHaveText('Fechada');
  await expect(page.getByRole('button', { name: 'Opções' })).toBeHidden();
  await press(page, OPEN);
  await expect(state).toHaveText('Aberta');

  server.fail({ path: TRIGGER, how: 'refuse' });
  await press(page, OPEN);
  expect(await readAlert(page)).toMatch(/^Não foi possível enviar o comando\n/);
  await expect(state).toHaveText('Fechada');
  await expect(problem).toBeVisible();
  await expectAccessible(page);
  // Being out of range must also clear the problem left by the refused command, so that the page
  // doesn't show an outdated failure.
  await standAt(page, 60);
  await press(page, OPEN);
  expect(await readAlert(page)).toContain('Distância atual: 60 metros');
  await expect(problem).toBeHidden();

  await standAt(page, 10);
  // Holds the request open until the test lets it fail, which gives time to close the page while
  // the command is still pending.
  const late = Promise.withResolvers<void>();
  await page.route(TRIGGER, route => late.promise.then(() => route.abort()));
  await press(page, OPEN);
  await expect(state).toHaveText('Abrindo...');
  await tap(page, 'Fechar');
  // No camera connections means that the page has really shut down. Releasing the failure earlier
  // could show the alert while the page was still open.
  await expect.poll(() => server.cameras.connections).toBe(0);
  late.resolve();
  expect(await readAlert(page)).toContain('comando para Portão da garagem');
});

test('an administrator creates a key with a position and a camera, and opens the gate with it', async ({
  app,
  page,
  server,
}) => {
  const position = await standAt(page, 20);
  await open(app, 'rogerio');
  server.fail({ path: 'condos/:condo/actuators', how: 'refuse' });
  await tap(page, 'Criar chave');
  await tap(page, 'Tentar novamente');
  await page.getByRole('switch').click();
  // Latitudes end at -90, so this value is filled in but not usable, and the form answers as it
  // does for a missing one.
  await field(page, 'Latitude').fill('-91,5');
  await tap(page, 'Criar');
  for (const words of [
    'Preencha todos os campos',
    'Nome é obrigatório',
    'Acionamento é obrigatório',
    'Distância maxíma é obrigatória',
    'Latitude é obrigatória',
    'Longitude é obrigatória',
  ]) {
    await expect(page.getByText(words)).toBeVisible();
  }

  await field(page, 'Nome').fill('Motos');
  await select(page, 'Acionamento', 'Relé 2 - Portão da garagem');
  await select(page, 'Câmera associada', 'Portaria');
  await field(page, 'Distância máxima para acionamento (em metros)').fill('30');
  await tap(page, 'Registrar posição atual');
  // Waits until the position has reached the form; submitting sooner could send the key without
  // it.
  await expect(field(page, 'Longitude')).toHaveValue('-47.0511');
  await page.getByRole('radio', { name: 'Moto' }).click();
  await expectAccessible(page);
  server.fail({ method: 'POST', path: 'condos/:condo/virtual-keys', how: 'refuse' });
  await tap(page, 'Criar');
  expect(await readAlert(page)).toContain('Não foi possível executar sua solicitação');
  await tap(page, 'Criar');
  await expect(page.getByText('Chave registrada com sucesso')).toBeVisible();
  const { actuators, cameras } = server.data;
  // The refused attempt is recorded too, so index 1 is the one that succeeded. The limit typed as
  // "30" must arrive as a number.
  expect(sent(server, 'POST', /virtual-keys$/)[1]).toEqual({
    name: 'Motos',
    actuator: actuators[1]!._id,
    camera: cameras[0]!._id,
    icon: 'motorcycle',
    geoLocation: true,
    maxDistance: 30,
    ...position,
  });

  await press(page, 'Motos');
  await expect(page.locator('camera-frame canvas')).toHaveAttribute('width', '640');
  await press(page, OPEN);
  await expect.poll(() => keyNamed(server, 'Motos')['triggeredAt']).toBeTruthy();
});

test('a manager edits and deletes keys, from the list and from their pages', async ({ app, server }) => {
  // Looked up before the renames, since the identifiers are needed later when the old names no
  // longer exist.
  const [social, garage] = ['Portão social', 'Portão da garagem'].map(name => keyNamed(server, name));
  const page = await open(app, 'helena');
  const tiles = page.locator('button[hold]');
  const rename = async (name: string) => {
    await field(page, 'Nome').fill(name);
    await tap(page, 'Salvar');
  };
  await press(page, 'Portão social');
  // Somebody else sets the position meanwhile. This form doesn't show it, and so must not overwrite it.
  Object.assign(social!, { latitude: -22.9, longitude: -47.1 });
  await tap(page, 'Editar');
  await rename('Social');
  await press(page, 'Portão da garagem');
  await tap(page, 'Opções');
  await tap(page, 'Editar chave virtual');
  await rename('Carros');
  await expect(tiles).toHaveText(['Social', 'Carros', 'Bicicletário', 'Entrada de serviço']);
  // The number of changes must match exactly, while members not named in the bodies are ignored.
  // The latitude of -22.9 is the one set after the list was loaded.
  expect(changes(server)).toMatchObject([
    [
      'PUT',
      `virtual-keys/${social!._id}`,
      { name: 'Social', camera: null, geoLocation: false, maxDistance: '', latitude: -22.9 },
    ],
    ['PUT', `virtual-keys/${garage!._id}`, { name: 'Carros', camera: garage!['camera'] }],
  ]);

  await press(page, 'Carros');
  await tap(page, 'Opções');
  await tap(page, 'Remover chave virtual');
  await expect(tiles).toHaveText(['Social', 'Bicicletário', 'Entrada de serviço']);
  const remove = async () => {
    await press(page, 'Social');
    await tap(page, 'Apagar');
    expect(await readAlert(page, 'Sim')).toContain('Você realmente deseja excluir a chave Social');
  };
  server.fail({ method: 'DELETE', path: /virtual-keys/, how: 'refuse' });
  await remove();
  await expect(page.getByText('Não foi possivel remover a chave')).toBeVisible();
  await remove();
  await expect(tiles).toHaveText(['Bicicletário', 'Entrada de serviço']);
});

test('a failed load of the keys can be retried, and an empty list says so', async ({ app, server }) => {
  // The answer is valid JSON but not a list, so the app has to check its shape and not just that
  // it parses.
  server.fail({ path: 'condos/:condo/virtual-keys', how: 'malformed', body: '{}' });
  // Empties the server's array in place, so the retry gets a genuine empty list.
  server.data.virtualKeys.length = 0;
  const page = await open(app, 'julia');
  await expect(page.getByText('Não foi possível buscar as chaves')).toBeVisible();
  await tap(page, 'Tentar novamente');
  await expect(page.getByText('Nenhuma chave encontrada.')).toBeVisible();
});

for (const [who, at, isOpen] of [
  ['julia', 'virtual-key-list', false],
  ['julia', 'virtual-key', false],
  ['marcos', 'create-virtual-key', false],
  ['helena', 'virtual-key-list', true],
  ['severino', 'virtual-key-list', true],
] as const) {
  test(`when units may not use virtual keys, ${who} ${isOpen ? 'can' : 'cannot'} open ${at}`, async ({
    app,
    server,
  }) => {
    for (const unit of ['204C', '302A']) unitNamed(server, unit).params['residentCanUseVirtualKey'] = false;
    const page = await app.open({ as: `${who}@lotmira.test`, at });
    // Wait for the start to finish first: the address requested could match before a redirect has
    // happened, and a wrongly blocked user would pass.
    await expect(page.locator('#splash')).toBeHidden();
    // The end anchor matters because "virtual-key" is also the beginning of "virtual-key-list".
    await expect(page).toHaveURL(new RegExp(`#/${isOpen ? at : 'dashboard'}$`));
  });
}
