// Steps that many of the app's tests have in common.
import type { Locator, Page } from '@playwright/test';
import { expect, type MockServer } from './app';

export { expectAccessible } from './accessible';

export const field = (on: Page | Locator, name: string | RegExp) =>
  on.getByRole('textbox', { name, exact: true });
export const tap = (on: Page | Locator, name: string) =>
  on.getByRole('button', { name, exact: true }).click();

/** Closes the alert with that button, and returns its text. */
export async function readAlert(page: Page, button = 'Ok') {
  // By its button, because the previous alert may not have disappeared yet.
  const closing = page.getByRole('button', { name: button, exact: true });
  const alert = page.getByRole('alertdialog').filter({ has: closing });
  // Longer than the app waits for most replies.
  await alert.waitFor({ timeout: 20_000 }).catch(async () => {
    const shown = await page.locator('body').ariaSnapshot();
    throw new Error(`No dialog with the button "${button}" has opened. On the screen is:\n${shown}`);
  });
  const text = await alert.innerText();
  await tap(alert, button);
  await expect(alert).toBeHidden();
  return text;
}

/** The visible cards that contain a text. */
export const card = (page: Page, text: string) => page.locator('item-card:visible').filter({ hasText: text });

/** The visible rows that contain a text. */
export const row = (page: Page, text: string) => page.locator('item-row:visible').filter({ hasText: text });

/** The title of the page in front. */
export const title = (page: Page) => page.getByRole('heading', { level: 1 }).last();

/** Selects an option of a `select-field`. */
export async function select(page: Page, label: string | RegExp, option: string | RegExp, yes?: string) {
  const dialog = page.getByRole('alertdialog').filter({ has: page.getByRole('radio') });
  await page.locator('ion-select').filter({ hasText: label }).click();
  await dialog.getByRole('radio', { name: option, exact: true }).click();
  await dialog.getByRole('button', { name: yes ?? /^(Ok|Selecionar)$/ }).click();
  await expect(dialog).toBeHidden();
}

/**
 * Scrolls a wheel of the open date picker to an option, and confirms the date. The option isn't tapped, because on a busy
 * machine the wheel may still be settling after its opening, and would then undo the tap.
 */
export async function turnWheel(page: Page, to: string | RegExp) {
  const option = page.locator('.datetime-ready ion-picker-column-option', { hasText: to });
  await expect(option).toBeVisible();
  await option.evaluate(async option => {
    // The wheel ignores scrolling until the second frame after it has become visible.
    for (let frame = 0; frame < 3; frame++) await new Promise(requestAnimationFrame);
    option.scrollIntoView({ block: 'center' });
  });
  const value = await option.evaluate((option: HTMLOptionElement) => option.value);
  await expect(option.locator('..')).toHaveJSProperty('value', value);
  await tap(page, 'Selecionar');
}

/** Opens the options of a row or card, taps one, and waits until the action sheet has closed. */
export async function takeOption(of: Locator, entry: string) {
  const page = of.page();
  // By its entry, because that may open another action sheet.
  const sheet = page
    .locator('ion-action-sheet')
    .filter({ has: page.getByRole('button', { name: entry, exact: true, includeHidden: true }) });
  await tap(of, 'Opções');
  await tap(sheet, entry);
  await expect(sheet).toHaveCount(0);
}

/**
 * Types a word as an Android keyboard does: it composes the whole word, and replaces it after each key. The composition goes
 * on until the input loses the focus.
 */
export async function compose(page: Page, word: string) {
  const keyboard = await page.context().newCDPSession(page);
  for (let end = 1; end <= word.length; end++)
    await keyboard.send('Input.imeSetComposition', {
      text: word.slice(0, end),
      selectionStart: end,
      selectionEnd: end,
    });
}

/** Pulls a list down from its start, which reloads it. A row that was replaced meanwhile would end the gesture. */
export async function pullDown(page: Page) {
  const finger = await page.context().newCDPSession(page);
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', y?: number) =>
    finger.send('Input.dispatchTouchEvent', { type, touchPoints: y === undefined ? [] : [{ x: 195, y }] });
  await expect(
    page.locator('.refresher-active, ion-progress-bar:visible, state-row.busy:visible'),
  ).toHaveCount(0);
  await touch('touchStart', 200);
  for (let y = 220; y <= 500; y += 20) await touch('touchMove', y);
  await touch('touchEnd');
}

/** Presses for 600 milliseconds. The page measures them, so that they are long enough on a busy machine too. */
export async function longPress(on: Locator) {
  await on.hover();
  await on.page().mouse.down();
  await on.page().evaluate(() => new Promise(held => setTimeout(held, 600)));
  await on.page().mouse.up();
}

/** Before the app starts, swaps two pages in its page table. So a test can reach a page that nothing in the app opens. */
export async function swapPages(page: Page, one: string, other: string) {
  await page.route('**/*.js', async route => {
    const response = await route.fetch();
    const rows = new RegExp(`\\b(${one}|${other}):\\{`, 'g');
    const body = (await response.text()).replace(rows, (_, name) => `${name === one ? other : one}:{`);
    await route.fulfill({ response, body });
  });
}

/** Puts the app into the background (`hidden`), or brings it back. */
export const putAway = (page: Page, hidden: boolean) =>
  page.evaluate(value => {
    Object.defineProperty(document, 'hidden', { value, configurable: true });
    document.dispatchEvent(new Event('visibilitychange'));
  }, hidden);

/** Taps a push notification with this data. */
export const tapPush = (page: Page, data: object) =>
  page.evaluate(
    data => dispatchEvent(new CustomEvent('lotmira:push', { detail: { data, tapped: true } })),
    data,
  );

/** Receives a push notification while the app is open. */
export const receivePush = (page: Page, data: object) =>
  page.evaluate(data => dispatchEvent(new CustomEvent('lotmira:push', { detail: { data } })), data);

/** The bodies of all requests that the mock server received at a path: `sent(server, 'PUT', /^users\/me/)`. */
export const sent = (server: MockServer, method: string, path: RegExp) =>
  server.requests
    .filter(request => request.method === method && path.test(request.path))
    .map(({ body }) => body);

/** All requests to change something in the demo condominium: method, path below the condominium's, and body. */
export const changes = ({ requests, data }: MockServer) =>
  requests
    .filter(({ method, path }) => method !== 'GET' && path.startsWith('condos/'))
    .map(({ method, path, body }) => [method, path.replace(`condos/${data.condos[0]!._id}/`, ''), body]);

/** A unit of the demo condominium, by its name. */
export const unitNamed = ({ data }: MockServer, name: string) =>
  data.residences.find(({ identification }) => identification === name)!;

/** A demo person, by the first part of the e-mail. */
export const personOf = ({ data }: MockServer, name: string) =>
  data.users.find(({ email }) => email === `${name}@lotmira.test`)!;

/** Attaches a file from the phone's files or, with the source 'Foto da câmera', from the camera. */
export async function attach(
  page: Page,
  file: Parameters<typeof page.setInputFiles>[1],
  source = 'Do arquivo',
  opener = 'Adicionar arquivo',
) {
  await tap(page, opener);
  const chooser = page.waitForEvent('filechooser');
  await tap(page, source);
  await (await chooser).setFiles(file);
}

/** The innermost `page-section` with a heading. */
export const section = (page: Page, heading: string) =>
  page.getByRole('heading', { name: heading, exact: true }).locator('xpath=ancestor::page-section[1]');

/** Delays the next request to an address until the returned function is called. */
export async function hold(page: Page, address: RegExp) {
  let release!: () => void;
  const held = new Promise<void>(resolve => (release = resolve));
  await page.route(address, route => held.then(() => route.continue()), { times: 1 });
  return release;
}
