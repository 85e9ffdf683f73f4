/*
 * Drives the scanner page in a browser with a simulated camera and judges it by the texts on the
 * page and by the requests that the mock server recorded. The camera is installed before the app
 * opens, so the app meets it from its first script on. Tests that begin on the dashboard go
 * through openScanner, which returns the camera to show codes to. Two others open the app
 * themselves, to start at the scanner's address or to watch the downloads.
 */
import type { Page } from '@playwright/test';
import { printedAccessCode } from '../mock-server/seed/visitors.ts';
import { type App, expect, type MockServer, test } from './app';
import { installCamera } from './camera';
import { changes, field, readAlert, sent, tap } from './steps';

const heading = (page: Page) => page.getByRole('heading', { name: 'Ler QR Code' });
const commands = (server: MockServer) => sent(server, 'PUT', /^qr-code\/resident/);
/**
 * The id is of type unknown so that a test can pass whatever it likes. codeOf('DELIVERY', 'a')
 * gives {"_id":"a","feature":"DELIVERY"}.
 */
const codeOf = (feature: string, _id: unknown) => JSON.stringify({ _id, feature });

/** Opens the scanner from the dashboard, so that there is a page to go back to. */
async function openScanner(app: App, page: Page, server: MockServer, failures = {}) {
  // Changed before the app opens, so that what the app loads at its start already has this
  // setting.
  Object.assign(server.data.condos[0]!['hardwareParams'] as object, { residentPrintedQrCode: true });
  const camera = await installCamera(page);
  await app.open({ as: 'julia@lotmira.test' });
  // Set before the click, because the scanner starts the camera by itself and its first attempt
  // must already fail.
  await camera.fail(failures);
  await page.getByRole('button', { name: 'Ler QR Code de acesso' }).click();
  await expect(heading(page)).toBeVisible();
  return camera;
}

async function type(page: Page, text: string) {
  await field(page, 'Data').fill(text);
  await tap(page, 'Enviar');
}

test('a printed code opens the gate for as long as it is held to the camera', async ({
  app,
  page,
  server,
}) => {
  // Recording starts before the app opens, so the check at the end covers the start of the app
  // too.
  const fetched: string[] = [];
  page.on('request', request => fetched.push(request.url()));
  const camera = await openScanner(app, page, server);
  await tap(page, 'Ligar lanterna');
  await expect.poll(camera.isLit).toBe(true);
  await tap(page, 'Desligar lanterna');
  await expect.poll(camera.isLit).toBe(false);

  await camera.show(printedAccessCode);
  await expect(page.getByText('Comando enviado com sucesso').first()).toBeVisible();
  // The code stays in view and commands keep coming, so their total is not fixed. Comparing the
  // first two proves the repetition; with one command so far, the poll goes on.
  await expect.poll(() => commands(server).slice(0, 2)).toEqual(Array(2).fill({ serial: 'ACACIAS-204C' }));

  await camera.show('https://portao.lotmira.test/?s=PERDIDO');
  expect(await readAlert(page)).toMatch(/Não foi possível ler o QRCode\s+Dispositivo não encontrado/);
  await camera.takeAway();
  await tap(page, 'Voltar');
  await expect.poll(camera.isOn).toBe(false);
  const { port } = new URL(server.url);
  // Addresses such as data: and blob: have no server and are skipped. An https address without an
  // explicit port has the port '', which differs from the mock server's and would be reported.
  expect(fetched.filter(address => address.startsWith('http') && new URL(address).port !== port)).toEqual([]);
});

test('opened at its address, the scanner starts by itself, and can be closed', async ({
  app,
  page,
  server,
}) => {
  const camera = await installCamera(page);
  await app.open({ as: 'julia@lotmira.test', at: 'qr-code-scanner' });
  await camera.show(printedAccessCode);
  await expect.poll(() => commands(server)).not.toEqual([]);
  await camera.takeAway();
  await tap(page, 'Voltar');
  await expect(heading(page)).toBeHidden();
  await expect.poll(camera.isOn).toBe(false);
});

test('the code that decodes barcodes is downloaded only when the scanner opens', async ({ app, page }) => {
  const downloads: string[] = [];
  page.on('request', request => request.url().endsWith('.wasm') && downloads.push(request.url()));
  await installCamera(page);
  await app.open({ as: 'adilson@lotmira.test' });
  // Without exact, the name would also match a longer one that contains it, such as "Ler QR Code
  // de acesso".
  const tile = page.getByRole('button', { name: 'QR Code', exact: true });
  // The tile proves that the dashboard is drawn. Checking the downloads earlier could pass merely
  // because the app was still loading.
  await expect(tile).toBeVisible();
  expect(downloads).toEqual([]);
  await tile.click();
  await expect.poll(() => downloads.length).toBe(1);
});

test('any other code is refused, and the next one is scanned', async ({ app, page, server }) => {
  const camera = await openScanner(app, page, server);
  const refusal = /QR Code Inválido\s+Confira se você está lendo o QR Code correto em seu\(sua\) condomínio/;
  // The long text is 400 times 28 characters, 11200 in all. The last code has the right shape, but
  // its id is a path, which must not end up in a request.
  for (const text of ['', '<img src=x onerror=alert(1)>'.repeat(400), codeOf('DELIVERY', '../../users/me')]) {
    await type(page, text);
    expect(await readAlert(page)).toMatch(refusal);
  }
  // The digits of a barcode are valid JSON, a bare number, so parsing alone would not refuse them.
  await camera.showBarcode('7891234567895');
  await expect(page.getByRole('alertdialog')).toBeVisible();
  // Removed while the alert is still open, so that the same barcode is not in view when scanning
  // goes on.
  await camera.takeAway();
  expect(await readAlert(page)).toMatch(refusal);
  await type(page, codeOf('MAINTENANCE_ACTION', 'unknown'));
  expect(await readAlert(page)).toContain(
    'Não foi possível buscar os dados. Verifique sua conexão e tente novamente.',
  );
  // Has to come before the printed code is shown, since that one does send a change.
  expect(changes(server)).toEqual([]);

  await camera.show(printedAccessCode);
  await expect(page.getByText('Comando enviado com sucesso').first()).toBeVisible();
});

// The index picks a delivery from the server's data and the status overwrites its own, so the same
// delivery is tried both open and closed.
for (const [index, status, message] of [
  [0, 'OPENED', 'Encomenda retirada com sucesso'],
  [0, 'CLOSED', 'Esta encomenda já foi retirada!'],
  [1, 'OPENED', 'Verifique se a encomenda foi enviada para sua(seu) unidade.'],
] as const) {
  test(`a delivery's code closes the scanner with "${message}"`, async ({ app, page, server }) => {
    const delivery = server.data.occurrences.filter(({ subType }) => subType === 'DELIVERY')[index]!;
    delivery.status = status;
    const camera = await openScanner(app, page, server);
    await camera.show(codeOf('DELIVERY', delivery._id));
    await expect(page.getByText(message)).toBeVisible();
    await expect(page.locator('page-qr-code-scanner')).toHaveCount(0);
    expect(await camera.isOn()).toBe(false);
    // The request is the same in the three cases: the app leaves it to the service to decide
    // whether the delivery can be closed.
    expect(changes(server)).toEqual([['PUT', `package/${delivery._id}/close/qrcode`, {}]]);
  });
}

test("a maintenance code replaces the scanner by the action's form", async ({ app, page, server }) => {
  // The fault serves here to supply the reply: the action is answered with this body.
  server.fail({
    path: /maintenance-action\/pump$/,
    how: 'malformed',
    body: '{"_id":"pump","title":"Bomba"}',
  });
  const camera = await openScanner(app, page, server);
  await camera.show(codeOf('MAINTENANCE_ACTION', 'pump'));
  await expect(page.locator('page-qr-code-scanner')).toHaveCount(0);
  expect(await camera.isOn()).toBe(false);
  await expect(page).toHaveURL(/#\/create.maintenance.task$/);
  // Going back leads to the dashboard and not to the scanner, which shows that the form took the
  // scanner's place in the history.
  await page.goBack();
  await expect(page).toHaveURL(/#\/dashboard$/);
});

test('a failed camera shows the reason, and works at the next try, or another one does', async ({
  app,
  page,
  server,
}) => {
  const camera = await openScanner(app, page, server, { environment: 'NotAllowedError' });
  await expect(page.getByText('Verifique as permissões de acesso nas configurações')).toBeVisible();
  // The reason changes between two tries, so the new text proves that the button really started
  // the camera again.
  await camera.fail({ environment: 'NotReadableError' });
  await tap(page, 'Tentar novamente');
  await expect(page.getByText('Tente usar a câmera frontal')).toBeVisible();
  // The failure is set for the environment camera alone, so the other one works.
  await tap(page, 'Trocar câmera');
  await camera.show(printedAccessCode);
  await expect(page.getByText('Comando enviado com sucesso').first()).toBeVisible();
});

test('without a camera a code can still be typed', async ({ app, page, server }) => {
  await openScanner(app, page, server, { environment: 'NotFoundError' });
  await expect(page.getByText('Câmera não encontrada')).toBeVisible();
  await type(page, printedAccessCode);
  // A typed code is sent once, unlike a code that is held to the camera.
  await expect.poll(() => commands(server)).toHaveLength(1);
});
