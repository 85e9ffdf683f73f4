/*
 * Exercises the records that belong to a unit, such as vehicles, pets, dependents, emergency
 * contacts, documents and authorised visitors, both from a resident's own unit page and from the
 * lists that staff use. The usual path is to fill a form, have its first request refused or
 * delayed, send it again, and compare the rows on the page with `server.data` and the recorded
 * requests. Many tests are about timing: a reply that comes after the app gave up, or an upload
 * that outlives its page or overlaps a reload. In those, the request is held or delayed before the
 * action that sends it.
 */
import type { Locator, Page } from '@playwright/test';
import { addToUnit } from '../mock-server/people.ts';
import { type App, expect, type MockServer, type OpenOptions, test } from './app';
import {
  changes,
  expectAccessible,
  field,
  hold,
  personOf,
  readAlert,
  section,
  select,
  sent,
  tap,
  unitNamed,
} from './steps';

// Marcos lives in 502B with his mother Otília. Rogério is an administrator, Severino a gatekeeper.

const row = (on: Page | Locator, text: string) => on.locator('item-row').filter({ hasText: text });
/**
 * Doubles as the sign that saving has worked: the form stays open after a refusal and goes away
 * after a success.
 */
const openForm = (page: Page) => page.locator('household-form');

/**
 * Needed where the form can't tell the unit from the page it was opened on, as in the lists of a
 * whole condominium.
 */
async function pickUnit(page: Page, name: string) {
  await field(page, 'Residência:').click();
  await page.locator('residence-picker-modal').getByText(name).click();
  await tap(page, 'Selecionar');
}

/**
 * Gives the server's own record and not a copy, so changing it changes what the app will receive,
 * and it shows later edits.
 */
const motorcycle = ({ data }: MockServer) => data.vehicles.find(({ plate }) => plate === 'FZR4E21')!;

test('an administrator registers a vehicle of a brand that the app does not know', async ({
  app,
  server,
}) => {
  const { _id: residence } = unitNamed(server, '101A');
  const page = await app.open({ as: 'rogerio@lotmira.test', at: 'vehicles' });
  await tap(page, 'Adicionar veículo');
  const form = openForm(page);
  await tap(form, 'Adicionar');
  await expect(page.getByText('Preencha os campos obrigatórios.')).toBeVisible();
  // The words are cut at "obrigat" because the ending follows the gender of the field: obrigatória
  // for Marca, obrigatório for Placa.
  for (const problem of ['Marca é', 'Placa é', 'Chassi é', 'Modelo é', 'Residência é']) {
    await expect(form.getByText(`* ${problem} obrigat`)).toBeVisible();
  }

  await expectAccessible(page);
  await select(page, 'Marca', 'HONDA');
  // A bicycle needs no plate but still a brand, so a change of type has to validate the visible
  // messages anew.
  await select(page, 'Tipo', 'Bicicleta');
  await expect(form.getByText('* Marca é obrigatória')).toBeVisible();
  await expect(form.getByText('* Placa é obrigatório')).toBeHidden();
  await select(page, 'Tipo', 'Carro');
  await select(page, 'Marca', '+ OUTRA MARCA');
  // The spaces around the name are there to be trimmed: the request below carries "Tesla".
  await field(page, 'Digite a marca...').fill(' Tesla ');
  await tap(page, 'Salvar');
  await select(page, 'Cor:', '+ OUTRA COR');
  // Cancelling must leave the colour unset, which is why the expected body has no colour.
  await tap(page.getByRole('alertdialog', { name: 'Inserir cor diferente' }), 'Cancelar');
  // Typed key by key so that the field can react to each one: the letters become capitals and the
  // eighth character is dropped, leaving TES1A23.
  await field(form, 'Placa:').pressSequentially('tes1a23x');
  await expect(field(form, 'Placa:')).toHaveValue('TES1A23');
  await field(form, 'Modelo:').fill('Model y');
  await field(form, 'Vaga de garagem:').fill('g7');
  await pickUnit(page, '101A');

  server.fail({ method: 'POST', path: /vehicles$/, how: 'refuse' });
  await tap(form, 'Adicionar');
  await expect(page.getByText('Não foi possível cadastrar o veículo, tente novamente')).toBeVisible();
  await tap(form, 'Adicionar');
  await expect(page.getByText('Veículo cadastrado com sucesso.')).toBeVisible();
  await expect(page.locator('item-row').first()).toHaveText(/TES1A23 - Model y\s*Tesla\s*101A\s*G7/);
  // The empty chassis is accepted now that there is a plate, although both were reported as
  // missing at first. The parking spot typed as "g7" is sent in capitals.
  const body = {
    type: 'CAR',
    brand: 'Tesla',
    model: 'Model y',
    plate: 'TES1A23',
    chassis: '',
    parkingSpot: 'G7',
    residence,
  };
  // The refused attempt and the repeated one must send the same body, so a refusal may not alter
  // the form.
  expect(changes(server)).toEqual(Array(2).fill(['POST', `residences/${residence}/vehicles`, body]));

  await tap(page, 'Adicionar veículo');
  // The typed brand has become a choice, also for another type of vehicle. Selecting it is the
  // check, as it fails if the option isn't there.
  await select(page, 'Tipo', 'Caminhão');
  await select(page, 'Marca', 'Tesla');
});

test('cleared fields of a vehicle are cleared on the service, and a refused removal keeps the vehicle', async ({
  app,
  server,
}) => {
  const { voter: user, documents: pictures } = unitNamed(server, '502B');
  // Gives the vehicle an owner and pictures that can be cleared. The list is copied so that the
  // vehicle and the unit's documents don't share one array.
  const vehicle = Object.assign(motorcycle(server), { user, pictures: [...pictures], color: 'Furta-cor' });
  const page = await app.open({ as: 'rogerio@lotmira.test', at: 'vehicles' });
  await page.getByRole('searchbox', { name: 'Veículo' }).fill('fzr4');
  await expect(page.locator('item-row')).toHaveCount(1);
  await expect(row(page, 'FZR4E21')).toContainText('Condômino: Marcos Andrade');
  await row(page, 'FZR4E21').click();
  await tap(page, 'Editar veículo');
  const form = openForm(page);
  await tap(form, 'Limpar Condômino');
  await form.getByRole('button', { name: /^Remover/ }).click();
  await tap(form, 'Atualizar');
  await expect(page.getByText('Veículo atualizado com sucesso.')).toBeVisible();
  await expect(row(page, 'FZR4E21')).not.toContainText('Marcos');
  // The cleared owner and pictures have to be stored as empty, while the colour and brand, which
  // nobody touched, come through the edit unchanged.
  expect(vehicle).toMatchObject({ user: null, pictures: [], color: 'Furta-cor', brand: 'HONDA' });

  // Used twice with the same steps: the first removal is refused and must leave the row in place,
  // or the second call would find nothing to click.
  const remove = async () => {
    await row(page, 'FZR4E21').click();
    await tap(page, 'Remover veículo');
    expect(await readAlert(page, 'Sim')).toContain('Deseja remover este veículo?');
  };
  server.fail({ method: 'DELETE', path: /vehicles/, how: 'refuse' });
  await remove();
  expect(await readAlert(page)).toContain('Não foi possível remover este veículo');
  await remove();
  await expect(page.getByText('Veículo removido com sucesso')).toBeVisible();
  await expect(page.getByText('Nenhum veículo encontrado.')).toBeVisible();
});

/**
 * The options are spread last, so a test can turn on animations or open as somebody else without
 * losing the walk to the unit page.
 */
async function openHome(app: App, options?: OpenOptions) {
  const page = await app.open({ as: 'marcos@lotmira.test', ...options });
  await page.getByRole('button', { name: 'Minhas Unidades' }).click();
  return page;
}

/** Opens the form that authorises visitors for the open unit, chooses one in it, and returns the name. */
async function chooseVisitor(page: Page, server: MockServer) {
  // Two buttons share the name "Adicionar". The one in the unit's section opens the form, and the
  // one in the form's own list opens the contact picker.
  await tap(section(page, 'Pessoas autorizadas:'), 'Adicionar');
  await tap(section(page, 'Lista de pessoas'), 'Adicionar');
  const { firstName, lastName } = server.data.contacts[0]!;
  const name = `${firstName} ${lastName}`;
  await page.locator('contacts-picker-page').getByRole('searchbox').fill(name);
  await page.getByRole('checkbox', { name }).click();
  await tap(page, 'Selecionar');
  return name;
}

/** Opens the options of a row, and taps one. */
async function choose(page: Page, record: string, option: string) {
  // The button's name begins with the title of the record, so `record` has to be the start of that
  // title: "Bolota" on the unit page, but "Cão - Alf" in the list of a condominium.
  await row(page, record)
    .getByRole('button', { name: new RegExp(`^${record}`) })
    .click();
  await tap(page, option);
}

/** Sends the form twice: the first request is refused. */
async function saveAfterRefusal(
  page: Page,
  server: MockServer,
  button: string,
  refusal: string,
  success: string,
) {
  // A contact is saved by a PUT of the whole list even when it is new, and the refusal text tells
  // that case apart. "Adicionar" with "cadastrar o Pet" gives POST, "Adicionar" with "cadastrar o
  // contato" gives PUT, and "Atualizar" gives PUT.
  server.fail({
    method: button === 'Adicionar' && !/contato/.test(refusal) ? 'POST' : 'PUT',
    path: /^condos/,
    how: 'refuse',
  });
  await tap(openForm(page), button);
  await expect(page.getByText(refusal)).toBeVisible();
  await tap(openForm(page), button);
  await expect(page.getByText(success)).toBeVisible();
  await expect(openForm(page)).toBeHidden();
}

/**
 * Returns once the name is confirmed and doesn't wait for the upload, so a test can hold the
 * request and act in the meantime. The document is called what is typed in the dialog.
 */
async function addDocument(page: Page, name: string, source = 'Do arquivo') {
  await tap(section(page, 'Documentos:'), 'Adicionar');
  // The wait must exist before the tap that opens the file chooser, or the event could be missed.
  const chooser = page.waitForEvent('filechooser');
  await tap(page, source);
  await (
    await chooser
  ).setFiles({ name: `${name}.pdf`, mimeType: 'application/pdf', buffer: Buffer.from('%PDF') });
  await field(page, 'Digite aqui').fill(name);
  await readAlert(page, 'Confirmar');
}

async function switchTo(page: Page, unit: string) {
  await page.locator('residence-page ion-select').click();
  await page.getByRole('radio', { name: unit }).click();
}

test('a resident adds, changes and removes a pet', async ({ app, server }) => {
  const { _id: residence } = unitNamed(server, '502B');
  const page = await openHome(app);
  await tap(section(page, 'Pets:'), 'Adicionar');
  await expect(field(page, 'Nome:')).toBeVisible();
  // The form was opened from a unit, so it must not ask for one.
  await expect(field(page, 'Residência:')).toBeHidden();
  await field(page, 'Nome:').fill('Bolota');
  await field(page, 'Raça:').fill('Persa');
  await select(page, 'Espécie', 'Gato');
  // `force` skips the check that the text itself would receive the click, which fails when another
  // element lies over it.
  await openForm(page).getByText('Fêmea').click({ force: true });
  await saveAfterRefusal(
    page,
    server,
    'Adicionar',
    'Não foi possível cadastrar o Pet, tente novamente',
    'Pet cadastrado com sucesso.',
  );
  await expect(section(page, 'Pets:').locator('item-row').first()).toHaveText(
    /Bolota - Gato - Persa\s*Fêmea/,
  );

  await choose(page, 'Bolota', 'Editar Gato');
  await field(page, 'Raça:').clear();
  await tap(page, 'Atualizar');
  await expect(row(page, 'Bolota')).toHaveText(/Bolota - Gato\s*Fêmea/);
  const pet = { name: 'Bolota', specie: 'CAT', sex: 'FEMALE', residence };
  // The first change is the refused POST, which is cut off. The cleared breed must be sent as an
  // empty string, since leaving it out wouldn't tell the service to clear it.
  expect(changes(server).slice(1)).toEqual([
    ['POST', `residences/${residence}/pets`, { ...pet, breed: 'Persa' }],
    ['PUT', `residences/${residence}/pets/${server.data.pets.at(-1)!._id}`, { ...pet, breed: '' }],
  ]);

  // The service gives its own reason here, and the alert has to show that text.
  server.fail({ method: 'DELETE', path: /pets/, how: 'refuse', message: 'Este pet tem pendências.' });
  await choose(page, 'Bolota', 'Remover Gato');
  expect(await readAlert(page, 'Sim')).toContain('Você realmente deseja excluir este Gato da(o) unidade?');
  expect(await readAlert(page, 'OK')).toContain('Este pet tem pendências.');
  await choose(page, 'Bolota', 'Remover Gato');
  await tap(page, 'Sim');
  await expect(row(page, 'Bolota')).toBeHidden();
});

// Each entry has the section, the method that creates the record, and the step that fills the
// remaining required field. Inside this loop `choose` is that step and not the helper declared
// above.
for (const [kind, heading, method, choose] of [
  ['pet', 'Pets:', 'POST', (page: Page) => select(page, 'Espécie', 'Gato')],
  ['contact', 'Contatos de emergência:', 'PUT', (page: Page) => field(page, 'Telefone').fill('19988881234')],
] as const)
  test(`a ${kind} is listed even if the reply to its creation came too late`, async ({ app, server }) => {
    const page = await openHome(app);
    const list = section(page, heading);
    await tap(list, 'Adicionar');
    await field(page, 'Nome:').fill('Bolota');
    await choose(page);
    server.fail({ method, path: /^condos/, how: 'late', after: 60_000 });
    // The clock is replaced before the form is sent, so that the app's timeout for this request
    // runs on it and needs no real waiting.
    await page.clock.install();
    await tap(openForm(page), 'Adicionar');
    // The server must have carried out the change before time jumps ahead; otherwise the test
    // would show an ordinary failure and not a lost reply.
    await expect.poll(() => changes(server)).toHaveLength(1);
    await page.clock.fastForward(30_000);
    await expect(page.getByText(/^Não foi possível cadastrar/)).toBeVisible();
    await tap(openForm(page), 'Fechar');
    await expect(openForm(page)).toHaveCount(0);
    // The app reported a failure, yet the record exists. Closing the form must bring the list in
    // line with the service.
    await expect(list).toContainText('Bolota');
  });

test('a visitor is listed as authorised even if the reply came too late', async ({ app, server }) => {
  const page = await openHome(app);
  const list = section(page, 'Pessoas autorizadas:');
  const name = await chooseVisitor(page, server);
  // The liberation is stored at once and its reply comes after 60 seconds. The clock jumps 30, by
  // which time the app has given up.
  server.fail({ method: 'POST', path: /occurrences$/, how: 'late', after: 60_000 });
  await page.clock.install();
  await tap(page, 'Criar');
  await expect.poll(() => sent(server, 'POST', /occurrences$/)).toHaveLength(1);
  await page.clock.fastForward(30_000);
  expect(await readAlert(page)).toContain('Não foi possível criar esta liberação de acesso.');
  await tap(page, 'Voltar');
  await expect(list).toContainText(name);
});

// Two ways to make the page fetch its lists again: a successful creation on another page, and
// closing a form whose request was refused.
for (const [what, heading, change] of [
  [
    'a visitor was authorised',
    'Pessoas autorizadas:',
    async (page: Page, server: MockServer) => {
      await chooseVisitor(page, server);
      await tap(page, 'Criar');
    },
  ],
  [
    'a refused form was closed',
    'Pets:',
    async (page: Page, server: MockServer) => {
      await tap(section(page, 'Pets:'), 'Adicionar');
      await field(page, 'Nome:').fill('Bolota');
      await select(page, 'Espécie', 'Gato');
      server.fail({ method: 'POST', path: /pets$/, how: 'refuse' });
      await tap(openForm(page), 'Adicionar');
      await expect(page.getByText('Não foi possível cadastrar o Pet')).toBeVisible();
      await tap(openForm(page), 'Fechar');
    },
  ],
] as const)
  test(`the lists of a unit and their place on the screen stay after ${what}`, async ({ app, server }) => {
    const page = await openHome(app, { animated: true });
    const add = section(page, heading).getByRole('button', { name: 'Adicionar' });
    // A button that is gone gives NaN, which is close to no number, so its disappearance fails the
    // test as well.
    const place = async () => (await add.boundingBox())?.y ?? NaN;
    await expect(row(page, 'Wagner Brandão')).toBeVisible();
    await add.evaluate(button => button.scrollIntoView());
    const before = await place();
    // Holding the reload of the dependents leaves time to check that their old rows stay on the
    // screen until the new ones arrive.
    const release = await hold(page, /dependents\?/);
    const reload = page.waitForRequest(/dependents\?/);
    await change(page, server);
    // The response can't arrive before `release`, so its promise is kept here and awaited
    // afterwards; awaiting it now would block the test.
    const reply = (await reload).response();
    await expect(row(page, 'Otília')).toBeVisible();
    release();
    await (await reply)?.finished();
    // A precision of -1 allows a difference of less than 5 pixels.
    await expect.poll(place).toBeCloseTo(before, -1);
  });

test('a photo that is chosen after its form has closed is ignored', async ({ app, page, server }) => {
  // Gathers uncaught exceptions and console errors, because a late photo could fail without any
  // trace on the page.
  const errors: string[] = [];
  page.on('pageerror', error => errors.push(error.message));
  page.on('console', message => message.type() === 'error' && errors.push(message.text()));
  await app.open({ as: 'rogerio@lotmira.test', at: 'vehicles' });
  await tap(page, 'Adicionar veículo');
  await tap(page, 'Adicionar arquivo');
  const chooser = page.waitForEvent('filechooser');
  await tap(page, 'Do arquivo');
  await tap(openForm(page), 'Fechar');
  await expect(openForm(page)).toHaveCount(0);
  // The chooser belongs to the form that has just been closed. Its photo must not be uploaded, nor
  // disturb the form that is opened next.
  await (await chooser).setFiles('src/assets/img/no-image.png');
  await tap(page, 'Adicionar veículo');
  await expect(openForm(page)).toBeVisible();
  expect(errors).toEqual([]);
  expect(sent(server, 'POST', /upload/)).toEqual([]);
});

test('a resident adds a car, a gatekeeper finds it by its plate, and the resident removes it', async ({
  app,
  server,
  browser,
}) => {
  const page = await openHome(app);
  await tap(section(page, 'Veículos:'), 'Adicionar');
  await select(page, 'Marca', 'LAND ROVER');
  await field(page, 'Placa:').fill('lrv9z88');
  await field(page, 'Modelo:').fill('Defender');
  await select(page, 'Cor:', 'Preto');
  await field(page, 'Condômino').click();
  await page.getByRole('searchbox').fill('Marcos Andrade');
  await page.getByRole('radio', { name: 'Marcos Andrade' }).click();
  await tap(page, 'Selecionar');
  await tap(openForm(page), 'Adicionar');
  await expect(row(page, 'LRV9Z88')).toHaveText(
    /LAND ROVER - Defender - PRETO\s*Vaga de garagem: Não informado\s*Condômino: Marcos Andrade/,
  );

  // The first car's unit and user no longer exist. The second one is a visitor's, and isn't listed.
  const { condo } = unitNamed(server, '502B');
  server.add('vehicles', { condo, plate: 'LRV0000', residence: 'gone', user: 'gone' });
  server.add('vehicles', { condo, plate: 'LRV1111' });
  // `browser.newPage` comes with a context of its own, so the gatekeeper's session and the
  // resident's don't share storage.
  const gate = await app.open({ as: 'severino@lotmira.test', at: 'vehicles', on: await browser.newPage() });
  await gate.getByRole('searchbox').fill('lrv');
  // The list must match exactly: LRV0000 shows its plate and nothing else because its unit is
  // gone, and LRV1111 would be one row too many.
  await expect(gate.locator('item-row')).toHaveText([/LRV9Z88 - Defender.*502B/, 'LRV0000']);
  // For a gatekeeper the rows aren't buttons and nothing can be added; the list is there to be
  // read.
  await expect(gate.getByRole('button', { name: /LRV9Z88|Adicionar/ })).toHaveCount(0);
  await gate.close();

  await row(page, 'LRV9Z88').click();
  // In the unit's own section a car can be removed but not edited, so the sheet has just these two
  // entries.
  await expect(page.locator('ion-action-sheet').getByRole('button')).toHaveText([
    'Remover veículo',
    'Cancelar',
  ]);
  await tap(page, 'Remover veículo');
  await tap(page, 'Sim');
  await expect(row(page, 'LRV9Z88')).toBeHidden();
  expect(server.data.vehicles.some(({ plate }) => plate === 'LRV9Z88')).toBe(false);
});

test('the fields of a dependent are validated, also those that were empty before an edit', async ({
  app,
  server,
}) => {
  const page = await openHome(app);
  await tap(section(page, 'Dependentes:'), 'Adicionar');
  await field(page, 'Nome:').fill('Nina Andrade');
  // Nine digits are too few for an area code and a number. The eleven typed below are accepted.
  await field(page, 'Telefone').fill('199876543');
  await tap(openForm(page), 'Adicionar');
  await expect(page.getByText('* Telefone inválido')).toBeVisible();
  await field(page, 'Telefone').fill('19987654321');
  await page.getByText('Possui necessidades especiais?').click();
  await field(page, 'Quais as necessidades?').fill('Nenhuma');
  // Unticking the box must discard the details typed under it: the stored text is empty and not
  // "Nenhuma".
  await page.getByText('Possui necessidades especiais?').click();
  await saveAfterRefusal(
    page,
    server,
    'Adicionar',
    'Não foi possível cadastrar o dependente, tente novamente',
    'Dependente cadastrado com sucesso.',
  );
  await expect(row(page, 'Nina Andrade')).toContainText('Parentesco: Não informado - Idade: Não informado');
  await expect(row(page, 'Nina Andrade').getByRole('img', { name: 'Telefone' })).toBeVisible();
  const stored = server.data.dependents.at(-1)!;
  expect(stored).toMatchObject({ phone: '19987654321', specialNeedsDetails: '', picture: null });

  await choose(page, 'Nina Andrade', 'Editar dependente');
  // The last two digits of a CPF are check digits. For 529982247 they are 25, so 26 is refused.
  // The field was empty when the edit began, and it must be validated all the same.
  await field(page, 'CPF:').fill('52998224726');
  await tap(page, 'Atualizar');
  await expect(page.getByText('* CPF inválido')).toBeVisible();
  await field(page, 'CPF:').fill('52998224725');
  await tap(page, 'Atualizar');
  await expect(row(page, 'Nina Andrade')).toContainText('CPF: 529.982.247-25');

  await choose(page, 'Nina Andrade', 'Remover dependente');
  expect(await readAlert(page, 'Sim')).toContain('Você realmente deseja excluir este dependente da unidade?');
  await expect(row(page, 'Nina Andrade')).toBeHidden();
  // Compares by identity, so it is this very record that has to be gone.
  expect(server.data.dependents).not.toContain(stored);
});

test('masked data of a dependent is sent masked, and a revealed value never replaces a typed one', async ({
  app,
  server,
}) => {
  const stored = server.data.dependents.find(({ name }) => name === 'Otília Andrade')!;
  // The update changes `stored` itself, so the original values are copied first.
  const before = { ...stored };
  const page = await openHome(app);
  await expect(row(page, 'Otília')).toContainText('Idade: ** anos');
  await choose(page, 'Otília', 'Editar dependente');
  await expect(field(page, 'Nome:')).toHaveValue('Otília Andrade');
  await expectAccessible(page);
  await expect(field(page, 'Data de nascimento')).toHaveValue('**/**/****');
  await expect(field(page, 'CPF:')).not.toBeEditable();
  await tap(page, 'Editar CPF');
  await expect(field(page, 'CPF:')).toHaveValue(String(before['cpf']));
  // Keeps the real RG on its way while another one is typed. When the reply comes, it must not
  // overwrite what the user entered.
  const release = await hold(page, /lgpd\/rg/);
  await tap(page, 'Editar RG');
  await field(page, 'RG:').fill('99.888.777-X');
  release();
  // The label disappears once the reply has been dealt with. Saving earlier wouldn't show whether
  // the typed value withstands it.
  await expect(page.getByLabel('Buscando RG')).toBeHidden();
  await tap(page, 'Atualizar');
  await expect(page.getByText('Dependente atualizado com sucesso.')).toBeVisible();
  // The CPF was revealed and goes out in full, whereas the phone and the birth date weren't and go
  // out masked, the date with the year 3000. The spreads merely group the fields.
  expect(sent(server, 'PUT', /dependents/)).toEqual([
    {
      ...{ name: 'Otília Andrade', kinship: 'Mãe', cpf: before['cpf'], rg: '99.888.777-X' },
      ...{ phone: expect.stringMatching(/^\*+\d+$/), birthDate: '3000-01-01' },
      ...{ specialNeeds: true, specialNeedsDetails: 'Usa cadeira de rodas' },
      ...{ picture: before['picture'], residence: before['residence'] },
    },
  ]);
  // Masked values that come back must leave the real ones in place, so the RG is the one value of
  // these three that changes.
  expect(stored).toMatchObject({
    rg: '99.888.777-X',
    phone: before['phone'],
    birthDate: before['birthDate'],
  });
});

test('a masked value that cannot be fetched stays masked, and can be replaced', async ({ app, server }) => {
  // Two refusals: one for the CPF and one for the date of birth further down.
  server.fail({ path: /lgpd/, how: 'refuse', times: 2 });
  const page = await openHome(app);
  await choose(page, 'Otília', 'Editar dependente');
  await tap(page, 'Editar CPF');
  // After a failed reveal the unlock button goes away and the field opens with its stars, so the
  // user can still type a new value.
  await expect(page.locator('text-field', { hasText: 'CPF:' }).locator('unlock-button *')).toHaveCount(0);
  await expect(field(page, 'CPF:')).toBeEditable();
  await expect(field(page, 'CPF:')).toHaveValue(/^\*/);

  // A masked date of birth has the year 3000. The date picker must not start there.
  await tap(page, 'Editar data de nascimento');
  await field(page, 'Data de nascimento').click();
  await tap(page, 'Selecionar');
  // Confirming the picker without choosing gives the date it starts at, which has to be in a year
  // of the form 20xx.
  await expect(field(page, 'Data de nascimento')).toHaveValue(/^\d\d\/\d\d\/20\d\d$/);
});

test('emergency contacts are sent as a whole list, without duplicates', async ({ app, server }) => {
  const home = unitNamed(server, '502B');
  // Taken before the first save, because every later comparison needs Paula's entry as it was at
  // the start.
  const paula = home.emergencyContacts[0];
  const page = await openHome(app);
  await tap(section(page, 'Contatos de emergência:'), 'Adicionar');
  await tap(openForm(page), 'Adicionar');
  await expect(page.getByText('* Nome é obrigatório')).toBeVisible();
  await field(page, 'Nome:').fill('Dr. Rui');
  await field(page, 'Telefone').fill('1932145500');
  await saveAfterRefusal(
    page,
    server,
    'Adicionar',
    'Não foi possível cadastrar o contato, tente novamente',
    'Contato cadastrado com sucesso.',
  );
  // Saving adds punctuation to the number: 1932145500 becomes (19) 3214-5500. The relationship was
  // left empty and is sent as an empty string.
  const rui = { name: 'Dr. Rui', phone: '(19) 3214-5500', parentage: '' };
  expect(home.emergencyContacts).toEqual([paula, rui]);

  await choose(page, 'Paula', 'Editar contato de emergência');
  await field(page, 'Parentesco:').fill('Prima');
  await tap(page, 'Atualizar');
  await expect(row(page, 'Paula')).toContainText('Parentesco: Prima');
  // The edited contact keeps its place and the other one is sent along untouched; a list without
  // Rui would have removed him.
  expect(home.emergencyContacts).toEqual([{ ...paula, parentage: 'Prima' }, rui]);

  server.fail({ path: /emergency-contacts/, how: 'refuse' });
  await choose(page, 'Paula', 'Remover contato de emergência');
  expect(await readAlert(page, 'Sim')).toContain(
    'Deseja remover o Paula Andrade da lista de contato de emergência?',
  );
  await expect(page.getByText('Não foi possível remover o contato, tente novamente')).toBeVisible();
  await choose(page, 'Paula', 'Remover contato de emergência');
  await tap(page, 'Sim');
  await expect(row(page, 'Paula')).toBeHidden();
  expect(home.emergencyContacts).toEqual([rui]);
});

test('an emergency contact whose phone was stored without punctuation is found again, and sent only if changed', async ({
  app,
  server,
}) => {
  const home = unitNamed(server, '502B');
  // The phone is stored as bare digits, while the form writes it with punctuation. The app must
  // see both as the same contact, or an edit would add a second Paula.
  const paula = { name: 'Paula', phone: '19988881234', parentage: 'Irmã' };
  Object.assign(home, { emergencyContacts: [paula] });
  const page = await openHome(app);
  await choose(page, 'Paula', 'Editar contato de emergência');
  await tap(page, 'Atualizar');
  await expect(openForm(page)).toHaveCount(0);
  // The difference in punctuation alone isn't a change, so nothing is sent.
  expect(changes(server)).toEqual([]);
  await choose(page, 'Paula', 'Editar contato de emergência');
  await field(page, 'Parentesco:').fill('Prima');
  await tap(page, 'Atualizar');
  await expect(row(page, 'Paula')).toContainText('Prima');
  // Once something has really changed, the phone is sent in its punctuated form too.
  expect(home.emergencyContacts).toEqual([{ ...paula, phone: '(19) 98888-1234', parentage: 'Prima' }]);
});

test('a new emergency contact is corrected after a late reply, and listed once', async ({ app, server }) => {
  const home = unitNamed(server, '502B');
  const [paula] = home.emergencyContacts;
  const page = await openHome(app);
  await tap(section(page, 'Contatos de emergência:'), 'Adicionar');
  await field(page, 'Nome:').fill('Dr. Riu');
  await field(page, 'Telefone').fill('1932145500');
  server.fail({ method: 'PUT', path: /emergency-contacts/, how: 'late', after: 60_000 });
  await page.clock.install();
  await tap(openForm(page), 'Adicionar');
  // The misspelt contact is already stored at this point, although the app will soon report that
  // it couldn't be added.
  await expect.poll(() => home.emergencyContacts).toHaveLength(2);
  await page.clock.fastForward(30_000);
  await expect(page.getByText('Não foi possível cadastrar o contato, tente novamente')).toBeVisible();
  await field(page, 'Nome:').fill('Dr. Rui');
  await tap(openForm(page), 'Adicionar');
  await expect(row(page, 'Dr. Rui')).toBeVisible();
  // The second attempt has to replace "Dr. Riu", which the first one did store. Simply appending
  // would leave three contacts.
  expect(home.emergencyContacts).toEqual([
    paula,
    { name: 'Dr. Rui', phone: '(19) 3214-5500', parentage: '' },
  ]);
});

test('a document is listed even if its page was closed and opened again during the upload', async ({
  app,
  server,
}) => {
  const page = await openHome(app);
  // Keeps the upload running while the page is left and entered again.
  const release = await hold(page, /files\/upload/);
  await addDocument(page, 'Contrato');
  await expect(row(page, 'Contrato').getByLabel('Enviando')).toBeVisible();
  await tap(page, 'Voltar');
  await page
    .getByRole('button', { name: /Minhas Unidades/ })
    .first()
    .click();
  // The reopened page must know of an upload that it didn't start itself, so the pending state has
  // to outlive the page.
  await expect(row(page, 'Contrato').getByLabel('Enviando')).toBeVisible();
  release();
  await expect(page.getByRole('button', { name: 'Abrir Contrato' })).toBeVisible();
  // The name that was typed travels with the file as its tag.
  expect(server.data.files.at(-1)!.tags).toEqual(['Contrato']);
});

test('documents can be uploaded at the same time, each to the unit where its upload was started', async ({
  app,
  server,
}) => {
  const home = unitNamed(server, '502B');
  const other = unitNamed(server, '101A');
  // Marcos needs a second unit, because the switch between units is what could send an upload to
  // the wrong place.
  addToUnit(other, personOf(server, 'marcos'), 'users');
  const page = await openHome(app);
  const documents = section(page, 'Documentos:');
  await switchTo(page, '502B');
  const release = await hold(page, /files\/upload/);
  await addDocument(page, 'Contrato');
  await addDocument(page, 'Exame', 'Foto da câmera');
  // Exame is finished while Contrato is still held back, which is why it comes first in the list
  // and among the files below.
  await expect(documents.getByRole('button', { name: 'Abrir Exame' })).toBeVisible();
  await expect(row(page, 'Contrato').getByLabel('Enviando')).toBeVisible();

  await switchTo(page, '101A');
  await expect(documents).toHaveText(/não possui documentos$/);
  release();
  // One document from the start plus two uploads. Contrato finishes while 101A is open, yet it
  // must go to 502B, where it was started.
  await expect.poll(() => home.documents.length).toBe(3);
  expect(other.documents).toEqual([]);
  await switchTo(page, '502B');
  await expect(documents.locator('item-row')).toHaveText(['Vistoria da varanda', 'Exame', 'Contrato']);
  expect(server.data.files.slice(-2).map(({ tags, condo }) => [tags, condo])).toEqual([
    [['Exame'], undefined],
    [['Contrato'], home.condo],
  ]);

  await choose(page, 'Contrato', 'Baixar');
  expect(await readAlert(page, 'Agora não')).toContain('Download conclúido');
  await choose(page, 'Contrato', 'Remover documento');
  expect(await readAlert(page, 'Sim')).toContain('Remover documento Contrato');
  await expect(row(page, 'Contrato')).toBeHidden();

  // Refuses the step that attaches the file to the unit. The row of the pending document has to go
  // away again, with an alert.
  server.fail({ method: 'PUT', path: /documents$/, how: 'refuse' });
  await addDocument(page, 'Planta');
  expect(await readAlert(page)).toContain('Falha ao enviar arquivo, tente novamente.');
  await expect(documents.locator('item-row')).toHaveText(['Vistoria da varanda', 'Exame']);
});

test('a document stays listed if the unit is fetched again while it is uploaded', async ({ app, server }) => {
  const unit = unitNamed(server, '502B');
  const page = await app.open({ as: 'rogerio@lotmira.test', at: 'residences' });
  await page.getByRole('searchbox').fill('502B');
  await tap(page, '502B');
  const finishUpload = await hold(page, /files\/upload/);
  await addDocument(page, 'Contrato');
  // Removing the owner makes the page fetch the unit again. The reply takes 4 seconds, so the
  // upload ends while it is still on its way.
  server.fail({ method: 'GET', path: 'condos/:condo/residences/:residence', how: 'late', after: 4000 });
  await tap(section(page, 'Proprietário:'), 'Marcos Andrade');
  await tap(page, 'Excluir proprietário');
  await tap(page, 'Sim');
  // The removal has to be stored before the upload is let go, so that the two overlap in the
  // intended order.
  await expect.poll(() => unit.voter).toBe(null);
  finishUpload();
  // Hidden elements are included because the page may still lie behind the loading indicator. The
  // last check waits until that is gone, and so sees the list as the fetched unit left it.
  await expect(page.getByRole('button', { name: 'Abrir Contrato', includeHidden: true })).toBeVisible();
  await expect(page.locator('ion-loading')).toHaveCount(0);
  await expect(section(page, 'Documentos:')).toContainText('Contrato');
});

test('a pet is listed whose form was open while the upload of a document was refused', async ({
  app,
  server,
}) => {
  const page = await openHome(app, { animated: true });
  const finishUpload = await hold(page, /files\/upload/);
  await addDocument(page, 'Planta');
  await tap(section(page, 'Pets:'), 'Adicionar');
  await field(page, 'Nome:').fill('Bolota');
  await select(page, 'Espécie', 'Gato');
  server.fail({ method: 'PUT', path: /documents$/, how: 'refuse' });
  // Set up before the upload is released: the refusal makes the page load its lists again while
  // the form for the pet is open.
  const reloaded = page.waitForResponse(/pets\?/);
  finishUpload();
  expect(await readAlert(page)).toContain('Falha ao enviar arquivo, tente novamente.');
  // The pet is added after that reload, which shows that the open form still reports to the list
  // now on the screen.
  await reloaded;
  await tap(openForm(page), 'Adicionar');
  await expect(section(page, 'Pets:')).toContainText('Bolota');
});

test("a unit lists only its own visitors, and cancelling one visitor's access cancels the whole liberation", async ({
  app,
  server,
}) => {
  const home = unitNamed(server, '502B');
  const other = unitNamed(server, '101A');
  const marcos = personOf(server, 'marcos');
  addToUnit(other, marcos, 'users');
  // Creates one liberation with a new contact for each name, so several visitors can share a
  // single record.
  const liberate = ({ _id: residence, condo }: typeof home, ...names: string[]) =>
    server.add('occurrences', {
      ...{ condo, residence, createdBy: marcos._id, type: 'GATE', subType: 'ACCESS', description: 'Reforma' },
      ...{ startDate: '2030-03-01T12:00:00Z', endDate: '2030-03-09T12:00:00Z' },
      daysAllowed: [{ day: 'MONDAY', startTime: '08:00', endTime: '18:00' }],
      condoContacts: names.map(
        firstName => server.add('contacts', { condo, firstName, lastName: 'Pintor' })._id,
      ),
    });
  liberate(other, 'Zeca');
  const liberation = liberate(home, 'Tito', 'Nino');
  const page = await app.open({ as: 'marcos@lotmira.test' });
  // The page opens on 101A, whose visitors are held back. Their reply arrives after the switch to
  // 502B and must not end up in its list.
  const release = await hold(page, new RegExp(`occurrences.*residence=${other._id}`));
  await page.getByRole('button', { name: 'Minhas Unidades' }).click();
  await expect(section(page, 'Pessoas autorizadas:')).toContainText('Carregando dados...');
  await switchTo(page, '502B');
  await expect(row(page, 'Tito')).toHaveText(
    /Reforma\s*De: 01\/03\/30 até: 09\/03\/30\s*Dias e horários permitidos:\s*Seg 08:00 - 18:00/,
  );
  release();

  server.fail({ method: 'PUT', path: /occurrences/, how: 'refuse' });
  await choose(page, 'Nino', 'Cancelar liberação');
  expect(await readAlert(page, 'Sim')).toContain(
    'Você deseja cancelar a liberação de acesso de Nino Pintor?',
  );
  expect(await readAlert(page)).toContain('Não foi possível cancelar essa liberação. Tente novamente...');
  // The three visitors share the surname Pintor, so Zeca from the other unit would show up here.
  // It also shows that the refusal left both rows in place.
  await expect(row(page, 'Pintor')).toHaveText([/Tito/, /Nino/]);
  await choose(page, 'Nino', 'Cancelar liberação');
  await tap(page, 'Sim');
  // Tito goes as well, although Nino was the one chosen, because both belong to the same
  // liberation.
  await expect(row(page, 'Pintor')).toHaveCount(0);
  expect(liberation.status).toBe('CANCELED');
});

test('an administrator authorizes a visitor for the open unit, not for her own', async ({ app, server }) => {
  const unit = unitNamed(server, '101A');
  const page = await app.open({ as: 'helena@lotmira.test', at: 'residences' });
  await tap(page, '101A');
  const name = await chooseVisitor(page, server);
  await tap(page, 'Criar');
  await expect(section(page, 'Pessoas autorizadas:')).toContainText(name);
  // The request must name the unit on the screen. The list has one entry, so a second request
  // would fail the test too.
  expect(sent(server, 'POST', /occurrences$/)).toMatchObject([{ residence: unit._id }]);
});

test('an administrator finds a dependent, reveals the age, moves it to another unit and removes it', async ({
  app,
  server,
}) => {
  // In a business condominium with no label of its own for dependents, the app calls them
  // "funcionário", which the texts below rely on.
  Object.assign(server.data.condos[0]!, { type: 'BUSINESS', customLabels: { dependent: {} } });
  const stored = server.data.dependents.find(({ name }) => name === 'Otília Andrade')!;
  server.fail({ path: 'condos/:condo/dependents', how: 'refuse' });
  const page = await app.open({ as: 'rogerio@lotmira.test', at: 'dependents' });
  await expect(page.getByText('Não foi possível obter os dados dos funcionários')).toBeVisible();
  // Typed while the list has failed to load: the filter must apply once the retry succeeds, and
  // "otilia" must match Otília without the accent.
  await page.getByRole('searchbox').fill('otilia');
  await tap(page, 'Tentar novamente');
  await expect(page.locator('item-row')).toHaveText([/Otília Andrade/]);
  await choose(page, 'Otília', 'Ver detalhes do funcionário');
  await tap(page, 'Mostrar Idade');
  await expect(page.getByText('81 anos')).toBeVisible();
  // Revealing the age must leave the other masked values covered, each with its own button.
  await expect(page.getByRole('button', { name: /^Mostrar/ })).toHaveCount(3);
  await expectAccessible(page);

  await tap(page, 'Editar');
  await pickUnit(page, '101A');
  await tap(page, 'Atualizar');
  // The details page that was beneath the form has to show the new unit without being opened
  // again, and the list after it as well.
  await expect(page.locator('dependent-details-page')).toContainText('101A');
  expect(changes(server)).toMatchObject([
    ['PUT', `dependents/${stored._id}`, { residence: unitNamed(server, '101A')._id }],
  ]);
  await tap(page, 'Voltar');
  await expect(page.locator('item-row')).toHaveText([/Otília Andrade.*101A/]);

  await choose(page, 'Otília', 'Ver detalhes do funcionário');
  await tap(page, 'Remover');
  await tap(page, 'Sim');
  await expect(page.getByText('Funcionário removido com sucesso')).toBeVisible();
  await expect(page.getByText('Nenhum funcionário encontrado.')).toBeVisible();
});

test('a pet whose unit no longer exists is listed, and can be saved only with another unit', async ({
  app,
  server,
}) => {
  const { _id: residence, condo } = unitNamed(server, '101A');
  // No unit has this id, so the row has to cope with a reference that leads nowhere.
  const stray = server.add('pets', { condo, name: 'Alf', specie: 'DOG', residence: 'gone' });
  const page = await app.open({ as: 'rogerio@lotmira.test', at: 'pets' });
  await expect(row(page, 'Alf')).toContainText('Não informada');
  await choose(page, 'Cão - Alf', 'Editar Cão');
  // The unit that can't be found counts as missing, so the form must ask for one and not send the
  // old id back.
  await tap(page, 'Atualizar');
  await expect(page.getByText('* Residência é obrigatória')).toBeVisible();
  await pickUnit(page, '101A');
  await tap(page, 'Atualizar');
  await expect(row(page, 'Alf')).toContainText('101A');
  await choose(page, 'Cão - Alf', 'Remover Cão');
  await tap(page, 'Sim');
  await expect(page.getByText('Pet removido com sucesso')).toBeVisible();
  // The comparison is exact: there is one PUT, so the attempt without a unit sent nothing, and its
  // body has no breed because the pet had none.
  expect(changes(server)).toEqual([
    ['PUT', `pets/${stray._id}`, { name: 'Alf', specie: 'DOG', residence }],
    ['DELETE', `pets/${stray._id}`, undefined],
  ]);
});
