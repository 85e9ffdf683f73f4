import type { Page } from '@playwright/test';
import { readFile } from 'node:fs/promises';
import { expect, type MockServer, test } from './app';
import {
  attach,
  expectAccessible,
  field,
  hold,
  readAlert,
  row,
  select,
  sent,
  takeOption,
  tap,
} from './steps';

const FOLDER = 'condos/:condo/folders/:folder';
const names = (page: Page) => page.locator('documents-page item-row .heading');
const openFolder = (page: Page) => page.locator('folder-bar h2');
const search = (page: Page) => page.getByRole('searchbox');
const fileNamed = ({ data }: MockServer, name: string) => data.files.find(file => file.name === name)!;

const choose = (page: Page, name: string, option: string) => takeOption(row(page, name), option);

const upload = (page: Page, name: string) =>
  attach(
    page,
    { name, mimeType: 'application/pdf', buffer: Buffer.from('%PDF orçamento') },
    'Novo arquivo',
    'Criar',
  );

async function rename(page: Page, name: string) {
  await field(page, 'Nome do arquivo').fill(name);
  await tap(page, 'Ok');
}

test('a file is uploaded into a new folder, moved, renamed, and opened by a resident', async ({
  app,
  server,
  browser,
}) => {
  const page = await app.open({ as: 'rogerio@lotmira.test', at: 'documents' });
  await tap(page, 'Atas');
  await tap(page, 'Criar');
  await tap(page, 'Nova pasta');
  await tap(page, 'Salvar');
  await expect(page.getByText('* Nome é obrigatório')).toBeVisible();
  await field(page, 'Nome').fill('Obras');
  await tap(page, 'Verde');
  await expectAccessible(page);
  await tap(page, 'Salvar');
  await tap(page, 'Obras');
  await expect(page.getByText('Toque no botão + para adicionar um arquivo.')).toBeVisible();
  const condo = server.data.condos[0]!._id;
  const minutes = server.data.folders[0]!._id;
  expect(sent(server, 'POST', /folders$/)).toEqual([
    { name: 'Obras', canAccess: ['USER'], color: '#28a745', parent: { condo }, parentFolder: minutes },
  ]);

  server.fail({ path: /upload$/, how: 'refuse' });
  await upload(page, 'scan.pdf');
  expect(await readAlert(page)).toContain('Não foi efetuar o upload');
  // The service has stored the file already when the upload is cancelled, so it must be listed.
  server.fail({ path: /upload$/, how: 'late', after: 60_000 });
  await upload(page, 'engano.pdf');
  await expect(page.getByText('Fazendo o upload... 100%')).toBeVisible();
  const aborted = page.waitForEvent('requestfailed', request => request.url().endsWith('/upload'));
  await tap(page.locator('ion-toast'), 'Cancelar');
  await aborted;
  await expect(page.locator('ion-toast, ion-alert')).toHaveCount(0);
  await expect(names(page)).toHaveText(['engano.pdf']);
  await choose(page, 'engano.pdf', 'Apagar');
  await readAlert(page, 'Apagar');
  await expect(names(page)).toHaveCount(0);
  await upload(page, 'scan.pdf');
  await expect(names(page)).toHaveText(['scan.pdf']);
  await choose(page, 'scan.pdf', 'Mover para...');
  await tap(page.locator('ion-action-sheet'), 'Atas');
  await expect(page.getByText('Esta pasta está vazia')).toBeVisible();
  await tap(page, 'Pasta anterior');
  await choose(page, 'scan.pdf', 'Renomear');
  await rename(page, '');
  await expect(page.getByText('O arquivo precisa ter um nome.')).toBeVisible();
  await tap(page.getByRole('alertdialog', { name: 'Operação cancelada' }), 'Ok');
  await choose(page, 'scan.pdf', 'Renomear');
  await rename(page, '../<b>Orçamento');
  await expect(names(page).last()).toHaveText('../<b>Orçamento');

  const home = await app.open({ as: 'julia@lotmira.test', on: await browser.newPage() });
  await tap(home, 'Documentos');
  await expect(names(home)).toHaveText(['Atas', 'Regulamentos']);
  await expect(home.getByRole('button', { name: 'Criar', exact: true })).toBeHidden();
  await tap(home, 'Atas');
  await tap(row(home, 'Orçamento'), 'Opções');
  await expect(home.locator('ion-action-sheet button')).toHaveText([
    'Fazer download',
    'Informações',
    'Cancelar',
  ]);
  await tap(home, 'Fazer download');
  expect(await readAlert(home, 'Baixar')).toContain('Deseja baixar o arquivo "../<b>Orçamento"?');
  const download = home.waitForEvent('download');
  await tap(home, 'Abrir');
  expect((await download).suggestedFilename()).toMatch(/^.b.Orçamento\.pdf$/);
  expect(await readFile(await (await download).path(), 'utf8')).toBe('%PDF orçamento');
  await home.close();
});

test('a search applies to its folder only, and the chosen order to all folders', async ({
  app,
  server,
  page,
}) => {
  await page.clock.install();
  await app.open({ as: 'julia@lotmira.test', at: 'documents' });
  await tap(page, 'Atas');
  await search(page).fill('ata (2024)');
  await expect(names(page)).toHaveText(['Ata (2024).pdf']);
  await search(page).fill('ant');
  await expect(names(page)).toHaveText(['Anos anteriores']);
  await tap(page, 'Anos anteriores');
  await expect(names(page)).toHaveText(['Listas de presença', 'Ata (2023).pdf']);
  await expect(search(page)).toHaveValue('');
  await tap(page, 'Pasta anterior');
  await expect(search(page)).toHaveValue('ant');
  await expect(names(page)).toHaveText(['Anos anteriores']);

  await tap(page, 'Limpar busca');
  await tap(page, 'Ordenar: A-Z');
  await tap(page, 'Data - crescente');
  await expect(names(page)).toHaveText(['Ata (2024).pdf', 'Anos anteriores', /extraordinária/]);

  // The folder is opened before the search has started, which waits for a pause in the typing.
  await page.getByRole('button', { name: 'Anos anteriores' }).evaluate(async (folder: HTMLElement) => {
    const box = document.querySelector<HTMLInputElement>('documents-page input[type=search]')!;
    box.value = 'zzz';
    box.dispatchEvent(new Event('input'));
    await new Promise(resolve => setTimeout(resolve));
    folder.click();
  });
  await expect(search(page)).toHaveValue('');
  await page.clock.runFor(1000);
  await expect(names(page)).toHaveText(['Ata (2023).pdf', 'Listas de presença']);
  expect(server.requests.filter(({ search }) => search.includes('zzz'))).toEqual([]);
});

test('two quick taps go up one folder only, and a failed load is told', async ({ app, server }) => {
  const page = await app.open({ as: 'helena@lotmira.test', at: 'documents' });
  for (const name of ['Atas', 'Anos anteriores', 'Listas de presença']) await tap(page, name);
  server.fail({ path: FOLDER, how: 'refuse' });
  await tap(page, 'Pasta anterior');
  expect(await readAlert(page)).toContain('Não foi possível realizar a ação');
  await expect(openFolder(page)).toHaveText('Listas de presença');

  await page
    .locator('folder-bar icon-button')
    .evaluate((arrow: HTMLElement) => [arrow.click(), arrow.click()]);
  await expect(openFolder(page)).toHaveText('Anos anteriores');
  await expect(row(page, 'Listas de presença')).toBeVisible();
  server.fail({ path: /folders$/, how: 'refuse' });
  await tap(page, 'Pasta anterior');
  await expect(page.getByText('Não foi possível carregar os arquivos')).toBeVisible();
  await expect(names(page)).toHaveCount(0);
  await tap(page, 'Tentar novamente');
  await expect(openFolder(page)).toHaveText('Atas');

  server.fail({ path: FOLDER, how: 'refuse' });
  await choose(page, 'Anos anteriores', 'Editar');
  expect(await readAlert(page)).toContain('Não foi possível realizar a ação');
  await choose(page, 'Anos anteriores', 'Mover para...');
  await tap(page.locator('ion-action-sheet'), 'Documentos');
  await expect.poll(() => sent(server, 'PUT', /folders/)).toEqual([{ parentFolder: null }]);
  await expect(names(page)).toHaveCount(2);
  await choose(page, 'Ata (2024)', 'Mover para...');
  await expect(page.getByText('Não há para onde mover esse(a) arquivo/pasta.')).toBeVisible();
  await tap(page, 'Pasta anterior');
  await expect(names(page)).toHaveText(['Anos anteriores', 'Atas', 'Contratos', 'Regulamentos']);
});

test('a folder is edited and deleted from its details', async ({ app, server }) => {
  const page = await app.open({ as: 'rogerio@lotmira.test', at: 'documents' });
  await choose(page, 'Contratos', 'Informações');
  const details = page.locator('documents-details-page');
  await expect(details).toContainText(/Somente administradores.*Criado\(a\) por Helena Duarte.*Modificado/);
  await expectAccessible(page);
  await tap(details, 'Editar');
  await expect(page.getByRole('button', { name: 'Vermelho' })).toHaveAttribute('aria-pressed', 'true');
  await field(page, 'Nome').fill('Fornecedores');
  await select(page, 'Quem tem acesso', 'Administradores e moradores');
  await tap(page, 'Salvar');
  await expect(details).toContainText(/Fornecedores.*Administradores e moradores.*Helena Duarte/);
  expect(sent(server, 'PUT', /folders/)).toEqual([{ name: 'Fornecedores', canAccess: ['USER'] }]);

  server.fail({ method: 'DELETE', path: FOLDER, how: 'refuse' });
  const confirm = () => tap(page.getByRole('alertdialog'), 'Apagar');
  await tap(details, 'Apagar');
  await expect(page.getByText('Tem certeza que deseja apagar a pasta "Fornecedores"?')).toBeVisible();
  await confirm();
  expect(await readAlert(page)).toContain('Não foi possível apagar a pasta, tente novmente.');
  await tap(details, 'Apagar');
  await confirm();
  await expect(page.getByText('Pasta apagada com sucesso.')).toBeVisible();
  await expect(names(page)).toHaveText(['Atas', 'Regulamentos']);
});

test('a file is deleted from its details, whose question has its own texts once they have come', async ({
  app,
  page,
}) => {
  const showTexts = await hold(page, /i18n\/pt/);
  await app.open({ as: 'rogerio@lotmira.test', at: 'documents' });
  await tap(page, 'Atas');
  await choose(page, 'Ata (2024).pdf', 'Informações');
  const remove = () => tap(page.locator('documents-details-page'), 'Apagar');
  await remove();
  expect(await readAlert(page, 'Cancelar')).toMatch(/^Apagar arquivo\?/);
  showTexts();
  await expect(async () => {
    await remove();
    expect(await readAlert(page, 'Cancelar')).toMatch(
      /^Remover documento\s+Deseja realmente apagar o documento Ata \(2024\)\.pdf\?/,
    );
  }).toPass();
  await remove();
  await tap(page.getByRole('alertdialog'), 'Apagar');
  await expect(page.getByText('Arquivo apagado com sucesso.')).toBeVisible();
  await expect(row(page, 'Ata (2024).pdf')).toHaveCount(0);
});

test('a picture is shown, a failed download is told, and a resident can only read the details', async ({
  app,
  server,
}) => {
  const long = `${'Convenção'.repeat(22)}.pdf`;
  Object.assign(fileNamed(server, 'Convenção.pdf'), { name: long, bytes: 1536, url: '/media/gone.pdf' });
  const page = await app.open({ as: 'julia@lotmira.test', at: 'documents' });
  await tap(page, 'Regulamentos');
  await tap(page, 'Padrão da fachada.svg');
  await expect(page.getByRole('img', { name: 'Imagem 1' })).toBeVisible();
  await page.goBack();

  await expect(names(page).first()).toHaveText(/^Convenção.{30,40}….*\.pdf$/);
  await expectAccessible(page);
  await names(page).first().click();
  await readAlert(page, 'Baixar');
  expect(await readAlert(page)).toContain('Não foi possível concluir o download do documento');
  await choose(page, 'Convenção', 'Informações');
  const details = page.locator('documents-details-page');
  await expect(details).toContainText(new RegExp(`${long}.*Tamanho 1,5 kB`));
  await expect(details.locator('item-row')).toHaveCount(0);
});

test('a download of unknown size shows no broken percentage', async ({ app, page }) => {
  await page.addInitScript(() => {
    const { fetch } = window;
    const endless = () => new ReadableStream({ start: stream => stream.enqueue(new Uint8Array(9)) });
    window.fetch = async (url, init) =>
      String(url).endsWith('.pdf') ? new Response(endless()) : fetch(url, init);
  });
  await app.open({ as: 'julia@lotmira.test', at: 'documents' });
  await tap(page, 'Atas');
  await tap(page, 'Ata (2024).pdf');
  await readAlert(page, 'Baixar');
  await expect(page.locator('ion-loading')).toHaveText('0%');
});

for (const [address, tile, component, button, entry] of [
  ['documents', 'Atas', 'documents-page', 'Criar', 'Novo arquivo'],
  ['private.occurrence', '', 'file-picker-component', 'Adicionar arquivo', 'Do arquivo'],
  ['dashboard', 'Minhas Unidades', 'app-residence-documents-list', 'Adicionar', 'Do arquivo'],
] as const) {
  test(`"${entry}" in ${component} opens the file chooser within the tap, as iPhones require`, async ({
    app,
    page,
  }) => {
    await page.addInitScript(() => {
      const { click } = HTMLElement.prototype;
      HTMLInputElement.prototype.click = function () {
        this.dataset['openedDuring'] = window.event?.type;
        click.call(this);
      };
    });
    await app.open({ as: 'helena@lotmira.test', at: address });
    if (tile) await tap(page, tile);
    await tap(page.locator(component), button);
    const chooser = page.waitForEvent('filechooser');
    await tap(page, entry);
    const input = (await chooser).element();
    expect(await input.getAttribute('data-opened-during')).toBe('click');
  });
}
